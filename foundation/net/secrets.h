#pragma once

#include <string>
#include <string_view>

namespace Zelto {

/// The text of a request or reply as the log may show it: "***" for every session and verification code, 138****0000
/// for what stands as a phone number. It goes by the text alone, so that a reply which is cut off or otherwise not JSON
/// gives nothing away either.
std::string MaskSecrets(std::string_view json);

} // namespace Zelto
