/*
 * Plays recognition from a simulated table through to the game's handlers. The fixture gives its
 * table to the table host, sets that host's functions as the eyes of the desk's host, and steps it
 * in each outside phase. A test changes the table, lets frames pass, and compares the trace lines
 * that the service callbacks left. Taking the trace empties it, so an expectation covers only what
 * happened since the trace was last taken.
 */
#include "desktop/table/art.h"
#include "desktop/table/table.h"
#include "desktop/vision/zelto_host.h"
#include "engine/gfx/gl_context.h"
#include "engine/puppet/puppet.h"
#include "engine/storage/files.h"
#include "engine/ui/draw_scene.h"
#include "foundation/app/host_values.h"
#include "tests/recognition/services/recognition_test.h"

namespace Zelto {
namespace {

using desk::Board;
using desk::Deck;
using desk::Polygon;

/// From a move on the table, through the real host and library, to the game's handler.
class RecognitionAtTheTable : public RecognitionTest
{
protected:
    static constexpr desk::Rgb kCrayonGreen = 0x10E020;

    RecognitionAtTheTable()
    {
        desk::zeltohost_set_table(&table);
        host.eyes = {.feed = desk::zeltohost_feed, .setPaused = desk::zeltohost_set_paused};
    }
    // This body runs ahead of the members' destructors, so the host has let go of the table before
    // it is destroyed.
    ~RecognitionAtTheTable() override { desk::zeltohost_set_table(nullptr); }

    Lines Heard(double seconds)
    {
        RunSeconds(seconds);
        return Traced();
    }

    Lines Ask(int mode)
    {
        AiCore::SetMode(mode);
        return Heard(1);
    }

    /// A page with a drawing area in its middle and a field in its upper left corner.
    void OpenPage()
    {
        table.Open(std::make_shared<desk::Page>(desk::Page{"tale",
                                                           "3",
                                                           {{{0.1f, 0.3f}, {0.9f, 0.3f}, {0.9f, 0.9f}, {0.1f, 0.9f}}},
                                                           {{{0, 0}, {0.2f, 0}, {0.2f, 0.2f}, {0, 0.2f}}}}));
        BookInfo expected{"tale", "3"};
        ZeltoLibBridge::zeltoopt_set_book_info(expected, ServiceBits::SERVICE_PAINT | ServiceBits::SERVICE_LINE |
                                                             ServiceBits::SERVICE_COLOR);
        // These corners are the drawing area moved inwards by a tenth of its size on each side:
        // the width of 0.8 turns 0.1 and 0.9 into 0.18 and 0.82, the height of 0.6 turns 0.3 and
        // 0.9 into 0.36 and 0.84.
        PaintService::SetOfflineData({0.18, 0.36, 0.82, 0.36, 0.82, 0.84, 0.18, 0.84});
    }

    void DrawGreenBox()
    {
        table.Draw(Polygon{{0.3f, 0.4f}, {0.7f, 0.4f}, {0.7f, 0.7f}, {0.3f, 0.7f}, {0.3f, 0.4f}}, {});
        table.Fill({0.5f, 0.5f}, kCrayonGreen);
    }

    /// What is heard last before LookAgain ends, if the card is laid just before it, and so many frames after another
    /// look was asked for.
    template <class Service>
    std::string LookAtNewCard(Deck deck, int number, int mode, int framesBefore)
    {
        Service::SetRecognitionMode(mode);
        Service::Enable();
        // The frames spent here, before the card is changed, make the new look begin at different
        // points of a reading or of a loop's pause.
        RunFrames(framesBefore);
        table.TakeAllCards();
        table.Lay({deck, std::to_string(number), {0.5f, 0.5f}});
        Traced();
        // The look runs on the app object while frames go on. Only the last line heard is
        // returned, since a reading begun before the card was laid may still be told first.
        const TaskHandle look = HostValues::sApp->Start(Service::LookAgain());
        EXPECT_TRUE(RunUntil([&] { return look.HasFinished(); }, 6));
        const Lines heard = Traced();
        Service::Disable();
        RunSeconds(2);
        return heard.empty() ? "" : heard.back().substr(std::string("heard ").size());
    }

    static int GreenPixelsOf(const Bitmap& picture)
    {
        return int(std::ranges::count(picture.pixels, ToPixel(Color::Hex(kCrayonGreen))));
    }

