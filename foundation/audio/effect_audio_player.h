#pragma once

#include "foundation/audio/audio_player.h"

namespace Zelto {

/// A channel for effects. They cannot be paused, and never call their action.
class EffectAudioPlayer final : public SourceAudioPlayer
{
public:
    EffectAudioPlayer(Component& host, Ref<AudioSource> source);

    void Play(const std::string& path, Action action) override;
    void Pause() override {}
    void Resume() override {}
};

} // namespace Zelto
