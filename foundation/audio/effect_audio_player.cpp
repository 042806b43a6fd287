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
    mPath = path;
    Load(ClipUrlOf(path), [this](AudioClipPtr clip) {
        mSource->SetClip(std::move(clip));
        mSource->Play();
    });
}

void EffectAudioPlayer::Stop()
{
    if (!mPath.ends_with(kClick))
        SourceAudioPlayer::Stop();
}

} // namespace Zelto
