/*
 * Puts a zip archive together byte by byte. Each item adds a local entry to one string and a
 * record to the directory in another, and an end record closes them.
 */
#include "tests/support/zip_maker.h"

#include <sys/stat.h>

#include "engine/codec/gzip.h"

namespace {

template <size_t length>
std::string LittleEndian(std::uint64_t number)
{
    // The lowest byte goes first: 0x314 in two bytes becomes 0x14, 0x03.
    std::string bytes;
    for (size_t i = 0; i < length; ++i)
        bytes += char(number >> 8 * i);
    return bytes;
}

} // namespace

std::string MakeZip(const std::vector<ZipItem>& items)
{
    constexpr auto two = LittleEndian<2>, four = LittleEndian<4>;
    std::string entries, directory;
    for (const ZipItem& item : items) {
        // A gzip file is a head of ten bytes, the deflated data, its checksum and its size.
        const std::string gzip = engine::Gzip(item.bytes);
        const std::string deflated = gzip.substr(10, gzip.size() - 18), checksum = gzip.substr(gzip.size() - 8, 4);
        // Both headers share these facts, so a false stated size appears in both.
        const std::string facts = two(20) + two(1 << 11) + two(8) + two(0) + two(0x21) + checksum +
                                  four(deflated.size()) + four(item.statedSize.value_or(item.bytes.size())) +
                                  two(item.name.size()) + two(0);
        const unsigned mode = item.isLink ? S_IFLNK : item.name.ends_with('/') ? S_IFDIR : S_IFREG;
        // entries.size() is this item's offset, so the record must be written before the entry is
        // appended.
        directory += "PK\1\2" + two(0x314) + facts + two(0) + two(0) + two(0) + four((mode | 0755) << 16) +
                     four(entries.size()) + item.name;
        entries += "PK\3\4" + facts + item.name + deflated;
    }
    const std::string end = "PK\5\6" + four(0) + two(items.size()) + two(items.size()) + four(directory.size()) +
                            four(entries.size()) + two(0);
    return std::move(entries) + directory + end;
}
