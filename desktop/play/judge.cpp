/*
 * Holds trace lines against the bans, allowances and expectations of a playthrough. Add tests a
 * line against the bans and the rule on cut sentences at once, then queues it until Take or
 * PassAll removes it. The first broken ban is kept in mBrokenBan until CheckBans throws it, so
 * whoever runs the frames must call that. Unexpected errors fail later, when Pass drops them from
 * the queue.
 */
#include "desktop/play/judge.h"

#include <algorithm>

#include "desktop/app/trace.h"
#include "desktop/play/words.h"
#include "engine/audio/audio_source.h"
#include "engine/base/failure.h"
#include "engine/scene/scene.h"

namespace desk {
namespace {

std::string BrokenBan(const std::string& pattern, const TraceLine& line)
{
    return fmt::format("\"{}\" must never come, but at {:.3f} came: {}", pattern, line.time, line.text);
}

constexpr double kSecondsOfEvent = 2; ///< In which it may cut a sentence.
constexpr double kSilentEnd = 0.3;    ///< Of a clip, at most.

double SecondsOfVoice()
{
    for (const engine::Ref<engine::AudioSource>& source : engine::Scene::All<engine::AudioSource>())
        if (source->channel == "voice" && source->GetClip())
            return source->GetClip()->Length();
    // Without a clip the sentence ends the moment it begins, so that silence after it is no cut.
    return 0;
}

} // namespace

void Judge::Add(TraceLine line)
{
    for (const std::string& pattern : mBanned)
        if (mBrokenBan.empty() && Matches(pattern, line.text))
            mBrokenBan = BrokenBan(pattern, line);
    WatchSentences(line);
    mWaiting.push_back(std::move(line));
}

void Judge::WatchSentences(const TraceLine& line)
{
    // A cut is held back until a line with a later time comes, since other lines of the same
    // moment may still excuse it. With no cut pending, this only moves an empty text.
    if (line.time > mCutTime && mBrokenBan.empty())
        mBrokenBan = std::exchange(mCut, "");
    // Another page changes what is asked for, and who has answered isn't told how to any longer.
    if (line.text.starts_with("scene ") || line.text.starts_with("app ") ||
        Matches("*_book_page_* *", line.text) || Matches("*_find_answer_*", line.text)) {
        NoteMove(line.time);
        mCut.clear(); // In this very frame the old scene or request has fallen silent.
    } else if (Matches("web * /packs/*", line.text)) { // What it waited for has come, however slow the network is.
        NoteMove(line.time);
    } else if (line.text.starts_with("sound voice ")) {
        mSentence = line.text;
        // An end of 0 exempts effects from the rule. Otherwise a clip of 4 s that begins at 10
        // ends at 14: silence at 13.8 is within the silent end, but at 12 it is a cut, unless
        // something happened at 10 or later.
        mSentenceEnd = Matches("*effect_*", line.text) ? 0 : line.time + SecondsOfVoice();
    } else if (line.text == "silence voice" && mBansCuts && line.time < mSentenceEnd - kSilentEnd &&
               line.time > mLastEvent + kSecondsOfEvent) {
        mCut = fmt::format("At {:.3f} this was cut off, though nothing had happened since {:.3f}: {}", line.time,
                           mLastEvent, mSentence);
        mCutTime = line.time;
    }
}

std::optional<TraceLine> Judge::Take(const std::string& pattern)
{
    // Lines before the match go through Pass, so an unexpected error among them fails. The match
    // itself does not, which is how an error line can be expected. If nothing fits, the queue is
    // empty afterwards.
    for (; !mWaiting.empty(); Pass()) {
        if (Matches(pattern, mWaiting.front().text)) {
            TraceLine line = std::move(mWaiting.front());
            mWaiting.pop_front();
            return line;
        }
    }
    return std::nullopt;
}

const TraceLine* Judge::Find(const std::string& pattern) const
{
    const auto found = std::ranges::find_if(mWaiting, [&](const auto& line) { return Matches(pattern, line.text); });
    return found == mWaiting.end() ? nullptr : &*found;
}

void Judge::PassAll()
{
    while (!mWaiting.empty())
        Pass();
}

void Judge::Pass()
{
    const TraceLine line = std::move(mWaiting.front());
    // Removed before failing, so that FirstError, which Player::Blame asks next, doesn't name the
    // same line again.
    mWaiting.pop_front();
    if (IsUnexpectedError(line))
        engine::Fail("An error that nothing expects or allows came at {:.3f}: {}", line.time, line.text);
}

void Judge::Allow(const std::string& pattern)
{
    // A pattern that was banned only loses its ban; it doesn't become an allowance as well.
    // Patterns are compared as plain text, so allowing "a*" leaves a ban of "ab*" in force.
    if (std::erase(mBanned, pattern) == 0)
        mAllowed.push_back(pattern);
}

void Judge::Ban(const std::string& pattern)
{
    // A waiting line that fits fails the step before either list is changed.
    if (const TraceLine* line = Find(pattern))
        throw engine::Failure(BrokenBan(pattern, *line));
    std::erase(mAllowed, pattern);
    mBanned.push_back(pattern);
}

void Judge::CheckBans()
{
    if (!mBrokenBan.empty())
        throw engine::Failure(mBrokenBan);
}

const TraceLine* Judge::FirstError() const
{
    const auto found = std::ranges::find_if(mWaiting, [this](const auto& line) { return IsUnexpectedError(line); });
    return found == mWaiting.end() ? nullptr : &*found;
}

bool Judge::IsUnexpectedError(const TraceLine& line) const
{
    return line.text.starts_with(kErrorLineStart) &&
           std::ranges::none_of(mAllowed, [&](const auto& pattern) { return Matches(pattern, line.text); });
}

} // namespace desk
