#include "foundation/saves/player_save_data_loader.h"

#include "engine/storage/files.h"
#include "engine/time/clock.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/log/log.h"
#include "foundation/net/http_client.h"
#include "foundation/net/replies.h"
#include "foundation/net/requests.h"
#include "foundation/saves/save_files.h"
#include "foundation/saves/save_join.h"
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

constexpr double kPatienceSeconds = 60;
constexpr double kLeavingSeconds = 2; ///< For each of the cloud's copies.

/// The end of the year 9999. Later time stamps would overflow.
constexpr std::int64_t kLastCloudSecond = 253'402'300'799;

/// For steps that a full disk may prevent, and that only spare a later one some guessing.
template <class Step>
void Attempt(Step step)
{
    try {
        step();
    } catch (const Failure&) {
    }
}

} // namespace

PlayerSaveDataLoader::PlayerSaveDataLoader(PlayerSaveDataManager& store)
    : mSaveDataManager(store), mPlayerId(store.GetPlayerId()), mNextTry(Clock::RealTime() + kPatienceSeconds)
{
    for (const auto& [type, name] : kCloudSaves)
        mSaves.push_back({.type = type, .name = name, .file = store.GetPlayerDataDir() + "/" + name});
}

void PlayerSaveDataLoader::Download(Action onSuccess, OnFailure onFailure)
{
    BeginRound();
    mIsDownloading = true;
    for (CloudSave& save : mSaves) // Of the player's last visit, the files may lack what could not be written.
        save.settled.reset();
    DownloadFrom(0, std::move(onSuccess), std::move(onFailure));
}

void PlayerSaveDataLoader::DownloadFrom(size_t index, Action onSuccess, OnFailure onFailure)
{
    if (index == mSaves.size()) {
        mIsDownloading = false;
        mNextTry = 0;
        return onSuccess();
    }
    CloudSave& save = mSaves[index];
    const auto take = [=, this, &save](const CloudCopy& cloud) {
        TakeOver(save, cloud);
        DownloadFrom(index + 1, onSuccess, onFailure);
    };
    const auto fail = [=, this, &save](int errorType, const std::string& message) {
        Log::E("Download game save {} failed: {}", save.type, message);
        mIsDownloading = false;
        onFailure(errorType, message);
    };
    Log::I("Downloading game save {}", save.type);
    Look(save, take, fail);
}

void PlayerSaveDataLoader::TakeNews()
{
    mIsDownloading = false;
    mNextTry = 0;
    for (CloudSave& save : mSaves) {
        if (const auto news = std::exchange(save.news, std::nullopt))
            TakeOver(save, *news);
    }
}

void PlayerSaveDataLoader::TakeOver(CloudSave& save, const CloudCopy& cloud)
{
    mSaveDataManager.WriteChanged(); // the records are made anew from the files
    const std::string here = ReadSound(save), joined = Joined(save, here, cloud);
    save.settled = cloud.text;
    save.news.reset();
    if (here.empty())
        Log::W("Game save {} is empty!", save.type);
    if (cloud.seconds < 1)
        return Log::W("Download game save {} ok: no timestamp!", save.type);
    if (joined == here)
        Log::W("Download game save {} ok: no override!", save.type);
    if (cloud.text.empty())
        return;
    try {
        if (joined != here) {
            WriteSave(save.file, joined);
            mSaveDataManager.Forget(save.name);
            Log::I("Download game save {} ok: override!", save.type);
        }
        if (IsOnDisk(save))
            Agree(save.file, cloud.text);
    } catch (const Failure& failure) {
        save.settled.reset();
        save.news = cloud;
        Log::E("Game save {} cannot be taken over: {}", save.type, failure.what());
    }
}

void PlayerSaveDataLoader::UploadChanged()
{
    if (!PlayerAccountManager::IsLogin())
        return SendAsGuest();
    if (mUnderWay > 0) {
        mIsAskedAgain = true;
        return;
    }
    if (mIsDownloading || Clock::RealTime() < mNextTry)
        return;
    BeginRound();
    for (CloudSave* due : Due()) {
        ++mUnderWay;
        Look(
            *due, [this, due](const CloudCopy& cloud) { SendJoined(*due, cloud); },
            [this, due](int, const std::string& message) { OnUploadFailed(*due, message); });
    }
    if (mUnderWay == 0 && mHasSlept)
        LookForNews(0);
}

/// The cloud keeps none of it, so one try is enough.
void PlayerSaveDataLoader::SendAsGuest()
{
    for (CloudSave* due : Due()) {
        due->settled = ReadSound(*due);
        Send(*due, *due->settled, {.text = *due->settled});
    }
}

