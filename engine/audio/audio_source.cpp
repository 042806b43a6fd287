#include "engine/audio/audio_source.h"

#include "engine/base/log.h"
#include "engine/base/math.h"
#include "engine/time/clock.h"

namespace engine {

COMPONENT(AudioSource);

void AudioSource::SetClip(AudioClipPtr clip)
{
    Stop();
    mClip = std::move(clip);
}

void AudioSource::SetVolume(float volume)
{
    mVolume = Clamp01(volume);
    if (mPlayback)
        mPlayback->SetVolume(mVolume);
}

void AudioSource::SetLoop(bool loops)
{
    if (loops == mLoops)
        return;
    // What has ended stays so, and what no longer loops still finishes its round.
    if (!IsPlaying() && !mPausedAt)
        mPlayback.reset();
    else
        mStartedAt += SecondsPlayed() - std::fmod(SecondsPlayed(), mClip->Length());
    mLoops = loops;
}

void AudioSource::Play()
{
    if (!mClip)
        return;
    Trace("sound", channel + " " + mClip->name);
    mPlayback.emplace(*mClip, mVolume, mLoops);
    mStartedAt = Clock::RealTime();
    mPausedAt.reset();
}

void AudioSource::Stop()
{
    if (IsPlaying())
        Trace("silence", channel);
    mPlayback.reset();
    mPausedAt.reset();
}

void AudioSource::Pause()
{
    if (!IsPlaying())
        return;
    Trace("silence", channel);
    mPlayback->SetPaused(true);
    mPausedAt = Clock::RealTime();
}

void AudioSource::Resume()
{
    if (!mPausedAt)
        return;
    Trace("sound", channel + " " + mClip->name);
    mPlayback->SetPaused(false);
    mStartedAt += Clock::RealTime() - *mPausedAt;
    mPausedAt.reset();
}

bool AudioSource::IsPlaying() const
{
    return mPlayback && !mPausedAt && (mLoops || SecondsPlayed() + Clock::kSlack < mClip->Length());
}

double AudioSource::SecondsPlayed() const
{
    return mPausedAt.value_or(Clock::RealTime()) - mStartedAt;
}

// The device is told at the start whether a clip loops. A later change is carried out here, at the end of the round.
void AudioSource::OnFrame()
{
    if (!mPlayback || mPausedAt || mPlayback->Loops() == mLoops || SecondsPlayed() < mClip->Length())
        return;
    mPlayback.reset();
    if (mLoops)
        mPlayback.emplace(*mClip, mVolume, mLoops);
}

} // namespace engine
