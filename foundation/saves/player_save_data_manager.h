#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "engine/base/callback.h"
#include "foundation/prelude.h"

namespace Zelto {

class PlayerSaveDataLoader;

/// A record that the save store keeps in a file. Games derive from Saveable (saveable.h).
struct ISaveable
{
    virtual ~ISaveable() = default;
    virtual std::string GetName() const = 0; ///< The file's name.
    virtual std::string Serialize() const = 0;
};

struct ISaveableFactory
{
    virtual ~ISaveableFactory() = default;
    /// The record in the file of this full path, or none.
    virtual std::shared_ptr<ISaveable> Create(const std::string& file) = 0;
    /// Whether a file with this text would give a record.
    virtual bool CanRead(std::string_view text) const = 0;
};

/// The save store: reads each record once from the current player's folder, writes back what has changed and keeps
/// the files in step with the backend. Main thread only.
class PlayerSaveDataManager
{
public:
    static PlayerSaveDataManager& GetInstance();

    /// How to tell a sound text of this save before its game has registered a factory. Saveable does this by itself.
    static bool RegisterShape(const std::string& name, bool (*canRead)(std::string_view text));
    void RegisterSaveableFactory(const std::string& name, std::unique_ptr<ISaveableFactory> factory);

    /// Every caller gets the same object and changes it in place. None without a factory, or when that gives none.
    std::shared_ptr<ISaveable> Read(const std::string& name);

    /// Writes the changed records and uploads them; about every 30 s unless `immediately`. Fails when a write does.
    void Flush(bool immediately);

    /// Writes without uploading, for when the app ends. The next run uploads.
    void WriteChanged();

    /// Fetches the cloud's copies, of which the newer ones replace the files. A failure has a type and a message.
    void Download(Action onSuccess, Callback<int, const std::string&> onFailure);

    /// Deletes the current player's saves, in the cloud too.
    void Clear();

    std::string GetPlayerDataDir() const;
    std::string GetPlayerId() const; ///< The account's id, or "tourist".

private:
    friend PlayerSaveDataLoader;

    /// The throttle of Flush.
    struct Serializer
    {
        static constexpr int FLUSH_INVOKE_INTERVAL = 450; ///< Calls between two looks at the clock.
        static constexpr int FLUSH_INTERVAL = 30;         ///< Seconds.

        bool CountCallAndSeeIfDue();

        std::int64_t mInvokeCount = 0;
        std::int64_t mLastFlushTime = 0;
    };

    PlayerSaveDataManager();
    ~PlayerSaveDataManager();

    bool CanRead(const std::string& name, std::string_view text) const;
    void FollowPlayer();
    void Forget(const std::string& name);
    void ForgetAll();
    PlayerSaveDataLoader& Loader();

    std::string mCachedPlayerId;
    std::map<std::string, std::shared_ptr<ISaveable>> mSaveDataCache;
    std::map<std::string, std::string> mSaveDataMD5;
    std::map<std::string, std::unique_ptr<ISaveableFactory>> mSaveableFactories;
    std::map<std::string, std::unique_ptr<PlayerSaveDataLoader>> mDataLoaders;
    Serializer mSerializer;
};

} // namespace Zelto
