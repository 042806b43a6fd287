/*
 * Reads books from the zip files in a folder, where the file's stem is the book's id. Find checks
 * a page against the list in the book's bookInfo.json, builds it from its label.json and print,
 * and keeps it as long as the shelf lives. An entry that can't be read counts as empty and broken
 * JSON as an object without keys, so a damaged book looks like one without pages.
 */
#include "desktop/table/shelf.h"

#include <algorithm>
#include <fstream>

#include <nlohmann/json.hpp>
#include <zip.h>

namespace desk {
namespace {

// 64 MiB, compared with the stated size before memory is set aside for the entry.
constexpr zip_uint64_t kLargestEntry = 64 << 20;

/// Empty if there is no such entry.
std::string ReadEntry(const std::filesystem::path& zipFile, const std::string& name)
{
    const std::unique_ptr<zip_t, void (*)(zip_t*)> zip(zip_open(zipFile.c_str(), ZIP_RDONLY, nullptr), zip_discard);
    zip_stat_t entry;
    if (!zip || zip_stat(zip.get(), name.c_str(), 0, &entry) != 0 || entry.size > kLargestEntry)
        return {};
    // Declared after the archive, so that it is closed before it.
    const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(zip.get(), entry.index, 0),
                                                                 zip_fclose);
    std::string bytes(entry.size, '\0');
    return file && zip_fread(file.get(), bytes.data(), bytes.size()) == std::ssize(bytes) ? bytes : std::string();
}

nlohmann::json ReadObject(const std::filesystem::path& zipFile, const std::string& name)
{
    // The last argument turns parse errors into a discarded value, which is no object, so nothing
    // is thrown here.
    const auto parsed = nlohmann::json::parse(ReadEntry(zipFile, name), nullptr, false);
    return parsed.is_object() ? parsed : nlohmann::json::object();
}

std::vector<Polygon> PolygonsOf(const nlohmann::json& areas)
{
    std::vector<Polygon> polygons;
    for (const auto& area : areas) {
        Polygon& polygon = polygons.emplace_back();
        // An area without geometry still leaves an empty polygon, so the polygons stay in step
        // with the areas.
        for (const auto& point : area.value("geometry", nlohmann::json()))
            polygon.push_back({point.value("x", 0.f), point.value("y", 0.f)});
    }
    return polygons;
}

} // namespace

std::vector<std::string> Shelf::Books() const
{
    std::vector<std::string> books;
    std::error_code noFolder;
    // With an error code, a folder that can't be opened gives an empty loop and no exception.
    for (const auto& file : std::filesystem::directory_iterator(mFolder, noFolder))
        if (file.path().extension() == ".zip")
            books.push_back(file.path().stem());
    // The order in which a folder lists its files is unspecified.
    std::ranges::sort(books);
    return books;
}

std::filesystem::path Shelf::ZipOf(const std::string& bookId) const
{
    // Only an id that is found in the folder is ever made into a path.
    if (std::ranges::count(Books(), bookId) == 0)
        throw std::runtime_error("There is no book \"" + bookId + "\" on the shelf");
    return mFolder / (bookId + ".zip");
}

std::vector<std::string> Shelf::Pages(const std::string& bookId) const
{
    return ReadObject(ZipOf(bookId), "bookInfo.json").value("pagesList", std::vector<std::string>());
}

PagePtr Shelf::Find(const std::string& bookId, const std::string& pageId) const
{
    // Held while reading too, so threads that want the same page load it once. Books, Pages and
    // ZipOf don't take the lock, which is why they can be called under it.
    const std::scoped_lock lock(mMutex);
    if (const auto known = mPages.find({bookId, pageId}); known != mPages.end())
        return known->second;
    if (std::ranges::count(Pages(bookId), pageId) == 0)
        throw std::runtime_error("The book \"" + bookId + "\" has no page \"" + pageId + "\"");

    const std::filesystem::path zip = ZipOf(bookId);
    // Not const, because [] adds a null for a missing key, which then counts as no areas and no
    // picture.
    nlohmann::json label = ReadObject(zip, pageId + "/label.json");
    Page page{bookId, pageId, PolygonsOf(label["realArea"]), PolygonsOf(label["validArea"])};
    // The second picture is read only if the first is not named or yields no bytes.
    for (const char* key : {"supportImage", "pageImage"})
        if (page.print.empty() && label[key].is_string())
            page.print = ReadEntry(zip, pageId + "/" + label[key].get<std::string>());
    return mPages[{bookId, pageId}] = std::make_shared<const Page>(std::move(page));
}

} // namespace desk
