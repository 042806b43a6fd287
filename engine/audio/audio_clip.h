#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

enum class AudioFormat
{
    OggVorbis,
    Mpeg
};

/// A sound, still encoded: only its header has been read, so its length is known also where nothing can be played.
struct AudioClip
{
    std::string name;
    int samples = 0; ///< Of one channel.
    int channels = 0;
    int frequency = 0;
    std::shared_ptr<const std::string> bytes;

    /// In seconds.
    float Length() const { return frequency ? double(samples) / frequency : 0; }
};

using AudioClipPtr = std::shared_ptr<AudioClip>;

/// None, and one log line, if the bytes are not a sound of this format. The name shows in the trace.
AudioClipPtr ReadAudioClip(std::string name, std::string bytes, AudioFormat format);

/// A built-in clip, named by its path. None, and one log line, if it is missing or broken. A path that ends in "/"
/// stands for an empty name, and gives none in silence.
AudioClipPtr LoadAudioClip(std::string_view path);

} // namespace engine
