#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The same bytes always give the same result.
std::string Gzip(std::string_view bytes);

/// Fails when the data is damaged, cut off, or would grow beyond the limit.
std::string Gunzip(std::string_view packed, size_t maxBytes = 64 << 20);

} // namespace engine
