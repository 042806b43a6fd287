#include "foundation/download/file_download.h"

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/storage/preferences.h"
#include "engine/time/clock.h"
#include "engine/web/web_transfer.h"
#include "foundation/download/discard.h"
#include "foundation/download/file_sums.h"
#include "foundation/log/log.h"
#include "foundation/utils/time_utils.h"

namespace Varnoki {

/// A transfer and the file that it writes, which goes with it unless it has been found good.
class DownloadFetch
{
public:
    ~DownloadFetch() { GiveUp(); }

    const WebTransfer& Begin(WebRequest request)
    {
        mFile = request.saveAs;
        return mTransfer.emplace(std::move(request));
    }

    void Keep() { mFile.clear(); }

    /// At once: the next transfer may write to the same file.
    void GiveUp()
    {
        mTransfer.reset();
        if (const std::string file = std::exchange(mFile, {}); FileExists(file)) // A folder in its place is not ours.
            Guarded([&] { DeletePath(file); });
    }

private:
    std::string mFile;
    std::optional<WebTransfer> mTransfer;
};

namespace {

constexpr double kProgressSeconds = 0.1;
/// How the app's own preference keys begin. Ids come from the backend and must not replace one of them.
constexpr std::string_view kAppKeyStarts[]{
    "user-",  "service_", "settings-",    "debug-",           "Planet",
    "Camera", "cameraId", "ScreenRotate", "app_upgrade_info", "permission_granted"};

using Utils::Log;

struct DownloadJob
{
    std::string id, url, md5, target;
    std::shared_ptr<FileProcessor> processor;
    FileDownload::Callback* callback;
    std::shared_ptr<DownloadFetch> fetch = std::make_shared<DownloadFetch>();
};

bool MayBeDownloadKey(const std::string& id)
{
    const bool isTaken = Preferences::HasKey(id) && !Preferences::GetString(id).starts_with('/');
    return !id.empty() && !isTaken &&
           std::ranges::none_of(kAppKeyStarts, [&](std::string_view start) { return id.starts_with(start); });
}

/// A remembered path may stem from before the data folder was moved or copied; that file is no longer ours.
bool IsOwnFile(const std::string& path)
{
    return path.starts_with(DataFolder() + "/") && path.find("/../") == path.npos && FileExists(path);
}

void DiscardFile(const std::string& path)
{
    if (IsOwnFile(path))
        Guarded([&] { Discard(path); });
}

Pending<std::string> SumOnWorker(const std::string& path)
{
    return OnWorker([path] { return RememberedMd5(path); });
}

Pending<bool> ProcessOnWorker(const DownloadJob& job, const std::string& path, bool isNewFile)
{
    return OnWorker([processor = job.processor, id = job.id, path, isNewFile] {
        // Here, because the disk is busy with the pack and may keep the writer waiting.
        if (isNewFile)
            Preferences::Save();
        return !processor || processor->Process(id, path, isNewFile);
    });
}

Routine ReportProgress(const WebTransfer* transfer, FileDownload::Callback* callback)
{
    for (int reported = 0; !transfer->IsDone();) {
        const Clock::Deadline nextLook(kProgressSeconds);
        co_await Until([&] { return transfer->IsDone() || nextLook.HasCome(); });
        if (const int percent = int(transfer->Progress() * 100); !transfer->IsDone() && percent != reported)
            callback->OnProgress(reported = percent);
    }
}

Routine DownloadAnew(DownloadJob job)
{
    Log::I("Start to download: {}", job.url);
    DiscardFile(job.target);
    job.callback->OnProgress(0);

    const std::int64_t start = Utils::TimeUtils::TimeInMillseconds();
    const WebTransfer& transfer =
        job.fetch->Begin({.url = job.url, .timeLimit = FileDownload::DOWNLOAD_TIMEOUT, .saveAs = job.target});
    co_await ReportProgress(&transfer, job.callback);
    Log::I("Download time cost: {}ms", Utils::TimeUtils::TimeInMillseconds() - start);
    if (transfer.Reply().outcome != WebOutcome::Answered)
        co_return job.callback->OnFailure("Download failed: network error!");
    if (!transfer.Reply().IsOk())
        co_return job.callback->OnFailure("Download failed: http error!");

    const std::string md5 = co_await SumOnWorker(job.target);
    if (md5 != job.md5)
        co_return job.callback->OnFailure(fmt::format("Download failed: md5 is not match {} => {}", md5, job.md5));
    Log::I("Download ok from internet!");
    job.fetch->Keep();
    Preferences::SetString(job.id, job.target);

    const bool isProcessed = co_await ProcessOnWorker(job, job.target, true);
    if (!isProcessed) { // Perhaps for want of room, which it would only take away.
        Preferences::DeleteKey(job.id);
        DiscardFile(job.target);
        co_return job.callback->OnFailure("Failed to process file!");
    }
    job.callback->OnProgress(100);
    job.callback->OnSuccess(job.target, false);
}

Routine ReuseOrDownload(DownloadJob job)
{
    const std::string path = Preferences::GetString(job.id);
    std::string md5;
    if (IsOwnFile(path))
        md5 = co_await SumOnWorker(path);
    if (md5 == job.md5) {
        Log::I("Download ok from local cache!");
        const bool isProcessed = co_await ProcessOnWorker(job, path, false);
        if (isProcessed) {
            job.callback->OnProgress(100);
            co_return job.callback->OnSuccess(path, true);
        }
    }
    if (!path.empty()) {
        Preferences::DeleteKey(job.id);
        Preferences::Save();
        DiscardFile(path);
    }
    co_await DownloadAnew(job);
}

} // namespace

void FileDownload::SetFileProcessor(const std::string& id, std::shared_ptr<FileProcessor> processor)
{
    if (!id.empty() && !mFileProcessors.emplace(id, std::move(processor)).second)
        Fail("The download \"{}\" has a processor already", id);
}

void FileDownload::Submit(const std::string& id, const std::string& url, const std::string& md5, Callback* callback)
{
    if (!callback)
        return;
    if (!MayBeDownloadKey(id) || url.empty() || !IsPlainFileName(md5))
        return callback->OnFailure("Download params are invalid!");

    const auto attached = mFileProcessors.find(id);
    const DownloadJob job{.id = id,
                          .url = url,
                          .md5 = md5,
                          .target = fmt::format("{}/{}/{}", DataFolder(), mDirName, md5),
                          .processor = attached == mFileProcessors.end() ? nullptr : attached->second,
                          .callback = callback};
    Cancel();
    mFetch = job.fetch;
    mDownloadTask = mBehaviour->Start(ReuseOrDownload(job));
}

void FileDownload::Cancel()
{
    mDownloadTask.Stop();
    if (const auto fetch = mFetch.lock())
        fetch->GiveUp();
}

} // namespace Varnoki
