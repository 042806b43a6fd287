#pragma once

#include "games/books/detective/frame/scenes.h"
#include "games/books/frame/drawing/drawing_game.h"

namespace Zelto::TOLV {

/// The child draws one of two samples into the page's first real area. Any drawing wins.
class GamePaint final : public PictureBook::DrawingGame
{
public:
    GamePaint()
        : DrawingGame(GameDataManager::GetInstance(), "paint", ServiceBits::SERVICE_PAINT, AiCore::MODE_PAINT_SERVICE)
    {
    }

private:
    void OnGameInit() override;
    void OnGameExit() override;
    void OnPaint(const std::string& bookId, const std::string& pageId, const std::string& img1, const std::string& img2,
                 const Rect2f& rect);
};

} // namespace Zelto::TOLV
