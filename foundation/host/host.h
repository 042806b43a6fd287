#pragma once

#include <string>
#include <string_view>

namespace Varnoki {

/// The far side of the host door: the Android layer on a tablet, desktop/host at a desk.
/// It is called on the main thread, and answers through MessageManager::OnMessage, never from inside these calls.
class Host
{
public:
    virtual ~Host() = default;

    /// Takes the JSON of one envelope.
    virtual void OnMessage(const std::string& json) = 0;
    /// The level is one of the letters v, d, i, w and e.
    virtual void OnLog(char level, std::string_view tag, std::string_view text) = 0;
};

/// Chosen once at start-up. Without a host, envelopes go nowhere and warnings and errors go to standard error.
void SetHost(Host* host);
Host& GetHost();

} // namespace Varnoki
