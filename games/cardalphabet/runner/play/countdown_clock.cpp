#include "games/cardalphabet/runner/play/countdown_clock.h"

#include "engine/time/clock.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr float kSecondsForWord = 90, kWarningAt = 3;

} // namespace

COMPONENT(CountdownClock);

void CountdownClock::OnBuilt()
{
    mFace = Get("ClockImg");
    mNumber = mFace->Get<Text>("Text");
}

void CountdownClock::Begin(float comesAfter)
{
    SetActive(true);
    mRun.Stop();
    mRun = Start(Run(comesAfter));
}

void CountdownClock::PutAway()
{
    mRun.Stop();
    TweenScale(mFace, 0, 0.3f).OnComplete({this, [this] { SetActive(false); }});
}

// clang-format off
Routine CountdownClock::Run(float comesAfter)
{
    mSecondsLeft = kSecondsForWord;
        mNumber->text = std::to_string(int(mSecondsLeft));
    mShake.KillAtEnd();  mFace->SetScale(0);
    if (comesAfter > 0)                                             co_await Seconds(comesAfter);
    Effect("word_popup");                                           co_await TweenScale(mFace, 1, 0.5f);
                                                                    co_await CountDownTo(kWarningAt);
    Effect("word_countdown");
        mShake = ShakePosition(mFace, 10, {.strength = {20, 20, 0}});
                                                                    co_await CountDownTo(0);
}
// clang-format on

Routine CountdownClock::CountDownTo(float seconds)
{
    while (mSecondsLeft > seconds) {
        co_await Seconds(0);
        mSecondsLeft -= Clock::FrameTime();
        mNumber->text = std::to_string(int(mSecondsLeft));
    }
}

} // namespace Zelto::CardAlphabet
