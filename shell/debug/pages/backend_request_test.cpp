/*
 * The request goes out as soon as the component starts, and its answer comes back later to
 * OnReply, the one handler that is passed along.
 */
#include "engine/scene/component.h"
#include "foundation/log/log.h"
#include "foundation/net/http_client.h"
#include "foundation/net/requests.h"

namespace Zelto {

/// Sends one test request, and logs what the backend says.
class BackendRequestTest final : public Component
{
    static constexpr char kPhone[] = "11111111111";

    void OnStarted() override
    {
        HttpClient(this).SendRequest(TestRequest(kPhone), {this, &BackendRequestTest::OnReply});
    }

    void OnReply(const Response& response)
    {
        // Without an envelope nothing is logged.
        if (const auto envelope = response.GetBizBody())
            Log::I("message: {}", envelope->message);
    }
};

COMPONENT(BackendRequestTest);

} // namespace Zelto
