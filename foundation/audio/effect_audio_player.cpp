/*
 * Keeps a source's loudness at the set volume times a share, which sinks while the dub channel is
 * busy and rises again afterwards. FollowVoice moves that share, both as frame work and right
 * before a clip starts.
 */
#include "foundation/audio/effect_audio_player.h"

#include <algorithm>

#include "engine/time/clock.h"
#include "foundation/app/presence.h"
#include "foundation/audio/dub_audio_player.h"

namespace Zelto {
namespace {

constexpr float kFadeSeconds = 0.15f; ///< From full to none.

} // namespace

EffectAudioPlayer::EffectAudioPlayer(Component& host, Ref<AudioSource> source)
    : SourceAudioPlayer(host, source, "settings-effect-volume"), mVolume(source->GetVolume())
{
}

void EffectAudioPlayer::FollowVoice()
{
    if (!mSource)
        return;
    const DubAudioPlayer* voice = DubAudioPlayer::Get();
    const float aim = voice && voice->IsPlaying() ? kShareUnderVoice : 1;
    // A silent channel takes the new share at once, a sounding one glides: with frames of 0.03 s
    // the step is 0.03 / 0.15 = 0.2, so 1 goes to 0.8, 0.6, 0.4 and ends at 0.3.
    const float step = IsPlaying() ? Clock::RealFrameTime() / kFadeSeconds : 1;
    mShare = std::clamp(aim, mShare - step, mShare + step);
    if (mSource->GetVolume() != mVolume * mShare)
        mSource->SetVolume(mVolume * mShare);
}

void EffectAudioPlayer::Play(const std::string& path, Action)
{
    if (!mSource)
        return;
    mPath = path;
    Load(ClipUrlOf(path), [this](AudioClipPtr clip) {
        mSource->SetClip(std::move(clip));
        FollowVoice();
        if (Presence::IsSomebodyThere())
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
    if (!mSource)
        return;
    SourceAudioPlayer::SetVolume(volume);
    // Read back from the source before the share is applied again, so that mVolume stays the
    // unsoftened setting.
    mVolume = mSource->GetVolume();
}

} // namespace Zelto
