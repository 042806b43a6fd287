/*
 * Passes texts and files to the engine's MD5 functions; a Failure over a file ends here as an
 * empty text, which equals no digest.
 */
#include "foundation/utils/md5.h"

#include "engine/base/failure.h"
#include "engine/codec/md5.h"
#include "foundation/log/log.h"

namespace Varnoki::Utils::Md5 {

std::string ComputeString(std::string_view text)
{
    return Md5Hex(text);
}

std::string ComputeFile(const std::string& path)
{
    try {
        return Md5HexOfFile(path);
    } catch (const Failure& failure) {
        Log::I("Failed to compute file md5: {}", failure.what());
        return {};
    }
}

} // namespace Varnoki::Utils::Md5
