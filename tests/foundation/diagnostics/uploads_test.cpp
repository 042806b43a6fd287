/*
 * Runs log uploads, bug reports and exception reports against a test backend and checks both what
 * arrives there and what stays on disk. Logs and reports lie in two folders below the data folder,
 * and a test fills them by hand before it starts an upload. UploadLogs and PostReports start the
 * work and then run one second of frames, in which it has to finish. The requests are read back
 * with TakeReceived, the stored bodies from the backend's own folder.
 */
#include <fcntl.h>
#include <sys/stat.h>

#include "engine/codec/gzip.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "foundation/app/consent.h"
#include "foundation/app/host_values.h"
#include "foundation/diagnostics/log_uploader.h"
#include "foundation/diagnostics/upload_metrics.h"
#include "foundation/net/requests.h"
#include "tests/support/backend_test.h"

namespace Zelto {
namespace {

using testing::Each, testing::ElementsAre, testing::EndsWith, testing::HasSubstr, testing::IsEmpty, testing::Not,
    testing::SizeIs;

class Diagnostics : public BackendTest
{
protected:
    // Returns one bool for each log reported on, in order, and empties results for the next call.
    // It also checks the isLast flag: nothing may be reported after it was set, and it has to come
    // exactly when there was a result at all.
    std::vector<bool> UploadLogs(bool withCurrent)
    {
        const auto recordLog = [this](bool taken, bool isLast) {
            EXPECT_FALSE(wasLast);
            wasLast = isLast;
            record(taken);
        };
        wasLast = false;
        LogUploader::Upload(kLogUploadPath, Unowned(recordLog), withCurrent);
        RunSeconds(1);
        EXPECT_EQ(wasLast, !results.empty());
        return std::exchange(results, {});
    }

    void PostReports()
    {
        UploadMetrics::UploadCacheExceptions();
        RunSeconds(1);
    }

