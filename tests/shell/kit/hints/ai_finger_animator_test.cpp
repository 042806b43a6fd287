/*
 * Drives the finger indicator with reported finger motions and page detections, then checks its
 * states, its clip, its sounds and the points it hands on. The fixture builds the indicator in a
 * canvas, collects the handed points in a list and runs a frame after each report, so that the new
 * state can be read at once. A finger has to move and then point before the clip waits for a page.
 * While an outcome plays, recognition is disabled, and it has to be enabled again however that
 * outcome ends.
 */
#include "shell/kit/hints/ai_finger_animator.h"

#include "tests/recognition/services/recognition_test.h"
#include "tests/support/tapping.h"

namespace Zelto {

class FingerIndicator : public ScriptedRecognition
{
protected:
    using State = AiFingerAnimator::State;

    void SetUp() override
    {
        ScriptedRecognition::SetUp();
        BookService::ConfigMotionService();
        indicator = Scene::Build("Canvas [Canvas]\n  Indicator use=App/Hints/FingerIndicator")
                        ->Get<AiFingerAnimator>("Indicator");
        player = indicator->Get<StatePlayer>();
        indicator->SetFingerPointAction(Unowned([this](float x, float y) { points.push_back({x, y}); }));
        RunFrame();
    }

    /// Reports, and leaves the indicator the frame that it needs to follow.
    static void Tell(const std::function<void()>& callbacks)
    {
        Report(callbacks);
        RunFrame();
    }
    static void TellFinger(MotionState motion)
    {
        Tell([=] { ReportMotion(motion, .5f, .5f); });
    }
    static void TellPage(Vec2 finger)
    {
        // The temporary Book lives until the call returns, so its address is good for the callback
        // and no longer.
        Tell([=] { Book().onDetectResult(AddressOf(Native::Book{1, "book", "1", finger.x, finger.y})); });
    }
    /// Leaves the pointing clip half played.
    void PointAndWait()
    {
        TellFinger(MotionState::MOVING);
        TellFinger(MotionState::POINT);
        ASSERT_EQ(indicator->GetState(), State::RECOGNIZING);
        RunUntil([&] { return player->NormalizedTime() >= .5f; });
    }
    double SecondsUntilIdle()
    {
        const double start = Clock::GameTime();
        // The five seconds are a limit: an indicator that is still busy by then fails the test.
        EXPECT_TRUE(RunUntil([&] { return indicator->GetState() == State::IDLE; }, 5));
        return Clock::GameTime() - start;
    }
    Lines Sounds()
    {
        RunFrames(3);
        Lines names = Traced({"sound"});
        // Keeps what follows the last slash. A name without one stays whole, since rfind then
        // gives npos, and npos + 1 is 0.
        for (std::string& name : names)
            name.erase(0, name.rfind('/') + 1);
        return names;
    }

