#include "foundation/diagnostics/upload_metrics.h"

#include "engine/scene/component.h"
#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "engine/web/web_transfer.h"
#include "foundation/app/consent.h"
#include "foundation/app/host_values.h"
#include "foundation/diagnostics/oldest_first.h"
#include "foundation/log/log.h"
#include "foundation/log/phone_numbers.h"
#include "foundation/net/http_client.h"
#include "foundation/settings.h"
#include "foundation/utils/time_utils.h"

namespace Zelto::UploadMetrics {
namespace {

constexpr size_t kReportNameLength = std::string_view("yyyyMMddHHmmssfff.json").size();

std::string UPLOAD_URL()
{
    return "https://" + GetBuildSettings().logServiceHost + "/log/api/v1/report/bricolum";
}

std::string ReadReport(const std::string& file)
{
    try {
        return Varnoki::Utils::HidePhoneNumbers(ReadFile(file));
    } catch (const Failure& failure) {
        Log::E("read from fileInfo error : {}", failure.what());
        return "";
    }
}

WebRequest PostOf(const std::string& report)
{
    return {.url = UPLOAD_URL(),
            .method = WebMethod::Post,
            .headers = {{"Content-Type", HttpClient::kJsonContentType}, {"X-Varnoki-Phase", HttpClient::DEFAULT_PHASE}},
            .body = report,
            .timeLimit = HttpClient::TIMEOUT};
}

void KeepForNextStart(const std::string& file, const std::string& text, const WebReply& reply)
{
    const std::string why =
        fmt::format("upload file exceptions failed. Http code is :{} and error is :{}", reply.status, reply.error);
    Log::W(why);
    auto report = TryFromJson<ExceptionMetrics>(text);
    if (!report || FileNameOf(file).size() != kReportNameLength)
        return DeletePath(file);
    report->metrics.push_back(
        {HostValues::SYSTEM_NETWORK, TimeUtils::CurrentTimestampWithMs(), REPORT_ERROR_NAME, why});
    WriteFile(file, ToJson(*report) + "\n");
}

Routine PostReport(std::string file)
{
    const std::string text = ReadReport(file);
    if (text.empty())
        co_return DeletePath(file);

    const WebTransfer transfer(PostOf(text));
    co_await Until([&] { return transfer.IsDone(); });
    const WebReply& reply = transfer.Reply();
    Log::D("response code : {}", reply.status);
    if (reply.IsOk() && reply.status == 200)
        DeletePath(file);
    else
        KeepForNextStart(file, text, reply);
}

} // namespace

void UploadCacheExceptions()
{
    if (!Consent::IsGiven()) // The next start tries again.
        return;
    for (const std::string& file : FilesOldestFirst(DataFolder() + "/exceptions", ".json"))
        HostValues::sApp->Start(PostReport(file));
}

} // namespace Zelto::UploadMetrics
