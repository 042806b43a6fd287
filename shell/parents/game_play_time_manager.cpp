#include "shell/parents/game_play_time_manager.h"

#include "engine/time/clock.h"
#include "foundation/utils/time_utils.h"
#include "shell/parents/parent_verify_dialog.h"

namespace Zelto {
namespace {

constexpr std::int64_t kMinute = 60'000, kDay = 24 * 60 * kMinute;
/// By TimeLimitLevel; the last level has none.
constexpr std::array kDailyLimits = {20 * kMinute, 30 * kMinute, 45 * kMinute};

constexpr char kRestTitle[] = "休息一会儿吧！";
constexpr char kRestVoice[] = "Au_UniverseMaster_15";

/// Milliseconds since 1970 as the clock on the wall counts them.
std::int64_t ToLocal(std::int64_t utc)
{
    utc = GlobalGameSave::Bounded(utc);
    return utc + Clock::LocalTime(utc).tm_gmtoff * 1000;
}

std::int64_t TimeCountedToday(const GlobalGameSave& save)
{
    const std::int64_t now = TimeUtils::TimeInMillseconds();
    const std::int64_t midnight = ToLocal(now) / kDay * kDay;
    const std::int64_t unlock = save.playLimitUnlockTime <= now ? save.playLimitUnlockTime : 0;
    const std::int64_t countingStart = std::max(midnight, ToLocal(unlock));

    std::int64_t sum = 0;
    // Games follow each other: one that began after the next did was noted while the clock was ahead. One from another
    // day may have been noted while it was behind, so it says nothing about those before.
    std::int64_t nextStart = now;
    for (auto record = save.playRecords.rbegin(); record != save.playRecords.rend(); ++record) {
        if (record->start > nextStart || ToLocal(record->start) < countingStart)
            continue;
        sum += std::max<std::int64_t>(0, std::min(GlobalGameSave::Bounded(record->end), nextStart) - record->start);
        nextStart = record->start;
    }
    return sum;
}

bool IsTimeUsedUp(const GlobalGameSave& save)
{
    const TimeLimitLevel level = save.GetTimeLimitLevel();
    return level != TimeLimitLevel::UNLIMITED && TimeCountedToday(save) > kDailyLimits[size_t(level)];
}

/// A tablet that was put away at the gate is taken up again on another day, on which nobody has played yet.
Routine RestUntilTomorrow(Ref<ParentVerifyDialog> gate, Action callback)
{
    while (IsTimeUsedUp(*GlobalGameSave::Read()))
        co_await Seconds(1);
    gate->Dismiss(std::move(callback));
}

} // namespace

GamePlayTimeManager GamePlayTimeManager::sInstance;

void GamePlayTimeManager::OpenRecord::EndNow() const
{
    At(save->playRecords, index).end = TimeUtils::TimeInMillseconds();
}

void GamePlayTimeManager::SetGameStarted()
{
    const auto save = GlobalGameSave::Read();
    save->AddPlayRecord({.start = TimeUtils::TimeInMillseconds()});
    sInstance.mPlayRecord = OpenRecord{save, save->playRecords.size() - 1};
}

void GamePlayTimeManager::SetGameEnded()
{
    if (const auto record = std::exchange(sInstance.mPlayRecord, std::nullopt))
        record->EndNow();
}

void GamePlayTimeManager::OnPauseChanged(bool isPaused)
{
    if (!sInstance.mPlayRecord)
        return;
    if (isPaused)
        sInstance.mPlayRecord->EndNow();
    else
        SetGameStarted();
}

void GamePlayTimeManager::RecordPlayTime()
{
    if (!sInstance.mPlayRecord || ++sInstance.mRecordFrameIndex < RECORD_FRAME_INTERVAL)
        return;
    sInstance.mRecordFrameIndex = 0;
    sInstance.mPlayRecord->EndNow();
}

void GamePlayTimeManager::VerifyGameTime(const Ref<Object>& owner, Action callback)
{
    if (!IsTimeUsedUp(*GlobalGameSave::Read()))
        return callback();

    const auto unlock = [callback] {
        GlobalGameSave::Read()->playLimitUnlockTime = TimeUtils::TimeInMillseconds();
        callback();
    };
    const auto gate = ParentVerifyDialog::Show(owner, kRestTitle, Unowned(unlock));
    gate->PlayDubAudioFromResource(kRestVoice);
    gate->Start(RestUntilTomorrow(gate, callback));
}

void GamePlayTimeManager::BeginAfterCheck(const Ref<Object>& owner, Action callback)
{
    VerifyGameTime(owner, Unowned([callback = std::move(callback)] {
                       SetGameStarted();
                       callback();
                   }));
}

void GamePlayTimeManager::PassToNextGame(const Ref<Object>& owner, Action callback)
{
    SetGameEnded(); // Else the seconds since the record's last refresh would not count.
    BeginAfterCheck(owner, std::move(callback));
}

} // namespace Zelto
