#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/callback.h"
#include "engine/base/ref.h"
#include "engine/web/web.h"
#include "foundation/net/request.h"
#include "foundation/net/response.h"

namespace engine {
class Component;
}

namespace Zelto {

/// Calls the backend. The outcome comes once, in a later frame, and is then reported as an analytics event. A request
/// ends silently when its owner is hidden or destroyed; the client itself need not outlive the call. Until a parent has
/// agreed to the privacy policy, all requests but the version check wait.
///
///     HttpClient(this).SendRequest(BookListRequest(), {this, &Page::OnBooks}, {this, &Page::OnFailure});
class HttpClient
{
public:
    static constexpr int TIMEOUT = 45;
    static constexpr const char* DEFAULT_PHASE = "production";
    static constexpr const char* kJsonContentType = "application/json;charset=utf-8";

    static constexpr int ERROR_TYPE_NETWORK = 1;
    static constexpr int ERROR_TYPE_SERVER = 2; ///< A status of 400 or more.
    static constexpr int ERROR_TYPE_INVALID_PARAMETERS = 3;
    static constexpr int ERROR_TYPE_INTERNAL = 4;

    using OnSuccess = Callback<const Response&>;
    using OnFailure = Callback<int, const std::string&>; ///< The error type and a message.

    /// Without an owner, requests belong to the app object and outlive the scene.
    explicit HttpClient(Component* owner = nullptr);

    void SendRequest(const Request& request, OnSuccess onSuccess = {}, OnFailure onFailure = {}) const;
    /// Waits for all answers, for the moment before the app is paused. None after a failure, or before the consent.
    static std::vector<std::optional<Response>> Ask(const std::vector<Request>& requests, double timeLimit);
    /// A multipart POST.
    void SendRequest(const std::string& path, std::vector<FormPart> form, OnSuccess onSuccess = {},
                     OnFailure onFailure = {}) const;

private:
    Ref<Component> mBehaviour;
};

} // namespace Zelto
