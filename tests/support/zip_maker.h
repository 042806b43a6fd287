#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct ZipItem
{
    std::string name;
    std::string bytes;
    bool isLink = false;
    std::optional<std::uint32_t> statedSize; ///< A lie about the length of `bytes`.
};

/// The bytes of a zip archive, written by hand so that it can hold what no library would write.
std::string MakeZip(const std::vector<ZipItem>& items);
