/*
 * Plays a video by the clock: OnFrame turns the time since mStartedAt into a moment, and Draw
 * decodes the picture for it into the texture. Prepare opens the file on a worker; the shared
 * Opening carries the result back to OnOpened, which begins playing if Play was asked for
 * meanwhile. A set mStartedAt means playing, and mMomentToShow is set only while there is an
 * opened file, which Draw relies on.
 */
#include "engine/video/video_player.h"

#include "engine/assets/asset_source.h"
#include "engine/base/log.h"
#include "engine/gfx/painter.h"
#include "engine/time/clock.h"
#include "engine/video/video_file.h"

namespace engine {
namespace {

constexpr std::string_view kVideoFileScheme = "file://";

std::string VideoPathOf(const std::string& url)
{
    if (url.starts_with(kVideoFileScheme))
        return url.substr(kVideoFileScheme.size());
    return url.starts_with('/') ? url : BuiltInAssets().DiskPath(url + ".webm").value_or("");
}

} // namespace

COMPONENT(VideoPlayer);

void VideoPlayer::Prepare()
{
    // Holds for a failed opening too: it is tried again only after Stop or with another URL.
    if (mOpening && mOpening->url == url)
        return;
    Stop();
    const auto opening = mOpening = std::make_shared<Opening>(url);
    const auto open = [opening, path = VideoPathOf(url), withSound = SoundDevice::Exists()] {
        try {
            opening->file = std::make_shared<VideoFile>(path, withSound);
        } catch (const std::exception& failure) {
            opening->failure = failure.what();
        }
    };
    // Stop or another URL may have replaced mOpening meanwhile; the late result is then dropped.
    RunOnWorker(open, {this, [this, opening] {
                           if (opening == mOpening)
                               OnOpened();
                       }});
}

void VideoPlayer::OnOpened()
{
    // Set here and not on the worker, so that IsPrepared turns true only once file or failure is
    // written.
    mOpening->isDone = true;
    if (!mOpening->file)
        return LogError("The video \"{}\" cannot be played: {}", mOpening->url, mOpening->failure);
    TellDamageOnce();
    if (mIsPlayAsked)
        Begin();
}

void VideoPlayer::TellDamageOnce()
{
    if (mOpening->file->IsDamaged() && !std::exchange(mOpening->hasToldDamage, true))
        LogError("The video \"{}\" is cut off or damaged; what there is of it will play", mOpening->url);
}

void VideoPlayer::Play()
{
    if (!IsActive())
        return;
    Prepare();
    // Comes after Prepare, whose Stop clears the flag.
    mIsPlayAsked = true;
    if (mIsPaused)
        Resume();
    else if (IsPrepared() && !HasFailed() && !IsPlaying())
        Begin();
}

void VideoPlayer::Pause()
{
    mIsPlayAsked = false;
    if (!IsPlaying())
        return;
    Trace("video", "pause");
    mIsPaused = true;
    mMomentToShow = mSecondsPlayed = Clock::RealTime() - *std::exchange(mStartedAt, {});
    if (mSound)
        mSound->SetPaused(true);
}

void VideoPlayer::Resume()
{
    Trace("video", "play " + mOpening->url);
    mIsPaused = false;
    // Moves the start by the length of the pause: paused at 3 s and resumed at clock 100, it
    // becomes 97.
    mStartedAt = Clock::RealTime() - mSecondsPlayed;
    if (mSound)
        mSound->SetPaused(false);
}

int VideoPlayer::FrameCount() const
{
    return IsPrepared() && !HasFailed() ? mOpening->file->FrameCount() : 0;
}

int VideoPlayer::CurrentFrame() const
{
    const int count = FrameCount();
    if (count == 0 || mOpening->file->Seconds() <= 0)
        return 0;
    // With 250 frames in 10 s, 4 s gives frame 100; at the end the cap gives 249.
    return int(std::min((mSecondsPlayed + Clock::kSlack) / mOpening->file->Seconds() * count, count - 1.0));
}

void VideoPlayer::Begin()
{
    Trace("video", "play " + mOpening->url);
    mStartedAt = Clock::RealTime();
    mMomentToShow = mSecondsPlayed = 0;
    if (const std::optional<AudioClip>& sound = mOpening->file->Sound())
        mSound.emplace(*sound, mVolume, false);
}

void VideoPlayer::Rewind()
{
    if (IsPlaying())
        return Begin();
    mIsPaused = false; // going on from frame 0 is a fresh start, also for the sound
    if (IsPrepared() && !HasFailed())
        mMomentToShow = mSecondsPlayed = 0;
}

void VideoPlayer::Stop()
{
    if (IsPlaying())
        Trace("video", "stop");
    mOpening = nullptr;
    mIsPlayAsked = mIsPaused = false;
    mSecondsPlayed = 0;
    mStartedAt.reset();
    mMomentToShow.reset();
    mSound.reset();
}

void VideoPlayer::SetVolume(float volume)
{
    mVolume = volume;
    if (mSound)
        mSound->SetVolume(volume);
}

void VideoPlayer::ReleaseTexture()
{
    mTexture = nullptr;
    mMomentToShow.reset();
}

void VideoPlayer::OnFrame()
{
    if (!IsPlaying())
        return;
    mMomentToShow = mSecondsPlayed = Clock::RealTime() - *mStartedAt;
    if (mSecondsPlayed + Clock::kSlack >= mOpening->file->Seconds()) {
        Trace("video", "end");
        // The moment stays set, so that Draw still shows the last picture.
        mStartedAt.reset();
    }
}

void VideoPlayer::Draw(Painter& painter, const Placed& placed)
{
    if (const std::optional<double> moment = std::exchange(mMomentToShow, {})) {
        VideoFile& file = *mOpening->file;
        // The file may have given this picture to a texture that is gone; after Rewind it gives it
        // again.
        if (!mTexture)
            file.Rewind();
        if (const std::optional<YuvPlanes> picture = file.NewPictureAt(*moment)) {
            if (!mTexture || PixelSize{mTexture->Width(), mTexture->Height()} != file.Size())
                mTexture = std::make_shared<Texture>(file.Size().width, file.Size().height);
            mTexture->SetYuv(*picture);
        }
        TellDamageOnce();
    }
    if (mTexture)
        painter.Quad(mTexture.get(), placed.toWorld, placed.rect, kWholeTexture, color);
}

} // namespace engine
