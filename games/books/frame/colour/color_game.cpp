/*
 * Links the game to the colour service, from the page's outlines on the way in to a score for each
 * area on the way out. OnGameInit subscribes and hands over the areas and their grouping into
 * blocks. OnColor spreads the block scores that come back over the areas and passes them with the
 * photo to OnDraw, until OnGameExit ends the subscription.
 */
#include "games/books/frame/colour/color_game.h"

#include <fmt/ranges.h>

#include "games/books/frame/data/draw_payloads.h"
#include "games/frame/packs/list_entry.h"
#include "recognition/services/color_service.h"

namespace Zelto::PictureBook {

void ColorGame::OnGameInit()
{
    DrawingGame::OnGameInit();
    ListenTo<ColorService>();
    ColorService::AddOnColorCallback({this, &ColorGame::OnColor});
    ShowPanel();

    std::vector<double> points;
    std::vector<int32_t> numbersOfArea, areasOfBlock;
    for (const BookPage::Area& area : GetPagePayload().validArea) {
        const std::vector<double> outline = BookPage::FlatGeometry(area.geometry);
        points.insert(points.end(), outline.begin(), outline.end());
        // Counts plain numbers, not points, as that is what the joined list holds.
        numbersOfArea.push_back(std::ssize(outline));
    }
    for (const BookPage::Question& block : GetPagePayload().questionLevel1)
        areasOfBlock.push_back(std::ssize(block.validAreaIDList));
    ColorService::SetOfflineData(points, numbersOfArea, areasOfBlock);
}

void ColorGame::OnGameExit()
{
    DrawingGame::OnGameExit();
    StopListeningTo<ColorService>();
    ColorService::RemoveOnColorCallback({this, &ColorGame::OnColor});
}

// Goes by position, not by id, so the page's areas must stand in the order of the blocks. Blocks
// of 2 and 3 areas with scores 0.9 and 0.4 give 0.9, 0.9, 0.4, 0.4, 0.4.
std::vector<float> ColorGame::ScoresOfAreas(const BookPage& page, const std::vector<float>& scoresOfBlocks)
{
    std::vector<float> scores;
    for (int block = 0; block < std::ssize(page.questionLevel1); ++block)
        scores.insert(scores.end(), page.questionLevel1[block].validAreaIDList.size(),
                      EntryOrEmpty(scoresOfBlocks, block));
    // Areas beyond the last block get 0 and a surplus is cut off, so that an index fits both
    // lists.
    scores.resize(page.validArea.size());
    return scores;
}

void ColorGame::OnColor(const std::string& bookId, const std::string& pageId, const std::string& img,
                        const std::vector<float>& scores)
{
    Log::I("color scores: {}", fmt::format("{}", fmt::join(scores, ",")));
    OnDraw(bookId, pageId, ColorPayload(img, ScoresOfAreas(GetPagePayload(), scores)));
}

} // namespace Zelto::PictureBook
