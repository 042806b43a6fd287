/*
 * Plays one looping track at a time and fades between tracks. Two volumes are kept apart: mVolume
 * is the user's setting, while the source's volume moves with the fades. A loaded clip waits in
 * mPendingClip until the old track has faded out. A request that breaks off this change-over must
 * put the waiting clip on or drop it, or it would be lost.
 */
#include "foundation/audio/background_music_player.h"

#include "engine/base/math.h"
#include "engine/time/clock.h"

namespace Zelto {
namespace {

constexpr float kMusicFadeSeconds = 1;

} // namespace

// The base constructor has already put the stored volume on the source, so mVolume starts with the
// setting.
BackgroundMusicPlayer::BackgroundMusicPlayer(Component& host, Ref<AudioSource> source)
    : SourceAudioPlayer(host, source, "settings-bg-volume"), mVolume(source->GetVolume())
{
    source->SetLoop(true);
}

void BackgroundMusicPlayer::Play(const std::string& path, Action)
{
    if (!mSource)
        return;
    mIsPauseNewest = false;
    Load(ClipUrlOf(path), [this, path](AudioClipPtr clip) {
        if (!clip)
            return;
        // The path serves as the name by which ChangeTo recognises a track that is already on.
        clip->name = path;
        ChangeTo(std::move(clip));
    });
}

void BackgroundMusicPlayer::ChangeTo(AudioClipPtr clip)
{
    CancelFades();
    const bool isSameTrack = mSource->GetClip() && mSource->GetClip()->name == clip->name;
    mPendingClip = isSameTrack ? nullptr : std::move(clip);
    // Pause came while the clip was loading. Pausing again puts the new clip on first, so that a
    // later Resume goes on with it.
    if (mIsPauseNewest) {
        Pause();
    } else if (isSameTrack) {
        // The same track goes on where it is, but a fade that was cut short may have left it too
        // quiet.
        mSource->SetVolume(mVolume);
        if (!mSource->IsPlaying())
            mSource->Play();
    } else {
        mPlayTask = mHost.Start(ChangeOver());
    }
}

Routine BackgroundMusicPlayer::ChangeOver()
{
    // The first track has nothing to fade out and begins at once.
    if (mSource->GetClip())
        co_await VolumeFade(0, kMusicFadeSeconds);
    mSource->SetVolume(0);
    PlayPendingClip();
    co_await VolumeFade(mVolume, kMusicFadeSeconds);
}

void BackgroundMusicPlayer::Stop()
{
    // Release comes here when the source is already gone. The fades must end, because they use it
    // in each frame.
    CancelFades();
    mPendingClip = nullptr;
    SourceAudioPlayer::Stop();
}

void BackgroundMusicPlayer::Pause()
{
    if (!mSource)
        return;
    mIsPauseNewest = true;
    CancelFades();
    PlayPendingClip();
    mPauseTask = mHost.Start(FadeAndPause());
}

Routine BackgroundMusicPlayer::FadeAndPause()
{
    co_await VolumeFade(0, kMusicFadeSeconds);
    mSource->Pause();
}

void BackgroundMusicPlayer::Resume()
{
    if (!mSource)
        return;
    mIsPauseNewest = false;
    CancelFades();
    PlayPendingClip();
    mSource->Resume();
    mResumeTask = mHost.Start(VolumeFade(mVolume, kMusicFadeSeconds));
}

void BackgroundMusicPlayer::SetVolume(float volume)
{
    if (!mSource)
        return;
    // A running fade would overwrite the new volume in the next frame.
    CancelFades();
    PlayPendingClip();
    SourceAudioPlayer::SetVolume(volume);
    mVolume = mSource->GetVolume();
}

Routine BackgroundMusicPlayer::VolumeFade(float finalVolume, float fadeTime)
{
    // Starting from the present volume avoids a jump after a broken-off fade. From 0.8 to 0 in one
    // second, it is at 0.6 after a quarter. The last step sets the exact final value, on which the
    // loop's end depends.
    const float firstVolume = mSource->GetVolume();
    for (double seconds = 0; mSource->GetVolume() != finalVolume;) {
        co_await NextFrame();
        seconds += Clock::FrameTime();
        mSource->SetVolume(seconds + Clock::kSlack >= fadeTime ? finalVolume
                                                               : Lerp(firstVolume, finalVolume, seconds / fadeTime));
    }
}

void BackgroundMusicPlayer::CancelFades()
{
    for (const TaskHandle& task : {mPlayTask, mPauseTask, mResumeTask})
        task.Stop();
}

void BackgroundMusicPlayer::PlayPendingClip()
{
    if (!mPendingClip)
        return;
    // The slot is emptied as the clip is put on, so later calls don't start it again.
    mSource->SetClip(std::exchange(mPendingClip, nullptr));
    mSource->Play();
}

} // namespace Zelto
