/*
 * Checks when a drawing counts as mirrored against its lesson pictures, and what TurnDrawing makes
 * of a picture file. The first test works on bitmaps in memory. The others write PNG files to the
 * data folder, hand over the path together with that of a lesson, and look at the path that comes
 * back or decode the picture behind it. Where a test expects the very path it gave, the drawing
 * has to be left as it is. Small grids of # spell out drawings and results cell by cell.
 */
#include "games/frame/drawing/turned_drawing.h"

#include <gtest/gtest.h>

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "tests/support/drawn_rows.h"
#include "tests/support/engine_test.h"
#include "tests/support/in_crayon.h"

namespace Zelto::Draw {
namespace {

// Both lessons have their heavy side at the left and their light end at the right, so they agree
// on the front. One has a gap before its funnel, the other slopes down without one, which keeps
// the cases from leaning on a single outline.
const std::vector<Bitmap> kEngines{Drawn({"###   #", //
                                          "###   #", //
                                          "#######", //
                                          "#######"}),
                                   Drawn({"####   ", //
                                          "#####  ", //
                                          "###### ", //
                                          "#######"})};

TEST(LooksBackTest, WhatIsDrawnTheOtherWayRoundThanInTheLessonLooksBack)
{
    // The first six cases are three pairs of exact mirror images: " ##   # " must pass and " #
    // ## " must be caught. An answer that ignored the direction would therefore fail in each pair.
    // The last three have no clear front and must come out false, even the ball that is lopsided
    // by one cell and the blank picture.
    const struct
    {
        const char* what;
        Rows drawing;
        bool looksBack;
    } kCases[] = {
        {"an engine with its cab at the left", {"        ", " ##   # ", " ###### "}, false},
        {"one with its cab at the right", {"        ", " #   ## ", " ###### "}, true},
        {"one that pulls a wagon", {"     ###   #", "     ###   #", "#### #######", "############"}, false},
        {"one that pulls it to the left", {"#   ###     ", "#   ###     ", "####### ####", "############"}, true},
        {"one without a cab, its funnel at the right", {"        ", "      # ", "########"}, false},
        {"one without a cab, its funnel at the left", {"        ", " #      ", "########"}, true},
        {"a ball", {" ### ", "#####", "#####", " ### "}, false},
        {"a ball with a dent", {" ### ", "#####", "#####", " ####"}, false},
        {"nothing", {"   "}, false},
    };
    for (const auto& [what, drawing, looksBack] : kCases)
        EXPECT_EQ(LooksBack(Drawn(drawing), kEngines), looksBack) << what;
    // Whatever its fins are like, a fish has its waist before the tail.
    const std::vector fish{Drawn({"##   ####  ", //
                                  "  ######## ", //
                                  " ##########", //
                                  "##   ####  "})};
    // In columns 7 and 8 just the middle row is filled. That waist puts the tail at the right,
    // while the lesson has its waist at the left.
    EXPECT_TRUE(LooksBack(Drawn({"   ###      ", //
                                 "  #####  ## ", //
                                 " ########## ", //
                                 "  #####  ## ", //
                                 "   ###   ## "}),
                          fish));
    // The waist is at columns 2 to 4, as in the lesson. The gap of one column near the nose, in
    // the second row, must not pass for another.
    EXPECT_FALSE(LooksBack(Drawn({"       #    ", //
                                  "##   ##### #", //
                                  " ###########", //
                                  "##   ####   "}),
                           fish));
    // In the second row the body starts two cells from the left and reaches the right edge, so the
    // longer bonnet is at the left. The drawing below leaves one cell at the left and two at the
    // right, a small difference that has to be enough.
    const std::vector car{Drawn({"   ######## ", //
                                 "  ##########", //
                                 "############", //
                                 " ##      ## "})};
    EXPECT_TRUE(LooksBack(Drawn({"  ########  ", //
                                 " #########  ", //
                                 "############", //
                                 " ##      ## "}),
                          car))
        << "with its longer bonnet at the right";
    // The lesson is its own mirror image, so it can't say which way is ahead, and even a plainly
    // one-sided drawing must not count as looking back.
    EXPECT_FALSE(LooksBack(Drawn({"#  ", "###"}), std::vector{Drawn({" # ", "###"})})) << "of what has no front";
}

struct TurnedDrawing : EngineTest
{
};

TEST_F(TurnedDrawing, TheTurnedCopyLiesBesideTheDrawing)
{
    const std::string folder = engine::DataFolder() + "/turned/";
    const auto keep = [&](const std::string& name, const Bitmap& picture) {
        WriteFile(folder + name, EncodePng(picture));
        return folder + name;
    };
    const std::string lesson = keep("lesson.png", kEngines[0]);
    const std::string back = keep("back.png", Drawn({"#   ##", "######"}));

    // The upper row "#   ##" has to come back as "##   #". The lower row is the same either way
    // and shows that nothing is turned upside down.
    const std::string ahead = TurnDrawing(back, Turn::Ahead, {lesson});
    EXPECT_EQ(DecodePicture(ReadFile(ahead)).pixels, Drawn({"##   #", "######"}).pixels);
    // Turning what has been turned must settle: the result is given in again and its own path
    // comes back.
    EXPECT_EQ(TurnDrawing(ahead, Turn::Ahead, {lesson}), ahead);
    // Without a file or a lesson there is nothing to go by, and the path is handed back instead of
    // a failure.
    EXPECT_EQ(TurnDrawing("lost.png", Turn::Lying, {}), "lost.png");
}

TEST_F(TurnedDrawing, WhatIsLongLiesOrStandsWithItsNoseAsInTheLesson)
{
    // The blank rows are part of the expected picture. A drawing 4 wide and 6 high comes back 6 by
    // 6, with the engine in the middle.
    const Rows engine = {"      ", "##   #", "##   #", "######", "######", "      "},
               rocket = {" #  ", " #  ", "### ", "### "};
    const Rows glove = {"#####", "#####", "#####", " ### ", " ### "};
    const Rows dogToTheRight = {"           ", "       # # ", "       ### ", "#      ### ", " ######### ",
                                "  #######  ", "  #######  ", "  # # # #  ", "  # # # #  ", "           "};
    // The exact mirror image of the dog above. Both are used as drawing and as expected result, so
    // each direction is tested with and without a change.
    const Rows dogToTheLeft = {"           ", " # #       ", " ###       ", " ###      #", " ######### ",
                               "  #######  ", "  #######  ", "  # # # #  ", "  # # # #  ", "           "};
    const Rows engineFromFront = {" ## ", "####", "####", "####", "####", "#  #"};
    const Rows car = {"  ####   ", " ######  ", "#########", "#########", " #     # "};
    // The sun fills the upper left corner and touches the van, so the two are one shape. Its
    // weight at the left must not turn a van whose bonnet is already at the right.
    const Rows vanWithSun = {"###       ", "###       ", "  ######  ", "  ####### ",
                             "  ########", "  ########", "   #    # "};
    // Seven rows by five columns: higher than long, yet it must not be laid on its side, since its
    // wheels are already below.
    const Rows tallEngine = {"##  #", "##  #", "##  #", "##  #", "##  #", "#####", "#####"};
    // A quarter turn clockwise makes the first column of the nose-up engine, read from below as
    // "##   #", the top row of the lesson. With the wheels at the left the same turn would leave
    // the engine on its back, so that case needs a flip as well. The dogs are given an engine that
    // faces right as their lesson, and still HeadLeft must win over it.
    const struct
    {
        const char* what;
        Turn turn;
        Rows lesson, drawing, expected;
    } kCases[] = {
        {"an engine, nose up, its wheels at the right",
         Turn::Lying,
         engine,
         {"####", "  ##", "  ##", "  ##", "####", "####"},
         engine},
        {"one with its wheels at the left",
         Turn::Lying,
         engine,
         {"####", "##  ", "##  ", "##  ", "####", "####"},
         engine},
        {"a tall one, which stands on its wheels", Turn::Ahead, engine, tallEngine, tallEngine},
        {"one that comes towards us", Turn::Ahead, engine, engineFromFront, engineFromFront},
        {"a van that a sun touches", Turn::Ahead, car, vanWithSun, vanWithSun},
        {"a slanting board",
         Turn::Lying,
         {"###"},
         {"#  ", " # ", "  #"},
         {"     ", "     ", "#####", "     ", "     "}},
        {"a slanting rocket, nose right",
         Turn::Ahead,
         {"    #", "#####", "    #"},
         {"   ##", "  ###", "# ## ", "##   ", " ##  "},
         {"      ", " ##  #", "######", " ##  #", "      ", "      "}},
        {"an aeroplane seen from above, as broad as long",
         Turn::Flying,
         {"#  ##  ", "#######", "#  ##  "},
         {"   #   ", "   #   ", "#######", "#######", "   #   ", "   #   ", "  ###  "},
         {"   ##  ", "   ##  ", "#  ##  ", "#######", "#  ##  ", "   ##  ", "   ##  "}},
        {"one with its nose at the right",
         Turn::Flying,
         {"#  ##  ", "#######", "#  ##  "},
         {"   ##  ", "   ##  ", "#  ##  ", "#######", "#  ##  ", "   ##  ", "   ##  "},
         {"   ##  ", "   ##  ", "#  ##  ", "#######", "#  ##  ", "   ##  ", "   ##  "}},
        {"an airship",
         Turn::Flying,
         {" #### ", "######", "  ##  "},
         {"####", "####", " ## "},
         {"####", "####", " ## "}},
        {"a rocket, nose left", Turn::Upright, rocket, {"  ##", "####", "  ##"}, rocket},
        {"a rocket, nose right", Turn::Upright, rocket, {"##  ", "####", "##  "}, rocket},
        {"a dog that looks right", Turn::HeadLeft, engine, dogToTheRight, dogToTheLeft},
        {"one that looks left", Turn::HeadLeft, engine, dogToTheLeft, dogToTheLeft},
        {"one that looks left where others fly to the right", Turn::HeadRight, engine, dogToTheLeft, dogToTheRight},
        {"one that looks right there", Turn::HeadRight, engine, dogToTheRight, dogToTheRight},
        {"a glove, its cuff above", Turn::Upright, glove, {" ### ", " ### ", "#####", "#####", "#####"}, glove},
    };
    const std::string folder = engine::DataFolder(), lesson = folder + "/lesson.png", path = folder + "/long.png";
    // Both paths stay the same while their contents change, so a result left over from an earlier
    // case would fail wherever another picture is expected.
    for (const auto& [what, turn, taught, drawing, expected] : kCases) {
        WriteFile(lesson, EncodePng(Drawn(taught)));
        WriteFile(path, EncodePng(Drawn(drawing)));
        EXPECT_EQ(DecodePicture(ReadFile(TurnDrawing(path, turn, {lesson}))).pixels, Drawn(expected).pixels) << what;
    }
}

TEST_F(TurnedDrawing, WhatWasDrawnBesideItIsTurnedWithItButDoesNotTellHow)
{
    const std::string sun = R"(<path d="M65 25h1M20 70h1M70 70l15 15"/><circle cx="40" cy="40" r="30"/>)";
    // The strip comes first in the drawing, so the car and the sun are painted over it. It runs
    // from the lower edge of the sun, at y 70, into the car or board, and so bridges the space
    // between them.
    const auto joinedBy = [](const char* strip) {
        return fmt::format(R"(<path d="{}" stroke="#FFF7E8" stroke-width="40"/>)", strip);
    };
    const std::string car = R"(<path d="M20 370v-90h60l30 -70h110l40 70h110v90z"/>
        <circle cx="100" cy="370" r="30"/><circle cx="300" cy="370" r="30"/>)";
    // The line starts at (20, 330) and ends at (100, 370) without closing, so the inside of the
    // car is open to what surrounds it.
    const std::string openCar = R"(<path d="M20 330v-50h60l30 -70h110l40 70h110v90h-270"/>)";
    // The head ends at y 190 and the handle starts at 220. The head alone is 240 wide and 160 high
    // and would seem to lie, but with its handle the racket is 340 high and stands.
    const std::string racket = R"(<ellipse cx="200" cy="110" rx="120" ry="80"/><path d="M185 220h30v150h-30z"/>)";
    const std::string board = R"(<ellipse cx="200" cy="340" rx="190" ry="45"/>)";
    const struct
    {
        const char* what;
        Turn turn;
        std::string lesson, drawing;
    } kCases[] = {
        {"a car and a sun", Turn::Ahead, car, joinedBy("M40 70L60 300") + car + sun},
        {"one with an open outline", Turn::Ahead, car, joinedBy("M40 70L60 300") + openCar + sun},
        {"a racket whose handle is apart", Turn::Upright, racket, racket},
        {"a board and a sun", Turn::Lying, board, joinedBy("M40 70L60 330") + board + sun},
    };
    const std::string folder = engine::DataFolder(), lesson = folder + "/lesson.png", path = folder + "/sunny.png";
    for (const auto& [what, turn, taught, shapes] : kCases)
        for (const bool isClean : {true, false}) {
            const Bitmap drawing = isClean ? InCrayon(shapes) : InKitchen(InCrayon(shapes));
            WriteFile(lesson, EncodePng(InCrayon(taught)));
            WriteFile(path, EncodePng(drawing));
            // The main thing in each drawing already lies as in its lesson, so a different path
            // means that the sun, the gap or the kitchen has swayed the judgement.
            EXPECT_EQ(TurnDrawing(path, turn, {lesson}), path) << what << (isClean ? "" : " in a kitchen");
        }
}

TEST_F(TurnedDrawing, AFlagLosesThePoleThatWasDrawnWithIt)
{
    // The empty lower rows show that the picture keeps its size when the pole goes. A flag with
    // its pole at the right must end up with its cloth at the left too. The pennant and the
    // leaning stroke are narrow in places but have no pole, and nothing may be cut from them.
    const Rows flag = {"#####  ", "#####  ", "       ", "       "};
    const struct
    {
        const char* what;
        Rows drawing, flag;
    } kCases[] = {
        {"on a pole", {"#####  ", "#####  ", "#      ", "#      "}, flag},
        {"on a pole at the right", {"  #####", "  #####", "      #", "      #"}, flag},
        {"without a pole", flag, flag},
        {"a pennant", {"#      ", "#####  ", "###### ", "##     "}, {"#      ", "#####  ", "###### ", "##     "}},
        {"a leaning stroke",
         {"    #  ", "   #   ", "  #    ", " #     "},
         {"    #  ", "   #   ", "  #    ", " #     "}},
    };
    const std::string path = engine::DataFolder() + "/flag.png";
    for (const auto& [what, drawing, expected] : kCases) {
        WriteFile(path, EncodePng(Drawn(drawing)));
        EXPECT_EQ(DecodePicture(ReadFile(TurnDrawing(path, Turn::OffPole, {}))).pixels, Drawn(expected).pixels) << what;
    }
}

} // namespace
} // namespace Zelto::Draw
