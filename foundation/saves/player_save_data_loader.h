#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "foundation/saves/player_save_data_manager.h"

namespace Zelto {

class Request;
struct Response;

/// The cloud sync of one player: the one who is current when it is made. Only the save store uses it.
///
/// Other tablets write to the same cloud, so whatever is taken from there or sent there is joined first (save_join.h).
class PlayerSaveDataLoader
{
public:
    using OnFailure = Callback<int, const std::string&>;

    explicit PlayerSaveDataLoader(PlayerSaveDataManager& store);

    /// Fetches the cloud's copies one after the other, and stops at the first failure.
    void Download(Action onSuccess, OnFailure onFailure);

    /// Sends each save that has changed since the cloud took it. What fails is due again after a while.
    void UploadChanged();
    /// Waits for the cloud's copies, as no frame may follow in which an answer could be handled.
    void UploadBeforeLeaving();
    /// Whatever has failed, or was under way.
    void UploadAfterPause();

    /// Takes over what uploads have found: other tablets' progress.
    void TakeNews();

    /// Empties the cloud's copies.
    void Clear();

private:
    struct CloudCopy
    {
        std::string text; ///< Empty when there is none that can be read.
        std::int64_t seconds = 0;
    };
    struct CloudSave
    {
        std::string type;
        std::string name;
        std::string file;
        std::optional<std::string> settled; ///< The tablet's text with which the cloud is up to date.
        std::optional<CloudCopy> news;      ///< What the cloud has and the tablet has not taken over.
    };

    using OnFailed = std::function<void(int, const std::string&)>;

    void DownloadFrom(size_t index, Action onSuccess, OnFailure onFailure);
    void SendAsGuest();
    /// One copy after the other, up to the first failure. An upload that begins meanwhile ends it, or an old copy would
    /// pass for news.
    void LookForNews(size_t index);
    /// Unless the cloud has everything already.
    void SendJoined(CloudSave& save, const CloudCopy& cloud);
    void Send(CloudSave& save, const std::string& here, const CloudCopy& joined);
    void OnUploadFailed(const CloudSave& save, const std::string& message);
    void EndUpload();
    void BeginRound();
    bool IsCurrent() const { return mSaveDataManager.GetPlayerId() == mPlayerId; }

    void Look(const CloudSave& save, std::function<void(const CloudCopy&)> onSeen, const OnFailed& onFailed);
    std::optional<CloudCopy> CopyIn(const CloudSave& save, const Response& response) const;
    /// An answer that a newer round has overtaken reaches nobody.
    void Exchange(const Request& request, std::function<void(const Response&)> onAnswer, const OnFailed& onFailed);

    std::string Joined(const CloudSave& save, const std::string& here, const CloudCopy& cloud) const;
    bool IsCloudNewer(const CloudSave& save, std::int64_t cloudSeconds) const;
    void TakeOver(CloudSave& save, const CloudCopy& cloud);
    void Settle(CloudSave& save, const std::string& here, const CloudCopy& cloud);

    std::vector<CloudSave*> Due();
    std::string ReadSound(const CloudSave& save) const;
    /// Nothing is agreed on a state that could not be written: in the next run, the older file would pass for progress.
    bool IsOnDisk(const CloudSave& save) const { return !mSaveDataManager.UnwrittenText(save.name); }

    PlayerSaveDataManager& mSaveDataManager;
    std::string mPlayerId;
    std::vector<CloudSave> mSaves;
    int mRound = 0;    ///< Of exchanges with the cloud. Only the latest goes on.
    int mUnderWay = 0; ///< Uploads of this round.
    bool mIsDownloading = false, mIsAskedAgain = false;
    bool mHasSlept = false; ///< Since then the child may have gone on at another tablet.
    double mNextTry;        ///< At first it leaves time for the download that follows a login.
};

} // namespace Zelto