void PlayerSaveDataLoader::UploadBeforeLeaving()
{
    if (!PlayerAccountManager::IsLogin())
        return SendAsGuest();
    if (mIsDownloading)
        return;
    BeginRound();
    for (CloudSave* due : Due()) {
        const auto response = HttpClient::Ask(DownloadGameSaveRequest(due->type), kLeavingSeconds);
        const auto cloud = response ? CopyIn(*due, *response) : std::nullopt;
        if (!cloud)
            return;
        ++mUnderWay;
        SendJoined(*due, *cloud);
    }
}

void PlayerSaveDataLoader::UploadAfterPause()
{
    if (mIsDownloading) // The loading page waits for it.
        return;
    BeginRound();
    mNextTry = 0;
    mHasSlept = true;
    UploadChanged();
    mIsAskedAgain = true; // for the news, once all is sent
}

void PlayerSaveDataLoader::LookForNews(size_t index)
{
    if (index == mSaves.size()) {
        mHasSlept = false;
        return;
    }
    CloudSave& save = mSaves[index];
    const auto note = [=, this, &save](const CloudCopy& cloud) {
        if (!cloud.text.empty() && cloud.text != save.settled)
            save.news = cloud;
        LookForNews(index + 1);
    };
    Look(save, note, [](int, const std::string&) {}); // The next round tries again.
}

void PlayerSaveDataLoader::SendJoined(CloudSave& save, const CloudCopy& cloud)
{
    const std::string here = ReadSound(save), joined = Joined(save, here, cloud);
    if (joined == cloud.text)
        Settle(save, here, cloud);
    else
        Send(save, here, {joined, cloud.seconds});
}

void PlayerSaveDataLoader::Send(CloudSave& save, const std::string& here, const CloudCopy& joined)
{
    const auto fail = [this, &save](int, const std::string& message) { OnUploadFailed(save, message); };
    const auto take = [=, this, &save](const Response& response) {
        const auto envelope = response.GetBizBody();
        if (!envelope || !envelope->IsBizOk())
            return fail(HttpClient::ERROR_TYPE_SERVER, envelope ? envelope->message : "");
        EventTracker::SendEvent("player_save_upload_success");
        Log::I("Upload game save {} success!", save.type);
        if (!PlayerAccountManager::IsLogin())
            return Settle(save, here, joined);
        // Another tablet that had looked before may have written after this: then nothing is settled, and what is
        // here is due again.
        const auto compare = [=, this, &save](const CloudCopy& cloud) {
            if (TryFromJson<Json>(cloud.text) == TryFromJson<Json>(joined.text))
                Settle(save, here, joined);
            else
                EndUpload();
        };
        Look(save, compare, fail);
    };
    if (joined.text == here && PlayerAccountManager::IsLogin() && IsOnDisk(save))
        Attempt([&] { ExpectToAgree(save.file, here); });
    Exchange(UploadGameSaveRequest(save.type, joined.text), take, fail);
}

void PlayerSaveDataLoader::Settle(CloudSave& save, const std::string& here, const CloudCopy& cloud)
{
    save.settled = here;
    save.news = cloud.text == here ? std::nullopt : std::optional(cloud);
    if (PlayerAccountManager::IsLogin() && IsOnDisk(save))
        Attempt([&] { Agree(save.file, here); });
    EndUpload();
}

void PlayerSaveDataLoader::OnUploadFailed(const CloudSave& save, const std::string& message)
{
    if (IsCurrent()) {
        EventTracker::SendEventWithMessage("player_save_upload_fail", message);
        Log::E("Upload game save {} failed: {}", save.type, message);
        mNextTry = Clock::RealTime() + kPatienceSeconds;
    }
    EndUpload();
}

void PlayerSaveDataLoader::EndUpload()
{
    mUnderWay = std::max(mUnderWay - 1, 0);
    if (mUnderWay == 0 && std::exchange(mIsAskedAgain, false) && IsCurrent())
        UploadChanged();
}

void PlayerSaveDataLoader::BeginRound()
{
    ++mRound;
    mUnderWay = 0;
    mIsAskedAgain = false;
}

void PlayerSaveDataLoader::Clear()
{
    BeginRound();
    for (CloudSave& save : mSaves) {
        save.settled = "";
        save.news.reset();
        HttpClient().SendRequest(UploadGameSaveRequest(save.type, ""));
    }
}

