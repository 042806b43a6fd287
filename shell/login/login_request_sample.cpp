/*
 * Sends one login request with the test phone and code when the component is created, and shows
 * the outcome as a toast.
 */
#include "shell/login/login_request_sample.h"

#include "foundation/net/http_client.h"
#include "foundation/net/replies.h"
#include "foundation/net/requests.h"
#include "foundation/settings.h"
#include "shell/kit/toast.h"

namespace Zelto {
namespace {

constexpr char kNetworkTroubleNotice[] = "网络异常";

const char* NoticeOfSampleReply(const Response& response)
{
    const auto envelope = response.GetBizBody<UserData>();
    // An envelope that can be read but isn't OK counts as a wrong code, whatever the reason. One
    // that can't be read, or is OK but has no data, counts as network trouble.
    if (envelope && !envelope->IsBizOk())
        return "验证码错误";
    return envelope && envelope->data ? "登录成功" : kNetworkTroubleNotice;
}

} // namespace

COMPONENT(LoginRequestSample);

void LoginRequestSample::OnCreated()
{
    const auto onReply = [this](const Response& response) { Toast::Show(object(), NoticeOfSampleReply(response)); };
    const auto onFailure = [this](int, const std::string&) { Toast::Show(object(), kNetworkTroubleNotice); };
    const BuildSettings& settings = GetBuildSettings();
    HttpClient(this).SendRequest(UserLoginRequest(settings.testPhone, settings.testCode), {this, onReply},
                                 {this, onFailure});
}

} // namespace Zelto
