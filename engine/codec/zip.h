#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct zip;

namespace engine {

/// A zip archive from outside. Opening it fails when it is damaged, when an entry is a link or has a name that leads
/// out of a folder, and when it would unpack to an absurd size. For one thread at a time.
class ZipArchive
{
public:
    struct Entry
    {
        std::string name; ///< A relative path; that of a folder ends in "/".
        std::uint64_t size = 0;
        std::uint64_t index = 0;

        bool IsFolder() const { return name.ends_with('/'); }
    };

    /// Lenient takes an archive whose two lists of entries disagree, or that holds a name twice.
    enum class Check
    {
        Strict,
        Lenient
    };

    static ZipArchive FromFile(const std::string& path, Check check = Check::Strict);
    static ZipArchive FromBytes(std::string bytes);

    const std::vector<Entry>& Entries() const { return mEntries; }

    // These fail on an entry that doesn't match its checksum or its stated size.
    std::string Read(const Entry& entry);
    void UnpackInto(const std::string& folder);

private:
    void ListEntries(std::uint64_t archiveBytes);
    void ReadInPieces(const Entry& entry, const std::function<void(std::string_view)>& take);

    std::unique_ptr<std::string> mBytes;
    std::shared_ptr<zip> mZip;
    std::vector<Entry> mEntries;
};

} // namespace engine
