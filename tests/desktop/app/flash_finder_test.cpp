/*
 * Feeds a FlashFinder short runs of drawn frames and checks how many flashes it counts in each.
 * What Look returns depends on the frames before it, so every row of the table gets a finder of
 * its own.
 */
#include "desktop/app/flash_finder.h"

#include <gtest/gtest.h>

namespace desk {
namespace {

using namespace engine;

struct Square
{
    int left, width = 10;
};
// With width 0 the column loop never runs, which leaves the plain background.
constexpr Square kNone{0, 0};

/// A dark picture with a bright square.
Bitmap PictureOf(const Square& square)
{
    Bitmap picture(60, 60, {20, 20, 60, 255});
    for (int row = 20; row < 30; ++row)
        for (int column = square.left; column < square.left + square.width; ++column)
            picture(column, row) = {255, 220, 120, 255};
    return picture;
}

TEST(FlashFinderTest, OnlyWhatShowsOrIsMissingForOneFrameIsAFlash)
{
    struct Case
    {
        const char* what;
        std::vector<Square> frames;
        int flashes;
    };
    // In the last row the square narrows about column 10, with widths 10, 4, 0, 4, 10. It is gone
    // for one frame, yet that is no flash, unlike the second row, where it vanishes at a stroke.
    for (const auto& [what, frames, flashes] : {
             Case{"shows for one frame", {kNone, kNone, {5}, kNone, kNone}, 1},
             Case{"is missing for one frame", {{5}, {5}, kNone, {5}, {5}}, 1},
             Case{"jumps aside and back while it moves", {{5}, {6}, {40}, {8}, {9}}, 1},
             Case{"moves", {{5}, {10}, {15}, {20}, {25}, {30}}, 0},
             Case{"appears and stays", {kNone, kNone, {5}, {5}, {5}}, 0},
             Case{"is replaced at a cut", {{5}, {5}, {40}, {40}, {40}}, 0},
             Case{"shows for one frame after a cut", {{20}, {40}, {5}, {40}, {40}}, 1},
             Case{"turns round", {{5, 10}, {8, 4}, {10, 0}, {8, 4}, {5, 10}}, 0},
         }) {
        FlashFinder finder;
        int found = 0;
        for (const Square& square : frames)
            found += finder.Look(PictureOf(square));
        EXPECT_EQ(found, flashes) << what;
    }
}

} // namespace
} // namespace desk
