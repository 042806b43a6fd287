/*
 * Keeps the current player's records in memory, writes changed ones into that player's folder, and
 * leaves the cloud to one loader for each player. mCachedPlayerId tells whose records the cache
 * holds and can lag behind the account, so FollowPlayer has to run before the cache is used. Files
 * are written before the loader is asked to sync, because it reads the files and not the records.
 */
#include "foundation/saves/player_save_data_manager.h"

#include "engine/device/device.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/time/clock.h"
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
    // As folder names these would mean the folder of all players, or the data folder itself.
    if (id == "." || id == "..")
        return "_";
    std::ranges::replace(id, '/', '_');
    return IsPlainFileName(id) ? id : Md5::ComputeString(id);
}

std::string FolderOfPlayer(const std::string& id)
{
    return DataFolder() + "/player/" + FolderNameOfPlayer(id);
}

} // namespace

PlayerSaveDataManager& PlayerSaveDataManager::GetInstance()
{
    static PlayerSaveDataManager sInstance;
    return sOther ? *sOther : sInstance;
}

PlayerSaveDataManager::PlayerSaveDataManager()
{
    // Read and WriteChanged call FollowPlayer as well, since this listener alone would miss some
    // changes.
    PlayerAccountManager::GetInstance().AddOnAccountChangedListener({this, &PlayerSaveDataManager::FollowPlayer});
    Device::PauseChanged().Add({this, &PlayerSaveDataManager::OnPauseChanged});
}

PlayerSaveDataManager::~PlayerSaveDataManager()
{
    // The listeners hold a pointer to this object and must not outlive it.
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
    mSerializer = {}; // The network may wake later than the app.
    Loader().UploadAfterPause();
}

std::map<std::string, const SaveKind& (*)()>& PlayerSaveDataManager::Kinds()
{
    static std::map<std::string, const SaveKind& (*)()> sKinds;
    return sKinds;
}

void PlayerSaveDataManager::RegisterSaveableFactory(const std::string& name, std::unique_ptr<ISaveableFactory> factory)
{
    mSaveableFactories[name] = std::move(factory);
}

std::shared_ptr<ISaveable> PlayerSaveDataManager::Read(const std::string& name)
{
    FollowPlayer();
    // The same record is handed out each time, so changes made by one caller are seen by the
    // others and by WriteRecords.
    if (const auto cached = mSaveDataCache.find(name); cached != mSaveDataCache.end())
        return cached->second.record;
    const auto factory = mSaveableFactories.find(name);
    if (factory == mSaveableFactories.end())
        return nullptr;
    const std::string file = GetPlayerDataDir() + "/" + name;
    std::shared_ptr<ISaveable> record = factory->second->Create(file);
    // Remembers the state at reading, against which WriteRecords later finds changes. A record
    // without a file is marked as new and gets written even if nobody touches it. A failed Create
    // isn't cached, so the next Read tries again.
    if (record)
        mSaveDataCache[name] = {record, record->Serialize(), record->WithoutHistory(), !ReadSave(file)};
    return record;
}

void PlayerSaveDataManager::Flush(bool immediately)
{
    // Unless forced, a call has to be the right one in the count and also come late enough. Most
    // checks end at the cheap counter, without asking the clock.
    if (!immediately && (++mSerializer.mInvokeCount % mSerializer.FLUSH_INVOKE_INTERVAL != 0 ||
                         Clock::RealTime() < mSerializer.mNextFlushTime))
        return;
    WriteChanged();
    if (Device::IsPaused()) // The child may go on at another tablet.
        Loader().UploadBeforeLeaving();
    else
        Loader().UploadChanged();
    mSerializer = {.mNextFlushTime = Clock::RealTime() + mSerializer.FLUSH_INTERVAL};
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
    for (const auto& [name, kindOf] : Kinds()) {
        const std::string from = FolderOfPlayer(kGuestId) + "/" + name, to = GetPlayerDataDir() + "/" + name,
                          last = from + "." + FolderNameOfPlayer(GetPlayerId()) + ".last";
        // A missing guest file gives an empty text, which the check below is left to sort out.
        const std::string played = ReadSave(from).value_or(""), taken = KnownText(from + ".taken"); // by an old version
        // Nothing to do if the player is the guest, or if this account has already had exactly
        // this guest text. The name in last contains the account, so each account is handled on
        // its own.
        if (from == to || played == KnownText(last) || !kindOf().canRead(played))
            continue;
        DeletePath(to + ".writing"); // What an attempt that was cut off has left may be in the way.
        // The guest's text stands on the local side of the join and the account's on the cloud
        // side. That is why joined.cloud is what the account gets.
        const JoinedSave joined =
            JoinSaves(kindOf(), taken.empty() ? "{}" : taken, played, SoundText(name), 0, NameOfTablet(from), true);
        WriteSave(to, joined.cloud);
        if (TryReadFile(to) == joined.cloud) // Otherwise it is only held, and taken over again at the next login.
            SetKnown(last, played);
        Loader().NoteChange(name);
    }
}

