// What the find game, the pair game and the museum want.

#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/doors/games/books_wish.h"
#include "desktop/doors/games/table_wish.h"
#include "games/books/detective/museum/game_museum.h"
#include "games/books/detective/museum/game_museum_preface.h"
#include "games/books/detective/pair/game_pair_ui_controller.h"
#include "games/books/frame/find/find_screen.h"

namespace desk {
namespace {

using namespace Zelto;

/// The finger is lifted first, since one that stays where it is points at nothing new.
Moves PointAt(Point2f place)
{
    return {"point away", fmt::format("point {:.3f} {:.3f}", place.x, place.y)};
}

// This is the middle of the box around the outline. For a bent shape, such as an L, it can lie
// outside the shape itself.
Point2f MiddleOf(const Geometry& outline)
{
    const Rect2f bounds = BookPage::BoundsOf(outline);
    return {bounds.CenterX(), bounds.CenterY()};
}

/// The question, if a pointing would be judged now.
Wish AskToPoint(PictureBook::PointingScene& game, std::string sentence, Point2f right, Point2f wrong)
{
    // The right and the wrong pointing differ only in their place. Before either is offered,
    // recognition must be on, the indicator must exist and the right page must lie there.
    const auto indicator = game.object().FindInTree<AiFingerAnimator>();
    if (!game.IsRecognitionEnabled() || !indicator)
        return Wish::Nothing();
    if (const std::optional<Wish> page = WishForPage(game.GetGameBookId(), game.GetGamePageId()))
        return *page;
    using enum AiFingerAnimator::State;
    // The indicator may still show a moving finger after the finger has left the table. That
    // counts as idle, or the question would not come back after a pointing that was broken off.
    const bool isLifted = indicator->GetState() == FINGER_MOVING && !TheTable().Look().finger;
    // The sentence stays readable while a pointing is being judged, but it comes without moves, so
    // no second answer is given meanwhile.
    if (game.IsLookingAtFinger() || (indicator->GetState() != IDLE && !isLifted))
        return Wish::Nothing(std::move(sentence)); // Until the pointing has been judged.
    return Wish::Question(std::move(sentence), PointAt(right), PointAt(wrong));
}

Wish WishOfFindGame(PictureBook::FindGame& game)
{
    if (const std::optional<Wish> dialog = WishOfBookDialogs(game))
        return *dialog;
    if (CanTap("Mission/BG/Button_1"))
        return Wish::Chore("Go on with the yellow button", {"tap Mission/BG/Button_1"});

    const auto screen = game.Get<PictureBook::FindScreen>("Main");
    if (!screen->CanAnswer())
        return Wish::Nothing();
    const BookPage::Answer& answer = screen->CurrentAnswer();
    const Point2f place = answer.Center(false);
    // The wrong place keeps the same x and goes to the far end of the page: for a y of 0.3 it is
    // 0.9, for 0.7 it is 0.1. So it is at least 0.4 away from the middle of the answer.
    return AskToPoint(game, fmt::format("Find the {}: take the finger, and click it on the page", answer.answerENText),
                      place, {place.x, place.y < 0.5f ? 0.9f : 0.1f});
}

Wish WishOfPairGame(TOLV::GamePair& game)
{
    // The end of the time is looked at before the shared dialogs, which know nothing of this retry
    // button.
    if (IsShown("GameOver"))
        return Wish::Chore("The time is up. Try again with the yellow button", {"tap GameOver/NaviRetry"});
    if (const std::optional<Wish> dialog = WishOfBookDialogs(game))
        return *dialog;
    if (!IsShown("StarProgressBar"))
        return Wish::Nothing();

    const auto screen = game.Get<TOLV::GamePairUIController>("Main");
    // Things already selected are passed over. So after the first of the two alike has been
    // clicked, the same call yields the other one. If nothing fits, the place is near the edge of
    // the page.
    const auto stillOnPage = [&](bool isTwin) {
        for (const auto& item : screen->Items())
            if (!item.selected && screen->IsTwin(item) == isTwin)
                return MiddleOf(item.area.geometry);
        return Point2f{0.5f, 0.02f};
    };
    const bool hasFirst = std::ranges::any_of(screen->Items(), &TOLV::GamePairUIController::Item::selected);
    return AskToPoint(game,
                      hasFirst ? "Now click the thing that looks the same"
                               : "Two things are alike: take the finger, and click one after the other",
                      stillOnPage(true), stillOnPage(false));
}

Wish WishOfMuseumHall(TOLV::GameMuseumPreface& hall)
{
    // The page to open is read from the dialog's own text. WishOfBookDialogs also answers to
    // UIOpenBook, but with the game's current page, so it may be asked only at the end.
    if (IsShown("UIOpenBook")) {
        const std::string& page = hall.Get<Text>("UIOpenBook/Dialog/Text")->text;
        return WishForPage(hall.GetGameBookId(), page).value_or(Wish::Nothing("That is the right page. Listen"));
    }
    if (CanTap("TwentyFiveBut"))
        return Wish::Chore("Choose one of the three paintings on the tablet", {"tap TwentyFiveBut"});
    return WishOfBookDialogs(hall).value_or(Wish::Nothing());
}

Wish WishOfMuseumRoom(TOLV::GameMuseum& room)
{
    const auto screen = room.Get<TOLV::GameMuseumUIController>("Main");
    // While a word is being shown no pointing is asked for.
    if (!screen->IsActive() || screen->IsShowingWord())
        return Wish::Nothing();
    const auto& exhibits = room.GetPagePayload().question;
    const Point2f beside{0.5f, 0.02f};
    // Only the first exhibit is used as the right answer. If there is none, or it has no outline,
    // the place beside the things stands in for it.
    const bool hasExhibit = !exhibits.empty() && !exhibits.front().geometry.empty();
    return AskToPoint(room, "Take the finger, and click any thing on the page to hear of it",
                      hasExhibit ? MiddleOf(exhibits.front().geometry) : beside, beside);
}

const Game kFindGame{WishOfFindGame}, kPairGame{WishOfPairGame};
const Game kMuseumHall{WishOfMuseumHall}, kMuseumRoom{WishOfMuseumRoom};

} // namespace
} // namespace desk
