/*
 * Finds the files of a series' books on disk and keeps the current book and page. A book id leads
 * to its catalogue entry, that to the sum of the edition being played, and the sum names both the
 * zip in the cache folder and the unpacked folder under "data". Page files are reached through
 * PageFolder and GetResource, which check the names before building a path. SetGameBook has to
 * succeed before SetGamePage, which refuses a page while there is no book info.
 */
#include "games/frame/packs/book_data_manager.h"

#include <algorithm>
#include <cctype>

#include "engine/codec/zip.h"
#include "engine/storage/folders.h"
#include "engine/storage/inside_folder.h"
#include "engine/storage/preferences.h"
#include "foundation/download/file_sums.h"
#include "games/frame/packs/pack_picture.h"
#include "games/frame/packs/page_square.h"
#include "recognition/native/zelto_lib_bridge.h"
#include "recognition/services/book_service.h"

namespace Zelto {
namespace {

constexpr char kBookInfoFile[] = "bookInfo.json";
constexpr char kEditionKey[] = "-md5"; // Follows the book's id.
constexpr size_t kFewestPages = 2;
constexpr int kPageWidth = 603, kPageHeight = 783;

// Gives null when the square comes out with no width, so the caller's callback must expect that.
TexturePtr CopyAround(const Rect2f& rect, Texture& page)
{
    const PixelRect square = SquareAround(rect, page);
    return square.width > 0 ? page.Copy(square) : nullptr;
}

} // namespace

std::optional<BookPayload> BookDataManager::GetBookPayload(const std::string& bookId) const
{
    // Returns a copy, so the caller's entry stays valid when SetGamePayload replaces the list.
    const auto book = std::ranges::find(mBookPayloads, bookId, &BookPayload::book_name);
    return book == mBookPayloads.end() ? std::nullopt : std::optional(*book);
}

std::optional<BookDataManager::BookInfo> BookDataManager::GetBookInfo(const std::string& bookId) const
{
    const std::optional<BookPayload> book = GetBookPayload(bookId);
    if (!book) {
        Log::E("Invalid book id: {}", bookId);
        return std::nullopt;
    }
    const std::optional<BookInfo> info = ReadRecord<BookInfo>(PackFolder(*book) + "/" + kBookInfoFile);
    // A list of 0 or 1 pages is logged as "invalid" and a record that could not be read as "no";
    // the caller gets none for both.
    if (info && info->pagesList.size() >= kFewestPages)
        return info;
    Log::E("Game book {} is invalid: {} book info!", bookId, info ? "invalid" : "no");
    return std::nullopt;
}

bool BookDataManager::IsBookResourceDownloaded(const std::string& bookId) const
{
    const std::optional<BookPayload> book = GetBookPayload(bookId);
    // Equal sums alone prove nothing, since EditionOf falls back to the catalogue's sum when no
    // folder is found. Hence the book list and the zip are looked for too.
    return book && EditionOf(*book) == book->md5sum && FileExists(PackFolder(*book) + "/" + kBookInfoFile) &&
           HasZipOf(*book);
}

bool BookDataManager::HasOldEdition(const std::string& bookId) const
{
    const std::optional<BookPayload> book = GetBookPayload(bookId);
    // If "a1" is remembered and still unpacked while the catalogue says "b2", EditionOf gives
    // "a1", and the book counts as old if its files are intact.
    return book && EditionOf(*book) != book->md5sum && IsBookIntact(bookId);
}

bool BookDataManager::IsBookIntact(const std::string& bookId) const
{
    const std::optional<BookPayload> book = GetBookPayload(bookId);
    if (!book)
        return false;
    // The comparison is with the zip of the edition being played, which need not be the
    // catalogue's.
    const std::string folder = PackFolder(*book) + "/", zip = GetBookCacheDir() + "/" + EditionOf(*book);
    try {
        ZipArchive pack = ZipArchive::FromFile(zip, ZipArchive::Check::Lenient);
        // The loop runs over the zip's entries, so a file that is missing on disk is noticed, but
        // an extra one is not.
        return std::ranges::all_of(pack.Entries(), [&](const ZipArchive::Entry& entry) {
            const std::string name = FileNameOf(entry.name), file = folder + entry.name;
            if (name == kBookInfoFile || name == kPageFile)
                return TryReadFile(file) == pack.Read(entry);
            const std::optional<FileInfo> info = InfoOfFile(file);
            // A folder entry passes without a look at the disk; a file has to exist with its
            // unpacked size.
            return entry.IsFolder() || (info && std::uint64_t(info->size) == entry.size);
        });
    } catch (const Failure&) {
        return true; // Without its zip there is nothing to mend it from.
    }
}

/// A zip whose sum was forgotten goes to the download, which sums it on a worker and then needs no transfer.
bool BookDataManager::HasZipOf(const BookPayload& book) const
{
    const std::string zip = GetBookCacheDir() + "/" + book.md5sum;
    // The file's name is not enough: the sum known for it has to agree as well.
    return FileExists(zip) && Varnoki::KnownMd5(zip) == book.md5sum;
}

std::string BookDataManager::GetBookCacheDir() const
{
    return DataFolder() + "/" + mFolderName;
}

std::string BookDataManager::GetResourceCacheDir() const
{
    return GetBookCacheDir() + "/data";
}

std::string BookDataManager::EditionOf(const BookPayload& book) const
{
    const std::string sum = Preferences::GetString(book.book_name + kEditionKey);
    // The remembered sum becomes part of a path, so it must be a plain file name, and its folder
    // must still exist. Otherwise the catalogue's edition is meant.
    return IsPlainFileName(sum) && FolderExists(GetResourceCacheDir() + "/" + sum) ? sum : book.md5sum;
}

void BookDataManager::SetEdition(const BookPayload& book)
{
    // Preferences are written and saved only when the sum has changed.
    if (const std::string key = book.book_name + kEditionKey; Preferences::GetString(key) != book.md5sum) {
        Preferences::SetString(key, book.md5sum);
        Preferences::Save();
    }
}

void BookDataManager::SetGameBook(const std::string& bookId)
{
    const std::string id = bookId; // It may be the current one, which Reset clears.
    // Clearing first means that a book that cannot be opened leaves none current, rather than the
    // previous one.
    Reset();
    mCurrentGameBookInfo = GetBookInfo(id);
    if (!mCurrentGameBookInfo)
        return;
    mCurrentGameBookId = id;
    BookService::SetBookInfo(id, "");
}

void BookDataManager::SetGamePage(const std::optional<std::string>& pageId)
{
    if (!mCurrentGameBookInfo)
        return Log::E("Game page {} is invalid: no book info!", pageId.value_or(""));
    if (pageId && std::ranges::count(mCurrentGameBookInfo->pagesList, *pageId) == 0)
        return Log::E("Game page {} is invalid: invalid page id!", *pageId);

    // The default page is not checked against the book's list. It is set before OnGamePageSet, so
    // an override can already read the new page.
    mCurrentGamePageId = pageId.value_or(DefaultPage());
    OnGamePageSet();
    // The service gets the page as it was asked for: none stays none here, even though the default
    // page is now current.
    BookService::SetBookInfo(mCurrentGameBookId, pageId);
}

void BookDataManager::SetGamePage(const std::string& bookId, const std::optional<std::string>& pageId)
{
    // If the book cannot be opened, the next call only logs, and the page stays empty after the
    // Reset.
    SetGameBook(bookId);
    SetGamePage(pageId);
}

void BookDataManager::Reset()
{
    mCurrentGameBookInfo.reset();
    mCurrentGameBookId.clear();
    mCurrentGamePageId.clear();
}

std::optional<std::vector<std::string>> BookDataManager::GetPageIds(const std::string& bookId) const
{
    // The current book answers from memory; any other has its list read from disk at each call.
    const std::optional<BookInfo> info = bookId == mCurrentGameBookId ? mCurrentGameBookInfo : GetBookInfo(bookId);
    return info ? std::optional(info->pagesList) : std::nullopt;
}

std::optional<std::string> BookDataManager::GetNextPageId() const
{
    if (!mCurrentGameBookInfo)
        return std::nullopt;
    const std::vector<std::string>& pages = mCurrentGameBookInfo->pagesList;
    const auto current = std::ranges::find(pages, mCurrentGamePageId);
    // With pages 1, 2 and 3, page 2 gives 3 and page 3 gives none. Right after SetGameBook the
    // page is empty, is not found, and so gives 1.
    const auto next = current == pages.end() ? pages.begin() : current + 1;
    return next == pages.end() ? std::nullopt : std::optional(*next);
}

int BookDataManager::GetBookIndex(const std::string& bookId)
{
    // Only the last character counts: "book12" gives 2 and "common" gives 0. The cast is needed
    // because isdigit is undefined for negative char values.
    return !bookId.empty() && std::isdigit(static_cast<unsigned char>(bookId.back())) ? bookId.back() - '0' : 0;
}

BookDataManager::Path BookDataManager::PageFolder(const std::string& pageId) const
{
    const std::optional<BookPayload> book = GetBookPayload();
    if (pageId.empty()) {
        Log::E("Resource page id is null!");
    } else if (!IsPlainFileName(pageId)) {
        Log::E("Resource page id is invalid: {}", pageId);
    } else if (!book) {
        Log::E("Current game book payload is null!");
    } else {
        const std::string packFolder = PackFolder(*book);
        Log::I(packFolder);
        return packFolder + "/" + pageId;
    }
    return std::nullopt;
}

BookDataManager::Path BookDataManager::GetResource(const std::string& pageId, const std::string& name) const
{
    if (!pageId.empty() && name.empty()) {
        Log::E("Resource name is null!");
    } else if (!StaysInsideFolder(name)) {
        Log::E("Resource name is invalid: {}", name);
    } else if (const Path folder = PageFolder(pageId)) {
        return *folder + "/" + name;
    }
    return std::nullopt;
}

std::string BookDataManager::GetGameType(const std::string& pageId)
{
    const std::shared_ptr<BookPage> page = GetPage(pageId);
    return page ? page->pageType : "";
}

std::string BookDataManager::GetNextPageGameType()
{
    // Reads the next page's record without making that page current; after the last page the type
    // is empty.
    const std::optional<std::string> next = GetNextPageId();
    return next ? GetGameType(*next) : "";
}

BookDataManager::Path BookDataManager::GetSupportImagePath(const std::string& pageId)
{
    const std::shared_ptr<BookPage> page = GetPage(pageId);
    return page ? GetResource(pageId, page->supportImage) : std::nullopt;
}

void BookDataManager::GetSupportImage(const std::string& pageId, Callback<SpritePtr> callback)
{
    // A missing path is passed on rather than returned early, so that the callback still runs.
    LoadPackPicture(GetSupportImagePath(pageId), callback);
}

void BookDataManager::GetSupportImage(const std::string& pageId, Callback<TexturePtr> callback)
{
    LoadPackPicture(GetSupportImagePath(pageId), callback);
}

void BookDataManager::GetPageImage(Rect2f rect, Callback<TexturePtr> callback)
{
    const std::shared_ptr<BookPage> page = GetPage(mCurrentGamePageId);
    // The rectangle and the callback are captured by value, because the picture may arrive after
    // this method has returned. A null picture is passed on as it is.
    const auto cut = [rect, callback](TexturePtr picture) {
        const bool isWholePage = rect.Width() == 1 && rect.Height() == 1;
        callback(picture && !isWholePage ? CopyAround(rect, *picture) : picture);
    };
    LoadPackPicture<TexturePtr>(page ? GetResource(page->pageImage) : std::nullopt, Unowned(cut));
}

Point2f BookDataManager::CovertCoordinates(const BookPage& page, float x, float y, bool clamp)
{
    // The start values are the result for a page without a background area: the point stays as it
    // is, apart from the clamping.
    double inAreaX = x, inAreaY = y;
    if (const std::vector<double> area = page.FlatBackgroundArea(); !area.empty())
        ZeltoLibBridge::zeltofun_utils_point_turn_positive(&inAreaX, &inAreaY, x, y, area.data(), kPageWidth,
                                                           kPageHeight);
    // With clamping, 1.2 becomes 1 and -0.1 becomes 0; without it a point outside the area keeps
    // its value, so the caller can tell that it missed.
    const auto limited = [clamp](double value) { return float(clamp ? std::clamp(value, 0., 1.) : value); };
    return {limited(inAreaX), limited(inAreaY)};
}

Geometry BookDataManager::CovertCoordinates(const BookPage& page, const Geometry& points)
{
    Geometry converted;
    // Gives one point for each point, in the same order, so indexes into the two lists agree.
    for (const Point2f& point : points)
        converted.push_back(CovertCoordinates(page, point.x, point.y, true));
    return converted;
}

} // namespace Zelto
