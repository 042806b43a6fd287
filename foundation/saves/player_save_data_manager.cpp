#include "foundation/saves/player_save_data_manager.h"

#include "engine/device/device.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/storage/json.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/app/consent.h"
#include "foundation/log/log.h"
#include "foundation/saves/player_save_data_loader.h"
#include "foundation/saves/save_files.h"
#include "foundation/saves/save_join.h"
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

std::string FolderOfPlayer(const std::string& id)
{
    return DataFolder() + "/player/" + FolderNameOfPlayer(id);
}

/// Empty for a file that is missing or cannot be read as a record.
std::string SoundText(const SaveKind& kind, const std::string& file)
{
    const std::string text = TryReadFile(file).value_or("");
    return kind.canRead(text) ? text : "";
}

/// For two records of one tablet: which of its pictures they name is then a choice like any other.
SaveShape ShapeOnOneTablet(SaveShape shape)
{
    if (shape.rule == SaveShape::Rule::Own)
        shape.rule = SaveShape::Rule::Choice;
    for (std::vector<SaveShape>* parts : {&shape.fields, &shape.entry})
        std::ranges::transform(*parts, parts->begin(), ShapeOnOneTablet);
    return shape;
}

std::map<std::string, const SaveKind& (*)()>& Kinds()
{
    static std::map<std::string, const SaveKind& (*)()> sKinds;
    return sKinds;
}

} // namespace

PlayerSaveDataManager& PlayerSaveDataManager::GetInstance()
{
    static PlayerSaveDataManager sInstance;
    return sOther ? *sOther : sInstance;
}

PlayerSaveDataManager::PlayerSaveDataManager()
{
    PlayerAccountManager::GetInstance().AddOnAccountChangedListener({this, &PlayerSaveDataManager::FollowPlayer});
    Device::PauseChanged().Add({this, &PlayerSaveDataManager::OnPauseChanged});
}

PlayerSaveDataManager::~PlayerSaveDataManager()
{
    PlayerAccountManager::GetInstance().RemoveOnAccountChangedListener({this, &PlayerSaveDataManager::FollowPlayer});
    Device::PauseChanged().Remove({this, &PlayerSaveDataManager::OnPauseChanged});
}

void PlayerSaveDataManager::OnPauseChanged(bool isPaused)
{
    if (!isPaused && Consent::IsGiven()) // The network may be another one.
        SyncAfterPause();
}

void PlayerSaveDataManager::SyncAfterPause()
{
    Loader().UploadAfterPause();
}

bool PlayerSaveDataManager::RegisterKind(const std::string& name, const SaveKind& (*kind)())
{
    Kinds()[name] = kind;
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
        return cached->second.record;
    const auto factory = mSaveableFactories.find(name);
    if (factory == mSaveableFactories.end())
        return nullptr;
    const std::string file = GetPlayerDataDir() + "/" + name;
    std::shared_ptr<ISaveable> record = factory->second->Create(file);
    if (record)
        mSaveDataCache[name] = {record, record->Serialize(), FileExists(file)};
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
    if (Device::IsPaused()) // The child may go on at another tablet.
        Loader().UploadBeforeLeaving();
    else
        Loader().UploadChanged();
    mSerializer = {.mLastFlushTime = TimeUtils::TimeInMillseconds()};
}

void PlayerSaveDataManager::Download(Action onSuccess, Callback<int, const std::string&> onFailure)
{
    Loader().Download(std::move(onSuccess), std::move(onFailure));
}

void PlayerSaveDataManager::SendBeforeLeaving()
{
    WriteChanged();
    Loader().UploadBeforeLeaving();
}

void PlayerSaveDataManager::TakeNews()
{
    Loader().TakeNews();
}

