#include "shell/start/app_version.h"

#include "engine/base/parse_number.h"
#include "engine/storage/preferences.h"
#include "foundation/app/host_values.h"
#include "foundation/net/http_client.h"
#include "foundation/net/requests.h"

namespace Zelto {
namespace {

constexpr const char* kUpgradeInfoKey = "app_upgrade_info";
constexpr std::string_view kDigits = "0123456789";

void StoreUpgradeInfo(const Response& response)
{
    const auto reply = response.GetBizBody<UpgradeInfo>();
    if (reply && reply->IsBizOk() && reply->data && reply->data->IsValid())
        Preferences::SetString(kUpgradeInfoKey, ToJson(*reply->data));
    else
        Preferences::DeleteKey(kUpgradeInfoKey);
    Preferences::Save();
}

/// Its numbers, so that "1.10" is newer than "1.9" and the same as "1.10.0".
std::vector<int> NumbersOf(const std::string& version)
{
    std::vector<int> numbers;
    for (size_t at = 0; (at = version.find_first_of(kDigits, at)) != version.npos;) {
        const size_t end = std::min(version.find_first_not_of(kDigits, at), version.size());
        numbers.push_back(ParseNumber<int>(version.substr(at, end - at)).value_or(0));
        at = end;
    }
    while (!numbers.empty() && numbers.back() == 0)
        numbers.pop_back();
    return numbers;
}

bool IsInstalled(const std::string& version)
{
    const std::vector<int> numbers = NumbersOf(version);
    return !numbers.empty() && numbers <= NumbersOf(HostValues::VERSION);
}

} // namespace

void AppVersion::Check()
{
    HttpClient().SendRequest(EasyRequest(Request::Method::POST, kVersionCheckPath), StoreUpgradeInfo);
}

std::optional<UpgradeInfo> AppVersion::GetUpgradeInfo()
{
    auto info = TryFromJson<UpgradeInfo>(Preferences::GetString(kUpgradeInfoKey));
    return info && IsInstalled(info->version) ? std::nullopt : info;
}

} // namespace Zelto
