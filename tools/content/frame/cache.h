#pragma once

#include <functional>
#include <string>

/// Changes with the text of the makers; written by the build.
extern const char* const kMakersVersion;

namespace content {

/// What `make` returns, from the cache that all checkouts of this user share if it was ever made before.
/// `key` is any text that holds everything the result depends on.
std::string Cached(const std::string& key, const std::function<std::string()>& make);
bool IsCached(const std::string& key);

/// Drops what other versions of the makers left and nobody has added to for long.
void TidyCache();

} // namespace content
