#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/scene/component.h"
#include "engine/web/web_transfer.h"
#include "foundation/download/file_processor.h"
#include "foundation/prelude.h"

namespace Varnoki {

/// Fetches a file into a folder of the data folder, checks its MD5, hands it to a processor, and remembers it so that
/// the next request for the same id needs no transfer. Sums and processing run on a worker, so a success always comes
/// in a later frame. A download ends silently when its owner is hidden or destroyed; this object need not outlive it.
/// What has come by then is kept, and the next request for the same id goes on from there:
///
///     FileDownload download(this, "draw");
///     download.SetFileProcessor(book.book_name, std::make_shared<ZipFileProcessor>(DataFolder() + "/draw/data"));
///     download.Submit(book.book_name, book.zip_url, book.md5sum, this);
class FileDownload
{
public:
    static constexpr int DOWNLOAD_TIMEOUT = 180;                         ///< Seconds without a new byte.
    static constexpr char NO_ROOM[] = "There is no room on the device!"; ///< The failure that isn't the network's.
    static constexpr char PART_ENDING[] = ".part"; ///< Of the unfinished file, which is named by the id.

    /// Called on the main thread. It must live as long as the owner, and usually is the owner.
    struct Callback
    {
        virtual ~Callback() = default;
        virtual void OnSuccess(const std::string& path, bool isCache) = 0;
        virtual void OnFailure(const std::string& message) = 0;
        virtual void OnProgress(int percent) = 0;
    };

    FileDownload(Ref<Component> owner, std::string dirName) : mBehaviour(owner), mDirName(std::move(dirName)) {}

    /// An empty id is ignored; a second processor for one id fails.
    void SetFileProcessor(const std::string& id, std::shared_ptr<FileProcessor> processor);

    /// Ends a download of this object that still runs. The id is also the preference key of the file's path.
    void Submit(const std::string& id, const std::string& url, const std::string& md5, Callback* callback);

    /// Stops the transfer; nothing more is reported.
    void Cancel();

private:
    Ref<Component> mBehaviour;
    std::string mDirName;
    std::map<std::string, std::shared_ptr<FileProcessor>> mFileProcessors;
    TaskHandle mDownloadTask;
    std::weak_ptr<std::optional<WebTransfer>> mTransfer; ///< Of that task, which alone holds it.
};

} // namespace Varnoki
