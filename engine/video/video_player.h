#pragma once

#include "engine/audio/playback.h"
#include "engine/gfx/texture.h"
#include "engine/ui/graphic.h"

namespace engine {

class VideoFile;

/// Plays a video over its rectangle, in real time. Pictures are decoded only when they are drawn. Hiding it stops it.
///
/// "Prepared and not playing" means the end, also for a file that cannot be played: that one logs a line and ends at
/// once. A damaged one logs a line and plays what it can. The trace tells "video play FILE", then "video end", "video
/// pause" or "video stop".
class VideoPlayer final : public Graphic
{
public:
    /// The path of a file, with or without "file://", or an asset path. Read when the video is prepared.
    std::string url;
    FIELDS_AFTER(Graphic, url)

    /// Opens the file on a worker, unless this URL is prepared already.
    void Prepare();
    bool IsPrepared() const { return mOpening && mOpening->isDone && mOpening->url == url; }
    bool HasFailed() const { return IsPrepared() && !mOpening->file; }

    /// Goes on after a pause; else from the start, unless it plays already. Prepares first if need be, and plays from
    /// the moment it is prepared.
    void Play();
    bool IsPlaying() const { return mStartedAt.has_value(); }
    /// Keeps the picture. It then does not count as playing.
    void Pause();
    /// Both 0 until it is prepared. An ended video stands at its last frame.
    int CurrentFrame() const;
    int FrameCount() const;
    /// Jumps to frame 0.
    void Rewind();
    /// Also closes the file: it is no longer prepared. The last picture stays.
    void Stop();

    /// From 0 to 1.
    void SetVolume(float volume);
    /// Shows nothing until a video plays again.
    void ReleaseTexture();

    void Draw(Painter& painter, const Placed& placed) override;

private:
    struct Opening
    {
        std::string url, failure;
        std::shared_ptr<VideoFile> file;
        bool isDone = false, hasToldDamage = false;
    };

    void OnFrame() override;
    void OnHidden() override { Stop(); }
    void OnOpened();
    void TellDamageOnce();
    void Begin();
    void Resume();

    std::shared_ptr<Opening> mOpening;
    bool mIsPlayAsked = false, mIsPaused = false;
    float mVolume = 1;
    std::optional<double> mStartedAt;
    double mSecondsPlayed = 0;
    std::optional<double> mMomentToShow;
    std::optional<Playback> mSound;
    TexturePtr mTexture;
};

} // namespace engine
