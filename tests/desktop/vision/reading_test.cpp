/*
 * Runs the vision library from frame to callback. A test lays things on the fixture's table, picks
 * the services with zeltohost_feed (true for one shot, false for a steady feed, -1 to end it),
 * steps with Run or Ask, and compares the lines the callbacks noted. A detection is heard as
 * "started", its outcome and "finished", with network lines in between when offline detection is
 * off. The last test has a second thread change the table during the steps.
 */
#include <atomic>
#include <thread>

#include "desktop/table/photograph.h"
#include "tests/desktop/vision/vision_test.h"
#include "tests/support/temporary_folders.h"

namespace desk {
namespace {

using namespace Zelto::Native;
using testing::ElementsAre;
using testing::IsEmpty;
using Zelto::MotionDetectionType;
using VisionReading = VisionTest;
using VisionThreads = VisionTest;

TEST_F(VisionReading, AMoveIsMotionFirstAndIsReadOnceInFixedFrames)
{
    zeltoopt_motion_service_set_detection_type(MotionDetectionType::GAME_RANGE);
    // kMotion hands the frame of a POINT report to this service, so the move below ends in a card
    // reading without another feed.
    sReadsOnPoint = SERVICE_CARD;
    zeltohost_feed(SERVICE_MOTION | SERVICE_REGION, false);
    EXPECT_THAT(Run(12), ElementsAre("region", "START", "STATIC"));

    table.SetHandBusy(true);
    table.Lay({Deck::Letters, "B", {0.7f, 0.5f}});
    table.Lay({Deck::Letters, "x", {0.3f, 0.5f}});
    // Laid 0.01 beside x, this card covers it, so x is absent from the reading below.
    table.Lay({Deck::Letters, "a", {0.31f, 0.5f}});
    table.Lay({Deck::Numbers, "3", {0.5f, 0.8f}});
    EXPECT_THAT(Run(60), testing::Each("MOVING"));

    table.SetHandBusy(false);
    // Four motion reports fit into 19 frames when one comes every sixth frame: in frames 1, 7, 13
    // and 19. The last one says POINT, and its frame starts the card reading at once.
    EXPECT_THAT(Run(19), ElementsAre("MOVING", "STATIC", "STATIC", "POINT", "started"));
    // A pause silences the motion reports but does not stop a reading under way: it ends in the
    // twelfth frame of the pause.
    zeltohost_set_paused(true);
    EXPECT_THAT(Run(11), IsEmpty());
    EXPECT_THAT(Run(1), ElementsAre("cards a@0.31 B@0.70", "finished"));
    zeltohost_set_paused(false);
    EXPECT_THAT(Run(5), IsEmpty()) << "the app needs a frame to take the result over";
    // Motion begins again at START because OnFinished resets its state.
    EXPECT_THAT(Run(1), ElementsAre("START"));
    EXPECT_THAT(Run(120), testing::Each("STATIC"));
}

TEST_F(VisionReading, ABookIsReadWhenAFingerRestsOnIt)
{
    sReadsOnPoint = SERVICE_BOOK;
    zeltohost_feed(SERVICE_MOTION, false);
    OpenPage();
    EXPECT_THAT(Run(60), testing::Not(testing::Contains("POINT")));

    const Vec2 fingertip = PageToTable({0.25f, 0.75f});
    table.Point(fingertip);
    // The finger rests for the whole run, yet the page is read just once.
    EXPECT_THAT(Run(60), testing::Contains("book tale 3 0.25 0.75").Times(1));

    // The same fingertip, given in table coordinates, must come out at the place on the page that
    // the book result named.
    double x = 0, y = 0;
    zeltofun_utils_transform_position(&x, &y, fingertip.x, fingertip.y);
    EXPECT_NEAR(x, 0.25, 1e-5);
    EXPECT_NEAR(y, 0.75, 1e-5);

    zeltohost_feed(-1, false);
    // sLastFrame still holds the pointer from an earlier motion callback. Handing it over now must
    // start nothing, so a frame has to be passed on inside its callback, as kMotion does.
    zeltoopt_input_image(sLastFrame, SERVICE_BOOK);
    EXPECT_THAT(Run(60), IsEmpty()) << "a frame is gone when its callback has returned";
}

TEST_F(VisionReading, WithHighPrecisionTheMovingFingerIsToldOnThePage)
{
    static Vec2 told;
    // The lambda captures nothing and reaches told only because told is static. This callback
    // takes the place of kMotion, so no line is noted and no frame is handed on in this test.
    static const MotionServiceCallback kFollow{[](const auto* seen) { told = {seen->fingerX, seen->fingerY}; }};
    zeltoopt_motion_service_set_callback(&kFollow);
    zeltohost_feed(SERVICE_MOTION, false);
    OpenPage();
    const Vec2 onPage{0.1f, 0.9f};
    table.Point(PageToTable(onPage));
    for (const bool isPrecise : {true, false}) {
        zeltoopt_book_service_set_finger_high_precision_enabled(isPrecise);
        Run(12);
        // With high precision the finger comes in page coordinates, (0.1, 0.9); without it, in
        // those of the table.
        EXPECT_LT(Length(told - (isPrecise ? onPage : PageToTable(onPage))), 1e-5) << isPrecise;
    }
}

TEST_F(VisionReading, AOneShotWaitsOutAPauseAndGivesWayToTheNextRequest)
{
    zeltohost_set_paused(true);
    zeltohost_feed(SERVICE_BOOK, true);
    // This second one-shot replaces the book request before a frame was taken, so the only outcome
    // heard is "cards".
    zeltohost_feed(SERVICE_CARD, true);
    EXPECT_THAT(Run(60), IsEmpty());
    zeltohost_set_paused(false);
    EXPECT_THAT(Run(1), ElementsAre("started"));
    // Ending the feed after "started" does not cut the reading short: its result and "finished"
    // still come.
    zeltohost_feed(-1, false);
    EXPECT_THAT(Run(120), ElementsAre("cards", "finished"));
}

TEST_F(VisionReading, TheMirrorIsToldWhichWayToMove)
{
    for (const auto& [seat, line] : {std::pair{Seat::Right, "mirror 0"},
                                     {Seat::TooFarRight, "mirror 2"},
                                     {Seat::TooFarLeft, "mirror 3"},
                                     {Seat::Missing, "mirror 1"}}) {
        table.SetMirror(seat);
        zeltohost_feed(SERVICE_REFLECTOR, true);
        EXPECT_THAT(Run(12), ElementsAre(line));
    }
    OpenPage();
    // The mirror is still missing from the last round of the loop, so even an open page cannot be
    // read.
    EXPECT_EQ(Ask(SERVICE_BOOK), "failure 6 4097");
}

TEST_F(VisionReading, MathCardsCountOnlyOnTheRightBoardInFullView)
{
    // "2" asks for Board::Plus. The rounds below go through the wrong board, then the right one
    // too far left, too far right and in place; only the last gives a result, at first with no
    // cards.
    zeltoopt_animal_math_service_set_backboard("2");
    EXPECT_EQ(Ask(SERVICE_ANIMAL_MATH), "failure 6 12289");
    for (const auto& [board, seat, line] : {std::tuple{Board::Number, Seat::Right, "failure 6 12290"},
                                            {Board::Plus, Seat::TooFarLeft, "failure 6 12291"},
                                            {Board::Plus, Seat::TooFarRight, "failure 6 12292"},
                                            {Board::Plus, Seat::Right, "math"}}) {
        table.LayBoard(board, seat);
        EXPECT_EQ(Ask(SERVICE_ANIMAL_MATH), line);
    }
    for (const Card& card : ArrangeInRow(Deck::Math, {"cherry", "10", "8", "dot", "0"}, {0.5f, 0.5f}))
        table.Lay(card);
    EXPECT_EQ(Ask(SERVICE_ANIMAL_MATH), "math 11 12 20 22 23");
}

TEST_F(VisionReading, APuzzleIsCompleteWhenTheAnimalsOwnPiecesFitEachOther)
{
    zeltoopt_set_book_info_1("backboard", "0", SERVICE_ANIMAL);
    zeltoopt_animal_service_set_animal_id(1);
    EXPECT_EQ(Ask(SERVICE_ANIMAL), "failure 6 4097");
    table.LayBoard(Board::Puzzle);
    EXPECT_EQ(Ask(SERVICE_ANIMAL), "puzzle 0 0");

    std::vector<int> pieces;
    // Only bear1 is laid 0.05 to the right of its home; the shift is zero for the other three. So
    // there are cards, but the puzzle is not complete until Settle has moved that piece.
    float shift = 0.05f;
    for (const char* face : {"bear1", "bear2", "bear3", "bear4"}) {
        pieces.push_back(table.Lay({Deck::Pieces, face, Card{Deck::Pieces, face}.Home() + Vec2{shift, 0}}));
        shift = 0;
    }
    EXPECT_EQ(Ask(SERVICE_ANIMAL), "puzzle 0 1");
    table.Settle(pieces[0]);
    EXPECT_EQ(Ask(SERVICE_ANIMAL), "puzzle 1 1");
    // The same four fitting pieces do not complete the puzzle of another animal.
    zeltoopt_animal_service_set_animal_id(0);
    EXPECT_EQ(Ask(SERVICE_ANIMAL), "puzzle 0 1");

    // Now another board is wanted while the puzzle board still lies there, which fails until the
    // feeding board replaces it.
    zeltoopt_set_book_info_1("backboard", "1", SERVICE_ANIMAL);
    EXPECT_EQ(Ask(SERVICE_ANIMAL), "failure 6 4098");
    table.LayBoard(Board::Feeding);
    table.Lay({Deck::Food, "watermelon", {0.5f, 0.5f}});
    EXPECT_EQ(Ask(SERVICE_ANIMAL), "food watermelon");
}

TEST_F(VisionReading, AFailureOnDemandHitsItsServiceOnceAndStillFinishes)
{
    OpenPage();
    // Without offline detection a reading also notes "request" and a status, five lines in all, so
    // Ask, which expects three, cannot be used for the book.
    zeltoopt_set_page_detection_offline_enabled(false, SERVICE_BOOK);
    zeltohost_fail_next(SERVICE_BOOK, Zelto::ExceptionType::TYPE_NETWORK_ERROR, Zelto::ExceptionCode(77));
    // The failure waits for its own service: a card reading in between passes unharmed and does
    // not use it up.
    EXPECT_EQ(Ask(SERVICE_CARD), "cards");
    zeltohost_feed(SERVICE_BOOK, true);
    EXPECT_THAT(Run(60), ElementsAre("started", "request", "status 2", "failure 1 77", "finished"));
    zeltohost_feed(SERVICE_BOOK, true);
    // With no finger on the page both finger coordinates are -1.
    EXPECT_THAT(Run(60), ElementsAre("started", "request", "status 0", "book tale 3 -1.00 -1.00", "finished"));
}

TEST_F(VisionReading, CrayonsStayAtHandWhileThePageIsCheckedAndNothingIsFed)
{
    zeltoopt_set_book_info_1("tale", "3", SERVICE_PAINT);
    zeltoopt_set_book_info_1("tale", "4", SERVICE_BOOK);
    zeltoopt_set_book_info_1("backboard", "0", SERVICE_ANIMAL);
    zeltohost_feed(SERVICE_BOOK, true);
    zeltohost_feed(-1, false);
    EXPECT_EQ(table.WhatIsWanted().kit, Wanted::Kit::Drawing);
    // The page of the book service, "4", wins over the "3" given for painting, while the kit stays
    // the one for drawing even after the feed has ended.
    EXPECT_EQ(table.WhatIsWanted().pageId, "4");

    zeltoopt_motion_service_set_detection_type(MotionDetectionType::HOMOGRAPHY);
    zeltohost_feed(SERVICE_MOTION, false);
    zeltoopt_animal_math_service_set_backboard("2");
    EXPECT_EQ(table.WhatIsWanted().kit, Wanted::Kit::Board);
    EXPECT_EQ(table.WhatIsWanted().board, Board::Plus);
}

TEST_F(VisionReading, APointIsMappedIntoASlantedArea)
{
    // The area lists its corners as x, y pairs, each of which must land on the matching corner of
    // the unit square: the third, (0.8, 0.9), on (1, 1). All corners of flat coincide, so nothing
    // can be mapped and x must keep its 0.3.
    const double area[] = {0.2, 0.1, 0.9, 0.2, 0.8, 0.9, 0.1, 0.7}, flat[8] = {};
    const Vec2 corners[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    double x = 0, y = 0;
    for (int corner = 0; corner < 4; ++corner) {
        zeltofun_utils_point_turn_positive(&x, &y, area[2 * corner], area[2 * corner + 1], area, 603, 783);
        EXPECT_LT(Length(Vec2{float(x), float(y)} - corners[corner]), 1e-4) << corner;
    }
    x = 0.3;
    zeltofun_utils_point_turn_positive(&x, &y, 0.5, 0.5, flat, 603, 783);
    EXPECT_EQ(x, 0.3);
}

TEST_F(VisionThreads, EveryDetectionEndsInOrderWhileEverythingChangesAtFullSpeed)
{
    constexpr int64_t kFeeds[] = {SERVICE_MOTION | SERVICE_REGION,    SERVICE_BOOK,   -1,
                                  SERVICE_ANIMAL_MATH | SERVICE_CARD, SERVICE_ANIMAL, SERVICE_PAINT};
    const TemporaryFolders folders;
    zeltoopt_set_image_save_path((folders.Root() + "/algo").c_str(), SERVICE_CARD);
    EXPECT_EQ(Ask(SERVICE_CARD), "cards");
    // Loading the file shows that the card reading above left a picture in the folder set for it.
    EXPECT_NO_THROW(Picture::FromFile(folders.Root() + "/algo/card_debug.png"));
    zeltoopt_set_image_save_path(nullptr, 0);

    sReadsOnPoint = SERVICE_CARD;
    // The thread goes on changing the table through the final Run and the checks. The destructor
    // of jthread asks it to stop and joins it, before the folders and the fixture's table are
    // gone.
    std::jthread child([&](std::stop_token stop) {
        while (!stop.stop_requested()) {
            OpenPage();
            table.Move(table.Lay({Deck::Letters, "a", {0.2f, 0.2f}}), {0.5f, 0.5f});
            table.Point(Vec2{0.5f, 0.5f});
            Photograph(table.Look(), 36, 48);
            table.LayBoard(Board::Number);
        }
    });
    for (int step = 0; step < 6000; ++step) {
        // The feed changes every seventh step, 858 times in all. Step 7k is divisible by 3 just
        // when k is, so entries 0 and 3 of kFeeds are always one-shots and the other entries never
        // are.
        if (step % 7 == 0)
            zeltohost_feed(kFeeds[step / 7 % std::size(kFeeds)], step % 3 == 0);
        zeltohost_set_paused(step % 11 == 0);
        zeltoopt_card_service_set_card_type(CardType(step % 3));
        zeltoopt_set_book_info_1("tale", std::to_string(step % 5).c_str(), SERVICE_PAINT);
        // Only every fiftieth step waits for the library, so in between the changes overtake its
        // work.
        zeltohost_step(0.1, step % 50 == 0);
    }
    zeltohost_feed(-1, false);

    std::vector<std::string> heard = Run(600);
    // Motion lines start with a capital; without them and "region" only lines of detections are
    // left.
    std::erase_if(heard, [](const std::string& line) { return std::isupper(line[0]) || line == "region"; });
    ASSERT_GT(heard.size(), 100u);
    ASSERT_EQ(heard.size() % 3, 0u);
    // Taking the lines in threes works only if detections never overlap, not even those of
    // different services.
    for (size_t i = 0; i < heard.size(); i += 3)
        ASSERT_THAT(std::vector(&heard[i], &heard[i] + 3),
                    ElementsAre("started", testing::Not(testing::AnyOf("started", "finished")), "finished"));
}

} // namespace
} // namespace desk
