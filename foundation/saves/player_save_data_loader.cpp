/*
 * Keeps one player's saves in step with their cloud copies. A look fetches a copy, CopyIn judges
 * the answer, Compare joins it with the local text, and UpdateFor decides whether the outcome is
 * sent. The regular sync walks through the saves one at a time, while the download and the upload
 * before leaving ask for several at once. A send alone settles nothing: hasChanged stays set until
 * a later look shows that the cloud lacks nothing. Starting a round cuts off the answers of the
 * one before, so callbacks may simply never run.
 */
#include "foundation/saves/player_save_data_loader.h"

#include <array>
#include <ranges>

#include "engine/storage/files.h"
#include "engine/time/clock.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/log/log.h"
#include "foundation/net/replies.h"
#include "foundation/net/requests.h"
#include "foundation/saves/global_game_save.h"
#include "foundation/saves/save_files.h"
#include "foundation/utils/time_utils.h"

namespace Zelto {
namespace {

/// What the backend calls a save, and its file. Other saves stay on the device.
constexpr std::pair GAME_TYPE_GLOBAL{"zelto", "global.save"};
constexpr std::pair GAME_TYPE_DETECTIVE{"sorbalin", "tolv.save"};
constexpr std::pair GAME_TYPE_CARD_NUMBER{"pekpek", "card-number.save"}; ///< Fishing.
constexpr std::pair GAME_TYPE_CARD_ALPHABET{"trimola", "card-alphabet.save"};
constexpr std::pair GAME_TYPE_ANIMALMath{"animalmath", "animalmath.save"};
constexpr std::pair GAME_TYPE_NATURE{"nature", "nature.save"};
constexpr std::pair GAME_TYPE_DRAW{"draw", "draw.save"};
constexpr std::pair GAME_TYPE_CARDNUMBER{"cardnumber", "cardnumber.save"}; ///< The dinosaurs.
constexpr std::pair GAME_TYPE_DRAWRENK{"drawRENK", "drawRENK.save"};

/// In the order of the sync.
constexpr std::array kCloudSaves{GAME_TYPE_GLOBAL,        GAME_TYPE_DETECTIVE,  GAME_TYPE_CARD_NUMBER,
                                 GAME_TYPE_CARD_ALPHABET, GAME_TYPE_ANIMALMath, GAME_TYPE_NATURE,
                                 GAME_TYPE_DRAW,          GAME_TYPE_CARDNUMBER, GAME_TYPE_DRAWRENK};

// How long a new loader waits before its first sync, and how long one damaged cloud text has to
// stay the same before it is given up.
constexpr double kSecondsForDownload = 60, kDoubtSeconds = 180;
/// Until a cloud that has failed is asked again: after a pause the network may wake a little later than the app, but
/// the session may also have ended, or the network be away all day.
constexpr double kShortestPatience = 5, kLongestPatience = 600;
/// For all looks together, and then for all that is sent. The screen stands still meanwhile.
constexpr double kLeavingLookSeconds = 1.5, kLeavingSendSeconds = 1.2;

constexpr const char* kSaysNothing = "Failed to parse server response!"; ///< Of an answer.

// True only for an answer that can be read and says OK. A refusal is left to the caller to report.
bool ReportIfTaken(const std::string& type, const Response& response)
{
    const auto envelope = response.GetBizBody();
    if (!envelope || !envelope->IsBizOk())
        return false;
    EventTracker::SendEvent("player_save_upload_success");
    Log::I("Upload game save {} success!", type);
    return true;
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
    : mSaveDataManager(store), mPlayerId(store.GetPlayerId()), mNextTry(Clock::RealTime() + kSecondsForDownload)
{
    // The list keeps its size from here on, and its elements their places, because callbacks hold
    // references into it across frames.
    for (const auto& [type, name] : kCloudSaves)
        mSaves.push_back({.type = type, .name = name, .file = store.GetPlayerDataDir() + "/" + name});
}

void PlayerSaveDataLoader::Download(Action onSuccess, OnFailure onFailure)
{
    BeginRound();
    mIsDownloading = true;
    // Shared by all the callbacks, which outlive this call. Each answer goes to the index of its
    // save, so the order of arrival doesn't matter.
    const auto answers = std::make_shared<std::vector<Answer>>(mSaves.size());
    const auto toCome = std::make_shared<size_t>(mSaves.size());
    for (size_t i = 0; i < mSaves.size(); ++i) {
        const auto keep = [=, this](Answer answer) {
            (*answers)[i] = std::move(answer);
            // Failures are counted like answers. So even when the first request fails at once,
            // onFailure waits until the last one has reported.
            if (--*toCome == 0)
                TakeDownload(*answers, onSuccess, onFailure);
        };
        Log::I("Downloading game save {}", mSaves[i].type);
        Exchange(
            DownloadGameSaveRequest(mSaves[i].type),
            [=](const Response& response) {
                // The error is filled in beforehand, for the case that CopyIn finds nothing usable
                // in the response.
                keep({response, HttpClient::ERROR_TYPE_SERVER, kSaysNothing});
            },
            [=](int errorType, const std::string& message) {
                keep({std::nullopt, errorType, message});
            });
    }
}

void PlayerSaveDataLoader::TakeDownload(const std::vector<Answer>& answers, const Action& onSuccess,
                                        const OnFailure& onFailure)
{
    for (size_t i = 0; i < mSaves.size(); ++i) {
        CloudSave& save = mSaves[i];
        const std::optional<CloudCopy> cloud = answers[i].response ? CopyIn(save, *answers[i].response) : std::nullopt;
        if (!cloud) {
            Log::E("Download game save {} failed: {}", save.type, answers[i].message);
            mIsDownloading = false;
            // Saves before this one have been compared, but none is overwritten with the cloud's
            // text, as TakeNews runs only after the whole loop.
            return onFailure(answers[i].errorType, answers[i].message);
        }
        Compare(save, *cloud);
        if (ReadSave(save.file).value_or("").empty())
            Log::W("Game save {} is empty!", save.type);
        if (cloud->seconds < 1)
            Log::W("Download game save {} ok: no timestamp!", save.type);
        if (!save.hasNews)
            Log::W("Download game save {} ok: no override!", save.type);
    }
    TakeNews();
    onSuccess();
}

void PlayerSaveDataLoader::TakeNews()
{
    mIsDownloading = false;
    // Lets the next UploadChanged start at once, without the wait that the constructor or a failed
    // round has set.
    mNextTry = 0;
    mSaveDataManager.WriteChanged(); // the records are made anew from the files
    for (CloudSave& save : mSaves) {
        if (!save.hasNews)
            continue;
        // Joined again rather than reused from the last look: the child may have played on since,
        // and WriteChanged has just put that into the file. Writing the older outcome would lose
        // it.
        const JoinedSave joined = Compare(save, save.seen);
        WriteSave(save.file, joined.here);
        // Noted after the text is written. The other way round, a stop between the two would leave
        // progress marked as known that the file doesn't hold.
        SetKnown(save.file, joined.knownOnceTaken);
        save.hasNews = false;
        mSaveDataManager.Forget(save.name);
        Log::I("Download game save {} ok: override!", save.type);
    }
}

JoinedSave PlayerSaveDataLoader::Compare(CloudSave& save, const CloudCopy& cloud) const
{
    const std::string here = mSaveDataManager.SoundText(save.name);
    // CopyIn has bounded the seconds to 253'402'300'799'000, so the product stays near 2.5e17 and
    // fits into 64 bits. A usual value of 1'700'000'000 becomes 1'700'000'000'000 ms; a larger one
    // is cut to the year 9999.
    const std::int64_t cloudTime = GlobalGameSave::Bounded(cloud.seconds * 1000);
    if (const auto file = InfoOfFile(save.file); file && !here.empty() && !cloud.text.empty()) {
        // The local time is only logged. The join gets the cloud's time, but not this one.
        const std::int64_t localTime = TimeUtils::TicksToMilliseconds(file->writeTicks);
        Log::I("Cloud game save {} timestamp: {}", save.type, TimeUtils::UtcToDateTime(cloudTime).ToString());
        Log::I("Local game save {} timestamp: {}", save.type, TimeUtils::UtcToDateTime(localTime).ToString());
    }
    const JoinedSave joined = JoinSaves(PlayerSaveDataManager::Kinds().at(save.name)(), KnownText(save.file), here,
                                        cloud.text, cloudTime, NameOfTablet(save.file));
    SetKnown(save.file, joined.known);
    save.seen = cloud;
    // Both flags are set anew from the whole texts, so what an earlier look or NoteChange has left
    // in them is replaced.
    save.hasChanged = joined.isWorthSending;
    save.hasNews = joined.here != here;
    return joined;
}

void PlayerSaveDataLoader::NoteChange(const std::string& name)
{
    for (CloudSave& save : mSaves)
        save.hasChanged |= save.name == name;
}

void PlayerSaveDataLoader::UploadChanged()
{
    if (!PlayerAccountManager::IsLogin())
        return SendAsItIs();
    // A new round would cut off the answers that a running download or sync still waits for.
    if (mIsDownloading || mIsSyncing || Clock::RealTime() < mNextTry)
        return;
    BeginRound();
    SyncFrom(0);
}

/// One try is enough. Missing saves are sent too, as empty texts.
void PlayerSaveDataLoader::SendAsItIs()
{
    // The flag is cleared whatever becomes of the request, so the next call skips this save unless
    // it has been marked again.
    for (CloudSave& save : mSaves)
        if (std::exchange(save.hasChanged, false))
            Send(save, mSaveDataManager.SoundText(save.name), [](bool) {});
}

void PlayerSaveDataLoader::SyncFrom(size_t index, bool hasSent)
{
    // A save is looked at when either side may be ahead; the others cost no request.
    while (index < mSaves.size() && !mSaves[index].hasChanged && !mSaves[index].isStale)
        ++index;
    // Also ends the round when another player has logged in between two steps.
    mIsSyncing = index < mSaves.size() && IsCurrent();
    if (!mIsSyncing)
        return EndRound();
    CloudSave& save = mSaves[index];
    const auto compare = [=, this, &save](const CloudCopy& cloud) {
        const std::optional<std::string> update = UpdateFor(save, cloud, !hasSent);
        // After a send that was taken, the same save is looked at once more. With index 3: send,
        // SyncFrom(3, true), look, then SyncFrom(4). In that second look hasSent forbids another
        // send, so two tablets that keep writing cannot hold the round at one save. What is still
        // lacking waits for the next round.
        if (!update)
            return SyncFrom(index + 1);
        // Another tablet that had looked before may write after this.
        Send(save, *update, [=, this](bool isTaken) { SyncFrom(isTaken ? index : index + 1, true); });
    };
    const auto skip = [=, this](int errorType, const std::string&) {
        mHasFailed = true;
        // Without a network the remaining saves would fail as well, so the round ends here. After
        // any other failure only this save is passed over.
        SyncFrom(errorType == HttpClient::ERROR_TYPE_NETWORK ? mSaves.size() : index + 1);
    };
    Look(save, compare, skip);
}

std::optional<std::string> PlayerSaveDataLoader::UpdateFor(CloudSave& save, const CloudCopy& cloud, bool maySend)
{
    // Stale at this point means that CopyIn doubts the text it has just got, so nothing may be
    // built on it. An unchanged save whose cloud text is the one last seen needs no join.
    if (save.isStale || (!save.hasChanged && cloud.text == save.seen.text))
        return std::nullopt;
    const JoinedSave joined = Compare(save, cloud);
    // Compare has just set hasChanged again: false means that the cloud already has all that is
    // worth sending.
    if (!save.hasChanged || !maySend)
        return std::nullopt;
    SetKnown(save.file, joined.knownOnceSent);
    // From now on the sent text counts as the cloud's. The look that follows then recognises it,
    // and TakeNews joins with it instead of the older copy.
    save.seen.text = joined.cloud;
    return joined.cloud;
}

void PlayerSaveDataLoader::Send(CloudSave& save, const std::string& text, std::function<void(bool)> onDone)
{
    const auto fail = [=, this, &save](int, const std::string& message) {
        // After a change of player the failure is neither reported nor held against the round.
        // onDone still runs, and SyncFrom then stops by itself.
        if (IsCurrent()) {
            EventTracker::SendEventWithMessage("player_save_upload_fail", message);
            Log::E("Upload game save {} failed: {}", save.type, message);
            mHasFailed = true;
        }
        onDone(false);
    };
    const auto take = [=, &save](const Response& response) {
        if (ReportIfTaken(save.type, response))
            return onDone(true);
        fail(HttpClient::ERROR_TYPE_SERVER,
             response.GetBizBody().value_or(Response::BizBody<EmptyResponseBody>()).message);
    };
    Exchange(UploadGameSaveRequest(save.type, text), take, fail);
}

void PlayerSaveDataLoader::UploadBeforeLeaving()
{
    if (!PlayerAccountManager::IsLogin())
        return SendAsItIs();
    if (mIsDownloading)
        return;
    // Cuts off a sync that is under way, so that its late answers cannot interfere with what is
    // decided here.
    BeginRound();
    std::vector<CloudSave*> changed, sent;
    std::vector<Request> looks, updates;
    for (CloudSave& save : mSaves)
        if (save.hasChanged) {
            // changed and looks grow together, as do sent and updates below, so that an answer's
            // index leads back to its save. Saves that are merely stale are left out: they have
            // nothing to send.
            changed.push_back(&save);
            looks.push_back(DownloadGameSaveRequest(save.type));
        }
    const std::vector<std::optional<Response>> seen = sLine.ask(looks, kLeavingLookSeconds);
    for (size_t i = 0; i < changed.size(); ++i) {
        // Nothing is sent for a look without a usable answer. Writing blindly could wipe out what
        // another tablet has stored.
        const std::optional<CloudCopy> cloud = seen[i] ? CopyIn(*changed[i], *seen[i]) : std::nullopt;
        if (const auto update = cloud ? UpdateFor(*changed[i], *cloud) : std::nullopt) {
            sent.push_back(changed[i]);
            updates.push_back(UploadGameSaveRequest(changed[i]->type, *update));
        }
    }
    const std::vector<std::optional<Response>> taken = sLine.ask(updates, kLeavingSendSeconds);
    // An accepted update leaves hasChanged as it is. The next sync looks again and clears it once
    // the cloud shows the text.
    for (size_t i = 0; i < taken.size(); ++i)
        if (taken[i])
            ReportIfTaken(sent[i]->type, *taken[i]);
}

void PlayerSaveDataLoader::UploadAfterPause()
{
    if (mIsDownloading) // The loading page waits for it.
        return;
    // Has every save looked at, even those without a change on this tablet.
    for (CloudSave& save : mSaves)
        save.isStale = true;
    // Also resets mIsSyncing. A sync whose answers were lost in the pause would otherwise keep
    // UploadChanged from starting.
    BeginRound();
    mPatience = 0;
    mNextTry = 0;
    UploadChanged();
}

void PlayerSaveDataLoader::BeginRound()
{
    // Exchange compares this number with the one it captured, so answers to older requests are
    // dropped from here on.
    ++mRound;
    mIsSyncing = mHasFailed = false;
}

void PlayerSaveDataLoader::EndRound()
{
    // Failed rounds in a row wait 5, 10, 20, 40, 80, 160, 320 and then 600 seconds. One round
    // without a failure brings the wait back to 0.
    mPatience = mHasFailed ? std::clamp(2 * mPatience, kShortestPatience, kLongestPatience) : 0;
    mNextTry = Clock::RealTime() + mPatience;
}

void PlayerSaveDataLoader::Clear()
{
    // Comes first, so that a look still under way cannot bring back what is being cleared.
    BeginRound();
    // Back to the defaults, in which hasChanged is true, so SendAsItIs sends every save. The store
    // has deleted the files before, hence the texts are empty. No look comes first, as the cloud's
    // progress is meant to go.
    for (CloudSave& save : mSaves)
        save = {.type = save.type, .name = save.name, .file = save.file};
    SendAsItIs();
}

void PlayerSaveDataLoader::Look(CloudSave& save, std::function<void(const CloudCopy&)> onSeen, const OnFailed& onFailed)
{
    const auto take = [=, this, &save](const Response& response) {
        if (const auto cloud = CopyIn(save, response))
            onSeen(*cloud);
        else
            onFailed(HttpClient::ERROR_TYPE_SERVER, kSaysNothing);
    };
    Exchange(DownloadGameSaveRequest(save.type), take, onFailed);
}

auto PlayerSaveDataLoader::CopyIn(CloudSave& save, const Response& response) -> std::optional<CloudCopy>
{
    const auto envelope = response.GetBizBody<Json>();
    // Both fields have to be there. If an answer without them passed for "no copy", this tablet's
    // text would be sent over a copy that does exist.
    if (!envelope || !envelope->IsBizOk() || !envelope->data || !envelope->data->Find("game_process_config") ||
        !envelope->data->Find("last_update_time_stamp"))
        return std::nullopt;
    DownloadGameSaveResponseBody body;
    try {
        ReadJson(*envelope->data, body);
    } catch (const Failure&) {
        return std::nullopt;
    }
    if (body.last_update_time_stamp > 0 && (*envelope->data)["game_process_config"].IsNull())
        return std::nullopt; // There is a copy.
    // The doubt keeps the save stale, so later rounds look at it again. A damaged text is passed
    // on as empty: UpdateFor ignores it while the doubt lasts, and afterwards treats the cloud as
    // having no copy.
    save.isStale = IsDoubtful(save, body.game_process_config);
    return CloudCopy{save.damaged.empty() ? body.game_process_config : "",
                     GlobalGameSave::Bounded(body.last_update_time_stamp)};
}

/// A text that cannot be read may be cut short on its way. Only if it stays like that, it gives way to this tablet's.
bool PlayerSaveDataLoader::IsDoubtful(CloudSave& save, const std::string& text)
{
    const SaveKind& kind = PlayerSaveDataManager::Kinds().at(save.name)();
    // "{}" counts as damaged although it is valid JSON. A text equal to the one last seen needs no
    // second check.
    if (text.empty() || text == save.seen.text || (text != "{}" && kind.canRead(text))) {
        save.damaged.clear();
        return false;
    }
    // A different damaged text starts the wait anew. If the same one is seen at 0, 100 and 200
    // seconds, it is doubted twice and given up the third time, as 200 is past 180.
    if (std::exchange(save.damaged, text) != text) {
        save.doubtSince = Clock::RealTime();
        Log::E("Cloud game save {} is damaged", save.type);
    }
    if (Clock::RealTime() - save.doubtSince < kDoubtSeconds)
        return true;
    // Put beside the save before this tablet's text may replace it in the cloud.
    WriteSave(save.file + ".cloud", text);
    KeepSaveAside(save.file + ".cloud", "It stays as it is");
    return false;
}

void PlayerSaveDataLoader::Exchange(const Request& request, std::function<void(const Response&)> onAnswer,
                                    const OnFailed& onFailed)
{
    // The round is captured by value when the request goes out. An answer from round 7 that comes
    // after mRound has become 8 is dropped, and so is a failure.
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

} // namespace Zelto