void PlayerSaveDataLoader::Look(const CloudSave& save, std::function<void(const CloudCopy&)> onSeen,
                                const OnFailed& onFailed)
{
    const auto take = [=, this, &save](const Response& response) {
        if (const auto cloud = CopyIn(save, response))
            onSeen(*cloud);
        else
            onFailed(HttpClient::ERROR_TYPE_SERVER, "Failed to parse server response!");
    };
    Exchange(DownloadGameSaveRequest(save.type), take, onFailed);
}

auto PlayerSaveDataLoader::CopyIn(const CloudSave& save, const Response& response) const -> std::optional<CloudCopy>
{
    const auto body = response.GetDataBody<DownloadGameSaveResponseBody>();
    if (!body)
        return std::nullopt;
    if (body->last_update_time_stamp < 1)
        return CloudCopy();
    const std::string& text = body->game_process_config;
    const bool isSound = text.empty() || (text != "{}" && mSaveDataManager.CanRead(save.name, text));
    if (!isSound)
        Log::E("Cloud game save {} is damaged", save.type);
    return CloudCopy{isSound ? text : "", std::min(body->last_update_time_stamp, kLastCloudSecond)};
}

void PlayerSaveDataLoader::Exchange(const Request& request, std::function<void(const Response&)> onAnswer,
                                    const OnFailed& onFailed)
{
    const auto fail = [=, this, round = mRound](int errorType, const std::string& message) {
        if (round == mRound)
            onFailed(errorType, message);
    };
    const auto take = [=, this, round = mRound](const Response& response) {
        // The next request would carry the other player's session.
        if (!IsCurrent())
            fail(HttpClient::ERROR_TYPE_INTERNAL, "The player has changed!");
        else if (round == mRound)
            onAnswer(response);
    };
    HttpClient().SendRequest(request, {this, take}, {this, fail});
}

/// What both tablet and cloud should have.
std::string PlayerSaveDataLoader::Joined(const CloudSave& save, const std::string& here, const CloudCopy& cloud) const
{
    if (here.empty() || cloud.text.empty() || here == cloud.text)
        return here.empty() ? cloud.text : here;

    const bool isCloudNewer = IsCloudNewer(save, cloud.seconds);
    std::optional<std::string> base = AgreedText(save.file, cloud.text);
    if (save.settled && !(base && IsOnDisk(save)))
        base = save.settled;
    if (!base) { // Nothing says who has moved on.
        Attempt([&] { KeepReplacedSave(save.file, isCloudNewer ? here : cloud.text); });
        return isCloudNewer ? cloud.text : here;
    }
    const Json ours = Json::Parse(here), theirs = Json::Parse(cloud.text);
    const Json joined = JoinSaves(TryFromJson<Json>(*base).value_or(Json()), ours, theirs, isCloudNewer);
    return joined == ours ? here : joined == theirs ? cloud.text : joined.Dump();
}

bool PlayerSaveDataLoader::IsCloudNewer(const CloudSave& save, std::int64_t cloudSeconds) const
{
    const std::int64_t cloudTime = cloudSeconds * 1000;
    const std::int64_t localTicks = InfoOfFile(save.file).value_or(FileInfo{.writeTicks = kTicksAt1970}).writeTicks;
    const std::int64_t localTime = TimeUtils::TicksToMilliseconds(localTicks);
    Log::I("Cloud game save {} timestamp: {}", save.type, TimeUtils::UtcToDateTime(cloudTime).ToString());
    Log::I("Local game save {} timestamp: {}", save.type, TimeUtils::UtcToDateTime(localTime).ToString());
    return cloudTime > localTime;
}

/// A guest's missing saves are sent too, as empty texts.
std::vector<PlayerSaveDataLoader::CloudSave*> PlayerSaveDataLoader::Due()
{
    const bool isLogin = PlayerAccountManager::IsLogin();
    std::vector<CloudSave*> due;
    for (CloudSave& save : mSaves) {
        if (isLogin && !save.settled)
            save.settled = AgreedText(save.file); // as an earlier run has left it
        const std::string text = ReadSound(save);
        if (text != save.settled && !(isLogin && text.empty()))
            due.push_back(&save);
    }
    return due;
}

/// The tablet's text, empty when there is none. A damaged file is kept aside and then counts as missing.
std::string PlayerSaveDataLoader::ReadSound(const CloudSave& save) const
{
    if (const std::optional<std::string> unwritten = mSaveDataManager.UnwrittenText(save.name))
        return *unwritten;
    if (!FileExists(save.file))
        return {};
    const std::optional<std::string> text = TryReadFile(save.file);
    if (text && (text->empty() || mSaveDataManager.CanRead(save.name, *text)))
        return *text;
    KeepSaveAside(save.file, "It cannot be read as a record");
    return {};
}

} // namespace Zelto
