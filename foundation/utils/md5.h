#pragma once

#include <string>
#include <string_view>

/// Digests as 32 lower-case hexadecimal digits.
namespace Varnoki::Utils::Md5 {

std::string ComputeString(std::string_view text);
/// Empty, with a log line, when the file cannot be read: to the caller that is a mismatch like any other.
std::string ComputeFile(const std::string& path);

} // namespace Varnoki::Utils::Md5

namespace Zelto {
namespace Md5 = Varnoki::Utils::Md5;
}
