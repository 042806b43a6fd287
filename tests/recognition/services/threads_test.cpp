/*
 * Five threads report books, cards, math, lines and motion while the test thread switches services
 * on and off, loads scenes and runs frames. Reports cross from the threads to the handlers through
 * RunFrame, and each carries its round number, so the collected lists show a loss, a repeat or a
 * change of order. A second test lets two threads report stillness at once and counts how many
 * frames an armed card service is fed.
 */
#include <numeric>
#include <thread>

#include "engine/storage/files.h"
#include "tests/recognition/services/recognition_test.h"

namespace Zelto {
namespace {

using RecognitionThreads = ScriptedRecognition;

/// A game of one scene. The careless kind leaves its handler behind when the scene ends.
struct PassingGame : Component
{
    void OnCreated() override { BookService::AddOnBookCallback({this, &PassingGame::OnBook}); }
    void Unsubscribe()
    {
        BookService::RemoveOnBookCallback({this, &PassingGame::OnBook});
        hasLeft = true;
    }
    void OnDestroyed() override { hasLeft = true; }
    void OnBook(const BookService::Book&) { ++(hasLeft ? sHeardAfterLeaving : sHeard); }

    bool hasLeft = false;
    // Static because the loop makes a new game again and again, and the counts have to outlive
    // each of them.
    static inline int sHeard = 0, sHeardAfterLeaving = 0;
};

TEST_F(RecognitionThreads, NothingIsLostAndNothingReachesWhoHasLeft)
{
    constexpr int kRounds = 600;
    std::vector<int> pages, cards, lines, math;
    int finished = 0;
    const Native::Book known{1, "tale", "3"};
    Report([&] { Book().onDetectResult(&known); }); // A new page would be told only once two looks agree.
    BookService::AddOnBookCallback({this, [&](const auto& book) { pages.push_back(int(book.fingerXInPage)); }});
    CardService::AddOnCardCallback({this, [&](const auto& seen) { cards.push_back(std::stoi(seen.at(0).text)); }});
    AnimalMathService::AddOnMathCallback(
        {this, [&](const auto& seen) { math.push_back(int(seen.at(0).position[0])); }});
    AnimalMathService::AddOnDetectFinishedCallback({this, [&] { ++finished; }});
    const auto hearLine = [&](auto, auto, auto path, const auto& scores) {
        EXPECT_EQ(ReadFile(path), png) << "read while the next one is written";
        lines.push_back(int(scores.at(0)));
    };
    LineService::AddOnLineCallback({this, hearLine});
    BookService::Enable();

    // Each thread hands over memory that is gone when its callback returns. It runs flat out, but at most a few rounds
    // ahead of the frames, so that the two really overlap however the machine schedules them.
    constexpr int kRoundsAhead = 8;
    // `running` holds the threads that have not finished and ends the frame loop at zero. `frames`
    // is raised by the frame loop alone and sets the pace of the threads.
    std::atomic<int> running = 0, frames = 0;
    std::vector<std::jthread> threads;
    const auto start = [&](auto report) {
        // Raised before the thread exists, so the frame loop cannot find zero while a thread has
        // yet to begin.
        ++running;
        threads.emplace_back([&, report] {
            for (int round = 0; round < kRounds; ++round) {
                // With `frames` at 0, rounds 0 to 7 pass and round 8 waits for the first frame to
                // be counted. Relaxed order is enough because the counter carries no other data
                // with it.
                while (round >= (frames.load(std::memory_order_relaxed) + 1) * kRoundsAhead)
                    std::this_thread::yield();
                report(round);
            }
            --running;
        });
    };
    const auto detect = [](const auto& table, auto report) {
        table.onDetectStarted();
        report();
        table.onDetectFinished();
    };
    start([&](int round) {
        detect(Book(), [&] { Book().onDetectResult(AddressOf(Native::Book{1, "tale", "3", float(round)})); });
    });
    start([&](int round) {
        Native::Card card{};
        // The text is the round itself, so round 42 comes back as 42 from the stoi in the card
        // callback.
        fmt::format_to(card.text, "{}", round);
        detect(Card(), [&] { Card().onDetectResult(AddressOf(Native::CardResult{&card, 1})); });
    });
    const auto reportMath = [&](int round) {
        const Native::MathCard card{Native::MathCardType::EGG, {float(round)}};
        detect(Math(), [&] { Math().onMathResult(AddressOf(Native::MathResult{&card, 1})); });
    };
    start(reportMath);
    start([&](int round) {
        detect(Line(), [&] { Line().onLine(image, imageSize, AddressOf(float(round)), 1, "tale", "3"); });
    });
    start([&](int round) {
        // Whatever state comes first, the round ends on state 2 twice: round 5 reports 1, 2, 2.
        for (const int state : {round % 4, 2, 2})
            ReportMotion(MotionState(state), 0.5f, 0.5f);
        Network().onBeforeRequest("/page");
        Network().onAfterRequest("/page", 0);
        Reflector().onDetection(round % 4);
    });

    void (*const switches[])() = {BookService::Enable,
                                  CardService::Enable,
                                  AnimalMathService::Enable,
                                  CardService::SetMotionOneshot,
                                  AnimalMathService::SetMotionOneshot,
                                  BookService::Disable,
                                  AnimalMathService::Disable};
    Ref<PassingGame> game;
    while (running > 0) {
        const int frame = frames.fetch_add(1, std::memory_order_relaxed);
        switches[frame % std::size(switches)]();
        // The mode changes every second frame: frames 0 and 1 use 1, frames 2 and 3 use 2. The
        // math mode below changes every third, so the two drift through different pairings.
        CardService::sRecognitionMode = 1 + frame / 2 % 2;
        if (frame % 3 == 0)
            AnimalMathService::SetRecognitionMode(1 + frame / 3 % 2);
        if (frame % 4 == 0)
            game = Object::Make("Game")->Add<PassingGame>();
        // The game of frame 0 unsubscribes in frame 1, before the load of frame 2. The game of
        // frame 4 is never unsubscribed, so the load of frame 6 meets it with its handler still
        // registered. Both kinds therefore keep alternating.
        if (frame % 8 == 1)
            game->Unsubscribe();
        if (frame % 4 == 2)
            Scene::Load("Tests/Play/Room");
        RunFrame();
        Traced();
    }
    // Clearing the vector joins the threads, so from here on nothing but this thread reports.
    threads.clear();
    RunFrame(); // What this thread reports would overtake what the others have sent to it.
    AnimalMathService::SetRecognitionMode(AnimalMathService::RECOGNITION_MODE_LOOP);
    // One more math round, numbered 600, after the switching has stopped. It is the value expected
    // last in `math`, and it makes the finished count one higher than kRounds.
    reportMath(kRounds);
    RunFrame();

    std::vector<int> all(kRounds);
    std::iota(all.begin(), all.end(), 0);
    EXPECT_EQ(pages, all);
    EXPECT_EQ(cards, all);
    EXPECT_EQ(lines, all);
    EXPECT_EQ(finished, kRounds + 1);
    ASSERT_THAT(math, testing::Not(IsEmpty()));
    EXPECT_EQ(math.back(), kRounds) << "those before it may have fallen to a moving hand";
    // The search looks for a neighbour that is not larger than the one before it. 3, 3 or 5, 4
    // would be found, while 3, 7 passes, since gaps are allowed for math.
    EXPECT_EQ(std::ranges::adjacent_find(math, std::greater_equal()), math.end()) << "never twice, never a stale one";
    EXPECT_TRUE(AiCore::IsRecognitionEnabled()) << "no pause is left over";
    EXPECT_GT(PassingGame::sHeard, 0);
    EXPECT_EQ(PassingGame::sHeardAfterLeaving, 0);
}

TEST_F(RecognitionThreads, EachArmingFeedsExactlyOneFrame)
{
    constexpr int kArmings = 200;
    CardService::Enable();
    {
        const auto watch = [](std::stop_token stop) {
            while (!stop.stop_requested()) {
                ReportMotion(MotionState::STATIC);
                std::this_thread::yield();
            }
        };
        // Both threads are asked to stop and are joined at the end of this block, so the count
        // after it is read when no more reports can come.
        const std::jthread one(watch), other(watch);
        for (int arming = 1; arming <= kArmings; ++arming) {
            CardService::SetMotionOneshot();
            // An arming that feeds no frame would keep this loop going for ever. A count that
            // overshoots is left to the equality after the block.
            while (sFramesFed < arming)
                RunFrame();
        }
    }
    EXPECT_EQ(sFramesFed, kArmings);
}

} // namespace
} // namespace Zelto
