/*
 * Packs what is made from a folder's sources into a zip, either as a bundle or as a whole book
 * with its cover and catalogue entry. Both makers get the files from the job and pass them to
 * ZipOf, which builds the archive in memory. CatalogueOf later joins the entries of finished books
 * into one JSON array.
 */
#include "tools/content/packing/packing.h"

#include <algorithm>
#include <memory>

#include <zip.h>

#include "tools/content/frame/disk.h"
#include "tools/content/frame/lines.h"
#include "tools/content/pictures/pictures.h"
#include "tools/content/pictures/svg.h"

namespace content {

namespace {

constexpr std::string_view kPackedAlready[] = {".png", ".jpg", ".ogg", ".webm", ".bundle"};
// A DOS date keeps the day in the lowest five bits, the month above it and the years since 1980
// above that, so 33 is month 1, day 1, year 0.
constexpr uint16_t kFirstOfJanuary1980 = 1 << 5 | 1;

std::string ZipOf(const Files& files)
{
    const std::unique_ptr<zip_source_t, decltype(&zip_source_free)> memory(
        zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
    zip_t* zip = zip_open_from_source(memory.get(), ZIP_TRUNCATE, nullptr);
    // The archive takes over the source and lets go of it in zip_close. This second reference
    // keeps the bytes readable afterwards, and the unique_ptr gives it back.
    zip_source_keep(memory.get());
    for (const auto& [name, bytes] : files) {
        // The buffer is not copied, and libzip reads it in zip_close, so the files must live until
        // then.
        const auto index =
            zip_file_add(zip, name.c_str(), zip_source_buffer(zip, bytes.data(), bytes.size(), 0), ZIP_FL_ENC_UTF_8);
        if (index < 0)
            throw std::runtime_error(zip_strerror(zip));
        // With a fixed date the time of the run stays out of the archive, and so out of the MD5
        // that MakePack writes.
        zip_file_set_dostime(zip, index, 0, kFirstOfJanuary1980, 0);
        if (std::ranges::any_of(kPackedAlready, [&](auto ending) { return name.ends_with(ending); }))
            zip_set_file_compression(zip, index, ZIP_CM_STORE, 0);
    }
    if (zip_close(zip) != 0)
        throw std::runtime_error(zip_strerror(zip));

    zip_stat_t status;
    zip_source_stat(memory.get(), &status);
    std::string bytes(status.size, '\0');
    zip_source_open(memory.get());
    zip_source_read(memory.get(), bytes.data(), bytes.size());
    zip_source_close(memory.get());
    return bytes;
}

} // namespace

void MakeBundle(Job& job)
{
    const Files files = job.MakeFolder(job.Source());
    if (files.empty())
        job.Fail(0, "the bundle is empty. Put a template into it, or remove the folder.");
    job.Write(job.Stem() + ".bundle", ZipOf(files));
}

void MakePack(Job& job)
{
    const fs::path folder = fs::path(job.Source()).parent_path();
    const std::string book = folder.filename();
    if (!std::ranges::all_of(book, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; }))
        job.Fail(0, "the folder's name is the book's id. Use only letters, digits, \"_\" and \"-\".");

    int series = 0;
    std::string cover;
    for (Line& line : ReadLines(job, job.Source())) {
        if (line.Take("series"))
            series = line.Value("the number of the series", 1, 999);
        else if (line.Take("cover"))
            cover = job.Resolve(job.Source(), line.Number(), line.Word("the cover's SVG"));
        line.ExpectEnd();
    }
    if (series == 0 || cover.empty())
        job.Fail(0, "write two lines such as \"series 7\" and \"cover _cover.svg\".");

    const Files files = job.MakeFolder(folder);
    // This also holds for a folder that gives no files at all.
    if (std::ranges::all_of(files, [](const auto& file) { return file.first.find('/') != std::string::npos; }))
        job.Fail(0, "a pack with no file at its top never counts as unpacked. Add its bookInfo.json.");
    // The checksum needs the finished bytes, so the entry is written before they are moved away.
    std::string zip = ZipOf(files);
    job.Write(book + ".json",
              fmt::format(
                  R"({{"book_name": "{0}", "series_id": {1}, "md5sum": "{2}", "zip": "{0}.zip", "cover": "{0}.png"}})",
                  book, series, Md5(zip)));
    job.Write(book + ".zip", std::move(zip));
    job.Write(book + ".png", PngOf(TextOf(ReadSvg(job, cover))));
}

std::string CatalogueOf(const std::vector<std::string>& books, const std::string& folder)
{
    std::string entries;
    for (const std::string& book : books)
        entries += (entries.empty() ? "\n  " : ",\n  ") + ReadFile(fs::path(folder) / (book + ".json")).value();
    return "[" + entries + "\n]\n";
}

} // namespace content
