#pragma once

#include "engine/audio/playback.h"
#include "engine/scene/component.h"

namespace engine {

/// Plays one clip at a time. It goes on while its object is hidden, and whatever the time scale.
/// The trace tells "sound CHANNEL CLIP" when it starts, and "silence CHANNEL" when it is cut off or paused.
class AudioSource final : public Component
{
public:
    std::string channel = "source";
    FIELDS(channel)

    const AudioClipPtr& GetClip() const { return mClip; }
    /// Stops what plays.
    void SetClip(AudioClipPtr clip);

    float GetVolume() const { return mVolume; }
    /// Kept within 0 to 1.
    void SetVolume(float volume);
    void SetLoop(bool loops);

    /// From the start. Without a clip nothing happens.
    void Play();
    void Stop();
    void Pause();
    void Resume();
    /// False while paused.
    bool IsPlaying() const;

private:
    void OnFrame() override;
    void OnDestroyed() override { Stop(); }
    double SecondsPlayed() const;

    AudioClipPtr mClip;
    float mVolume = 1;
    bool mLoops = false;
    std::optional<Playback> mPlayback;
    double mStartedAt = 0;
    std::optional<double> mPausedAt;
};

} // namespace engine
