#pragma once

#include <string>

namespace Varnoki {

/// The MD5 of a file, empty when it cannot be read. The sum is kept in the cache folder, and the file is read again
/// only when it has changed. For any thread.
std::string RememberedMd5(const std::string& path);

/// The same if it is kept already, else empty. Never reads the file, so the main thread can ask.
std::string KnownMd5(const std::string& path);

/// Moves a file within its disk, so that the new name needs no new sum.
void MoveWithSum(const std::string& from, const std::string& to);

} // namespace Varnoki
