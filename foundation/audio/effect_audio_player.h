#pragma once

#include "foundation/audio/audio_player.h"

namespace Zelto {

/// A channel for effects. They cannot be paused, and never call their action.
class EffectAudioPlayer final : public SourceAudioPlayer
{
public:
    /// A button's click. A Stop lets it end: it answers a tap, which often closes the scene with all its sounds.
    static constexpr std::string_view kClick = "Au_#27";
    static constexpr float kShareUnderVoice = 0.5f;

    EffectAudioPlayer(Component& host, Ref<AudioSource> source);
    ~EffectAudioPlayer() override;

    /// A voice of that length begins. What sounds already must not cover its first words, and is turned down until it
    /// ends.
    static void SoftenUnderVoice(float seconds);
    void EndSoftening();

    void Play(const std::string& path, Action action) override;
    void Stop() override;
    void Pause() override {}
    void Resume() override {}
    void SetVolume(float volume) override;
    float GetVolume() const override { return mSource ? mFullVolume.value_or(mSource->GetVolume()) : -1; }

private:
    static inline std::vector<EffectAudioPlayer*> sAll;

    std::string mPath;
    std::optional<float> mFullVolume; ///< While it is turned down.
    TaskHandle mVoiceEnds;
};

} // namespace Zelto
