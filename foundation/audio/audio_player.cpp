/*
 * Holds what the channels share: the stored volume, and a request number that makes late clips
 * harmless. Load and Stop each raise the number, and a clip that arrives is passed on only if its
 * own is still the newest.
 */
#include "foundation/audio/audio_player.h"

#include "engine/storage/preferences.h"
#include "foundation/resources/resource_manager.h"
#include "foundation/resources/resource_url.h"

namespace Zelto {

SourceAudioPlayer::SourceAudioPlayer(Component& host, Ref<AudioSource> source, const char* volumeKey)
    : mHost(host), mSource(source), mVolumeKey(volumeKey)
{
    mSource->SetVolume(Preferences::GetFloat(mVolumeKey, 1));
}

void SourceAudioPlayer::Stop()
{
    ++mNewestRequest;
    if (mSource)
        mSource->Stop();
}

void SourceAudioPlayer::SetVolume(float volume)
{
    if (!mSource)
        return;
    mSource->SetVolume(volume);
    // What the source reports is stored, not what was asked for, so the two agree at the next
    // start.
    Preferences::SetFloat(mVolumeKey, mSource->GetVolume());
    Preferences::Save();
}

void SourceAudioPlayer::Release()
{
    // Letting go comes before the channel's own Stop, whose completion must find nothing left to play on.
    SourceAudioPlayer::Stop();
    mSource = nullptr;
    Stop();
}

void SourceAudioPlayer::Loop(bool isLoop)
{
    if (mSource)
        mSource->SetLoop(isLoop);
}

void SourceAudioPlayer::Load(const std::string& url, std::function<void(AudioClipPtr)> arrived)
{
    // If one Load takes number 1 and the next takes 2, the first clip is dropped whenever it
    // arrives. A Stop in between makes the second one 3. The source is checked too, since the
    // channel may have been released.
    const auto ifStillWanted = [this, arrived, request = ++mNewestRequest](AudioClipPtr clip) {
        if (request == mNewestRequest && mSource)
            arrived(std::move(clip));
    };
    ResourceManager::Load(url, Callback<AudioClipPtr>(&mHost, ifStillWanted));
}

std::string ClipUrlOf(std::string_view assetPath)
{
    return std::string(Varnoki::Utils::kResourceScheme).append(assetPath);
}

} // namespace Zelto
