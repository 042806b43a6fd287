#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/routine.h"
#include "foundation/prelude.h"

// URLs are cut as text and never decoded: names hold "#", "%" and blanks.

namespace Varnoki::Utils {

constexpr std::string_view kResourceScheme = "resource:///";
constexpr std::string_view kFileScheme = "file://";

inline bool IsWebUrl(std::string_view url)
{
    return url.starts_with("http");
}

/// The URL without any "resource:///".
std::string AssetPathOf(std::string url);

/// Reads a file or web URL without blocking; ends in a later frame. `bytes` stays none when that fails.
Routine FetchUrl(std::string url, std::optional<std::string>& bytes);

} // namespace Varnoki::Utils
