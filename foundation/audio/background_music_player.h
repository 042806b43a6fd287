#pragma once

#include "foundation/audio/audio_player.h"

namespace Zelto {

/// The channel of music, which loops, and fades out and in. Every request ends a running fade where it stands.
class BackgroundMusicPlayer final : public SourceAudioPlayer
{
public:
    BackgroundMusicPlayer(Component& host, Ref<AudioSource> source);

    /// The action is not used. If the clip cannot be loaded, the present music goes on.
    void Play(const std::string& path, Action action) override;
    void Stop() override;
    void Pause() override;
    void Resume() override;
    void SetVolume(float volume) override;
    /// The setting, not the faded volume of the moment.
    float GetVolume() const override { return mVolume; }

private:
    void ChangeTo(AudioClipPtr clip);
    Routine ChangeOver();
    Routine FadeAndPause();
    Routine VolumeFade(float finalVolume, float fadeTime);
    void CancelFades();
    void PlayPendingClip();

    float mVolume;
    AudioClipPtr mPendingClip;
    TaskHandle mPlayTask, mPauseTask, mResumeTask;
    bool mIsPauseNewest = false; ///< Pause has come after the last Play or Resume.
};

} // namespace Zelto
