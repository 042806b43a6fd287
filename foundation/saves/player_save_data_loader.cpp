#include "foundation/saves/player_save_data_loader.h"

#include "engine/storage/files.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/log/log.h"
#include "foundation/net/http_client.h"
#include "foundation/net/replies.h"
#include "foundation/net/requests.h"
#include "foundation/saves/save_files.h"
#include "foundation/utils/time_utils.h"

namespace Zelto {
namespace {

constexpr const char* GAME_TYPE_GLOBAL = "zelto";
constexpr const char* GAME_TYPE_DETECTIVE = "sorbalin";
constexpr const char* GAME_TYPE_CARD_NUMBER = "pekpek";
constexpr const char* GAME_TYPE_CARD_ALPHABET = "trimola";
constexpr const char* GAME_TYPE_ANIMALMath = "animalmath";
constexpr const char* GAME_TYPE_NATURE = "nature";
constexpr const char* GAME_TYPE_DRAW = "draw";
constexpr const char* GAME_TYPE_CARDNUMBER = "cardnumber";
constexpr const char* GAME_TYPE_DRAWRENK = "drawRENK";

/// The backend's game types and their files, in the order of the sync. Other saves stay on the device.
constexpr std::pair<const char*, const char*> kCloudSaves[]{
    {GAME_TYPE_GLOBAL, "global.save"},
    {GAME_TYPE_DETECTIVE, "tolv.save"},
    {GAME_TYPE_CARD_NUMBER, "card-number.save"},
    {GAME_TYPE_CARD_ALPHABET, "card-alphabet.save"},
    {GAME_TYPE_ANIMALMath, "animalmath.save"},
    {GAME_TYPE_NATURE, "nature.save"},
    {GAME_TYPE_DRAW, "draw.save"},
    {GAME_TYPE_CARDNUMBER, "cardnumber.save"},
    {GAME_TYPE_DRAWRENK, "drawRENK.save"},
};

/// The end of the year 9999. Later time stamps would overflow.
constexpr std::int64_t kLastCloudSecond = 253'402'300'799;

} // namespace

PlayerSaveDataLoader::PlayerSaveDataLoader(PlayerSaveDataManager& store)
    : mSaveDataManager(store), mPlayerId(store.GetPlayerId())
{
    for (const auto& [type, name] : kCloudSaves)
        mSaves.push_back({.type = type, .name = name, .file = store.GetPlayerDataDir() + "/" + name});
}

void PlayerSaveDataLoader::Download(Action onSuccess, OnFailure onFailure)
{
    for (CloudSave& save : mSaves)
        save.mayUpload = false;
    DownloadFrom(0, std::move(onSuccess), std::move(onFailure));
}

void PlayerSaveDataLoader::DownloadFrom(size_t index, Action onSuccess, OnFailure onFailure)
{
    if (index == mSaves.size())
        return onSuccess();

    CloudSave& save = mSaves[index];
    const auto fail = [&save, onFailure](int errorType, const std::string& message) {
        Log::E("Download game save {} failed: {}", save.type, message);
        onFailure(errorType, message);
    };
    const auto take = [=, this, &save](const Response& response) {
        // The next request would carry the other player's session.
        if (mSaveDataManager.GetPlayerId() != mPlayerId)
            return fail(HttpClient::ERROR_TYPE_INTERNAL, "The player has changed!");
        const auto cloud = response.GetDataBody<DownloadGameSaveResponseBody>();
        if (!cloud) {
            Log::E("Download game save {} failed!", save.type);
            return onFailure(HttpClient::ERROR_TYPE_SERVER, "Failed to parse server response!");
        }
        try {
            TakeCloudCopy(save, *cloud);
            EndRestore(save.file);
        } catch (const Failure& failure) {
            return fail(HttpClient::ERROR_TYPE_INTERNAL, failure.what());
        }
        save.mayUpload = true;
        DownloadFrom(index + 1, onSuccess, onFailure);
    };
    Log::I("Downloading game save {}", save.type);
    HttpClient().SendRequest(DownloadGameSaveRequest(save.type), {this, take}, {this, fail});
}

void PlayerSaveDataLoader::TakeCloudCopy(CloudSave& save, const DownloadGameSaveResponseBody& cloud)
{
    const bool hasLocal = !ReadSound(save).empty();
    if (cloud.last_update_time_stamp < 1)
        return Log::W("Download game save {} ok: no timestamp!", save.type);

    const std::string& text = cloud.game_process_config;
    const bool hasCloud = mSaveDataManager.CanRead(save.name, text) && !WasKeptAside(save.file, text);
    if (!hasCloud && !text.empty())
        Log::E("Cloud game save {} is damaged", save.type);

    bool takesCloud = hasCloud;
    if (hasLocal) {
        takesCloud &= IsCloudNewer(save, cloud.last_update_time_stamp) || AwaitsRestore(save.file);
    } else {
        Log::W("Game save {} is empty!", save.type);
        save.syncTag = SyncTagOf(save);
    }
    if (!takesCloud)
        return Log::W("Download game save {} ok: no override!", save.type);

    WriteSave(save.file, text);
    mSaveDataManager.Forget(save.name);
    save.syncTag = SyncTagOf(save);
    Log::I("Download game save {} ok: override!", save.type);
}

bool PlayerSaveDataLoader::IsCloudNewer(const CloudSave& save, std::int64_t cloudSeconds) const
{
    const std::int64_t cloudTime = std::min(cloudSeconds, kLastCloudSecond) * 1000;
    const std::int64_t localTime = TimeUtils::TicksToMilliseconds(InfoOfFile(save.file).value().writeTicks);
    Log::I("Cloud game save {} timestamp: {}", save.type, TimeUtils::UtcToDateTime(cloudTime).ToString());
    Log::I("Local game save {} timestamp: {}", save.type, TimeUtils::UtcToDateTime(localTime).ToString());
    return cloudTime > localTime;
}

void PlayerSaveDataLoader::UploadChanged()
{
    const bool isGuest = !PlayerAccountManager::IsLogin();
    for (CloudSave& save : mSaves) {
        if (save.isUploading || !save.mayUpload.value_or(isGuest) || SyncTagOf(save) == save.syncTag)
            continue;
        const std::string text = ReadSound(save);
        if (isGuest || !AwaitsRestore(save.file))
            Upload(save, text);
    }
}

void PlayerSaveDataLoader::Upload(CloudSave& save, const std::string& text)
{
    const auto fail = [&save](int, const std::string& message) {
        save.isUploading = false;
        EventTracker::SendEventWithMessage("player_save_upload_fail", message);
        Log::E("Upload game save {} failed: {}", save.type, message);
    };
    const auto take = [&save, fail](const Response& response) {
        const auto envelope = response.GetBizBody();
        if (!envelope || !envelope->IsBizOk())
            return fail(HttpClient::ERROR_TYPE_SERVER, envelope ? envelope->message : "");
        save.isUploading = false;
        EventTracker::SendEvent("player_save_upload_success");
        Log::I("Upload game save {} success!", save.type);
    };
    save.syncTag = SyncTagOf(save);
    save.isUploading = true;
    HttpClient().SendRequest(UploadGameSaveRequest(save.type, text), {this, take}, {this, fail});
}

/// The text of the file, empty when it is missing. A damaged file is kept aside and then counts as missing.
std::string PlayerSaveDataLoader::ReadSound(const CloudSave& save) const
{
    if (!FileExists(save.file))
        return {};
    const std::optional<std::string> text = TryReadFile(save.file);
    if (text && (text->empty() || mSaveDataManager.CanRead(save.name, *text)))
        return *text;
    KeepSaveAside(save.file, "It cannot be read as a record");
    return {};
}

std::string PlayerSaveDataLoader::SyncTagOf(const CloudSave& save) const
{
    const FileInfo info = InfoOfFile(save.file).value_or(FileInfo());
    return fmt::format("{}-{}", mPlayerId, info.size > 0 ? info.writeTicks : 0);
}

} // namespace Zelto