    desk::Table table;
    // Members are destroyed in reverse order, so the camera stops stepping the host before the
    // table goes.
    FrameWork camera{Phase::Outside, [] { desk::zeltohost_step(Clock::RealFrameTime(), true); }};
};

TEST_F(RecognitionAtTheTable, APointingFingerHasItsPageReadInFixedFrames)
{
    std::optional<BookService::Finger> finger;
    BookService::AddOnFingerCallback({this, [&](auto seen) { finger = seen; }});
    OpenPage();
    // A first look without a finger makes the page known, and Heard empties the trace before the
    // timed part begins.
    BookService::LookNow();
    EXPECT_THAT(Heard(1), ElementsAre(StartsWith("heard book tale 3")));
    table.Point(desk::PageToTable({0.25f, 0.75f}));
    BookService::Enable();

    // Frames count from Enable. The pointing is logged at 19 and recognition stays off until the
    // result at 31; those 12 frames, at 60 to the second, are the reported cost of 0.2.
    EXPECT_THAT(Timed(2, {"heard", "to-host", "log i motion: P"}),
                ElementsAre("0 to-host ai/recognize/mode 2", StartsWith("19 log i motion: POINT => (0.27"),
                            "19 to-host ai/recognize/disable", "31 heard book tale 3 0.25 0.75",
                            "31 to-host ai/recognize/enable",
                            "31 to-host app/event book_service_recognize_success cost=0.2"));
    EXPECT_NEAR(finger.value().GetSupportFinger().value().y, 0.75, 1e-4);

    // This point is in table coordinates and lies off the page. There is still a finger then, only
    // without a support finger; with nobody pointing, the optional itself becomes empty.
    table.Point(Vec2{0.02f, 0.5f});
    RunSeconds(0.2);
    EXPECT_FALSE(finger.value().GetSupportFinger()) << "beside the page";
    table.Point({});
    RunSeconds(1);
    EXPECT_FALSE(finger);
}

TEST_F(RecognitionAtTheTable, LoopsKeepTheirPaceAndNeverMultiply)
{
    BookService::sRecognitionMode = BookService::RECOGNITION_MODE_LOOP;
    CardService::SetRecognitionMode(CardService::RECOGNITION_MODE_LOOP);
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_LOOP);
    const std::tuple<void (*)(), void (*)(), int, int> loops[] = {
        {BookService::Enable, BookService::Disable, 16, 3},
        {CardService::Enable, CardService::Disable, 256, 3},
        {AnimalMathService::Enable, AnimalMathService::Disable, 2048, 1},
        {[] { AnimalService::Enable("0"); }, AnimalService::Disable, 1024, 1},
    };
    for (const auto& [enable, disable, mask, seconds] : loops) {
        // A pause of 3 seconds gives 13 + 180 = 193 frames, so requests fall at 0, 193 and 386,
        // and the next, at 579, lies beyond the 420 frames watched. A pause of 1 second gives 0,
        // 73 and 146 out of 180.
        const int round = 13 + 60 * seconds; // a reading takes 13 frames from its request
        const auto request = [&](int number) {
            return fmt::format("{} to-host ai/recognize/mode {} once", number * round, mask);
        };
        enable();
        // Half a second is 30 frames, longer than a reading, so the loop is stopped during its
        // pause. A pause that outlived Disable would add requests to those of the restarted loop.
        RunSeconds(0.5);
        disable();
        Traced();
        enable();
        EXPECT_THAT(Timed(2 * seconds + 1, {"to-host ai/recognize/mode"}),
                    ElementsAre(request(0), request(1), request(2)));
        disable();
        EXPECT_THAT(Timed(4, {"to-host ai/recognize/mode"}), ElementsAre("0 to-host ai/recognize/mode -1"));
    }
}

TEST_F(RecognitionAtTheTable, CardsAreReadWhenTheyLieStillOrWhenTheGameAsks)
{
    CardService::SetCardType(CardService::CardType::CARD_NUMBER16);
    CardService::Enable();
    // The 7 is laid first but to the right of the 3, and the result lists the 3 first: order
    // follows place, not time.
    table.Lay({Deck::Numbers, "7", {0.7f, 0.5f}});
    table.Lay({Deck::Numbers, "3", {0.3f, 0.5f}});
    RunSeconds(2);
    EXPECT_THAT(Traced({"heard", "log i Card service"}),
                ElementsAre("log i Card service region: [0, 0 - 1, 1]", "heard cards 3 7"));

    table.SetHandBusy(true);
    EXPECT_THAT(Heard(1), IsEmpty());
    CardService::SetMotionOneshot();
    EXPECT_THAT(Heard(2), ElementsAre("heard cards 3 7"));
}

TEST_F(RecognitionAtTheTable, MathCardsAreHeldBackUntilNoHandMoves)
{
    AnimalMathService::SetBackboard(AnimalMathService::MathBackboard::PLUS);
    AnimalMathService::Enable();
    table.LayBoard(Board::Number);
    EXPECT_THAT(Heard(1), ElementsAre(StartsWith("heard failure 6 12290")));

    table.LayBoard(Board::Plus);
    table.Lay({Deck::Math, "8", {0.3f, 0.4f}});
    // Recognition goes off while a picture is being read, so the second card is laid in the middle
    // of a reading. That reading's result is still held back when the next one, with both cards,
    // replaces it; hence the warning and a single result.
    ASSERT_TRUE(RunUntil([] { return !AiCore::IsRecognitionEnabled(); }));
    table.Lay({Deck::Math, "dot", {0.7f, 0.4f}});
    RunSeconds(2);
    EXPECT_THAT(Traced({"heard", "log w", "log i AnimalMath"}),
                ElementsAre("log w Pending card result dropped!", "log i AnimalMath Card: EIGTH",
                            "log i AnimalMath Card: DOT", "heard math 20 22"));
}

TEST_F(RecognitionAtTheTable, WhoHasLookedAgainKnowsWhatLiesThereNowHoweverLongALookTakes)
{
    CardService::SetCardType(CardService::CardType::CARD_NUMBER16);
    table.LayBoard(Board::Number);
    // Steps of 7 give nine starts from 0 to 56, and passed % 9 then yields each digit once: 1, 8,
    // 6, 4, 2, 9, 7, 5, 3. Neighbours differ, so a leftover result cannot pass for the new card.
    for (const double slowness : {1., 3., 8.})
        for (const int mode : {CardService::RECOGNITION_MODE_MOTION, CardService::RECOGNITION_MODE_LOOP})
            for (int passed = 0; passed < 60; passed += 7) {
                desk::zeltohost_set_slowness(slowness);
                const int card = 1 + passed % 9;
                EXPECT_EQ(LookAtNewCard<CardService>(Deck::Numbers, card, mode, passed), fmt::format("cards {}", card));
                EXPECT_EQ(LookAtNewCard<AnimalMathService>(Deck::Math, card, mode, passed),
                          fmt::format("math {}", int(Native::MathCardType::TEN) + card));
            }
    desk::zeltohost_set_slowness(1);
}

TEST_F(RecognitionAtTheTable, TheBackboardsOfThePackageAreThePrintedOnes)
{
    for (const auto& [board, name] : {std::pair{Board::Number, "number"}, {Board::Plus, "plus"}}) {
        const auto registered =
            desk::Picture::FromFile(fmt::format("{}/animal_math/backboard_{}.png", CacheFolder(), name));
        const desk::Picture& printed = *desk::ArtOf(board);
        ASSERT_EQ(registered.pixels.size(), printed.pixels.size());
        int differing = 0;
        // The shift binds tighter than the mask, so one colour channel is compared. A difference
        // of exactly 32 still passes, and each larger one adds 1 to the count.
        for (size_t i = 0; i < printed.pixels.size(); ++i)
            differing += std::abs(int(registered.pixels[i] >> 8 & 255) - int(printed.pixels[i] >> 8 & 255)) > 32;
        EXPECT_LT(differing, 500) << name;
    }
}

TEST_F(RecognitionAtTheTable, TheAnimalBoardIsTheOneThatWasSetLast)
{
    table.LayBoard(Board::Puzzle);
    table.Lay({Deck::Pieces, "cub1", {0.5f, 0.8f}});
    AnimalService::Enable("1");
    EXPECT_THAT(Heard(1), ElementsAre("heard puzzle 0 1"));

    // The service stays enabled while its board changes, so this also shows that a running service
    // takes up the new setting.
    AnimalService::SetBoardId("1");
    table.LayBoard(Board::Feeding);
    table.Lay({Deck::Food, "honey", {0.5f, 0.5f}});
    EXPECT_THAT(Heard(1), ElementsAre("heard food honey"));
}

TEST_F(RecognitionAtTheTable, EachMirrorCheckHasOneAnswer)
{
    EXPECT_THAT(Ask(AiCore::MODE_REFLECTOR_SERVICE), ElementsAre("heard mirror 0"));
    table.SetMirror(desk::Seat::TooFarLeft);
    EXPECT_THAT(Ask(AiCore::MODE_REFLECTOR_SERVICE), ElementsAre("heard mirror 3"));
}

TEST_F(RecognitionAtTheTable, LinesAndColoursAreScoredAndShareOneFile)
{
    OpenPage();
    // The first six numbers are three points, joined by two strokes. Only the stroke from (0.2,
    // 0.4) to (0.8, 0.4) gets drawn, hence one score of 1.0 and one near zero.
    LineService::SetOfflineData({0.2, 0.4, 0.8, 0.4, 0.8, 0.8, 0.5});
    // The second list splits the 14 numbers into 8 for a square and 6 for a triangle. The later
    // fill at (0.1, 0.1) lies in the square, hence the scores 1.0 and 0.0.
    ColorService::SetOfflineData({0, 0, 0.2, 0, 0.2, 0.2, 0, 0.2, 0.4, 0, 0.6, 0, 0.6, 0.2}, {8, 6}, {1, 1});
    EXPECT_THROW(ColorService::SetOfflineData({0, 0, 1, 0, 1, 1}, {6}, {2}), Failure);

    table.Draw(Polygon{{0.2f, 0.4f}, {0.8f, 0.4f}}, {});
    EXPECT_THAT(Ask(AiCore::MODE_LINE_SERVICE),
                ElementsAre(testing::MatchesRegex("heard scores tale 3 <data>/tmp/temp.png 1.0 0.[01]")));
    // Both services write the same temp.png, so the picture has to be read before the next look
    // replaces it. Below, pictures[0] is the same path with new contents.
    EXPECT_EQ(GreenPixelsOf(DecodePicture(ReadFile(pictures[0]))), 0);
    table.Fill({0.1f, 0.1f}, kCrayonGreen);
    EXPECT_THAT(Ask(AiCore::MODE_COLOR_SERVICE), ElementsAre("heard scores tale 3 <data>/tmp/temp.png 1.0 0.0"));
    EXPECT_GT(GreenPixelsOf(DecodePicture(ReadFile(pictures[0]))), 1000);
}

TEST_F(RecognitionAtTheTable, EachRecolouringReplacesTheLast)
{
    OpenPage();
    DrawGreenBox();
    PaintService::SetIsRecolor(true);
    ASSERT_THAT(Ask(AiCore::MODE_PAINT_SERVICE), ElementsAre("heard paint tale 3 0.3 0.4 0.7 0.7"));
    EXPECT_EQ(GreenPixelsOf(DecodePicture(ReadFile(pictures[0]))), 0);
    EXPECT_GT(GreenPixelsOf(DecodePicture(ReadFile(pictures[1]))), 1000);

    // Both rounds hand out the same path, so the contents are compared: two entries in the set
    // mean that the second round wrote a different picture.
    std::set<std::string> rounds;
    for (int round = 0; round < 2; ++round) {
        PaintService::Recolor();
        ASSERT_THAT(Heard(1), ElementsAre("heard picture <data>/tmp/color_paint.png"));
        rounds.insert(ReadFile(pictures.back()));
    }
    EXPECT_EQ(rounds.size(), 2u);
}

TEST_F(RecognitionAtTheTable, ADrawingBecomesThePuppetsSkinOnTheScreen)
{
    const GlContext context;
    Painter painter;
    const Ref<Puppet> hero =
        Scene::Build("Canvas [Canvas]\n  Hero [Puppet figure=Art/drawn-hero animation=idle loop]")->Get<Puppet>("Hero");
    OpenPage();
    EXPECT_THAT(Ask(AiCore::MODE_PAINT_SERVICE), ElementsAre(StartsWith("heard failure 6 4100")));
    // The failed look added no path, so pictures[0] below belongs to the successful one. Zero here
    // also shows that the scene has none of this green before the skin is set.
    EXPECT_EQ(GreenPixelsOf(PictureOfScene(painter)), 0);

    DrawGreenBox();
    ASSERT_THAT(Ask(AiCore::MODE_PAINT_SERVICE), ElementsAre(StartsWith("heard paint tale 3")));
    PaintService::GenAtlasImage({0, 0, 512, 0, 512, 512, 0, 512}, PackageFolder() + "/Art/drawn-hero.skin.png",
                                pictures[0], pictures[0], 0, 1, 1, 1);
    ASSERT_THAT(Heard(1), ElementsAre(testing::MatchesRegex("heard picture <data>/tmp/color_atlas_[0-9]{13}.png")));
    hero->SetSkin(Texture::FromBytes(ReadFile(pictures.back())));
    EXPECT_GT(GreenPixelsOf(PictureOfScene(painter)), 5000);
}

} // namespace
} // namespace Zelto