    const std::string logs = DataFolder() + "/logs/";
    const std::string reports = DataFolder() + "/exceptions/";
    std::vector<bool> results;
    bool wasLast = false;
    const Callback<bool> record = Unowned([this](bool taken) { results.push_back(taken); });
};

TEST_F(Diagnostics, UploadsAndDeletesAllLogsButTheOneInUse)
{
    // 2.log is empty and 5.txt is no log, so neither is uploaded. 4.log is the newest log and
    // counts as the one in use.
    for (const char* name : {"1.log", "2.log", "3.log", "4.log", "5.txt"})
        WriteFile(logs + name, name == std::string("2.log") ? "" : std::string("lines of ") + name);
    Clock::SetUtcOffset(0);
    // The first entry is the access time and the second the write time, which UTIME_OMIT leaves
    // alone. 86400 + 5 * 3600 seconds is five o'clock on 2 January 1970, hence the log_time
    // 1970010205 below.
    const timespec times[] = {{.tv_sec = 86400 + 5 * 3600}, {.tv_nsec = UTIME_OMIT}};
    ASSERT_EQ(utimensat(AT_FDCWD, (logs + "1.log").c_str(), times, 0), 0);

    EXPECT_THAT(UploadLogs(false), ElementsAre(true, true));
    const auto received = TakeReceived();
    ASSERT_EQ(received.size(), 2u);
    EXPECT_EQ(received[0]["form"].Dump(), R"({"file":"1.log application/octet-stream","log_time":"1970010205",)"
                                          R"("phone":"0123456789","topic":"1.log"})");
    EXPECT_EQ(Gunzip(ReadFile(backendFolder + "/logs/3.log.gz")), "lines of 3.log");
    // The empty 2.log is gone as well, though it gave no result.
    EXPECT_THAT(ListFiles(logs), ElementsAre(EndsWith("4.log"), EndsWith("5.txt")));

    // With just the log in use left, there is nothing to report unless that one is asked for. Once
    // it is gone too, asking for it gives a single false instead of no result.
    EXPECT_THAT(UploadLogs(false), IsEmpty());
    EXPECT_THAT(UploadLogs(true), ElementsAre(true));
    EXPECT_THAT(UploadLogs(true), ElementsAre(false));
}

TEST_F(Diagnostics, LogsOfEarlierVersionsShowNoNumberEither)
{
    // The number is written to disk in full, so it must be the upload that masks it.
    WriteFile(logs + "1.log", R"(request: {"phone":"13812345678"})");
    EXPECT_THAT(UploadLogs(true), ElementsAre(true));
    EXPECT_EQ(Gunzip(ReadFile(backendFolder + "/logs/1.log.gz")), R"(request: {"phone":"138****5678"})");
}

TEST_F(Diagnostics, WithoutConsentFinishedLogsAreDroppedAndReportsWait)
{
    for (const char* file : {"1.log", "2.log"})
        WriteFile(logs + file, "lines");
    WriteFile(reports + "20240601093000123.json", "{}");
    // This takes the consent away as well, as it is stored with the preferences.
    Preferences::DeleteAll();
    EXPECT_THAT(UploadLogs(false), IsEmpty());
    PostReports();
    Consent::Give();
    // Giving consent sends nothing by itself; the waiting report goes out with the next
    // PostReports.
    RunSeconds(1);
    EXPECT_THAT(TakeReceived(), IsEmpty());
    EXPECT_THAT(ListFiles(logs), ElementsAre(EndsWith("2.log")));

    PostReports();
    EXPECT_THAT(TakeReceived(), SizeIs(1));
}

TEST_F(Diagnostics, ALogThatIsNotTakenStaysAndHoldsUpOthersOnlyWithoutANetwork)
{
    // An answer that turns down one log lets the next one be tried, whereas a refused connection
    // ends the run after the first result. The fault is told to strike once, so 2.log gets through
    // in the first three cases.
    const std::pair<const char*, std::vector<bool>> cases[] = {
        {"code 103", {false, true}}, {"nonsense", {false, true}}, {"status 413", {false, true}}, {"refuse", {false}}};
    for (const auto& [fault, expected] : cases) {
        for (const char* file : {"1.log", "2.log"})
            WriteFile(logs + file, "lines");
        backend.Tell(fmt::format("fault / times 1 {}", fault));
        EXPECT_EQ(UploadLogs(true), expected) << fault;
        EXPECT_TRUE(FileExists(logs + "1.log")) << fault;
    }
}

TEST_F(Diagnostics, ABugReportTellsOfParentAppAndDevice)
{
    Clock::SetUtcOffset(0);
    // One day in milliseconds, which gives the 1970-01-02 00:00:00 in the report and the digits in
    // its file name.
    Clock::SetUtc(86'400'000);
    HostValues::VERSION = "2.1";
    HostValues::DEVICE_NOTCH_HEIGHT = 44;
    LogIn("138");
    LogUploader::ReportBugUpload(kBugReportPath, record);
    RunSeconds(1);

    EXPECT_THAT(results, ElementsAre(true));
    EXPECT_EQ(TakeReceived().at(0)["form"]["log_time"].AsString(), "1970010200");
    // Host values that were not set keep their line, with nothing after the colon.
    EXPECT_EQ(Gunzip(ReadFile(backendFolder + "/bugs/ReportBugFile19700102000000.txt.gz")),
              "1970-01-02 00:00:00\nPhone:138\nApp.VERSION:2.1\nApp.CHANNEL:\nApp.PHASE:\nApp.BUILD_TIME:\n"
              "App.DEVICE_ID:0123456789\nApp.DEVICE_NOTCH_HEIGHT:44\nApp.DEVICE_MODEL:\nApp.SYSTEM_NETWORK:\n"
              "App.SYSTEM_VERSION:\nApp.SYSTEM_PLATFORM:\n");
    // The report is written to a file for the upload, and that file must not stay behind.
    EXPECT_THAT(ListFiles(DataFolder()), Each(Not(HasSubstr("ReportBugFile"))));
}

TEST_F(Diagnostics, AReportGainsAMetricAtEachFailureUntilItIsTaken)
{
    const std::string report = reports + "20240601093000123.json";
    WriteFile(report, R"({"deviceId":"d","metrics":[{"name":"first","message":"of 13812345678"}]})");
    WriteFile(reports + "20240601093000124.json", "");
    WriteFile(reports + "20240601093000125.json", "not JSON");
    WriteFile(reports + "misnamed.json", "{}");

    // Status 204 counts as a failure here although it is in the 2xx range.
    backend.Tell("fault /log status 204");
    PostReports();
    EXPECT_EQ(TakeReceived().size(), 3u);
    // Of the four files the readable, properly named one is kept. It is written anew with the
    // failure as a second metric and the number in the first one masked.
    EXPECT_THAT(ListFiles(reports), SizeIs(1));
    const auto kept = FromJson<ExceptionMetrics>(ReadFile(report));
    ASSERT_EQ(kept.metrics.size(), 2u);
    EXPECT_EQ(kept.metrics[0].message, "of 138****5678");
    EXPECT_EQ(kept.metrics[1].name, "report_exception_service");
    EXPECT_EQ(kept.metrics[1].message, "upload file exceptions failed. Http code is :204 and error is :");

    backend.Tell("mend");
    PostReports();
    const Json post = TakeReceived().at(0);
    EXPECT_EQ(post["headers"]["Host"].AsString(), "log.zelto.test");
    EXPECT_EQ(post["headers"]["X-Varnoki-Phase"].AsString(), "production");
    // The backend gets the report just as it was kept, so a successful post adds no further
    // metric.
    EXPECT_EQ(ReadFile(backendFolder + "/metrics.jsonl"), ToJson(kept) + "\n");
    EXPECT_THAT(ListFiles(reports), IsEmpty());
}

} // namespace
} // namespace Zelto
