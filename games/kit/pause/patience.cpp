#include "games/kit/pause/patience.h"

#include "engine/input/input.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"
#include "foundation/app/presence.h"
#include "foundation/audio/dub_audio_player.h"

namespace Zelto {
namespace {

constexpr float kLeastWait = 5;
/// Right after a touch the page may be about to change. Who taps on and on is spoken to all the same.
constexpr float kLeastRest = 3, kLongestSilence = 36;

float sSilentFor = 0, sUntouchedFor = 0;

const FrameWork kListening(Phase::Sound, [] {
    const DubAudioPlayer* voice = DubAudioPlayer::Get();
    sSilentFor = voice && voice->IsPlaying() ? 0 : sSilentFor + Clock::RealFrameTime();
    sUntouchedFor = Input::IsTouched() ? 0 : sUntouchedFor + Clock::RealFrameTime();
    if (!Presence::IsSomebodyThere()) // Who comes back is soon told what to do.
        sSilentFor = kLongestSilence - kLeastRest;
});

} // namespace

bool Patience::IsOver(bool isWaiting)
{
    const bool isOver = IsNearlyOver(isWaiting);
    if (isOver)
        EndSilence();
    return isOver;
}

bool Patience::IsNearlyOver(bool isWaiting)
{
    const float passed = mTime == Time::Game ? Clock::FrameTime() : Clock::RealFrameTime();
    mWaitedFor = isWaiting ? mWaitedFor + passed : 0;
    // The frame in which a pause begins has still taken time.
    const bool isPaused = passed == 0 || (mTime == Time::Game && Clock::TimeScale() == 0);
    const bool isBusy = Input::IsTouched() || sUntouchedFor < kLeastRest;
    const float seconds = isBusy ? std::max(mSeconds, kLongestSilence) : mSeconds;
    if (isPaused || mWaitedFor < kLeastWait || sSilentFor < seconds || !Presence::IsSomebodyThere())
        return false;
    mWaitedFor = 0;
    return true;
}

void Patience::EndSilence()
{
    sSilentFor = 0;
}

} // namespace Zelto
