#pragma once

#include "engine/scene/object.h"
#include "foundation/saves/global_game_save.h"

namespace Zelto {

/// Records how long games are played, and holds the child to the daily limit that the parents chose.
class GamePlayTimeManager
{
public:
    static constexpr int RECORD_FRAME_INTERVAL = 3600;

    /// Opens a play record. One that is still open keeps the end of its last refresh.
    static void SetGameStarted();
    static void SetGameEnded();
    /// Sleep is no play: the open record ends with the pause, and another goes on from the return.
    static void OnPauseChanged(bool isPaused);
    /// Once a frame. Refreshes the open record's end now and then, so that it counts even if the app is killed.
    static void RecordPlayTime();

    /// Runs the callback at once while there is time left, else when a parent has solved the gate.
    static void VerifyGameTime(const Ref<Object>& owner, Action callback);
    /// For maps on which the child plays already: the same, and a record that runs until the next game or the home
    /// screen.
    static void BeginAfterCheck(const Ref<Object>& owner, Action callback = {});
    /// The same on the way from one game straight into another.
    static void PassToNextGame(const Ref<Object>& owner, Action callback);

private:
    /// It stays with the save that it was opened in, also when a login brings another.
    struct OpenRecord
    {
        std::shared_ptr<GlobalGameSave> save;
        size_t index;

        void EndNow() const;
    };

    static GamePlayTimeManager sInstance;

    std::optional<OpenRecord> mPlayRecord;
    int mRecordFrameIndex = 0;
};

} // namespace Zelto
