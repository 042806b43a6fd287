#include "foundation/download/file_download.h"

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/storage/output_file.h"
#include "engine/storage/preferences.h"
#include "engine/time/clock.h"
#include "foundation/download/discard.h"
#include "foundation/download/file_sums.h"
#include "foundation/log/log.h"
#include "foundation/utils/time_utils.h"

namespace Varnoki {

namespace {

constexpr double kProgressSeconds = 0.1;
constexpr int kRangeBeyondEnd = 416;
/// How the app's own preference keys begin. Ids come from the backend and must not replace one of them.
constexpr std::string_view kAppKeyStarts[]{
    "user-",  "service_", "settings-",    "debug-",           "Planet",
    "Camera", "cameraId", "ScreenRotate", "app_upgrade_info", "permission_granted"};

using Utils::Log;

enum class Processing
{
    Failed,
    NoRoom,
    Done
};

struct DownloadJob
{
    std::string id, url, md5, target;
    std::string part; ///< What has come so far. The next try goes on from there.
    std::shared_ptr<FileProcessor> processor;
    FileDownload::Callback* callback;
    std::shared_ptr<std::optional<WebTransfer>> transfer = std::make_shared<std::optional<WebTransfer>>();
};

bool MayBeDownloadKey(const std::string& id)
{
    const bool isTaken = Preferences::HasKey(id) && !Preferences::GetString(id).starts_with('/');
    return IsPlainFileName(id) && !isTaken &&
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

/// Done before the file comes to its target, so that a kill leaves none there that nobody remembers. Another edition's
/// is of no use any more.
void Remember(const DownloadJob& job)
{
    if (const std::string old = Preferences::GetString(job.id); old != job.target)
        DiscardFile(old);
    Preferences::SetString(job.id, job.target);
}

Pending<std::string> SumOnWorker(const std::string& path)
{
    return OnWorker([path] { return RememberedMd5(path); });
}

Pending<Processing> ProcessOnWorker(const DownloadJob& job, bool isNewFile)
{
    return OnWorker([processor = job.processor, id = job.id, part = job.part, path = job.target, isNewFile] {
        Preferences::Save(); // Here, because the disk is busy with the pack and may keep the writer waiting.
        try {
            if (isNewFile) {
                MoveWithSum(part, path);
                RememberedMd5(path); // for who asks on the main thread
            }
            return !processor || processor->Process(id, path, isNewFile) ? Processing::Done : Processing::Failed;
        } catch (const DiskFull& failure) {
            Log::W(failure.what());
            return Processing::NoRoom;
        }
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

/// Leaves the whole file as the part, or says why there is none.
Routine Download(DownloadJob job, std::string* failure)
{
    Log::I("Start to download: {}", job.url);
    job.callback->OnProgress(0);
    for (bool isContinued = FileExists(job.part);; isContinued = false) {
        const std::int64_t start = Utils::TimeUtils::TimeInMillseconds();
        const WebTransfer& transfer = job.transfer->emplace(WebRequest{
            .url = job.url, .timeLimit = FileDownload::DOWNLOAD_TIMEOUT, .saveAs = job.part, .goesOn = true});
        co_await ReportProgress(&transfer, job.callback);
        Log::I("Download time cost: {}ms", Utils::TimeUtils::TimeInMillseconds() - start);

        const WebReply& reply = transfer.Reply();
        const bool hadAllBefore = isContinued && reply.status == kRangeBeyondEnd;
        if (reply.outcome == WebOutcome::DiskFull)
            *failure = FileDownload::NO_ROOM;
        else if (reply.outcome != WebOutcome::Answered)
            *failure = "Download failed: network error!";
        else if (!reply.IsOk() && !hadAllBefore)
            *failure = "Download failed: http error!";
        if (reply.outcome == WebOutcome::Unfinished)
            Guarded([&] { DeletePath(job.part); }); // Else an answer without an end would fill the disk.
        if (!failure->empty())
            co_return;

        const std::string md5 = co_await SumOnWorker(job.part);
        if (md5 == job.md5)
            co_return Log::I("Download ok from internet!");
        DiscardFile(job.part);
        if (!isContinued) { // Else it may have been begun with the bytes of another edition.
            *failure = fmt::format("Download failed: md5 is not match {} => {}", md5, job.md5);
            co_return;
        }
    }
}

Routine ReuseOrDownload(DownloadJob job)
{
    std::string md5;
    if (FileExists(job.target))
        md5 = co_await SumOnWorker(job.target);
    bool isCache = md5 == job.md5;
    Processing result = Processing::Failed;
    if (isCache) {
        Log::I("Download ok from local cache!");
        Remember(job);
        result = co_await ProcessOnWorker(job, false);
    }
    if (result == Processing::Failed) {
        isCache = false;
        DiscardFile(job.target);
        std::string failure;
        co_await Download(job, &failure);
        if (!failure.empty())
            co_return job.callback->OnFailure(failure);
        Remember(job);
        result = co_await ProcessOnWorker(job, true);
    }
    if (result == Processing::NoRoom) // The file stays, so that it needn't be fetched again once there is.
        co_return job.callback->OnFailure(FileDownload::NO_ROOM);
    if (result == Processing::Failed) {
        Preferences::DeleteKey(job.id);
        DiscardFile(job.target);
        co_return job.callback->OnFailure("Failed to process file!");
    }
    job.callback->OnProgress(100);
    job.callback->OnSuccess(job.target, isCache);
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
    const std::string folder = fmt::format("{}/{}/", DataFolder(), mDirName), target = folder + md5;
    if (!MayBeDownloadKey(id) || url.empty() || !IsPlainFileName(md5) || FolderExists(target))
        return callback->OnFailure("Download params are invalid!");

    const auto attached = mFileProcessors.find(id);
    const DownloadJob job{.id = id,
                          .url = url,
                          .md5 = md5,
                          .target = target,
                          .part = folder + id + PART_ENDING,
                          .processor = attached == mFileProcessors.end() ? nullptr : attached->second,
                          .callback = callback};
    Cancel();
    mTransfer = job.transfer;
    mDownloadTask = mBehaviour->Start(ReuseOrDownload(job));
}

void FileDownload::Cancel()
{
    mDownloadTask.Stop();
    if (const auto transfer = mTransfer.lock())
        transfer->reset(); // At once: the next one may write to the same file.
}

} // namespace Varnoki
