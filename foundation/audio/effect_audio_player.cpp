#include "foundation/audio/effect_audio_player.h"

namespace Zelto {

EffectAudioPlayer::EffectAudioPlayer(Component& host, Ref<AudioSource> source)
    : SourceAudioPlayer(host, source, "settings-effect-volume")
{
    sAll.push_back(this);
}

EffectAudioPlayer::~EffectAudioPlayer()
{
    std::erase(sAll, this);
}

void EffectAudioPlayer::SoftenUnderVoice(float seconds)
{
    const float setting = sAll.empty() ? 0 : sAll.front()->GetVolume();
    for (EffectAudioPlayer* player : sAll) {
        player->EndSoftening();
        // A minor effect that began under the last voice has its share already.
        if (!player->IsPlaying() || player->GetVolume() < setting)
            continue;
        player->mFullVolume = player->mSource->GetVolume();
        player->mSource->SetVolume(*player->mFullVolume * kShareUnderVoice);
        player->mVoiceEnds = player->mHost.After(seconds, [player] { player->EndSoftening(); });
    }
}

void EffectAudioPlayer::EndSoftening()
{
    mVoiceEnds.Stop();
    if (mFullVolume && mSource)
        mSource->SetVolume(*mFullVolume);
    mFullVolume.reset();
}

void EffectAudioPlayer::Play(const std::string& path, Action)
{
    if (!mSource)
        return;
    mPath = path;
    Load(ClipUrlOf(path), [this](AudioClipPtr clip) {
        EndSoftening();
        mSource->SetClip(std::move(clip));
        mSource->Play();
    });
}

void EffectAudioPlayer::Stop()
{
    if (!mPath.ends_with(kClick))
        SourceAudioPlayer::Stop();
}

void EffectAudioPlayer::SetVolume(float volume)
{
    EndSoftening();
    SourceAudioPlayer::SetVolume(volume);
}

} // namespace Zelto