void PlayerSaveDataManager::Clear()
{
    // Files go first, then the records, then the cloud. The loader sends what it finds in the
    // files, so they must be gone by then, and a record left in the cache could be written back
    // later.
    DeleteSaves(GetPlayerDataDir());
    mSaveDataCache.clear();
    Loader().Clear();
}

void PlayerSaveDataManager::DeletePlayer(const std::string& id)
{
    // Only the files go; cached records and the cloud's copies stay.
    DeleteSaves(FolderOfPlayer(id));
}

std::string PlayerSaveDataManager::AllTexts() const
{
    std::string texts;
    for (const std::string& folder : ListFolders(DataFolder() + "/player"))
        for (const std::string& file : ListFiles(folder))
            texts += TryReadFile(file).value_or("");
    // Records may be ahead of their files, so both are added, and the same text can occur twice.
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

void PlayerSaveDataManager::WriteChanged()
{
    FollowPlayer();
    WriteRecords();
}

/// No listener hears of one account replacing another.
void PlayerSaveDataManager::FollowPlayer()
{
    if (const std::string id = GetPlayerId(); id != mCachedPlayerId) {
        // Has to come before the id changes: WriteRecords builds its paths from mCachedPlayerId,
        // and the old player's progress would land in the new one's folder.
        WriteRecords();
        mSaveDataCache.clear();
        mCachedPlayerId = id;
        // Runs with the cache emptied, so the next Read gets the joined file and not a record from
        // before.
        TakeOverGuest();
    }
}

void PlayerSaveDataManager::WriteRecords()
{
    WriteHeldSaves();
    for (auto& [name, save] : mSaveDataCache) {
        const std::string file = FolderOfPlayer(mCachedPlayerId) + "/" + name;
        if (!save.isNew && save.record->Serialize() == save.text)
            continue;
        const SaveShape& shape = Kinds().at(name)().shape;
        const Json now = save.record->WithoutHistory();
        NoteChanges(save.record->notes, shape, save.withoutHistory, now, NameOfTablet(file, save.isNew),
                    TimeUtils::TimeInMillseconds());
        // Serialized again after NoteChanges has been given the record's notes, so that file and
        // cache hold the same, latest text.
        const std::string text = save.record->Serialize();
        WriteSave(file, text);
        // Looked up by the cached id, as Loader() goes by the current account, which may already
        // be another. If there is no loader yet, nothing is lost: a new one starts with every save
        // marked as changed.
        if (const auto loader = mDataLoaders.find(mCachedPlayerId);
            loader != mDataLoaders.end() && (save.isNew || HasChanged(shape, save.withoutHistory, now)))
            loader->second->NoteChange(name);
        save = {save.record, text, now};
    }
}

std::string PlayerSaveDataManager::SoundText(const std::string& name) const
{
    const std::string file = GetPlayerDataDir() + "/" + name;
    const std::optional<std::string> text = ReadSave(file);
    const auto cached = mSaveDataCache.find(name);
    // A missing or empty file, or a text that the cache knows already, needs no parsing.
    const bool isKnown = !text || text->empty() || (cached != mSaveDataCache.end() && cached->second.text == *text);
    if (isKnown || Kinds().at(name)().canRead(*text))
        return text.value_or("");
    // The damaged file is kept, and the caller goes on as if there were no save, so a join can
    // fill in the cloud's copy.
    KeepSaveAside(file, "It cannot be read as a record");
    return {};
}

PlayerSaveDataLoader& PlayerSaveDataManager::Loader()
{
    // Made on first use, while its player is current, because the constructor takes the id and
    // folder from this store. It stays in the map after a change of player, as answers may still
    // be on their way to it.
    std::unique_ptr<PlayerSaveDataLoader>& loader = mDataLoaders[GetPlayerId()];
    if (!loader)
        loader = std::make_unique<PlayerSaveDataLoader>(*this);
    return *loader;
}

} // namespace Zelto
