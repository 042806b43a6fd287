#pragma once

#include <optional>
#include <vector>

#include "foundation/saves/player_save_data_manager.h"

namespace Zelto {

struct DownloadGameSaveResponseBody;

/// The cloud sync of one player: the one who is current when it is made. Only the save store uses it.
class PlayerSaveDataLoader
{
public:
    using OnFailure = Callback<int, const std::string&>;

    explicit PlayerSaveDataLoader(PlayerSaveDataManager& store);

    /// Fetches the cloud's copies one after the other, and stops at the first failure.
    void Download(Action onSuccess, OnFailure onFailure);

    /// Sends each file that has changed since it was last sent or fetched.
    void UploadChanged();

private:
    struct CloudSave
    {
        std::string type;
        std::string name;
        std::string file;
        std::optional<bool> mayUpload; ///< Undecided until a download has begun.
        bool isUploading = false;
        std::string syncTag; ///< Of the file as it was last sent or fetched.
    };

    void DownloadFrom(size_t index, Action onSuccess, OnFailure onFailure);
    void TakeCloudCopy(CloudSave& save, const DownloadGameSaveResponseBody& cloud);
    bool IsCloudNewer(const CloudSave& save, std::int64_t cloudSeconds) const;
    void Upload(CloudSave& save, const std::string& text);

    std::string ReadSound(const CloudSave& save) const;
    std::string SyncTagOf(const CloudSave& save) const;

    PlayerSaveDataManager& mSaveDataManager;
    std::string mPlayerId;
    std::vector<CloudSave> mSaves;
};

} // namespace Zelto
