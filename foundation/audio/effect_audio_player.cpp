#include "foundation/audio/effect_audio_player.h"

namespace Zelto {

EffectAudioPlayer::EffectAudioPlayer(Component& host, Ref<AudioSource> source)
    : SourceAudioPlayer(host, source, "settings-effect-volume")
{
}

void EffectAudioPlayer::Play(const std::string& path, Action)
{
    if (!mSource)
        return;
    Load(ClipUrlOf(path), [this](AudioClipPtr clip) {
        mSource->SetClip(std::move(clip));
        mSource->Play();
    });
}

} // namespace Zelto
