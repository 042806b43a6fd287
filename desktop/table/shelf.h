#pragma once

#include <map>
#include <mutex>

#include "desktop/table/picture.h"

namespace desk {

/// The shape of every printed page. Places on a page run from 0 to 1 from its upper left corner.
constexpr Vec2 kPageSize{603, 783};

struct Page
{
    std::string bookId, pageId;
    std::vector<Polygon> drawingAreas; ///< Where the child is meant to draw.
    std::vector<Polygon> fields;       ///< What can be coloured in, or the dots to connect.
    std::string print;                 ///< The bytes of a picture file; empty for blank paper.

    /// The book lies shut. Covers have negative numbers.
    bool IsCover() const { return pageId.starts_with('-'); }
};
using PagePtr = std::shared_ptr<const Page>;

/// The printed books: one for each pack that the local backend serves. Safe on any thread.
class Shelf
{
public:
    explicit Shelf(std::filesystem::path packsFolder) : mFolder(std::move(packsFolder)) {}

    /// Empty while no packs have been made.
    std::vector<std::string> Books() const;
    /// In reading order. This and Find throw for what isn't there.
    std::vector<std::string> Pages(const std::string& bookId) const;
    PagePtr Find(const std::string& bookId, const std::string& pageId) const;

private:
    std::filesystem::path ZipOf(const std::string& bookId) const;

    const std::filesystem::path mFolder;
    mutable std::mutex mMutex;
    mutable std::map<std::pair<std::string, std::string>, PagePtr> mPages;
};

} // namespace desk
