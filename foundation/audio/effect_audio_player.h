#pragma once

#include "engine/time/frame.h"
#include "foundation/audio/audio_player.h"

namespace Zelto {

/// A channel for effects. They cannot be paused, and never call their action. While a voice speaks they are softer, or
/// they would cover its words.
class EffectAudioPlayer final : public SourceAudioPlayer
{
public:
    /// A button's click. A Stop lets it end: it answers a tap, which often closes the scene with all its sounds.
    static constexpr std::string_view kClick = "Au_#27";
    static constexpr float kShareUnderVoice = 0.3f;

    EffectAudioPlayer(Component& host, Ref<AudioSource> source);

    void Play(const std::string& path, Action action) override;
    void Stop() override;
    void Pause() override {}
    void Resume() override {}
    void SetVolume(float volume) override;
    /// The setting, not the softer volume of the moment.
    float GetVolume() const override { return mSource ? mVolume : -1; }

private:
    void FollowVoice();

    std::string mPath;
    float mVolume, mShare = 1;
    const FrameWork mWork{Phase::Sound, [this] { FollowVoice(); }};
};

} // namespace Zelto
