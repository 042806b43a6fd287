#pragma once

#include "engine/audio/audio_clip.h"

namespace engine {

/// While this lives, sounds are heard. Without it, or without a sound card, all goes on as before, in silence: what
/// plays and when it ends is reckoned from the clock, never asked of the device.
class SoundDevice
{
public:
    SoundDevice();
    SoundDevice(const SoundDevice&) = delete;
    ~SoundDevice();

    static bool Exists();

    /// Holds every sound where it is, for as long as the clock stands.
    void SetSuspended(bool suspended);

private:
    bool mIsSuspended = false;
};

/// One clip on its way to the loudspeaker. It is cut off when this is destroyed. No call waits for the device.
class Playback
{
public:
    Playback(const AudioClip& clip, float volume, bool loops);
    Playback(const Playback&) = delete;
    ~Playback();

    bool Loops() const { return mLoops; }
    void SetVolume(float volume);
    void SetPaused(bool paused);

private:
    int mNumber;
    bool mLoops;
};

} // namespace engine
