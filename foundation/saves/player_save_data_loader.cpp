#include "foundation/saves/player_save_data_loader.h"

#include <ranges>

#include "engine/storage/files.h"
#include "engine/time/clock.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/log/log.h"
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

constexpr double kPatienceSeconds = 60;
constexpr double kDoubtSeconds = 180;
constexpr double kLeavingSeconds = 2; ///< For all looks together, and again for all that is sent.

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

void ReportSent(const std::string& type)
{
    EventTracker::SendEvent("player_save_upload_success");
    Log::I("Upload game save {} success!", type);
}

} // namespace

PlayerSaveDataLoader::Line PlayerSaveDataLoader::sLine{
    [](const Request& request, HttpClient::OnSuccess onSuccess, OnFailure onFailure) {
        HttpClient().SendRequest(request, std::move(onSuccess), std::move(onFailure));
    },
    HttpClient::Ask};

std::vector<std::string> PlayerSaveDataLoader::GameTypes()
{
    const auto types = std::views::keys(kCloudSaves);
    return {types.begin(), types.end()};
}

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
        save.isStale = false;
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
    save.news.reset();
    const std::string here = ReadSound(save);
    const JoinedSave joined = Joined(save, here, cloud);
    save.isBehind = joined.cloud != cloud.text;
    if (here.empty())
        Log::W("Game save {} is empty!", save.type);
    if (cloud.seconds < 1)
        Log::W("Download game save {} ok: no timestamp!", save.type);
    if (joined.here == here)
        Log::W("Download game save {} ok: no override!", save.type);
    try {
        if (joined.here != here) {
            WriteSave(save.file, joined.here);
            mSaveDataManager.Forget(save.name);
            Log::I("Download game save {} ok: override!", save.type);
        }
        if (!cloud.text.empty())
            AgreeOn(save, save.isBehind ? cloud.text : joined.here);
    } catch (const Failure& failure) {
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
    if (mUnderWay == 0)
        LookForNews();
}

/// The cloud keeps none of it, so one try is enough.
void PlayerSaveDataLoader::SendAsGuest()
{
    for (CloudSave* due : Due()) {
        due->sentAsGuest = ReadSound(*due);
        Send(*due, *due->sentAsGuest, {.text = *due->sentAsGuest});
    }
}

void PlayerSaveDataLoader::UploadBeforeLeaving()
{
    if (!PlayerAccountManager::IsLogin())
        return SendAsGuest();
    if (mIsDownloading)
        return;
    BeginRound();
    const std::vector<CloudSave*> due = Due(true);
    std::vector<Request> looks, updates;
    for (const CloudSave* save : due)
        looks.push_back(DownloadGameSaveRequest(save->type));
    const std::vector<std::optional<Response>> seen = sLine.ask(looks, kLeavingSeconds);

    std::vector<std::function<void()>> settleSent;
    for (size_t i = 0; i < due.size(); ++i) {
        CloudSave& save = *due[i];
        const std::optional<CloudCopy> cloud = seen[i] ? CopyIn(save, *seen[i]) : std::nullopt;
        if (!cloud || cloud->isDoubtful)
            continue;
        const std::string here = ReadSound(save), joined = Joined(save, here, *cloud).cloud;
        const auto settle = [=, this, &save] { Settle(save, here, {joined, cloud->seconds}); };
        if (joined == cloud->text) {
            settle();
        } else {
            updates.push_back(UploadGameSaveRequest(save.type, joined));
            settleSent.push_back([&save, settle] {
                ReportSent(save.type);
                settle();
            });
        }
    }
    const std::vector<std::optional<Response>> taken = sLine.ask(updates, kLeavingSeconds);
    for (size_t i = 0; i < taken.size(); ++i)
        if (const auto envelope = taken[i] ? taken[i]->GetBizBody() : std::nullopt; envelope && envelope->IsBizOk())
            settleSent[i]();
}

void PlayerSaveDataLoader::UploadAfterPause()
{
    if (mIsDownloading) // The loading page waits for it.
        return;
    BeginRound();
    mNextTry = 0;
    for (CloudSave& save : mSaves)
        save.isStale = true;
    UploadChanged();
    mIsAskedAgain = true; // for the news, once all is sent
}

void PlayerSaveDataLoader::LookForNews()
{
    const auto stale = std::ranges::find(mSaves, true, &CloudSave::isStale);
    if (stale == mSaves.end())
        return;
    CloudSave& save = *stale;
    const auto note = [this, &save](const CloudCopy& cloud) {
        save.isStale = false;
        const std::string here = ReadSound(save);
        const JoinedSave joined = Joined(save, here, cloud);
        save.isBehind = joined.cloud != cloud.text;
        save.news = joined.here == here ? std::nullopt : std::optional(cloud);
        LookForNews();
    };
    Look(save, note, [](int, const std::string&) {}); // The next round tries again.
}

void PlayerSaveDataLoader::SendJoined(CloudSave& save, const CloudCopy& cloud)
{
    if (cloud.isDoubtful) {
        mNextTry = Clock::RealTime() + kPatienceSeconds;
        return EndUpload();
    }
    const std::string here = ReadSound(save), joined = Joined(save, here, cloud).cloud;
    if (joined != cloud.text)
        return Send(save, here, {joined, cloud.seconds});
    Settle(save, here, cloud);
    EndUpload();
}