    // Between three and four frames at 60 a second, the slack for frames that pass around a change
    // of state.
    static constexpr double kFewFrames = .06;
    Ref<AiFingerAnimator> indicator;
    Ref<StatePlayer> player;
    std::vector<Vec2> points;
};

TEST_F(FingerIndicator, APointInThePageReachesTheGameWhenTheClipHasHurriedToItsEnd)
{
    PointAndWait();
    TellPage({.5f, 1});
    EXPECT_EQ(indicator->GetState(), State::RECOGNITION_OK);
    EXPECT_FALSE(AiCore::IsRecognitionEnabled());
    EXPECT_THAT(points, IsEmpty());

    // Half of the clip is left and runs at six times the speed: a clip of 3 seconds would need 3 /
    // 2 / 6 = .25 seconds.
    EXPECT_NEAR(SecondsUntilIdle(), player->FirstLength() / 2 / 6, kFewFrames);
    EXPECT_TRUE(AiCore::IsRecognitionEnabled());
    EXPECT_EQ(player->Current(), "CV_s1");
    EXPECT_THAT(Sounds(), ElementsAre("Au#_HL_80", "audio32"));
    RunSeconds(2);
    EXPECT_THAT(points, ElementsAre(Vec2{.5f, 1}));
}

TEST_F(FingerIndicator, AMissOrAFailureRunsTheClipBackAndTellsNobody)
{
    // The first two fingers lie just outside the page, which runs from 0 to 1 on both axes; the
    // third case is a failed request. The edges themselves are inside, as {.5, 1} and {0, 0} show
    // in other tests.
    const std::function<void()> misses[] = {
        [] {
            TellPage({1.01f, .5f});
        },
        [] {
            TellPage({.5f, -.01f});
        },
        [] { Tell([] { Book().onException(ExceptionType::TYPE_NETWORK_ERROR, {}, ""); }); },
    };
    for (const auto& miss : misses) {
        PointAndWait();
        miss();
        EXPECT_EQ(indicator->GetState(), State::RECOGNITION_NOT_OK);
        EXPECT_FALSE(AiCore::IsRecognitionEnabled());
        // The clip runs back at its normal speed: a quarter of its length takes it from .5 to .25,
        // and another quarter to the start, where the state turns IDLE.
        RunSeconds(player->FirstLength() / 4);
        EXPECT_NEAR(player->NormalizedTime(), .25, .02);
        EXPECT_NEAR(SecondsUntilIdle(), player->FirstLength() / 4, kFewFrames);
        EXPECT_TRUE(AiCore::IsRecognitionEnabled());
        EXPECT_THAT(Sounds(), ElementsAre("Au#_HL_80"));
    }
    EXPECT_THAT(points, IsEmpty());
}

TEST_F(FingerIndicator, WithoutAGestureOnlyAPointInThePageCounts)
{
    // Off the page and with no gesture to answer, so not even RECOGNITION_NOT_OK is entered.
    TellPage({2, 2});
    EXPECT_EQ(indicator->GetState(), State::IDLE);

    RunSeconds(1); // How far the rest clip has played must not matter.
    TellPage({0, 0});
    // None of the pointing clip has been played yet, so its whole length runs at six times the
    // speed.
    EXPECT_NEAR(SecondsUntilIdle(), player->FirstLength() / 6, kFewFrames);
    EXPECT_THAT(Sounds(), ElementsAre("Au#_HL_80", "audio32"));
    EXPECT_THAT(points, ElementsAre(Vec2{0, 0}));
}

TEST_F(FingerIndicator, AMovingFingerRepeatsTheFirstThirdUntilItIsMissedForFifteenFrames)
{
    TellFinger(MotionState::MOVING);
    // The margin between a third and .35 allows for the frame that steps over the mark before the
    // clip starts again.
    EXPECT_FALSE(RunUntil([&] { return player->NormalizedTime() > .35f; }, 4));

    const auto after = [&](int frames, float fingerPlace) {
        indicator->SetEnabled(false); // So that only the frames below count.
        Tell([=] { ReportMotion(MotionState::MOVING, fingerPlace, fingerPlace); });
        indicator->SetEnabled(true);
        RunFrames(frames);
        return indicator->GetState();
    };
    // A place of -1 counts as missed. Fourteen misses are one too few, the one seen frame sets the
    // count back to 0, and then 14 + 1 misses reach fifteen.
    constexpr float kSeen = .5f, kMissed = -1;
    EXPECT_EQ(after(14, kMissed), State::FINGER_MOVING);
    EXPECT_EQ(after(1, kSeen), State::FINGER_MOVING);
    EXPECT_EQ(after(14, kMissed), State::FINGER_MOVING);
    EXPECT_EQ(after(1, kMissed), State::IDLE);
    EXPECT_THAT(Sounds(), ElementsAre("audio32"));
}

TEST_F(FingerIndicator, APointIsNotLostToTheStartThatFollowsInTheSameFrame)
{
    TellFinger(MotionState::MOVING);
    // Both motions arrive before the next frame, so an indicator that looked at the latest one
    // alone would see START and lose the point.
    Tell([] {
        ReportMotion(MotionState::POINT, .5f, .5f);
        ReportMotion(MotionState::START, .5f, .5f);
    });
    EXPECT_EQ(indicator->GetState(), State::RECOGNIZING);
}

TEST_F(FingerIndicator, AFingerThatComesToRestAndIsFoundInOneLongFrameHasPointed)
{
    TellFinger(MotionState::MOVING);
    // The result is here before the indicator has had a frame in which to turn RECOGNIZING, and it
    // must still count as the answer to the gesture.
    Tell([] {
        ReportMotion(MotionState::POINT, .5f, .5f);
        Book().onDetectStarted();
        Book().onDetectResult(AddressOf(Native::Book{1, "book", "1", .5f, 1}));
        Book().onDetectFinished();
    });
    RunSeconds(2);
    EXPECT_THAT(points, ElementsAre(Vec2{.5f, 1}));
}

TEST_F(FingerIndicator, NoFingerIsSeenWhileTheGameHasPausedRecognition)
{
    AiCore::DisableRecognition("Game");
    TellFinger(MotionState::MOVING);
    EXPECT_EQ(indicator->GetState(), State::IDLE);
}

TEST_F(FingerIndicator, RecognitionGoesOnWhenAnOutcomeIsCutShort)
{
    TellPage({.5f, .5f});
    // Reset also drops the pending point, which is why none has been handed on two seconds later.
    indicator->Reset();
    EXPECT_TRUE(AiCore::IsRecognitionEnabled());
    RunSeconds(2);
    EXPECT_THAT(points, IsEmpty());

    TellPage({.5f, .5f});
    ASSERT_FALSE(AiCore::IsRecognitionEnabled());
    // Destroying has to lift the pause too, or recognition would stay disabled with nobody left to
    // enable it.
    indicator->object().Destroy();
    EXPECT_TRUE(AiCore::IsRecognitionEnabled());
}

TEST_F(FingerIndicator, ATapExplainsPointingUnlessAVoiceSpeaks)
{
    TapOn("Indicator");
    EXPECT_THAT(Sounds(), ElementsAre("Au_IP1_61"));
    // The voice from the first tap is still speaking, so this tap adds no sound.
    TapOn("Indicator");
    EXPECT_THAT(Sounds(), IsEmpty());
}

} // namespace Zelto
