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
    mSerializer = {}; // The network may wake later than the app.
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
        mSaveDataCache[name] = {record, record->Serialize(), record->SerializeLasting(), !ReadSave(file)};
    return record;
}

bool PlayerSaveDataManager::Serializer::CountCallAndSeeIfDue()
{
    return ++mInvokeCount % FLUSH_INVOKE_INTERVAL == 0 && Clock::RealTime() >= mNextFlushTime;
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
        const std::string from = FolderOfPlayer(kGuestId) + "/" + name, to = GetPlayerDataDir() + "/" + name;
        const std::string taken = from + ".taken", takenHere = from + "." + FolderNameOfPlayer(GetPlayerId());
        const std::string played = ReadSave(from).value_or(""), last = AgreedText(taken);
        if (from == to || played == last || !kindOf().canRead(played))
            continue;
        const std::string begun = AgreedText(from), nothing = begun.empty() ? "{}" : begun;
        std::string known = AgreedText(takenHere);
        if (known.empty()) // An older version has not noted who took it.
            known = last.empty() ? nothing : fmt::format(R"({{"both":{},"before":{}}})", last, nothing);
        // The account's choices hold, unless the guest is known to have made another one later.
        const bool isGuestNewer = !(last + begun).empty() && TicksOfSave(from) > TicksOfSave(to);
        const std::string here = SoundText(name);
        const JoinedSave joined = JoinSaves(ShapeOnOneTablet(kindOf().shape), known, here, played, isGuestNewer);
        if (here.empty()) // All of it is new to the cloud.
            Agree(to, nothing);
        Agree(takenHere, joined.onceWritten);
        DeletePath(to + ".writing"); // What an attempt that was cut off has left may be in the way.
        WriteSave(to, joined.here, TicksOfSave(isGuestNewer ? from : to));
        Agree(taken, played);
        Loader().NoteChange(name);
    }
}

void PlayerSaveDataManager::Clear()
{
    DeleteSaves(GetPlayerDataDir());
    mSaveDataCache.clear();
    Loader().Clear();
}

void PlayerSaveDataManager::DeletePlayer(const std::string& id)
{
    DeleteSaves(FolderOfPlayer(id));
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
        TakeOverGuest();
    }
}

void PlayerSaveDataManager::WriteRecords()
{
    WriteHeldSaves();
    for (auto& [name, save] : mSaveDataCache) {
        const std::string text = save.record->Serialize(), file = FolderOfPlayer(mCachedPlayerId) + "/" + name;
        if (!save.isNew && text == save.text)
            continue;
        const std::string lasting = save.record->SerializeLasting();
        // A new record is no progress: what the cloud holds of it must not give way to one that was only begun.
        if (save.isNew)
            Agree(file, save.text);
        const bool hasChanged = save.isNew || lasting != save.lasting;
        WriteSave(file, text, hasChanged ? std::nullopt : std::optional(TicksOfSave(file)));
        if (const auto loader = mDataLoaders.find(mCachedPlayerId); hasChanged && loader != mDataLoaders.end())
            loader->second->NoteChange(name);
        save = {save.record, text, lasting};
    }
}

std::string PlayerSaveDataManager::SoundText(const std::string& name) const
{
    const std::string file = GetPlayerDataDir() + "/" + name;
    const std::optional<std::string> text = ReadSave(file);
    const auto cached = mSaveDataCache.find(name);
    const bool isKnown = !text || text->empty() || (cached != mSaveDataCache.end() && cached->second.text == *text);
    if (isKnown || KindOf(name).canRead(*text))
        return text.value_or("");
    KeepSaveAside(file, "It cannot be read as a record");
    return {};
}

PlayerSaveDataLoader& PlayerSaveDataManager::Loader()
{
    std::unique_ptr<PlayerSaveDataLoader>& loader = mDataLoaders[GetPlayerId()];
    if (!loader)
        loader = std::make_unique<PlayerSaveDataLoader>(*this);
    return *loader;
}

} // namespace Zelto
