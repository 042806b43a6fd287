#pragma once

#include <cstddef>

namespace engine {

/// Has the processor begin to fetch memory that a loop will reach a few rounds later. Any address is harmless.
///
/// A walk over thousands of separately allocated things otherwise spends half its time waiting for each in turn,
/// since drawing has emptied the caches by the next frame.
template <std::size_t bytes = 1>
inline void Prefetch(const void* start)
{
    constexpr std::size_t kCacheLine = 64;
    const auto address = reinterpret_cast<std::size_t>(start);
#pragma GCC unroll 8
    for (std::size_t offset = 0; offset < bytes + kCacheLine - 1; offset += kCacheLine)
        __builtin_prefetch(reinterpret_cast<const void*>(address + (offset < bytes ? offset : bytes - 1)));
}

} // namespace engine
