#pragma once

#include "foundation/audio/audio_player.h"

namespace Zelto {

/// The channel of spoken lines. If nobody is there to hear one, it makes no sound but takes its time. While its owner
/// lives, each action runs exactly once: after the clip's length in game time (also if it is paused), inside the Play
/// or Stop that cuts it, or when its clip has failed to load. Only a voice that would go on repeating itself against
/// the one that cuts it loses its action.
class DubAudioPlayer final : public SourceAudioPlayer
{
public:
    DubAudioPlayer(Component& host, Ref<AudioSource> source);
    ~DubAudioPlayer() override;

    /// The audio manager's. None before its first use and after its end.
    static DubAudioPlayer* Get() { return sFirst; }

    /// `path` is a URL or the path of a file.
    void Play(const std::string& path, Action action) override;
    void Stop() override;
    void Pause() override;
    void Resume() override;
    /// Also while the clip is still being loaded: whoever waits for silence would speak over its beginning.
    bool IsPlaying() const override { return mIsLoading || mIsMute || SourceAudioPlayer::IsPlaying(); }

    /// The number of lines so far.
    int LineCount() const { return mLineCount; }
    /// The last line's path, if it was said to its end in this scene. Else empty.
    std::string_view LastLine() const;

    /// Whether this clip is being said.
    static bool IsSaying(std::string_view assetPath);
    /// This clip says what is no longer so: it is cut, and not repeated after a pause either. Any other speaks on.
    static void Retract(std::string_view assetPath);

    /// For a pause: takes the line off the channel, which the dialog may use meanwhile. Time must stand still until one
    /// of the other two.
    void HoldLine();
    /// Says it again from its start. If it had been cut, time then goes slower until it ends, so that whatever was to
    /// follow it still does. If it had ended, that gives false, and it comes after a moment unless the game speaks
    /// first.
    bool SayHeldLine();
    void DropHeldLine() { mHeldLine.reset(); }

private:
    struct Line
    {
        std::string path; ///< Empty if nothing was said, or it was cut.
        Action action;
        double secondsLeft = 0; ///< When it was held, of game time. Infinite if it had not begun.
    };

    void Say(double secondsLeft);
    void Sound(AudioClipPtr clip, double secondsLeft);
    void Complete();

    static inline DubAudioPlayer* sFirst = nullptr;

    Line mLine;
    int mLineCount = 0;
    std::optional<Line> mHeldLine;
    double mEndTime = 0;
    TaskHandle mRunningCallbackTask;
    bool mIsLoading = false, mSlowsTime = false;
    bool mIsMute = false; ///< A line takes its time that nobody hears.
};

} // namespace Zelto
