#pragma once

#include <functional>
#include <source_location>
#include <string>
#include <vector>

namespace content {

/// What `make` returns, from the cache that all checkouts of this user share if it was ever made before.
/// `key` is any text that holds everything the result depends on, besides the code: the version of the caller's
/// file (see versions.h) is added to it.
std::string Cached(const std::string& key, const std::function<std::string()>& make,
                   std::source_location caller = std::source_location::current());

struct Piece
{
    std::string place; ///< "file:line", for the message if it fails.
    std::string key;
    std::function<std::string()> make;
};

/// Cached for each piece, in their order. Those not yet in the cache are made side by side, each in a fresh process.
std::vector<std::string> CachedApart(const std::vector<Piece>& pieces,
                                     std::source_location caller = std::source_location::current());

/// Drops what other versions of the makers left and nobody has added to for long.
void TidyCache();

} // namespace content
