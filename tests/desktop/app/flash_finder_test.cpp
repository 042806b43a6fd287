#include "desktop/app/flash_finder.h"

#include <gtest/gtest.h>

namespace desk {
namespace {

using namespace engine;

/// A dark picture with a bright square, whose left edge is given; none for nothing.
Bitmap SquareAt(std::optional<int> left)
{
    Bitmap picture(60, 60, {20, 20, 60, 255});
    for (int row = 20; left && row < 30; ++row)
        for (int column = *left; column < *left + 10; ++column)
            picture(column, row) = {255, 220, 120, 255};
    return picture;
}

TEST(FlashFinderTest, OnlyWhatShowsOrIsMissingForOneFrameIsAFlash)
{
    struct Case
    {
        const char* what;
        std::vector<std::optional<int>> frames;
        int flashes;
    };
    const std::optional<int> none;
    for (const auto& [what, frames, flashes] : {
             Case{"shows for one frame", {none, none, 5, none, none}, 1},
             Case{"is missing for one frame", {5, 5, none, 5, 5}, 1},
             Case{"jumps aside and back while it moves", {5, 6, 40, 8, 9}, 1},
             Case{"moves", {5, 10, 15, 20, 25, 30}, 0},
             Case{"appears and stays", {none, none, 5, 5, 5}, 0},
             Case{"is replaced at a cut", {5, 5, 40, 40, 40}, 0},
         }) {
        FlashFinder finder;
        int found = 0;
        for (const auto& left : frames)
            found += finder.Look(SquareAt(left));
        EXPECT_EQ(found, flashes) << what;
    }
}

} // namespace
} // namespace desk
