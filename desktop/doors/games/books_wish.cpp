/*
 * Tells the player what the maps, the level select and the shared dialogs of the picture books
 * want. Each function looks at what is shown at this moment and returns the first wish that fits,
 * so the order of the checks decides when several things are up. Where the player is free to
 * choose, there is only a sentence. Where a single button leads on, the shared dialogs also give
 * the move that taps it.
 */
#include "desktop/doors/games/books_wish.h"

#include "games/books/detective/map/map_scene.h"
#include "games/books/detective/map/show_book_ui_controller.h"
#include "games/books/frame/dialogs/result_dialog.h"
#include "games/books/frame/map/level_select.h"
#include "games/books/nature/data/game_data_manager.h"
#include "games/books/nature/map/map_scene.h"
#include "games/kit/plots/plot_animations.h"

namespace desk {
namespace {

Wish WishOfDetectiveMap(Zelto::TOLV::MapScene& map)
{
    // The cover check is sought from the map's parent, so it is also found when it stands beside
    // the map and not below it. It comes first and hides all other wishes of the map.
    if (const auto cover = map.object().Parent()->FindInTree<Zelto::TOLV::ShowBookUIController>())
        return WishForPage(cover->BookId(), Zelto::BookDataManager::BOOK_COVER_PAGE_ID)
            .value_or(Wish::Nothing("That is the right book"));
    if (IsShown("Preface"))
        return TellOfButton("Preface/Entrance", "Go on with the yellow button");
    // One confirmation page has several stages. The second dialog is asked for first, then the
    // settings button, and what remains is the note at the beginning.
    if (IsShown("UIParentsConfirmation"))
        return Wish::Nothing(IsShown("UIParentsConfirmation/Dialog2")
                                 ? "How hard shall it be? One star is the easiest. Confirm with the yellow button"
                             : IsShown("UIParentsConfirmation/NaviSettings")
                                 ? "Listen: this button changes later how hard it is"
                                 : "A note for parents: listen, and confirm it with the yellow button");
    // While the mask is shown the player is asked for nothing, so this has to stand before the
    // invitation to click a town.
    if (IsShown("InvisibleMask"))
        return Wish::Nothing();
    if (IsShown("SettingsPage"))
        return Wish::Nothing("How hard shall it be? One star is the easiest. The arrow leads back");
    return Wish::Nothing("Click a town. Drag the land to see the others");
}

Wish WishOfLevelSelect(Zelto::PictureBook::LevelSelect& select)
{
    // The sentence invites to drag and click, so it is held back as long as the land cannot be
    // scrolled or an image lies over it.
    if (!select.Get<engine::ScrollView>("Background")->IsEnabled() || IsShown("Background/Image"))
        return Wish::Nothing();
    return Wish::Nothing(IsShown("Museum")
                             ? "Click a level with a number, or the museum. Drag the land to see the others"
                             : "Click a level with a number. Drag the land to see the others");
}

Wish WishOfNatureMap(Zelto::Nature::MapScene&)
{
    // Without any payloads there is no book to go on with, so this is said before the buttons are
    // looked at.
    if (Zelto::Nature::GameDataManager::GetInstance().GetBookPayloads().empty())
        return Wish::Nothing("Only testers have this book. Start again with ./run --debug --scene NatureMap");
    return IsShown("UIParentsConfirmation")
               ? Wish::Nothing("Notes for parents: listen, and confirm each with the yellow button")
               : TellOfButton("Preface/Entrance", "Go on with the yellow button");
}

const Game kDetectiveMap{WishOfDetectiveMap}, kPictureBookLevels{WishOfLevelSelect}, kNatureMap{WishOfNatureMap};

} // namespace

// An empty optional means that no shared dialog is up, and the game may ask its own question.
// Wish::Nothing means that one is up but there is nothing to do, which keeps the game from asking.
std::optional<Wish> WishOfBookDialogs(const Zelto::BaseGameScene& game)
{
    if (IsShown("UIOpenBook"))
        return WishForPage(game.GetGameBookId(), game.GetGamePageId())
            .value_or(Wish::Nothing("That is the right page. Listen"));
    if (game.object().FindInTree<Zelto::PlotAnimations>() || IsShown("TakePicture"))
        return Wish::Nothing();
    if (CanTap("TaskGuide/Button_1"))
        return Wish::Chore("Go on with the yellow button", {"tap TaskGuide/Button_1"});
    if (const auto result = game.object().FindInTree<Zelto::PictureBook::ResultDialog>()) {
        // The path is built from the name of the dialog that was found, so it fits whatever name
        // the result has in a game. Until its button can be tapped, the player just waits.
        const std::string button = result->object().name + "/Button_1";
        return CanTap(button) ? Wish::Chore("Go on with the yellow button", {"tap " + button}) : Wish::Nothing();
    }
    return {};
}

} // namespace desk
