#pragma once

#include "foundation/audio/audio_player.h"

namespace Zelto {

/// The channel of spoken lines. While its owner lives, each action runs exactly once: after the clip's length in game
/// time (also if it is paused), inside the Play or Stop that cuts it, or when its clip has failed to load.
/// Only a voice that would go on repeating itself against the one that cuts it loses its action.
class DubAudioPlayer final : public SourceAudioPlayer
{
public:
    DubAudioPlayer(Component& host, Ref<AudioSource> source);

    /// `path` is a URL or the path of a file.
    void Play(const std::string& path, Action action) override;
    void Stop() override;
    void Pause() override;
    void Resume() override;

private:
    void Sound(AudioClipPtr clip);
    void Complete();

    Action mRunningCallback;
    TaskHandle mRunningCallbackTask;
};

} // namespace Zelto
