#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/time/clock.h"
#include "foundation/net/http_client.h"
#include "foundation/saves/player_save_data_manager.h"
#include "foundation/saves/save_join.h"

namespace Zelto {

/// The cloud sync of one player: the one who is current when it is made. Only the save store uses it.
///
/// Other tablets write to the same cloud, without asking who has written last. So each copy that is seen there is
/// joined with what is here (save_join.h), and the outcome is sent until the cloud has it.
class PlayerSaveDataLoader
{
public:
    using OnFailure = HttpClient::OnFailure;

    /// The way to the backend. A test may put a cloud of its own in its place.
    struct Line
    {
        std::function<void(const Request&, HttpClient::OnSuccess, OnFailure)> send;
        std::function<std::vector<std::optional<Response>>(const std::vector<Request>&, double timeLimit)> ask;
    };
    static Line sLine;

    /// Under which the backend keeps an account's saves.
    static std::vector<std::string> GameTypes();

    explicit PlayerSaveDataLoader(PlayerSaveDataManager& store);

    /// Asks for all of the cloud's copies at once, and fails with the first that doesn't come.
    void Download(Action onSuccess, OnFailure onFailure);

    /// More than time has changed in this save.
    void NoteChange(const std::string& name);

    /// Looks at each cloud copy that may differ, and sends what it lacks. What fails is due again after a while.
    void UploadChanged();
    /// Waits for the answers, as no frame may follow in which they could be handled.
    void UploadBeforeLeaving();
    /// Whatever has failed, or was under way. It also looks for what the child may have done at another tablet.
    void UploadAfterPause();

    /// Takes over what has been seen in the cloud: other tablets' progress.
    void TakeNews();

    /// Empties the cloud's copies.
    void Clear();

private:
    struct CloudCopy
    {
        std::string text; ///< Empty when there is none.
        std::int64_t seconds = 0;
    };
    struct CloudSave
    {
        std::string type, name, file;
        bool hasChanged = true; ///< The tablet may have what the cloud lacks,
        bool isStale = true;    ///< or the cloud, from another tablet, what is not here.
        CloudCopy seen;         ///< At the last look.
        bool hasNews = false;   ///< It has what the tablet has not taken over.
        std::string damaged;    ///< A text that was seen in the cloud,
        double doubtSince = 0;  ///< and when that began.
    };

    struct Answer
    {
        std::optional<Response> response;
        // The failure, unless the response tells of a copy.
        int errorType = 0;
        std::string message;
    };

    using OnFailed = std::function<void(int, const std::string&)>;

    /// In the order of the saves, up to the first failure.
    void TakeDownload(const std::vector<Answer>& answers, const Action& onSuccess, const OnFailure& onFailure);
    void SendAsItIs();
    /// One save after the other. Each look shows whether the one before has come through.
    void SyncFrom(size_t index, bool hasSent = false);
    /// Takes down what either side lacks.
    JoinedSave Compare(CloudSave& save, const CloudCopy& cloud) const;
    /// What is to be sent now, if the cloud lacks anything that counts.
    std::optional<std::string> UpdateFor(CloudSave& save, const CloudCopy& cloud, bool maySend = true);
    void Send(CloudSave& save, const std::string& text, std::function<void(bool isTaken)> onDone);
    void BeginRound();
    void EndRound();
    bool IsCurrent() const { return mSaveDataManager.GetPlayerId() == mPlayerId; }

    void Look(CloudSave& save, std::function<void(const CloudCopy&)> onSeen, const OnFailed& onFailed);
    /// None for an answer that says nothing, which is not the same as that there is no copy.
    std::optional<CloudCopy> CopyIn(CloudSave& save, const Response& response);
    bool IsDoubtful(CloudSave& save, const std::string& text);
    /// An answer that a newer round has overtaken reaches nobody.
    void Exchange(const Request& request, std::function<void(const Response&)> onAnswer, const OnFailed& onFailed);

    PlayerSaveDataManager& mSaveDataManager;
    std::string mPlayerId;
    std::vector<CloudSave> mSaves;
    int mRound = 0; ///< Of exchanges with the cloud. Only the latest goes on.
    bool mIsDownloading = false, mIsSyncing = false;
    bool mHasFailed = false; ///< In this round.
    double mPatience = 0;    ///< Grows with each round that fails.
    double mNextTry;         ///< At first it leaves time for the download that follows a login.
};

} // namespace Zelto
