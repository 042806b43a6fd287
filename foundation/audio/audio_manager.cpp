/*
 * Turns categories and names into asset paths and passes them to four players, one for each
 * channel, which load and play the clips. GetInstance finds or makes the manager, and OnCreated
 * gives each player an audio source of its own. The first manager to be set up is kept across
 * scene loads, so sound and running voices outlive a scene. OnDestroyed releases the players while
 * they still exist.
 */
#include "foundation/audio/audio_manager.h"

#include "engine/scene/scene.h"
#include "foundation/audio/background_music_player.h"
#include "foundation/audio/dub_audio_player.h"
#include "foundation/audio/effect_audio_player.h"
#include "foundation/log/log.h"

namespace Zelto {
namespace {

constexpr const char* kChannelNames[] = {"music", "voice", "major", "minor"};

std::string EffectFolderOf(AssetCategory category)
{
    // For App this gives "App/Audios/Effect", for ANIMALMATH just "ANIMALMATH/Audios".
    return fmt::format("{}/Audios{}", NameOf(category), category == AssetCategory::ANIMALMATH ? "" : "/Effect");
}

} // namespace

COMPONENT(AudioManager);

Ref<AudioManager> AudioManager::GetInstance()
{
    if (sInstance)
        return sInstance;
    // One that is laid out in the scene may be asked for before its own created step.
    if (const Ref<AudioManager> laidOut = Scene::First<AudioManager>(); laidOut && laidOut->IsActive())
        laidOut->OnCreated();
    else
        Object::Make("AudioManager")->Add<AudioManager>();
    // Both branches rely on OnCreated having set sInstance by now.
    return sInstance;
}

void AudioManager::OnCreated()
{
    // GetInstance may have run this step early. The engine's own call must not then build the
    // players a second time over the same sources.
    if (sInstance.get() == this)
        return;
    // A further manager doesn't replace the instance, but still gets its own players, which
    // OnDestroyed needs.
    if (!sInstance) {
        sInstance = this;
        Scene::KeepAcrossLoads(object());
    }

    // Sources found in the object's tree are used in their order, and missing ones are added. With
    // two laid out, they become music and voice, and major and minor get new ones.
    std::vector<Ref<AudioSource>> sources = object().AllInTree<AudioSource>();
    for (size_t i = 0; i < std::size(kChannelNames); ++i) {
        if (i == sources.size())
            sources.push_back(object().Add<AudioSource>());
        sources[i]->channel = kChannelNames[i];
    }
    mBackgroundMusicPlayer = std::make_unique<BackgroundMusicPlayer>(*this, sources[0]);
    mDubAudioPlayer = std::make_unique<DubAudioPlayer>(*this, sources[1]);
    mMajorEffectAudioPlayer = std::make_unique<EffectAudioPlayer>(*this, sources[2]);
    mMinorEffectAudioPlayer = std::make_unique<EffectAudioPlayer>(*this, sources[3]);
}

void AudioManager::OnDestroyed()
{
    mBackgroundMusicPlayer->Release();
    mDubAudioPlayer->Release();
    mMajorEffectAudioPlayer->Release();
    mMinorEffectAudioPlayer->Release();
}

void AudioManager::PlayButtonClickEffect()
{
    // The click shares the minor channel, so it also turns off a loop that an earlier minor effect
    // has left on.
    GetInstance()->PlayMinorEffectAudio(EffectAudioPlayer::kClick);
}

void AudioManager::PlayBackgroundMusic(AssetCategory category, Name name)
{
    mBackgroundMusicPlayer->Play(fmt::format("{}/Audios/Background/{}", NameOf(category), name), {});
}

void AudioManager::PlayDubAudioFromResource(Name name, Action action)
{
    PlayDubAudioFromResource(AssetCategory::App, name, std::move(action));
}

void AudioManager::PlayDubAudioFromResource(AssetCategory category, Name name, Action action)
{
    // The voice player takes a complete URL, because it also plays files. The music player takes
    // the bare asset path and makes the URL itself.
    mDubAudioPlayer->Play(ClipUrlOf(fmt::format("{}/Audios/Dub/{}", NameOf(category), name)), std::move(action));
}

void AudioManager::PlayAudioFromResource(Name path, Name name, Action action)
{
    Log::I("path:{}", path);
    mDubAudioPlayer->Play(ClipUrlOf(fmt::format("{}/{}", path, name)), std::move(action));
}

void AudioManager::PlayDubAudioFromFile(const std::optional<std::string>& path, Action action)
{
    // Without a path, a voice that is still speaking isn't cut.
    if (!path || path->empty())
        action();
    else
        mDubAudioPlayer->Play(*path, std::move(action));
}

void AudioManager::PlayMajorEffectAudio(AssetCategory category, Name name)
{
    PlayMajorEffectAudio(EffectFolderOf(category), name);
}

void AudioManager::PlayMajorEffectAudio(Name path, Name name)
{
    mMajorEffectAudioPlayer->Play(fmt::format("{}/{}", path, name), {});
}

void AudioManager::PlayMinorEffectAudio(AssetCategory category, Name name, bool isLoop)
{
    // The loop flag belongs to the channel and not to the clip, so it is set for each effect. Else
    // a short sound after a looping one would repeat.
    mMinorEffectAudioPlayer->Loop(isLoop);
    mMinorEffectAudioPlayer->Play(fmt::format("{}/Audios/Effect/{}", NameOf(category), name), {});
}

void AudioManager::PlayMinorEffectAudio(AssetCategory category, Name name, Action action, bool isLoop)
{
    PlayMinorEffectAudio(EffectFolderOf(category), name, std::move(action), isLoop);
}

void AudioManager::PlayMinorEffectAudio(Name path, Name name, Action action, bool isLoop)
{
    mMinorEffectAudioPlayer->Loop(isLoop);
    mMinorEffectAudioPlayer->Play(fmt::format("{}/{}", path, name), std::move(action));
}

void AudioManager::StopMinorEffectAudio()
{
    mMinorEffectAudioPlayer->Loop(false);
    mMinorEffectAudioPlayer->Stop();
}

void AudioManager::SetEffectAudioVolume(float volume)
{
    // Both channels get the same value, so GetEffectAudioVolume can read the major one for both.
    mMajorEffectAudioPlayer->SetVolume(volume);
    mMinorEffectAudioPlayer->SetVolume(volume);
}

} // namespace Zelto
