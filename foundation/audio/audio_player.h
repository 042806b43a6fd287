#pragma once

#include "engine/audio/audio_source.h"
#include "foundation/prelude.h"

namespace Zelto {

/// One channel of the audio manager. Once released, it does nothing.
class AudioPlayer
{
public:
    virtual ~AudioPlayer() = default;

    /// Loads the clip and plays it when it has arrived, unless a newer Play or a Stop has come meanwhile.
    virtual void Play(const std::string& path, Action action) = 0;
    virtual void Stop() = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
    /// The user's setting, which is stored.
    virtual void SetVolume(float volume) = 0;
    virtual float GetVolume() const = 0;
    virtual bool IsPlaying() const = 0;
    virtual void Release() = 0;
    virtual void Loop(bool isLoop) = 0;
};

/// What the three kinds of channel share: a source, a stored volume, and one load that counts.
class SourceAudioPlayer : public AudioPlayer
{
public:
    void Stop() override;
    void SetVolume(float volume) override;
    /// -1 after the release.
    float GetVolume() const override { return mSource ? mSource->GetVolume() : -1; }
    bool IsPlaying() const override { return mSource && mSource->IsPlaying(); }
    void Release() override;
    void Loop(bool isLoop) override;

protected:
    /// The host owns the player, and runs its routines.
    SourceAudioPlayer(Component& host, Ref<AudioSource> source, const char* volumeKey);

    /// `arrived` gets none if the clip cannot be loaded. It is not called once another Load or a Stop has come.
    void Load(const std::string& url, std::function<void(AudioClipPtr)> arrived);

    Component& mHost;
    Ref<AudioSource> mSource;

private:
    const char* mVolumeKey;
    unsigned mNewestRequest = 0;
};

/// The URL of a built-in clip.
std::string ClipUrlOf(std::string_view assetPath);

} // namespace Zelto
