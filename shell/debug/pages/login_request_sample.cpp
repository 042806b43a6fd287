/*
 * Logs in once when the component is created, and turns whatever comes back into a single toast.
 * Replies go to OnReply, failures of the request to the lambda beside it.
 */
#include "engine/scene/component.h"
#include "foundation/net/http_client.h"
#include "foundation/net/replies.h"
#include "foundation/net/requests.h"
#include "foundation/settings.h"
#include "shell/kit/toast.h"

namespace Zelto {

/// Tries the test number and code of the build settings, and tells how it went. Keeps no account.
class LoginRequestSample final : public Component
{
    static constexpr char kNetworkTrouble[] = "网络异常";

    void OnCreated() override
    {
        const BuildSettings& settings = GetBuildSettings();
        HttpClient(this).SendRequest(
            UserLoginRequest(settings.testPhone, settings.testCode), {this, &LoginRequestSample::OnReply},
            {this, [this](int, const std::string&) { Toast::Show(object(), kNetworkTrouble); }});
    }

    void OnReply(const Response& response)
    {
        const auto envelope = response.GetBizBody<UserData>();
        // An envelope that is not OK means a wrong code. A missing envelope, or an OK one without
        // data, falls through to the network message.
        if (envelope && !envelope->IsBizOk())
            Toast::Show(object(), "验证码错误");
        else
            Toast::Show(object(), envelope && envelope->data ? "登录成功" : kNetworkTrouble);
    }
};

COMPONENT(LoginRequestSample);

} // namespace Zelto
