#include "shell/start/app_version.h"

#include "engine/storage/preferences.h"
#include "foundation/net/http_client.h"
#include "foundation/net/requests.h"

namespace Zelto {
namespace {

constexpr const char* kUpgradeInfoKey = "app_upgrade_info";

void StoreUpgradeInfo(const Response& response)
{
    const auto reply = response.GetBizBody<UpgradeInfo>();
    if (reply && reply->IsBizOk() && reply->data && reply->data->IsValid())
        Preferences::SetString(kUpgradeInfoKey, ToJson(*reply->data));
    else
        Preferences::DeleteKey(kUpgradeInfoKey);
    Preferences::Save();
}

} // namespace

void AppVersion::Check()
{
    HttpClient().SendRequest(EasyRequest(Request::Method::POST, kVersionCheckPath), StoreUpgradeInfo);
}

std::optional<UpgradeInfo> AppVersion::GetUpgradeInfo()
{
    return TryFromJson<UpgradeInfo>(Preferences::GetString(kUpgradeInfoKey));
}

} // namespace Zelto