void PlayerSaveDataManager::TakeOverGuest()
{
    WriteChanged();
    for (const auto& [name, kindOf] : Kinds()) {
        const std::string from = FolderOfPlayer(kGuestId) + "/" + name, to = GetPlayerDataDir() + "/" + name;
        const std::string played = SoundText(kindOf(), from), here = SoundText(kindOf(), to);
        try {
            const std::string taken = from + ".taken"; // By the last login.
            const std::optional<std::string> begun = AgreedText(from);
            const std::string known = AgreedText(taken).value_or(begun.value_or(""));
            if (played.empty() || from == to || known == played)
                continue;
            if (here.empty()) {
                if (FileExists(to))
                    KeepSaveAside(to, "It cannot be read as a record");
                if (begun) // What the guest has left like that is no choice, and gives way to the cloud's.
                    Agree(to, *begun);
                CopyFile(from, to);
                SetWriteTime(to, InfoOfFile(from)->writeTicks);
            } else {
                const bool isGuestNewer = InfoOfFile(from)->writeTicks > InfoOfFile(to)->writeTicks;
                WriteSave(to, JoinSaves(ShapeOnOneTablet(kindOf().shape), known, here, played, isGuestNewer).here);
            }
            Agree(taken, played);
            Forget(name);
        } catch (const Failure& failure) {
            Log::E("The guest's save {} cannot be taken over: {}", name, failure.what());
        }
    }
}

void PlayerSaveDataManager::Clear()
{
    DeletePath(GetPlayerDataDir());
    mSaveDataCache.clear();
    Loader().Clear();
}

void PlayerSaveDataManager::DeletePlayer(const std::string& id)
{
    DeletePath(FolderOfPlayer(id));
}

std::string PlayerSaveDataManager::AllTexts() const
{
    std::string texts;
    for (const std::string& folder : ListFolders(DataFolder() + "/player"))
        for (const std::string& file : ListFiles(folder))
            texts += TryReadFile(file).value_or("");
    for (const auto& [name, save] : mSaveDataCache)
        texts += save.record->Serialize();
    return texts;
}

std::string PlayerSaveDataManager::GetPlayerDataDir() const
{
    return FolderOfPlayer(GetPlayerId());
}

std::string PlayerSaveDataManager::GetPlayerId() const
{
    const std::string id = PlayerAccountManager::GetInstance().GetAccountId().value_or("");
    return id.empty() ? kGuestId : id;
}

const SaveKind& PlayerSaveDataManager::KindOf(const std::string& name) const
{
    const auto factory = mSaveableFactories.find(name);
    return factory == mSaveableFactories.end() ? Kinds().at(name)() : factory->second->Kind();
}

void PlayerSaveDataManager::WriteChanged()
{
    FollowPlayer();
    WriteRecords();
}

/// No listener hears of one account replacing another.
void PlayerSaveDataManager::FollowPlayer()
{
    if (const std::string id = GetPlayerId(); id != mCachedPlayerId) {
        WriteRecords();
        mSaveDataCache.clear();
        mCachedPlayerId = id;
    }
}

void PlayerSaveDataManager::WriteRecords()
{
    for (auto& [name, save] : mSaveDataCache) {
        const std::string text = save.record->Serialize();
        if (save.isOnDisk && text == save.text)
            continue;
        const std::string file = FolderOfPlayer(mCachedPlayerId) + "/" + name;
        try {
            // A new record is no progress: what the cloud holds of it must not give way to one that was only begun.
            if (!save.isOnDisk)
                Agree(file, save.text);
            WriteSave(file, text);
            save = {save.record, text, true};
        } catch (const Failure& failure) {
            if (!std::exchange(save.isStuck, true))
                Log::E("Game save {} cannot be written: {}", name, failure.what());
        }
    }
}

std::optional<std::string> PlayerSaveDataManager::UnwrittenText(const std::string& name) const
{
    const auto cached = mSaveDataCache.find(name);
    const bool isStuck = cached != mSaveDataCache.end() && cached->second.isStuck;
    return isStuck ? std::optional(cached->second.record->Serialize()) : std::nullopt;
}

PlayerSaveDataLoader& PlayerSaveDataManager::Loader()
{
    std::unique_ptr<PlayerSaveDataLoader>& loader = mDataLoaders[GetPlayerId()];
    if (!loader)
        loader = std::make_unique<PlayerSaveDataLoader>(*this);
    return *loader;
}

} // namespace Zelto
