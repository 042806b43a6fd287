// What the dots, colour and paint games of the picture books want.

#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/doors/games/books_wish.h"
#include "desktop/doors/games/drawing_wish.h"
#include "games/books/detective/paint/game_paint.h"
#include "games/books/frame/colour/color_game.h"
#include "games/books/frame/colour/color_panel.h"
#include "games/books/frame/dots/line_game.h"

namespace desk {
namespace {

using Zelto::PictureBook::DrawingGame;

// The path must be the one that the CanTap checks in this file use, or a question could be asked
// while its last move cannot be made.
constexpr char kTapCamera[] = "tap Menu/Button_21";

/// All that comes before a question: a dialog, a story, the right page.
std::optional<Wish> WishBeforePhoto(const DrawingGame& game)
{
    // An empty result means that no dialog is up, the camera button can be tapped and the right
    // page lies there. The callers use the page on the table straight after that without asking
    // whether there is one.
    if (const std::optional<Wish> wish = WishOfBookDialogs(game))
        return wish;
    if (!CanTap("Menu/Button_21"))
        return Wish::Nothing();
    return WishForPage(game.GetGameBookId(), game.GetGamePageId());
}

Wish WishOfDots(Zelto::PictureBook::LineGame& game)
{
    if (const std::optional<Wish> wish = WishBeforePhoto(game))
        return *wish;
    const auto& dots = game.GetPagePayload().validArea;
    // Each dot is given by the first point of its outline, and the dots are joined in the order of
    // the payload by one single stroke. The moves are a copy, so both answers can be built with
    // the same function.
    const auto joining = [&](size_t count, Moves moves) {
        std::string stroke = "draw blue";
        for (size_t dot = 0; dot < count; ++dot)
            stroke += fmt::format(" {:.3f} {:.3f}", dots[dot].geometry[0].x, dots[dot].geometry[0].y);
        moves.insert(moves.end(), {stroke, kTapCamera});
        return moves;
    };
    // Before the dots are joined, the right answer draws a red zigzag of seven points, which
    // swings between 0.55 and 0.97 across while it goes from 0.42 to 0.66.
    const Moves start = TakePage(*TheTable().Look().page,
                                 "draw red 0.55 0.42 0.97 0.46 0.55 0.5 0.97 0.54 0.55 0.58 0.97 0.62 0.55 0.66");
    // Of ten dots the wrong answer joins the first two. Of two dots it takes only the first, so
    // the picture stays incomplete there as well.
    return Wish::Question(WhileBlank(fmt::format("Join the dots 1 to {} with a crayon", dots.size()),
                                     "When all dots are joined, click the camera button on the tablet"),
                          joining(dots.size(), start), joining(std::min<size_t>(2, dots.size() - 1), {"draw erase"}));
}

Wish WishOfColouring(Zelto::PictureBook::ColorGame& game)
{
    constexpr const char* kCrayons[] = {"red", "yellow", "green", "blue", "orange", "violet"};
    const auto panel = game.object().FindInTree<Zelto::PictureBook::ColorPanel>();
    // This has to come before the other checks: the same button first takes the photo and later
    // leads on, so a finished page would otherwise be asked for again.
    if (panel && panel->IsAllFinished() && CanTap("Menu/Button_21"))
        return Wish::Chore("All is coloured. Go on with the yellow button", {kTapCamera});
    if (const std::optional<Wish> wish = WishBeforePhoto(game))
        return *wish;

    Moves colouring = TakePage(*TheTable().Look().page);
    // The crayons are used in turn and start over after six, so field 6 is red again. The fields
    // are counted on the page that lies on the table.
    for (size_t field = 0; field < TheTable().Look().page->fields.size(); ++field)
        colouring.push_back(fmt::format("draw fill {} field {}", kCrayons[field % std::size(kCrayons)], field));
    colouring.push_back(kTapCamera);
    // The wrong answer leaves a single red point at the first corner of the first area, and all
    // fields stay without a filling.
    const Zelto::Point2f corner = game.GetPagePayload().validArea[0].geometry[0];
    return Wish::Question(WhileBlank("Choose a crayon, and click each field with a star. Any colour will do",
                                     "When every field with a star has a colour, click the camera button"),
                          colouring,
                          {"draw erase", fmt::format("draw red {:.3f} {:.3f}", corner.x, corner.y), kTapCamera});
}

Wish WishOfPainting(Zelto::TOLV::GamePaint& game)
{
    // Both buttons must be ready, since this is the stage after the photo. It is asked before the
    // camera, as is the choice of a picture below.
    if (CanTap("frame/btnRecolor") && CanTap("Result/Button_1"))
        return Wish::Chore("The palette gives other colours. Go on with the yellow button", {"tap Result/Button_1"});
    if (CanTap("Choice/0"))
        return Wish::Chore("On the tablet, click the picture that you want to draw", {"tap Choice/0"});
    if (const std::optional<Wish> wish = WishBeforePhoto(game))
        return *wish;

    Moves drawing = DrawBall(*TheTable().Look().page);
    drawing.push_back(kTapCamera);
    // The right answer photographs a drawn ball, the wrong one a page from which everything has
    // been erased.
    return Wish::Question(WhileBlank("Draw into the page's frame, or drop a picture file there",
                                     "When the picture is ready, click the camera button on the tablet"),
                          drawing, {"draw erase", kTapCamera});
}

const Game kDots{WishOfDots};
const Game kColouring{WishOfColouring};
const Game kPainting{WishOfPainting};

} // namespace
} // namespace desk
