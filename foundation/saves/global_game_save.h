#pragma once

#include <algorithm>

#include "foundation/saves/saveable.h"

namespace Zelto {

enum class TimeLimitLevel
{
    SHORT,
    Medium,
    LONG,
    UNLIMITED
};

/// The app's own record beside those of the games. Times are milliseconds since 1970, UTC.
struct GlobalGameSave : Saveable<GlobalGameSave>
{
    static constexpr char NAME[] = "global.save";

    /// A stored time may be any number. This one lies between 1970 and the year 9999, and can be reckoned with.
    static std::int64_t Bounded(std::int64_t time) { return std::clamp<std::int64_t>(time, 0, 253'402'300'799'000); }

    struct PlayRecord
    {
        std::int64_t start = 0, end = 0;
        FIELDS(start, end)

        // Nothing calls what follows.
        std::int64_t Duration() const { return Bounded(end) - Bounded(start); }
    };

    struct Settings
    {
        TimeLimitLevel timeLimitLevel = TimeLimitLevel::SHORT;
        FIELDS(timeLimitLevel)
    };

    bool inited = false;                  ///< The home screen's introduction has run.
    std::vector<PlayRecord> playRecords;  ///< One for each game played, oldest first.
    std::optional<Settings> settings;     ///< None until a parent chooses a limit.
    std::int64_t playLimitUnlockTime = 0; ///< When a parent last lifted the limit.
    FIELDS(inited, playRecords, settings, playLimitUnlockTime)
    void Join(SaveRules& rules)
    {
        rules.Deeds(playRecords, &PlayRecord::start);
        rules.Passing(playRecords, playLimitUnlockTime);
        // A time that was noted while a clock was ahead would be the larger one for good.
        rules.Choice(playLimitUnlockTime);
    }

    /// Medium until a valid level is set.
    TimeLimitLevel GetTimeLimitLevel() const
    {
        const TimeLimitLevel level = settings.value_or(Settings{TimeLimitLevel::Medium}).timeLimitLevel;
        return level < TimeLimitLevel::SHORT || level > TimeLimitLevel::UNLIMITED ? TimeLimitLevel::Medium : level;
    }
    void SetTimeLimitLevel(TimeLimitLevel level) { settings = Settings{level}; }
    void AddPlayRecord(PlayRecord record) { playRecords.push_back(record); }
};

using GlobalGameSaveFactory = FreshSaveableFactory<GlobalGameSave>;

} // namespace Zelto
