#include "foundation/host/host.h"

#include <fmt/core.h>

namespace Varnoki {
namespace {

class AbsentHost : public Host
{
    void OnMessage(const std::string&) override {}
    void OnLog(char level, std::string_view, std::string_view text) override
    {
        if (level == 'w' || level == 'e')
            fmt::print(stderr, "{}\n", text);
    }
};

Host* sHost = nullptr;

} // namespace

void SetHost(Host* host)
{
    sHost = host;
}

Host& GetHost()
{
    // Never destroyed, so that a line written during exit still has somewhere to go.
    static Host& absent = *new AbsentHost;
    return sHost ? *sHost : absent;
}

} // namespace Varnoki
