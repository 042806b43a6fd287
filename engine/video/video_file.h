#pragma once

#include "engine/audio/audio_clip.h"
#include "engine/gfx/texture.h"

#include <optional>

namespace engine {

/// A WebM or MP4 file whose pictures are decoded when they are asked for. For one thread at a time.
class VideoFile
{
public:
    /// Goes through the whole file, and fails with the reason if there is no picture in it. Of a file that was cut
    /// off, what is there counts.
    VideoFile(std::string path, bool withSound);
    ~VideoFile();

    double Seconds() const { return mSeconds; }
    int FrameCount() const { return mFrameCount; }
    PixelSize Size() const { return mSize; }
    /// Cut off or damaged, as far as is known: what is wrong inside a picture shows only when that is decoded.
    bool IsDamaged() const { return mIsDamaged; }
    /// The first sound track, if there is one and it was asked for.
    const std::optional<AudioClip>& Sound() const { return mSound; }

    /// The picture for this moment, valid until the next call; none if it is still the one given last.
    std::optional<YuvPlanes> NewPictureAt(double seconds);
    /// Forgets which picture was given last.
    void Rewind();

private:
    class Track;
    void ReadSound();

    std::string mPath;
    double mSeconds = 0;
    int mFrameCount = 0;
    PixelSize mSize;
    bool mIsDamaged = false;
    std::optional<AudioClip> mSound;
    std::unique_ptr<Track> mPictures;
    double mLastAsked = 0;
};

} // namespace engine
