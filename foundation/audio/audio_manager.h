#pragma once

#include "foundation/audio/asset_category.h"
#include "foundation/audio/audio_player.h"

namespace Zelto {

/// All sound of the app, on four channels that the trace calls music, voice, major and minor. Where no category is
/// passed it is App. A clip starts when it has been loaded, in a later frame.
class AudioManager final : public Component
{
public:
    using Name = std::string_view;

    static Ref<AudioManager> GetInstance();
    static void PlayButtonClickEffect();

    // CATEGORY/Audios/Background/NAME
    void PlayBackgroundMusic(Name name) { PlayBackgroundMusic(AssetCategory::App, name); }
    void PlayBackgroundMusic(AssetCategory category, Name name);
    void PauseBackgroundMusic() { mBackgroundMusicPlayer->Pause(); }
    void StopBackgroundMusic() { mBackgroundMusicPlayer->Stop(); }
    void SetBackgroundMusicVolume(float volume) { mBackgroundMusicPlayer->SetVolume(volume); }
    float GetBackgroundMusicVolume() const { return mBackgroundMusicPlayer->GetVolume(); }

    // CATEGORY/Audios/Dub/NAME. The action runs once: at the end, inside the call that cuts the voice, or when the clip
    // cannot be loaded. It also runs for a hidden owner, but not for one whose tear-down has begun.
    void PlayDubAudioFromResource(Name name, Action action = {});
    void PlayDubAudioFromResource(AssetCategory category, Name name, Action action = {});
    void PlayAudioFromResource(Name path, Name name, Action action = {});
    /// A file or a URL. An empty path only runs the action, inside the call.
    void PlayDubAudioFromFile(const std::optional<std::string>& path, Action action = {});
    void StopDubAudio() { mDubAudioPlayer->Stop(); }
    bool IsDubAudioPlaying() const { return mDubAudioPlayer->IsPlaying(); }
    void SetDubAudioVolume(float volume) { mDubAudioPlayer->SetVolume(volume); }
    float GetDubAudioVolume() const { return mDubAudioPlayer->GetVolume(); }

    // CATEGORY/Audios/Effect/NAME, but ANIMALMATH/Audios/NAME.
    void PlayMajorEffectAudio(Name name) { PlayMajorEffectAudio(AssetCategory::App, name); }
    void PlayMajorEffectAudio(AssetCategory category, Name name);
    void PlayMajorEffectAudio(Name path, Name name);
    void StopMajorEffectAudio() { mMajorEffectAudioPlayer->Stop(); }

    // CATEGORY/Audios/Effect/NAME for every category.
    void PlayMinorEffectAudio(Name name) { PlayMinorEffectAudio(AssetCategory::App, name, false); }
    void PlayMinorEffectAudio(AssetCategory category, Name name, bool isLoop = false);
    // From the folders of the major effects. The action is never called.
    void PlayMinorEffectAudio(AssetCategory category, Name name, Action action, bool isLoop = false);
    /// So that `{}` is an empty action, as everywhere else, and not a false `isLoop`.
    void PlayMinorEffectAudio(AssetCategory category, Name name, std::initializer_list<std::nullptr_t>)
    {
        PlayMinorEffectAudio(category, name, Action());
    }
    void PlayMinorEffectAudio(Name path, Name name, Action action = {}, bool isLoop = false);
    void StopMinorEffectAudio();

    void SetEffectAudioVolume(float volume);
    float GetEffectAudioVolume() const { return mMajorEffectAudioPlayer->GetVolume(); }

private:
    void OnCreated() override;
    void OnDestroyed() override;

    static inline Ref<AudioManager> sInstance;
    std::unique_ptr<AudioPlayer> mBackgroundMusicPlayer, mDubAudioPlayer, mMajorEffectAudioPlayer,
        mMinorEffectAudioPlayer;

public:
    // Nothing calls what follows.
    void ResumeBackgroundMusic() { mBackgroundMusicPlayer->Resume(); }
    bool IsBackgroundMusicPlaying() const { return mBackgroundMusicPlayer->IsPlaying(); }
    void PauseDubAudio() { mDubAudioPlayer->Pause(); }
    void ResumeDubAudio() { mDubAudioPlayer->Resume(); }
};

} // namespace Zelto
