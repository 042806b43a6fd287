/*
 * Opens a zip archive from a file or from memory, checks its listing and unpacks it in pieces.
 * Both factories end in ListEntries, which fails at the first entry that breaks a rule, so an
 * archive is handed out only with its full list accepted. Read and UnpackInto both go through
 * ReadInPieces, which holds the data to the size stated in that list, and differ in where the
 * pieces go.
 */
#include "engine/codec/zip.h"

#include <algorithm>

#include <sys/stat.h>
#include <zip.h>

#include "engine/base/failure.h"
#include "engine/storage/files.h"
#include "engine/storage/inside_folder.h"
#include "engine/storage/output_file.h"

namespace engine {
namespace {

constexpr zip_int64_t kMaxZipEntries = 50'000;
constexpr size_t kMaxZipNameBytes = 1024;
constexpr std::uint64_t kMaxUnpackedBytes = 256 << 20; // The largest pack has 18 MB, packed or not.
constexpr size_t kZipPieceBytes = 128 << 10;

/// Takes the source over.
std::shared_ptr<zip> OpenZip(zip_source_t* source, int flags)
{
    if (!source)
        Fail("The archive cannot be opened");
    zip_error_t error;
    zip_error_init(&error);
    // On success the archive owns the source, and zip_discard later closes it without writing
    // anything back. On failure the source is still ours to free.
    if (zip* archive = zip_open_from_source(source, ZIP_RDONLY | flags, &error))
        return {archive, zip_discard};
    zip_source_free(source);
    // Copied before zip_error_fini, which frees the text that the library returned.
    const std::string reason = zip_error_strerror(&error);
    zip_error_fini(&error);
    Fail("The archive cannot be opened: {}", reason);
}

bool IsLinkEntry(zip* archive, zip_uint64_t index)
{
    zip_uint32_t attributes = 0;
    zip_file_get_external_attributes(archive, index, 0, nullptr, &attributes);
    // The upper 16 bits hold the Unix file mode where the packing program stored one.
    return S_ISLNK(attributes >> 16);
}

} // namespace

ZipArchive ZipArchive::FromFile(const std::string& path, Check check)
{
    ZipArchive archive;
    archive.mZip =
        OpenZip(zip_source_file_create(path.c_str(), 0, -1, nullptr), check == Check::Strict ? ZIP_CHECKCONS : 0);
    // A file whose size cannot be learnt counts as 0 bytes, which ListEntries refuses.
    archive.ListEntries(InfoOfFile(path).value_or(FileInfo()).size);
    return archive;
}

ZipArchive ZipArchive::FromBytes(std::string bytes)
{
    ZipArchive archive;
    // The library reads from this buffer without copying it. On the heap its address stays the
    // same when the archive is moved, and it has to outlive mZip.
    const std::string& held = *(archive.mBytes = std::make_unique<std::string>(std::move(bytes)));
    archive.mZip = OpenZip(zip_source_buffer_create(held.data(), held.size(), 0, nullptr), ZIP_CHECKCONS);
    archive.ListEntries(held.size());
    return archive;
}

void ZipArchive::ListEntries(std::uint64_t archiveBytes)
{
    if (archiveBytes == 0) // which the library takes for an archive without entries
        Fail("The archive cannot be opened: it is empty");
    const zip_int64_t count = zip_get_num_entries(mZip.get(), 0);
    if (count > kMaxZipEntries)
        Fail("The archive holds {} entries, more than {}", count, kMaxZipEntries);

    std::uint64_t total = 0;
    for (zip_uint64_t index = 0; index < zip_uint64_t(count); ++index) {
        zip_stat_t status;
        if (zip_stat_index(mZip.get(), index, 0, &status) != 0)
            Fail("The archive is damaged: {}", zip_strerror(mZip.get()));
        const Entry& entry = mEntries.emplace_back(Entry{status.name, status.size, index});
        if (entry.name.size() > kMaxZipNameBytes)
            Fail("The archive holds a name of {} bytes", entry.name.size());
        if (entry.name.empty() || !StaysInsideFolder(entry.name))
            Fail("The archive's entry \"{}\" leads out of its folder", entry.name);
        // Unpacking writes by path, and a path through a link could end outside the folder
        // although its name passed the check above.
        if (IsLinkEntry(mZip.get(), index))
            Fail("The archive's entry \"{}\" is a link", entry.name);
        // Subtracting avoids the overflow that total + entry.size could have. total never exceeds
        // the limit, so the difference cannot wrap: after 200 MB, an entry of 60 MB fails against
        // the 56 MB left.
        if (entry.size > kMaxUnpackedBytes - total)
            Fail("The archive would unpack to more than {} MB", kMaxUnpackedBytes >> 20);
        total += entry.size;
    }
}

void ZipArchive::ReadInPieces(const Entry& entry, const std::function<void(std::string_view)>& take)
{
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(mZip.get(), entry.index, 0),
                                                                  zip_fclose);
    if (!file)
        Fail("Failed to unzip file! \"{}\": {}", entry.name, zip_strerror(mZip.get()));

    const auto piece = std::make_unique_for_overwrite<char[]>(kZipPieceBytes);
    std::uint64_t total = 0;
    // 0 ends the data; a negative count is an error, and counts as true, so it reaches the test
    // inside.
    while (const zip_int64_t count = zip_fread(file.get(), piece.get(), kZipPieceBytes)) {
        if (count < 0)
            Fail("Failed to unzip file! \"{}\": {}", entry.name, zip_file_strerror(file.get()));
        // A piece that runs past the stated size is not handed on. Leaving here keeps total above
        // entry.size, so the check after the loop fails for too much data as for too little.
        // Pieces before it have been taken by then.
        if ((total += count) > entry.size)
            break;
        take({piece.get(), size_t(count)});
    }
    if (total != entry.size)
        Fail("Failed to unzip file! \"{}\" is not of its stated size", entry.name);
}

std::string ZipArchive::Read(const Entry& entry)
{
    std::string bytes;
    ReadInPieces(entry, [&](std::string_view piece) { bytes += piece; });
    return bytes;
}

void ZipArchive::UnpackInto(const std::string& folder)
{
    MakeFolder(folder);
    std::uint64_t total = 0;
    for (const Entry& entry : mEntries)
        total += entry.size;
    // Asked for the sum of all entries before the first is written, so that a lack of room shows
    // up at the start. ListEntries has bounded the sum, so it cannot overflow.
    RequireRoom(folder, total);
    for (const Entry& entry : mEntries) {
        // Joined without another check; ListEntries has already refused names that leave the
        // folder.
        const std::string path = folder + "/" + entry.name;
        if (entry.IsFolder()) {
            MakeFolder(path);
        } else {
            OutputFile file(path);
            // Written as it is unpacked, so a large entry is never held in memory whole, unlike
            // with Read.
            ReadInPieces(entry, [&](std::string_view piece) { file.Write(piece); });
        }
    }
}

} // namespace engine
