/*
 * Joins the drawing game to LineService: entry registers OnLine and shows the panel, each result
 * goes on to OnDraw as a LinePayload, and exit takes the registration back.
 */
#include "games/books/frame/dots/line_game.h"

#include "games/books/frame/data/draw_payloads.h"
#include "recognition/services/line_service.h"

namespace Zelto::PictureBook {

void LineGame::OnGameInit()
{
    DrawingGame::OnGameInit();
    ListenTo<LineService>();
    LineService::AddOnLineCallback({this, &LineGame::OnLine});
    ShowPanel();

    Geometry dots;
    for (const BookPage::Area& area : GetPagePayload().validArea)
        dots.push_back(area.geometry[0]);
    // One point per area, its first, in the order in which the panel numbers the lines.
    LineService::SetOfflineData(BookPage::FlatGeometry(dots));
}

void LineGame::OnGameExit()
{
    DrawingGame::OnGameExit();
    StopListeningTo<LineService>();
    LineService::RemoveOnLineCallback({this, &LineGame::OnLine});
}

void LineGame::OnLine(const std::string& bookId, const std::string& pageId, const std::string& img,
                      const std::vector<float>& scores)
{
    OnDraw(bookId, pageId, LinePayload(img, scores));
}

} // namespace Zelto::PictureBook
