// What the dialogs want that come up over any screen.

#include "desktop/doors/games/game.h"
#include "games/frame/packs/pack_download_page.h"
#include "shell/kit/alert_dialog.h"
#include "shell/kit/toast.h"
#include "shell/loading/scene_transfer.h"
#include "shell/parents/parent_verify_dialog.h"

namespace desk {
namespace {

// The same sum guards several things, and the dialog itself is not asked which. What is shown
// along with it decides: the account page, the settings, or else the end of the play time.
Wish WishOfGate(Zelto::ParentVerifyDialog&)
{
    return Wish::Nothing(IsShown("AccountProfilePage")
                             ? "For parents: solve the sum to log out or to delete the account. You are asked again"
                         : IsShown("PageGroup/Settings*")
                             ? "For parents: solve the sum to set the daily play time"
                             : "Today's play time is over. A parent's sum lets you play on");
}

/// Who cannot read the question would take the account's end for a log-out.
Wish WishOfAlert(Zelto::AlertDialog& dialog)
{
    // The first part that is found wins, so the deletion of the account stands at the top and its
    // warning cannot be hidden by a later entry.
    constexpr std::pair<std::string_view, const char*> kQuestions[] = {
        {"注销账号", "CAREFUL: violet DELETES the account and all that was played. Yellow keeps it"},
        {"退出登录", "Log out? Violet logs out, yellow stays"},
        {"更新", "There is a newer version. Yellow fetches it, violet does not"},
        {"相机", "The app may not use the camera. Allow it in the device's settings"},
    };
    // Title and content are searched as one text, so it does not matter in which of the two the
    // telling word stands. An alert without any of them gets an empty wish.
    const std::string text =
        dialog.Get<engine::Text>("Background/Title")->text + dialog.Get<engine::Text>("Background/Content")->text;
    for (const auto& [part, sentence] : kQuestions)
        if (text.find(part) != std::string::npos)
            return Wish::Nothing(sentence);
    return {};
}

Wish WishOfDownload(Zelto::PackDownloadPage&)
{
    return Wish::Nothing(IsShown("ResourceLoadFailed") || IsShown("Loading/Reload")
                             ? "The pack did not load. Try again with the round arrow, or go back"
                             : "One moment: the pack is loading");
}

// Here the whole text must be equal, unlike in the alerts, where a part is enough. Any other toast
// gives an empty wish.
Wish WishOfToast(Zelto::Toast& toast)
{
    const std::string& text = toast.Get<engine::Text>("Background/Text")->text;
    return text == "再次返回退出游戏"     ? Wish::Nothing("Press Escape again at once to close the app")
           : text == "当前已是最新版本啦" ? Wish::Nothing("This is the newest version")
                                          : Wish();
}

/// Between two screens.
Wish WishOfCurtain(Zelto::SceneTransfer& curtain)
{
    // Only a curtain that is not open has something to say.
    return curtain.IsOpen() ? Wish() : Wish::Nothing("One moment");
}

// These five are marked with Game::AboveScenes, which the games of single scenes leave out,
// because they can appear over whatever is being played.
const Game kGate{WishOfGate, Game::AboveScenes}, kAlert{WishOfAlert, Game::AboveScenes};
const Game kDownload{WishOfDownload, Game::AboveScenes}, kToast{WishOfToast, Game::AboveScenes};
const Game kCurtain{WishOfCurtain, Game::AboveScenes};

} // namespace
} // namespace desk
