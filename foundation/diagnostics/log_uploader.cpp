/*
 * Sends log files and bug reports to the backend as gzipped form uploads. Upload picks the files
 * and starts UploadFiles, which takes them one at a time through PackAndSend; ReportBugUpload
 * gives PackAndSend a text built in memory. Packing runs as a thread task, SendPacked posts the
 * result, and the reply returns as an Outcome through a callback. A log is deleted once the
 * backend has accepted it, so one that fails is still there for a later call.
 */
#include "foundation/diagnostics/log_uploader.h"

#include "engine/codec/gzip.h"
#include "engine/scene/component.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/app/consent.h"
#include "foundation/app/host_values.h"
#include "foundation/diagnostics/oldest_first.h"
#include "foundation/log/log.h"
#include "foundation/log/phone_numbers.h"
#include "foundation/net/http_client.h"
#include "foundation/net/requests.h"
#include "foundation/threads/wait_for_async_thread_task.h"
#include "foundation/utils/time_utils.h"

namespace Zelto::LogUploader {
namespace {

constexpr const char* kUnknownDeviceId = "0123456789";

// Refused and NoNetwork both leave the file in place. They differ in what UploadFiles does next:
// after Refused it goes on with the next file, after NoNetwork it stops.
enum class Outcome
{
    Taken,
    Refused,
    NoNetwork
};

std::string UploaderId()
{
    // The form and the text of a bug report both take the id from here, so the two agree.
    return HostValues::DEVICE_ID.empty() ? kUnknownDeviceId : HostValues::DEVICE_ID;
}

std::string HourOf(std::int64_t utcMilliseconds)
{
    const DateTime time = TimeUtils::UtcToDateTime(utcMilliseconds);
    // Padded to a fixed width: 7 o'clock on 5 March 2024 gives "2024030507".
    return fmt::format("{:04}{:02}{:02}{:02}", time.year, time.month, time.day, time.hour);
}

void SendPacked(const std::string& path, const std::string& file, std::string packed, std::int64_t lastAccess,
                Callback<Outcome> callback)
{
    const std::string name = FileNameOf(file);
    // A log is filed under the hour of its last access, a bug report under the present hour, as it
    // has no file to ask.
    std::vector<FormPart> form = {
        {"topic", name},
        {"phone", UploaderId()},
        {"log_time", HourOf(path == kBugReportPath ? TimeUtils::TimeInMillseconds() : lastAccess)}};
    form.push_back({"file", std::move(packed), name, "application/octet-stream"});

    // The callbacks hold copies, since the reply comes after this function has returned. A reply
    // counts as Taken only if its body can be parsed and reports success; all else is Refused.
    const auto onReply = [file, callback](const Response& response) {
        if (const auto envelope = response.GetBizBody<Json>(); envelope && envelope->IsBizOk()) {
            DeletePath(file);
            callback(Outcome::Taken);
            Log::I("Log file uploaded: " + file);
        } else {
            Log::E("Failed to upload file: " + file);
            callback(Outcome::Refused);
        }
    };
    const auto onFailure = [callback](int type, const std::string&) {
        // Other failures count as Refused, so that trouble with one file does not end the whole
        // run.
        callback(type == HttpClient::ERROR_TYPE_NETWORK ? Outcome::NoNetwork : Outcome::Refused);
    };
    HttpClient().SendRequest(path, std::move(form), Unowned(onReply), Unowned(onFailure));
}

// The strings are taken by value because the routine outlives the call that started it. It ends
// when the request has been handed over, not when it is answered; the outcome comes through the
// callback, which is also called if packing fails.
Routine PackAndSend(std::string path, std::string file, std::string bytes, std::int64_t lastAccess,
                    Callback<Outcome> callback)
{
    // Noted for the log line below, before the bytes are moved into the task.
    const size_t size = bytes.size();
    // Earlier versions, and the host itself, log numbers in clear. A bug report names the parent to be called back.
    const bool isLog = path != kBugReportPath;
    const auto packing = WaitForAsyncThreadTask([isLog, bytes = std::move(bytes)]() mutable {
        return Gzip(isLog ? Varnoki::Utils::HidePhoneNumbers(std::move(bytes)) : bytes);
    });
    std::string packed = co_await packing;
    // Gzip data has a header even for empty input, so an empty result means that packing failed.
    if (packed.empty()) {
        callback(Outcome::Refused);
        Log::E("Failed to gzip log file: " + file);
        co_return;
    }
    Log::I("Log file gzip: {} => {}", size, packed.size());
    SendPacked(path, file, std::move(packed), lastAccess, callback);
}

/// One after the other: after weeks without a network they are many. One that is refused stays, and holds up no other.
Routine UploadFiles(std::string path, std::vector<std::string> files, Callback<bool, bool> callback)
{
    for (const std::string& file : files) {
        // Asked first, because reading is an access too.
        const std::int64_t accessTicks = InfoOfFile(file).value_or(FileInfo()).accessTicks;
        std::string bytes = TryReadFile(file).value_or("");
        if (bytes.empty()) {
            DeletePath(file);
            continue;
        }
        Log::I("Uploading log file: " + file);
        const std::int64_t lastAccess = TimeUtils::TicksToMilliseconds(accessTicks);
        // A fresh one for each file. Waiting for PackAndSend alone would let the next upload start
        // before this one is answered, so the outcome is awaited as well.
        const Pending<Outcome> pending;
        co_await PackAndSend(path, file, std::move(bytes), lastAccess, pending.Setter());
        const Outcome outcome = co_await pending;
        // The second flag says that no further call follows. If the second of three files meets no
        // network, the calls are (true, false) and (false, true), and the third file is not tried.
        callback(outcome == Outcome::Taken, outcome == Outcome::NoNetwork || file == files.back());
        if (outcome == Outcome::NoNetwork)
            co_return;
    }
}

std::string BugReportText()
{
    const Account* account = PlayerAccountManager::GetInstance().GetAccount();
    // One "name:value" line each, below a line with the time. Without an account the Phone line
    // stays, with nothing after the colon.
    const std::pair<const char*, std::string> values[] = {
        {"Phone", account ? account->phone : ""},
        {"App.VERSION", HostValues::VERSION},
        {"App.CHANNEL", HostValues::CHANNEL},
        {"App.PHASE", HostValues::PHASE},
        {"App.BUILD_TIME", HostValues::BUILD_TIME},
        {"App.DEVICE_ID", UploaderId()},
        {"App.DEVICE_NOTCH_HEIGHT", std::to_string(HostValues::DEVICE_NOTCH_HEIGHT)},
        {"App.DEVICE_MODEL", HostValues::DEVICE_MODEL},
        {"App.SYSTEM_NETWORK", HostValues::SYSTEM_NETWORK},
        {"App.SYSTEM_VERSION", HostValues::SYSTEM_VERSION},
        {"App.SYSTEM_PLATFORM", HostValues::SYSTEM_PLATFORM},
    };
    std::string text = TimeUtils::CurrentTimestamp() + "\n";
    for (const auto& [name, value] : values)
        text += fmt::format("{}:{}\n", name, value);
    return text;
}

} // namespace

void Upload(const std::string& path, Callback<bool, bool> callback, bool isUploadCurFile)
{
    const std::string folder = DataFolder() + "/logs";
    if (!FolderExists(folder))
        return;
    std::vector<std::string> files = FilesOldestFirst(folder, ".log");
    // UploadFiles calls nothing back for an empty list, so the end is reported here.
    if (isUploadCurFile && files.empty())
        callback(false, true);
    // The list runs from oldest to newest, so this spares the newest log, both from being sent and
    // from being deleted below.
    if (!isUploadCurFile && !files.empty())
        files.pop_back();
    if (Consent::IsGiven())
        HostValues::sApp->Start(UploadFiles(path, files, callback));
    else // Logs from before the consent are nobody's business, and would pile up.
        std::ranges::for_each(files, DeletePath);
}

void ReportBugUpload(const std::string& path, Callback<bool> callback)
{
    // Keeps the first 14 characters, the length of the pattern, and so cuts off the milliseconds.
    const std::string second = TimeUtils::CurrentTimestampWithMs().substr(0, std::string_view("yyyyMMddHHmmss").size());
    const std::string file = fmt::format("{}/ReportBugFile{}.txt", DataFolder(), second);
    // Never written: nobody would send it again, and the phone number would stay on the tablet.
    const auto onOutcome = [callback](Outcome outcome) { callback(outcome == Outcome::Taken); };
    // The 0 is no real access time: for kBugReportPath SendPacked takes the current time instead.
    // The same comparison in PackAndSend keeps the phone number readable, so `path` has to be that
    // constant.
    HostValues::sApp->Start(PackAndSend(path, file, BugReportText(), 0, Unowned(onOutcome)));
}

} // namespace Zelto::LogUploader
