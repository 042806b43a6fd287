#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

namespace desk {

struct TraceLine
{
    double time;
    std::string text; ///< "scene 03.Home"
};

/// Holds the trace against what a playthrough says of it.
///
/// Lines wait here until an expectation takes or passes them. Whether an error line was expected is known only then,
/// so that is when it fails the playthrough.
class Judge
{
public:
    void Add(TraceLine line);

    /// The first waiting line that fits, after which the lines before it are gone; null while none does.
    std::optional<TraceLine> Take(const std::string& pattern);
    /// The same without taking anything.
    const TraceLine* Find(const std::string& pattern) const;
    /// Lets all waiting lines pass.
    void PassAll();

    /// Error lines that fit may come from now on. Lifts a ban of the same pattern.
    void Allow(const std::string& pattern);
    /// Lines that fit must not come from now on, nor be waiting.
    void Ban(const std::string& pattern);
    /// While banned, no sentence may be cut off before its end, unless something happened shortly before: a move, a
    /// pause, or another scene.
    void BanCuts(bool banned) { mBansCuts = banned; }
    void NoteMove(double time) { mLastEvent = time; }
    /// Fails if a banned line has come.
    void CheckBans();

    /// A waiting error line that nothing allows: the likely reason when something else has failed.
    const TraceLine* FirstError() const;

private:
    bool IsUnexpectedError(const TraceLine& line) const;
    void Pass();
    void WatchSentences(const TraceLine& line);

    std::deque<TraceLine> mWaiting;
    std::vector<std::string> mAllowed, mBanned;
    std::string mBrokenBan;
    bool mBansCuts = false;
    std::string mSentence, mCut; ///< And what the last frame's cut breaks.
    double mSentenceEnd = 0, mLastEvent = 0, mCutTime = 0;
};

} // namespace desk
