#pragma once

#include "games/books/frame/drawing/drawing_game.h"

namespace Zelto::PictureBook {

/// Connect the dots. The page's valid areas are the dots, in the order of their numbers.
class LineGame : public DrawingGame
{
protected:
    explicit LineGame(Series& books) : DrawingGame(books, "line", ServiceBits::SERVICE_LINE, AiCore::MODE_LINE_SERVICE)
    {
    }

private:
    void OnGameInit() override;
    void OnGameExit() override;
    void OnLine(const std::string& bookId, const std::string& pageId, const std::string& img,
                const std::vector<float>& scores);
};

} // namespace Zelto::PictureBook
