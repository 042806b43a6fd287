#include "foundation/audio/dub_audio_player.h"

#include <limits>

#include "engine/scene/scene.h"
#include "engine/time/clock.h"
#include "foundation/app/presence.h"

namespace Zelto {
namespace {

constexpr int kMostVoicesCutAtOnce = 64;
constexpr double kNotBegun = std::numeric_limits<double>::infinity();
constexpr float kSilenceBeforeRepetition = 1, kSlowestTime = 0.02f;
constexpr double kLeastLeft = 0.001;
/// Of game time, at most. A story that counts a line's seconds may have begun to count so much before it sounded.
constexpr double kLoadingSeconds = 0.1;

} // namespace

DubAudioPlayer::DubAudioPlayer(Component& host, Ref<AudioSource> source)
    : SourceAudioPlayer(host, source, "settings-dub-volume")
{
    if (!sFirst)
        sFirst = this;
    // What was said in another scene is not repeated in this one.
    Scene::Loaded().Add({&mHost, [this] {
                             if (mEndTime <= Clock::GameTime())
                                 mLine.path.clear();
                         }});
}

DubAudioPlayer::~DubAudioPlayer()
{
    if (sFirst == this)
        sFirst = nullptr;
}

void DubAudioPlayer::Play(const std::string& path, Action action)
{
    if (!mSource)
        return;

    // The cut voice's action may start the next voice of its chain, which this one then cuts too.
    int cut = 0;
    do
        Stop();
    while (mLine.action && ++cut < kMostVoicesCutAtOnce);

    // A chain without an end ends here: its last action is dropped, or it would cut this voice in turn.
    mLine = {path, std::move(action)};
    ++mLineCount;
    Say(kNotBegun);
}

void DubAudioPlayer::Say(double secondsLeft)
{
    mEndTime = kNotBegun;
    mIsLoading = true;
    Load(mLine.path, [=, this](AudioClipPtr clip) { Sound(std::move(clip), secondsLeft); });
}

void DubAudioPlayer::Sound(AudioClipPtr clip, double secondsLeft)
{
    mIsLoading = false;
    mSource->SetClip(clip);
    if (!clip) {
        mLine.path.clear();
        return Complete();
    }
    const bool isHeard = Presence::IsSomebodyThere();
    if (isHeard)
        mSource->Play();
    if (secondsLeft > 0 && secondsLeft < clip->Length()) {
        secondsLeft = std::max<double>(secondsLeft, kSlowestTime * clip->Length());
        mSlowsTime = true;
        Clock::SetTimeScale(float(secondsLeft / clip->Length()));
    }
    const double seconds = std::min<double>(secondsLeft, clip->Length());
    mEndTime = Clock::GameTime() + seconds;
    mIsMute = !isHeard && seconds > 0;
    if (seconds > 0)
        mRunningCallbackTask = mHost.After(seconds, [this] { Complete(); });
}

void DubAudioPlayer::Stop()
{
    mIsLoading = false;
    SourceAudioPlayer::Stop();
    mRunningCallbackTask.Stop();
    mLine.path.clear();
    Complete();
}

void DubAudioPlayer::Complete()
{
    mIsMute = false;
    if (std::exchange(mSlowsTime, false))
        Clock::SetTimeScale(1);
    // Guarded, or one story's failure would swallow the voice that cuts it, and that voice's action.
    Guarded(std::exchange(mLine.action, {}));
}

std::string_view DubAudioPlayer::LastLine() const
{
    return mEndTime > Clock::GameTime() ? std::string_view() : mLine.path;
}

bool DubAudioPlayer::IsSaying(std::string_view assetPath)
{
    return sFirst && sFirst->mLine.path == ClipUrlOf(assetPath) && sFirst->mEndTime > Clock::GameTime();
}

void DubAudioPlayer::Retract(std::string_view assetPath)
{
    if (!sFirst)
        return;
    const std::string path = ClipUrlOf(assetPath);
    if (sFirst->mLine.path == path)
        sFirst->Stop();
    if (sFirst->mHeldLine && sFirst->mHeldLine->path == path)
        Guarded(std::exchange(sFirst->mHeldLine, {})->action);
}

void DubAudioPlayer::HoldLine()
{
    if (mHeldLine || !mSource)
        return;
    mHeldLine = std::exchange(mLine, {});
    // It may end in this very frame, and has its action still to run.
    const double secondsLeft = mEndTime - kLoadingSeconds - Clock::GameTime();
    mHeldLine->secondsLeft = std::max(secondsLeft, mHeldLine->action ? kLeastLeft : 0);
    mSlowsTime = false;
    Stop();
}

bool DubAudioPlayer::SayHeldLine()
{
    if (!mHeldLine)
        return false;
    Line line = *std::exchange(mHeldLine, {});
    Stop();
    if (line.path.empty())
        return false;
    mLine = std::move(line);
    ++mLineCount; // It is none of the lines that were said meanwhile.
    if (mLine.secondsLeft > 0) {
        Say(mLine.secondsLeft);
        return true;
    }
    mEndTime = 0;
    mRunningCallbackTask = mHost.After(kSilenceBeforeRepetition, [this] {
        if (!mLine.path.empty())
            Say(0);
    });
    return false;
}

void DubAudioPlayer::Pause()
{
    if (mSource)
        mSource->Pause();
}

void DubAudioPlayer::Resume()
{
    if (mSource)
        mSource->Resume();
}

} // namespace Zelto