void PlayerSaveDataLoader::Send(CloudSave& save, const std::string& here, const CloudCopy& joined)
{
    const auto fail = [this, &save](int, const std::string& message) { OnUploadFailed(save, message); };
    const auto take = [=, this, &save](const Response& response) {
        const auto envelope = response.GetBizBody();
        if (!envelope || !envelope->IsBizOk())
            return fail(HttpClient::ERROR_TYPE_SERVER, envelope ? envelope->message : "");
        ReportSent(save.type);
        if (!PlayerAccountManager::IsLogin())
            return;
        // Another tablet that had looked before may have written after this: then what is here is still due.
        const auto compare = [=, this, &save](const CloudCopy& cloud) {
            if (TryFromJson<Json>(cloud.text) == TryFromJson<Json>(joined.text))
                Settle(save, here, joined);
            EndUpload();
        };
        Look(save, compare, fail);
    };
    Exchange(UploadGameSaveRequest(save.type, joined.text), take, fail);
}

void PlayerSaveDataLoader::Settle(CloudSave& save, const std::string& here, const CloudCopy& cloud)
{
    save.isBehind = false;
    save.news = cloud.text == here ? std::nullopt : std::optional(cloud);
    Attempt([&] { AgreeOn(save, here); });
}

/// Nothing is agreed on a state that could not be written: in the next run, the older file would pass for a change.
void PlayerSaveDataLoader::AgreeOn(const CloudSave& save, const std::string& text) const
{
    if (!mSaveDataManager.UnwrittenText(save.name))
        Agree(save.file, text);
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
        save.sentAsGuest = "";
        save.news.reset();
        sLine.send(UploadGameSaveRequest(save.type, ""), {}, {});
    }
}

void PlayerSaveDataLoader::Look(CloudSave& save, std::function<void(const CloudCopy&)> onSeen, const OnFailed& onFailed)
{
    const auto take = [=, this, &save](const Response& response) {
        if (const auto cloud = CopyIn(save, response))
            onSeen(*cloud);
        else
            onFailed(HttpClient::ERROR_TYPE_SERVER, "Failed to parse server response!");
    };
    Exchange(DownloadGameSaveRequest(save.type), take, onFailed);
}

auto PlayerSaveDataLoader::CopyIn(CloudSave& save, const Response& response) -> std::optional<CloudCopy>
{
    const auto envelope = response.GetBizBody<Json>();
    const auto body = response.GetDataBody<DownloadGameSaveResponseBody>();
    if (!body || !envelope->IsBizOk() || !envelope->data->Find("game_process_config") ||
        !envelope->data->Find("last_update_time_stamp"))
        return std::nullopt;
    if (body->last_update_time_stamp > 0 && (*envelope->data)["game_process_config"].IsNull())
        return std::nullopt; // There is a copy.
    const std::string& text = body->game_process_config;
    const bool isDoubtful = IsDoubtful(save, text);
    return CloudCopy{save.damaged.empty() ? text : "", std::min(body->last_update_time_stamp, kLastCloudSecond),
                     isDoubtful};
}

/// A text that cannot be read may be cut short on its way. Only if it stays like that, it gives way to this tablet's.
bool PlayerSaveDataLoader::IsDoubtful(CloudSave& save, const std::string& text)
{
    if (text.empty() || (text != "{}" && mSaveDataManager.KindOf(save.name).canRead(text))) {
        save.damaged.clear();
        return false;
    }
    if (std::exchange(save.damaged, text) != text) {
        save.doubtSince = Clock::RealTime();
        Log::E("Cloud game save {} is damaged", save.type);
    }
    if (Clock::RealTime() - save.doubtSince < kDoubtSeconds)
        return true;
    Attempt([&] { KeepDamagedText(save.file, text); });
    return false;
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
    sLine.send(request, {this, take}, {this, fail});
}

JoinedSave PlayerSaveDataLoader::Joined(const CloudSave& save, const std::string& here, const CloudCopy& cloud) const
{
    const SaveKind& kind = mSaveDataManager.KindOf(save.name);
    std::optional<std::string> agreed = AgreedText(save.file);
    if (agreed && !kind.canRead(*agreed))
        agreed.reset();
    const bool areBoth = !here.empty() && !cloud.text.empty();
    return JoinSaves(kind.shape, agreed, here, cloud.text, areBoth && IsCloudNewer(save, cloud.seconds));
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
std::vector<PlayerSaveDataLoader::CloudSave*> PlayerSaveDataLoader::Due(bool alsoPassing)
{
    const bool isLogin = PlayerAccountManager::IsLogin();
    const auto isDue = [&](const CloudSave& save) {
        const std::string text = ReadSound(save);
        if (!isLogin)
            return text != save.sentAsGuest;
        const std::string agreed = AgreedText(save.file).value_or("");
        return !text.empty() &&
               (save.isBehind ||
                (alsoPassing ? text != agreed
                             : IsWorthSending(mSaveDataManager.KindOf(save.name).shape, text, agreed)));
    };
    std::vector<CloudSave*> due;
    for (CloudSave& save : mSaves)
        if (isDue(save))
            due.push_back(&save);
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
    if (text && (text->empty() || mSaveDataManager.KindOf(save.name).canRead(*text)))
        return *text;
    KeepSaveAside(save.file, "It cannot be read as a record");
    return {};
}

} // namespace Zelto
