#include "foundation/saves/player_save_data_manager.h"

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/storage/json.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/saves/player_save_data_loader.h"
#include "foundation/saves/save_files.h"
#include "foundation/utils/md5.h"
#include "foundation/utils/time_utils.h"

namespace Zelto {
namespace {

constexpr const char* kGuestId = "tourist";

/// The id comes from the backend, and Clear deletes the folder that it names.
std::string FolderNameOfPlayer(std::string id)
{
    if (id == "." || id == "..")
        return "_";
    std::ranges::replace(id, '/', '_');
    return IsPlainFileName(id) ? id : Md5::ComputeString(id);
}

std::map<std::string, bool (*)(std::string_view)>& Shapes()
{
    static std::map<std::string, bool (*)(std::string_view)> sShapes;
    return sShapes;
}

} // namespace

PlayerSaveDataManager& PlayerSaveDataManager::GetInstance()
{
    static PlayerSaveDataManager sInstance;
    return sInstance;
}

PlayerSaveDataManager::PlayerSaveDataManager()
{
    PlayerAccountManager::GetInstance().AddOnAccountChangedListener({this, &PlayerSaveDataManager::ForgetAll});
}

PlayerSaveDataManager::~PlayerSaveDataManager() = default;

bool PlayerSaveDataManager::RegisterShape(const std::string& name, bool (*canRead)(std::string_view))
{
    Shapes()[name] = canRead;
    return true;
}

void PlayerSaveDataManager::RegisterSaveableFactory(const std::string& name, std::unique_ptr<ISaveableFactory> factory)
{
    mSaveableFactories[name] = std::move(factory);
}

std::shared_ptr<ISaveable> PlayerSaveDataManager::Read(const std::string& name)
{
    FollowPlayer();
    if (const auto cached = mSaveDataCache.find(name); cached != mSaveDataCache.end())
        return cached->second;
    const auto factory = mSaveableFactories.find(name);
    if (factory == mSaveableFactories.end())
        return nullptr;
    std::shared_ptr<ISaveable> record = factory->second->Create(GetPlayerDataDir() + "/" + name);
    if (record)
        mSaveDataCache[name] = record;
    return record;
}

bool PlayerSaveDataManager::Serializer::CountCallAndSeeIfDue()
{
    return ++mInvokeCount % FLUSH_INVOKE_INTERVAL == 0 &&
           TimeUtils::TimeInMillseconds() - mLastFlushTime > FLUSH_INTERVAL * 1000;
}

void PlayerSaveDataManager::Flush(bool immediately)
{
    if (!immediately && !mSerializer.CountCallAndSeeIfDue())
        return;
    WriteChanged();
    Loader().UploadChanged();
    mSerializer = {.mLastFlushTime = TimeUtils::TimeInMillseconds()};
}

void PlayerSaveDataManager::Download(Action onSuccess, Callback<int, const std::string&> onFailure)
{
    Loader().Download(std::move(onSuccess), std::move(onFailure));
}

void PlayerSaveDataManager::Clear()
{
    DeletePath(GetPlayerDataDir());
    ForgetAll();
    Loader().UploadChanged();
}

std::string PlayerSaveDataManager::GetPlayerDataDir() const
{
    return DataFolder() + "/player/" + FolderNameOfPlayer(GetPlayerId());
}

std::string PlayerSaveDataManager::GetPlayerId() const
{
    const std::string id = PlayerAccountManager::GetInstance().GetAccountId().value_or("");
    return id.empty() ? kGuestId : id;
}

/// Of a save that no game knows, all that can be asked is that it be a JSON object.
bool PlayerSaveDataManager::CanRead(const std::string& name, std::string_view text) const
{
    if (const auto factory = mSaveableFactories.find(name); factory != mSaveableFactories.end())
        return factory->second->CanRead(text);
    if (const auto shape = Shapes().find(name); shape != Shapes().end())
        return shape->second(text);
    return TryFromJson<Json>(text).value_or(Json()).GetKind() == Json::Kind::Object;
}

void PlayerSaveDataManager::WriteChanged()
{
    FollowPlayer();
    for (const auto& [name, record] : mSaveDataCache) {
        const std::string text = record->Serialize(), md5 = Md5::ComputeString(text);
        if (mSaveDataMD5[name] == md5)
            continue;
        WriteSave(GetPlayerDataDir() + "/" + name, text);
        mSaveDataMD5[name] = md5;
    }
}

/// No listener hears of one account replacing another.
void PlayerSaveDataManager::FollowPlayer()
{
    if (const std::string id = GetPlayerId(); id != mCachedPlayerId) {
        ForgetAll();
        mCachedPlayerId = id;
    }
}

void PlayerSaveDataManager::Forget(const std::string& name)
{
    mSaveDataCache.erase(name);
    mSaveDataMD5.erase(name);
}

void PlayerSaveDataManager::ForgetAll()
{
    mSaveDataCache.clear();
    mSaveDataMD5.clear();
}

PlayerSaveDataLoader& PlayerSaveDataManager::Loader()
{
    std::unique_ptr<PlayerSaveDataLoader>& loader = mDataLoaders[GetPlayerId()];
    if (!loader)
        loader = std::make_unique<PlayerSaveDataLoader>(*this);
    return *loader;
}

} // namespace Zelto
