// What the line under the table says before any game runs.

#include "desktop/doors/backend/backend_door.h"
#include "desktop/doors/games/game.h"
#include "engine/storage/secure_store.h"
#include "engine/widgets/toggle.h"
#include "foundation/account/player_account_manager.h"
#include "shell/account/account_profile_page.h"
#include "shell/home/home_scene.h"
#include "shell/loading/scene_loading_util.h"
#include "shell/loading/scene_transfer_util.h"
#include "shell/login/login_scene.h"
#include "shell/settings/settings_controller.h"
#include "shell/start/permission_scene.h"

namespace desk {
namespace {

// The scene is an unnamed parameter because the answer rests on the button alone. Until Agree can
// be tapped, a default Wish without a sentence is returned.
Wish WishOfConsent(Zelto::PermissionScene&)
{
    return CanTap("Agree") ? Wish::Nothing("On the tablet the mouse is a finger. Agree with the yellow button")
                           : Wish();
}

// The login's pages are told apart by a button or field that can be tapped, and the first match
// wins. The failed connection is asked for first, so its sentence outranks that of a page which
// could be tapped as well. If nothing matches, the default Wish goes back.
Wish WishOfLogin(Zelto::LoginScene& login)
{
    if (IsShown("Loading/Failed"))
        return Wish::Nothing("There is no connection. Try again with the yellow button, or go back");
    if (CanTap("PhonePage/Skip")) {
        // Two states make four sentences here: whether the confirm button is clickable, and
        // whether the box is ticked. A clickable button with an unticked box, for example, asks
        // for the tick before the code.
        if (login.btnConfirmLogin->clickable)
            return Wish::Nothing(login.agreeToggle->IsOn() ? "The yellow button asks for a code"
                                                           : "Tick the box, and ask for a code with the yellow button");
        return Wish::Nothing(login.agreeToggle->IsOn()
                                 ? "Click the long field, and type a number such as 13800000000"
                                 : "Skip the login with the violet button. Or log in: tick the box first");
    }
    if (CanTap("AdvicePage/Skip"))
        return Wish::Nothing("The violet button goes on without an account, the yellow one makes one");
    if (CanTap("CodeInput")) {
        // One declaration makes two different things: code is a string of its own, while typed is
        // a reference to what Value() gives.
        const std::string code = LoginCodeOf(login.phoneInput->Value()), &typed = login.codeInput->Value();
        // This has to come before the comparison below. An empty field equals an empty code, so
        // the player would otherwise be told to log in with a code that no longer exists.
        if (code.empty())
            return Wish::Nothing("That code no longer holds. The violet button sends a new one");
        // With the code 1234, a field holding 1234 leads to the login. An empty field or 12 is a
        // beginning of the code, so typing on is enough. 13 or 12345 is no beginning and has to be
        // deleted first.
        return Wish::Nothing(typed == code ? "Log in with the yellow button"
                             : code.starts_with(typed)
                                 ? fmt::format("Click the field, and type the code {}", code)
                                 : fmt::format("Delete what is there, and type the code {}", code));
    }
    if (CanTap("SexPage/Skip"))
        return Wish::Nothing("A boy or a girl? Choose, and go on with the yellow button; violet skips it");
    if (CanTap("AgePage/Skip"))
        return Wish::Nothing("How old is the child? Choose, and go on with the yellow button; violet skips it");
    return {};
}

// There is no empty case: whatever this scene shows, one of the two sentences stands under the
// table.
Wish WishOfLoading(Zelto::SceneLoadingUtil&)
{
    return Wish::Nothing(IsShown("LoadingFailed")
                             ? "There is no connection. Try again with the yellow button, or go back"
                             : "One moment: the rocket is on its way");
}

Wish WishOfTransfer(Zelto::SceneTransferUtil&)
{
    return Wish::Nothing("One moment");
}

Wish WishOfHome(Zelto::HomeScene&)
{
    if (IsShown("SpaceSkele"))
        return Wish::Nothing("Watch and listen: the welcome takes about 17 seconds, and then the planets come");
    // Both pages share their sentences, and the button of either one is enough for the first.
    // While neither can be tapped, the player is asked to wait and not sent to a button that does
    // not answer.
    if (IsShown("InstallBracketPage") || IsShown("AdjustReflectorPage"))
        return Wish::Nothing(CanTap("InstallBracketPage/NextBtn") || CanTap("AdjustReflectorPage/SkipBtn")
                                 ? "Stand and mirror are already in place: go on with the yellow button"
                                 : "Stand and mirror are already in place. One moment");
    if (IsShown("ConfirmBookPage"))
        return Wish::Nothing(CanTap("ConfirmBookPage/*/Button_1")
                                 ? "The books lie ready. Take off with the yellow button"
                                 : "The books lie ready on the right");
    // One tappable arrow is enough for the hint. Without either, the default Wish is returned.
    return CanTap("LeftBtn") || CanTap("RightBtn")
               ? Wish::Nothing("Choose a planet with the green arrows, and enter it with the yellow button")
               : Wish();
}

Wish WishOfAccount(Zelto::AccountProfilePage&)
{
    return Wish::Nothing("Yellow changes the child's data. Violet: left logs out, right DELETES the account");
}

/// The pages lie over each other; the uppermost comes first.
Wish WishOfSettings(Zelto::SettingsController& settings)
{
    // The table is built anew at each call, because its first sentence depends on the login at
    // that moment. The order of the rows matters: the two parts of PictureCorrectionPage stand
    // before the page itself, whose row would otherwise match first and hide their sentences.
    const std::pair<const char*, const char*> pages[] = {
        {"GameTimeLimitLevelDialog",
         Zelto::PlayerAccountManager::IsLogin() && !engine::SecureStore::OutlastsRun()
             ? "How long may be played a day? This holds for the account: log in again at the next start"
             : "How long may be played a day? The last choice has no limit. Yellow closes this"},
        {"LoginTipsTrans", "Only who is logged in can report a problem. Yellow logs in, violet goes back"},
        {"SubmitFeedbackTrans", "The report has been dealt with. Go on with the yellow button"},
        {"UnloadTrans", "The report is being sent, and goes on if you close this"},
        {"VolumePage", "How loud are music, effects and voices? Drag the knobs. Yellow closes this"},
        {"ServicePage", "A telephone can scan this picture to ask for help. Yellow closes this"},
        {"AboutUsPage", "The buttons open web site, terms and privacy policy in the browser"},
        {"PictureCorrectionPage/popupEndTips", "Yellow keeps what you have changed, violet goes back to it"},
        {"PictureCorrectionPage/pictureCorrectionTrans", "Here the picture is right: leave with the arrow, top left"},
        {"PictureCorrectionPage", "Corrects a turned camera picture. Yours is right: leave with the violet button"},
        {"ScreenRotationPage", "Holds the screen in one direction. The yellow button goes on"},
        {"PlayingMethodPage", "So it is played: stand, mirror, book or card, and draw. The arrow leads back"},
        {"MoreInformationPage", "Web site, terms, privacy policy and help. The arrow leads back"},
    };
    // The first active page ends the search. What Get finds is used at once, so each path in the
    // table has to name an object under the settings; a renamed page must be renamed here too.
    for (const auto& [page, sentence] : pages)
        if (settings.Get(page)->IsActive())
            return Wish::Nothing(sentence);
    // Reached when none of the pages above is active, so this describes the menu itself.
    return Wish::Nothing("Settings: how to play, volume, play time | help, about, update | camera, screen, more");
}

// Nothing else here names these objects: their effect lies in being constructed with the function.
// Each function takes a different scene type, so a further scene needs a function and an object of
// its own.
const Game kConsentScene{WishOfConsent}, kLoginScene{WishOfLogin}, kLoadingScene{WishOfLoading},
    kTransfer{WishOfTransfer};
const Game kHomeScreen{WishOfHome}, kAccountPage{WishOfAccount}, kSettings{WishOfSettings};

} // namespace
} // namespace desk
