#include "foundation/audio/dub_audio_player.h"

namespace Zelto {
namespace {

constexpr int kMostVoicesCutAtOnce = 64;

} // namespace

DubAudioPlayer::DubAudioPlayer(Component& host, Ref<AudioSource> source)
    : SourceAudioPlayer(host, source, "settings-dub-volume")
{
}

void DubAudioPlayer::Play(const std::string& path, Action action)
{
    if (!mSource)
        return;

    // The cut voice's action may start the next voice of its chain, which this one then cuts too.
    int cut = 0;
    do
        Stop();
    while (mRunningCallback && ++cut < kMostVoicesCutAtOnce);

    // A chain without an end ends here: its last action is dropped, or it would cut this voice in turn.
    mRunningCallback = std::move(action);
    Load(path, [this](AudioClipPtr clip) { Sound(std::move(clip)); });
}

void DubAudioPlayer::Sound(AudioClipPtr clip)
{
    mSource->SetClip(clip);
    if (!clip)
        return Complete();
    mSource->Play();
    mRunningCallbackTask = mHost.After(clip->Length(), [this] { Complete(); });
}

void DubAudioPlayer::Stop()
{
    SourceAudioPlayer::Stop();
    mRunningCallbackTask.Stop();
    Complete();
}

void DubAudioPlayer::Complete()
{
    // Guarded, or one story's failure would swallow the voice that cuts it, and that voice's action.
    Guarded(std::exchange(mRunningCallback, {}));
}

void DubAudioPlayer::Pause()
{
    if (mSource)
        mSource->Pause();
}

void DubAudioPlayer::Resume()
{
    if (mSource)
        mSource->Resume();
}

} // namespace Zelto
