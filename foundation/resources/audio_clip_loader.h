#pragma once

#include "engine/audio/audio_clip.h"
#include "foundation/resources/resource_loader.h"

namespace Varnoki::Utils {

/// Built-in clips, files and web addresses: Ogg Vorbis when the URL ends in "ogg", else MPEG.
class AudioClipLoader final : public ResourceLoader<AudioClip>
{
public:
    AudioClipLoader();
    using ResourceLoader::Load;

private:
    std::string_view GetName() const override { return "AudioClipLoader"; }
    Routine Load(std::string url, Callback<AudioClipPtr> action) override;
    std::int64_t CalculateElementSize(const AudioClip& item) const override;
    void Release(AudioClip&) override {}
};

} // namespace Varnoki::Utils
