/*
 * Connects the shared drawing game with the paint service: it registers for results, hands over
 * the area to be drawn in, and passes what comes in as a payload to OnDraw until the exit
 * unregisters it.
 */
#include "games/books/detective/paint/game_paint.h"

#include "recognition/services/paint_service.h"

namespace Zelto::TOLV {

COMPONENT(GamePaint);

void GamePaint::OnGameInit()
{
    DrawingGame::OnGameInit();
    ListenTo<PaintService>();
    PaintService::AddOnPaintCallback({this, &GamePaint::OnPaint});
    ShowPanel();
    // The page must have at least one real area.
    PaintService::SetOfflineData(BookPage::FlatGeometry(GetPagePayload().realArea[0].geometry));
    PaintService::SetIsRecolor(true);
}

void GamePaint::OnGameExit()
{
    DrawingGame::OnGameExit();
    StopListeningTo<PaintService>();
    PaintService::RemoveOnPaintCallback({this, &GamePaint::OnPaint});
}

void GamePaint::OnPaint(const std::string& bookId, const std::string& pageId, const std::string& img1,
                        const std::string& img2, const Rect2f& rect)
{
    Log::I("paint rect: {}", rect.ToString());
    OnDraw(bookId, pageId, PaintPayload(img1, img2, rect));
}

} // namespace Zelto::TOLV
