#pragma once

#include "foundation/audio/audio_player.h"

namespace Zelto {

/// A channel for effects. They cannot be paused, and never call their action.
class EffectAudioPlayer final : public SourceAudioPlayer
{
public:
    /// A button's click. A Stop lets it end: it answers a tap, which often closes the scene with all its sounds.
    static constexpr std::string_view kClick = "Au_#27";

    EffectAudioPlayer(Component& host, Ref<AudioSource> source);

    void Play(const std::string& path, Action action) override;
    void Stop() override;
    void Pause() override {}
    void Resume() override {}

private:
    std::string mPath;
};

} // namespace Zelto
