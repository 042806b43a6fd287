#pragma once

#include "foundation/behaviour/behaviour.h"
#include "foundation/download/file_download.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto {

/// The page that downloads and unpacks a book's pack. It shows "ResourceLoad" meanwhile, and after a failure
/// "ResourceLoadFailed" with a reload button; both can be left by a back button. Hiding it ends the download without a
/// word.
class PackDownloadPage : public Behaviour, private Varnoki::FileDownload::Callback
{
public:
    /// Goes on at once with a pack that is installed. One that has been spoilt on the device is unpacked again, once:
    /// if it cannot be played then, that is for `onInstalled` to say.
    void Ensure(const std::string& bookId, Action onInstalled, Action onGivenUp = {});
    /// Shows the page. It hides itself before either action: `onInstalled`, or `onGivenUp` after its back button.
    void Launch(const std::string& bookId, Action onInstalled, Action onGivenUp = {});
    /// For a pack that is installed but cannot be played: says so. The reload button runs `retry`.
    void ShowFailure(Action retry, Action onGivenUp);

protected:
    /// What a series calls its buttons and events.
    struct Names
    {
        std::string_view backButton = "ResourceLoadFailed/BackHomeButton"; ///< If any; see mWayOut.
        std::string_view reloadButton = "ResourceLoadFailed/ReloadButton";
        std::string_view successEvent = "detective_map_download_success";
        std::string_view failureEvent = "detective_map_download_fail";
        std::string_view failureLine = "Download fail", cleanedLine = "Clean book previous cache";
        bool makesRoom = true; ///< On the channel whose devices are short of it.
    };

    PackDownloadPage() = default;
    explicit PackDownloadPage(const Names& names) : mNames(names) {}

    virtual BookDataManager& Books() const = 0;
    virtual void ShowFailed(bool hasFailed);

private:
    void OnCreated() override;
    void Reload();
    void DownloadBookResource();
    bool LiesOnDisk() const;
    void MakeRoomFor(const std::string& bookId) const;
    void RemovePacksExcept(const std::vector<std::string>& bookIds) const;
    void GiveUp();
    void ReplaceInstalledPack();

    void OnSuccess(const std::string& path, bool isCache) override;
    void OnFailure(const std::string& message) override;
    void OnProgress(int) override {}

    Names mNames;
    std::string mBookID;
    BookPayload mBook; ///< As the catalogue had it when the download began.
    Action mAction, mOnGivenUp, mRetry;
    Ref<Object> mWayOut; ///< The back button, or one like it if that is the failure's. Shows in long downloads.
    TaskHandle mPatience;
    std::optional<Varnoki::FileDownload> mDownload;
};

/// Tells the child why a tap has led nowhere.
void ApologiseForBook(Object& owner);

} // namespace Zelto
