// What a level of either drawing pack wants.

#include "desktop/doors/games/drawing_wish.h"

#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/doors/games/table_wish.h"
#include "games/frame/drawing/base_draw_game_ctrl.h"

namespace desk {

Moves TakePage(const Page& page, const std::string& scribble)
{
    // Page ids "2", "5" and "8" leave the rest 2 and keep their drawing; "6" leaves 0 and is
    // erased. An id that doesn't begin with a number counts as 0, and so is erased too.
    if (std::atoi(page.pageId.c_str()) % 3 != 2)
        return {"draw erase"};
    return scribble.empty() ? Moves() : Moves{scribble};
}

// Builds strokes relative to the first drawing area, or to the whole page if it has none.
Moves DrawBall(const Page& page)
{
    constexpr int kCorners = 16;
    const Rect area = page.drawingAreas.empty() ? Rect{{0, 0}, {1, 1}} : BoundsOf(page.drawingAreas[0]);
    // Turns a place between -1 and 1 into page coordinates, at most 0.35 of the area's size from
    // its centre. On a whole page, x = 1 becomes 0.85, so the ball keeps clear of the edge.
    const auto at = [&](float x, float y) {
        const Vec2 place = area.Center() + area.Size() * Vec2{x, y} * 0.35f;
        return fmt::format(" {:.2f} {:.2f}", place.x, place.y);
    };
    std::string outline;
    // Runs to 16 inclusive: the 17th point repeats the first and closes the outline. The steps are
    // 22.5 degrees.
    for (int corner = 0; corner <= kCorners; ++corner) {
        const float angle = float(corner) * 360 / kCorners * engine::kRadiansPerDegree;
        outline += at(std::cos(angle), std::sin(angle));
    }
    // An erase has to come before the first stroke, so these moves lead the list.
    Moves moves = TakePage(page, "draw violet" + at(-0.4f, -0.3f) + at(0.4f, -0.2f));
    // The outline is drawn before the fill, which starts inside it.
    moves.insert(moves.end(), {"draw brown" + outline, "draw fill orange" + at(0, 0),
                               "draw red width 0.04" + at(-0.6f, 0.5f) + at(-0.3f, 0.3f) + at(0, 0.6f) +
                                   at(0.3f, 0.3f) + at(0.6f, 0.5f),
                               "draw green width 0.05" + at(-0.3f, -0.6f) + at(0, -0.8f) + at(0.3f, -0.6f)});
    return moves;
}

namespace {

Wish WishOfDrawingLevel(Zelto::Draw::BaseDrawGameCtrl& level)
{
    if (IsShown("ResultUI/PlayAgainUI"))
        return Wish::Nothing("Yellow plays again, the arrow leads to the other stories, the violet book to all books");
    if (IsShown("ResultView/Result"))
        return TellOfButton("ResultUI/ReturnBtn",
                            "The story is over. The yellow arrow goes on, the green button plays it again");

    // The page matters both when the game asks for it and when it is to be photographed; a wish
    // for the right page goes before anything else.
    const bool isAsking = IsShown("UIOpenBook"), offersPhoto = CanTap("PhotoBtn");
    if (isAsking || offersPhoto)
        if (const std::optional<Wish> wish = WishForPage(level.GetGameBookId(), level.GetGamePageId()))
            return *wish;
    if (isAsking)
        return Wish::Nothing("That is the right page. Listen");
    if (CanTap("Video/CloseBtn"))
        return Wish::Chore("The film shows what to draw. Draw along, or skip it with the arrow",
                           {"tap Video/CloseBtn"});
    if (!offersPhoto)
        return Wish::Nothing();

    // Reached only when WishForPage had nothing to ask for, so a page is taken to lie open.
    Moves drawing = DrawBall(*TheTable().Look().page);
    drawing.push_back("tap PhotoBtn");
    // The wrong answer photographs a page just erased. Both lists end with the camera, which
    // confirms the answer.
    return Wish::Question(
        WhileBlank("Draw what the small card shows into the page's frame, or drop a picture file there",
                   "When the picture is ready, click the camera button on the tablet"),
        drawing, {"draw erase", "tap PhotoBtn"});
}

const Game kDrawingLevel{WishOfDrawingLevel};

} // namespace
} // namespace desk
