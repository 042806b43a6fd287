#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/callback.h"
#include "foundation/prelude.h"
#include "foundation/saves/record_join.h"

namespace Zelto {

class PlayerSaveDataLoader;

/// A record that the save store keeps in a file. Games derive from Saveable (saveable.h).
struct ISaveable
{
    virtual ~ISaveable() = default;
    virtual std::string GetName() const = 0; ///< The file's name.
    virtual std::string Serialize() const = 0;
    virtual Json WithoutHistory() const = 0; ///< All but what grows with each game: short, after years too.

    SaveNotes notes; ///< The store's.
};

struct ISaveableFactory
{
    virtual ~ISaveableFactory() = default;
    /// The record in the file of this full path, or none.
    virtual std::shared_ptr<ISaveable> Create(const std::string& file) = 0;
};

/// The save store: reads each record once from the current player's folder, writes back what has changed and keeps
/// the files in step with the backend. Main thread only.
class PlayerSaveDataManager
{
public:
    static PlayerSaveDataManager& GetInstance();

    PlayerSaveDataManager();
    ~PlayerSaveDataManager();
    PlayerSaveDataManager(const PlayerSaveDataManager&) = delete;

    /// What each save is, by its name: known before its game has registered a factory, as Saveable sees to it.
    static std::map<std::string, const SaveKind& (*)()>& Kinds();
    void RegisterSaveableFactory(const std::string& name, std::unique_ptr<ISaveableFactory> factory);

    /// Every caller gets the same object and changes it in place. None without a factory, or when that gives none.
    std::shared_ptr<ISaveable> Read(const std::string& name);

    /// Writes the changed records and uploads them; about every 30 s unless `immediately`. What cannot be written or
    /// sent is no failure of the caller's: it stays due.
    void Flush(bool immediately);

    /// Writes without uploading. To be called before a result is shown: the app may end over that page, and the next
    /// run uploads.
    void WriteChanged();

    /// Writes and sends what has changed, and waits for the cloud as far as needed: for the last moment of a player's.
    void SendBeforeLeaving();

    /// Joins the files with the cloud's copies. A failure has a type and a message.
    void Download(Action onSuccess, Callback<int, const std::string&> onFailure);

    /// Sends what is due, and looks for what the child may have done at another tablet. After each pause.
    void SyncAfterPause();

    /// Takes over what other tablets have done since. Only while no game runs, as every record is read anew.
    void TakeNews();

    /// Deletes the current player's saves, in the cloud too.
    void Clear();
    /// Deletes the saves of a player whose account is no more.
    void DeletePlayer(const std::string& id);

    /// Of every player on this tablet, with what is not written yet: to see what else the saves refer to.
    std::string AllTexts() const;

    std::string GetPlayerDataDir() const;
    std::string GetPlayerId() const; ///< The account's id, or "tourist".

    /// Another tablet's store than the app's own, for a test with several.
    static inline PlayerSaveDataManager* sOther = nullptr;

private:
    friend PlayerSaveDataLoader;

    /// The throttle of Flush.
    struct Serializer
    {
        static constexpr int FLUSH_INVOKE_INTERVAL = 450; ///< Calls between two looks at the clock.
        static constexpr int FLUSH_INTERVAL = 30;         ///< Seconds.

        std::int64_t mInvokeCount = 0;
        double mNextFlushTime = 0; ///< Of the clock that nobody sets.
    };

    struct CachedSave
    {
        std::shared_ptr<ISaveable> record;
        // As it was read or last written; of a new record, as it was made.
        std::string text;
        Json withoutHistory;
        bool isNew = false; ///< It has no file yet.
    };

    /// The text of the present player's file, empty when there is none. A damaged one is kept aside first.
    std::string SoundText(const std::string& name) const;
    void FollowPlayer();
    /// Who logs in also gets what was played on this tablet without an account.
    void TakeOverGuest();
    void OnPauseChanged(bool isPaused);
    void WriteRecords();
    void Forget(const std::string& name) { mSaveDataCache.erase(name); }
    PlayerSaveDataLoader& Loader();

    std::string mCachedPlayerId;
    std::map<std::string, CachedSave> mSaveDataCache;
    std::map<std::string, std::unique_ptr<ISaveableFactory>> mSaveableFactories;
    std::map<std::string, std::unique_ptr<PlayerSaveDataLoader>> mDataLoaders;
    Serializer mSerializer;
};

} // namespace Zelto
