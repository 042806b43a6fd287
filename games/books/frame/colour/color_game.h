#pragma once

#include "games/books/frame/drawing/drawing_game.h"

namespace Zelto::PictureBook {

/// The colour game. The page's valid areas are its fields; the service scores them in blocks, one for each question of
/// `questionLevel1`, whatever the difficulty.
class ColorGame : public DrawingGame
{
public:
    /// Each block's score for each of its areas. What has no score gets 0.
    static std::vector<float> ScoresOfAreas(const BookPage& page, const std::vector<float>& scoresOfBlocks);

protected:
    explicit ColorGame(Series& books)
        : DrawingGame(books, "color", ServiceBits::SERVICE_COLOR, AiCore::MODE_COLOR_SERVICE)
    {
    }

private:
    void OnGameInit() override;
    void OnGameExit() override;
    void OnColor(const std::string& bookId, const std::string& pageId, const std::string& img,
                 const std::vector<float>& scores);
};

} // namespace Zelto::PictureBook
