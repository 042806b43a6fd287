#include "games/frame/drawing/drawn_shape.h"

#include <gtest/gtest.h>

#include "tests/support/drawn_rows.h"

namespace Zelto::Draw {
namespace {

TEST(SeatTest, IsOnWhatIsBroadAndBesideWhatRisesFromIt)
{
    const struct
    {
        const char* what;
        Rows drawing;
        Vec2 seat;
    } kCases[] = {
        {"a boat with mast and flag",
         {"     ###  ", //
          "     ###  ", //
          "     #    ", //
          "##########", //
          " ######## "},
         {.3f, .4f}},
        {"an engine with its cab at the left",
         {"###     # ", //
          "###     # ", //
          "##########", //
          "##########", //
          " ##    ## "},
         {.5f, .6f}},
        {"a ball",
         {"    ##    ", //
          "  ######  ", //
          " ######## ", //
          "  ######  ", //
          "    ##    "},
         {.5f, .8f}},
        {"a pole, narrower than the seat",
         {"          ", //
          "       #  ", //
          "       #  ", //
          "       #  ", //
          "       #  "},
         {.7f, .8f}},
    };
    for (const auto& [what, drawing, seat] : kCases) {
        const Vec2 found = SeatOn(Drawn(drawing), .4f);
        EXPECT_NEAR(found.x, seat.x, .051f) << what;
        EXPECT_FLOAT_EQ(found.y, seat.y) << what;
    }
}

TEST(HeightTest, IsThatOfTheMiddleWhateverThinThingRisesThere)
{
    const Rows flatCarWithCrane = {"     #    ", //
                                   "#    #    ", //
                                   "##########", //
                                   " ##    ## "};
    EXPECT_FLOAT_EQ(HeightInMiddle(Drawn(flatCarWithCrane)), .5f);
}

TEST(BodyTest, HasNoStringAndLiesBetweenTwoWings)
{
    const struct
    {
        const char* what;
        Rows drawing;
        Vec2 body;
    } kCases[] = {
        {"a kite on a string",
         {"       #  ", //
          "      ### ", //
          "     #####", //
          "      ### ", //
          "       #  ", //
          "      #   ", //
          "     #    ", //
          "   ##     ", //
          "###       "},
         {.75f, .72f}},
        {"a butterfly",
         {" ###   ### ", //
          "#### # ####", //
          "###########", //
          " ###   ### "},
         {.5f, .5f}},
    };
    for (const auto& [what, drawing, body] : kCases) {
        const Vec2 found = BodyOf(Drawn(drawing));
        EXPECT_NEAR(found.x, body.x, .05f) << what;
        EXPECT_NEAR(found.y, body.y, .08f) << what;
    }
}

} // namespace
} // namespace Zelto::Draw
