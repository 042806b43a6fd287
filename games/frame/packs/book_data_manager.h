#pragma once

#include <map>
#include <memory>
#include <optional>

#include "engine/base/callback.h"
#include "engine/gfx/sprite.h"
#include "foundation/catalogue/book_payload.h"
#include "foundation/log/log.h"
#include "foundation/utils/json_utils.h"
#include "games/frame/packs/book_page.h"

namespace Zelto {

/// The books of one series: where their packs lie, what their pages say, and which book and page are being played.
/// A series derives its data manager from it. What is missing or broken is logged and gives none; an id is empty while
/// there is none. Where no book or page is passed, the current one is meant.
class BookDataManager : public GamePayloadHandler
{
public:
    using Path = std::optional<std::string>;
    static constexpr char BOOK_COVER_PAGE_ID[] = "-1000";
    static constexpr char kPageFile[] = "label.json"; ///< In each page's folder.

    /// The file "bookInfo.json".
    struct BookInfo
    {
        std::vector<std::string> pagesList;
        FIELDS(pagesList)
    };

    // The catalogue, and the packs on disk.

    void SetGamePayload(const std::vector<BookPayload>& books) override { mBookPayloads = books; }
    std::vector<BookPayload> GetBookPayloads() const { return mBookPayloads; }
    virtual std::optional<BookPayload> GetBookPayload(const std::string& bookId) const;
    std::optional<BookPayload> GetBookPayload() const { return GetBookPayload(mCurrentGameBookId); }
    std::optional<BookInfo> GetBookInfo(const std::string& bookId) const;
    /// Whether the book is played from the catalogue's edition.
    bool IsBookResourceDownloaded(const std::string& bookId) const;
    /// Whether there is an older edition to play meanwhile.
    bool HasOldEdition(const std::string& bookId) const;
    /// Whether the unpacked files are still as the pack has them. Only the book list and the pages are read for it; of
    /// the rest, such as pictures, the size has to do.
    bool IsBookIntact(const std::string& bookId) const;

    /// Whether a game may be reading from it, unless the child is at home.
    virtual bool IsOpen(const std::string& bookId) const { return bookId == mCurrentGameBookId; }

    /// The book without levels, which is needed beside every other; empty in a series that has none.
    virtual std::string CommonBook() const { return {}; }

    /// The sum of the edition from which the book is played. It changes only between games, so that all that a game
    /// reads comes from one.
    std::string EditionOf(const BookPayload& book) const;
    static void SetEdition(const BookPayload& book);
    std::string PackFolder(const BookPayload& book) const { return GetResourceCacheDir() + "/" + EditionOf(book); }

    const std::string& FolderName() const { return mFolderName; }
    std::string GetBookCacheDir() const;     ///< Holds the zips.
    std::string GetResourceCacheDir() const; ///< Holds what was unpacked.

    // The current book and page. The book service is told of every change.

    /// A book that is not installed, or has fewer than two pages, leaves none current.
    void SetGameBook(const std::string& bookId);
    /// None means the series' DefaultPage. A page that the book lacks changes nothing.
    void SetGamePage(const std::optional<std::string>& pageId);
    void SetGamePage(const std::string& bookId, const std::optional<std::string>& pageId);
    virtual void Reset();

    const std::string& GetGameBookId() const { return mCurrentGameBookId; }
    const std::string& GetGamePageId() const { return mCurrentGamePageId; }
    int GetGameBookIndex() const { return GetBookIndex(mCurrentGameBookId); }
    std::optional<std::vector<std::string>> GetPageIds(const std::string& bookId) const;
    std::optional<std::vector<std::string>> GetPageIds() const { return GetPageIds(mCurrentGameBookId); }
    /// None after the last page; the first after one that the book lacks.
    std::optional<std::string> GetNextPageId() const;

    /// The id's last digit, else 0.
    static int GetBookIndex(const std::string& bookId);
    static bool IsBookCover(const std::string& pageId) { return pageId == BOOK_COVER_PAGE_ID; }

    // The pages of the current book. Pictures are read afresh, and their callback always runs.

    /// What all series' pages have in common; the series' own record is its GetPagePayload.
    virtual std::shared_ptr<BookPage> GetPage(const std::string& pageId) = 0;
    /// Forgets the pages read from that book, or with none from all.
    virtual void CleanPayloadCache(const std::optional<std::string>& bookId) = 0;

    /// The file need not exist. A name that leads out of the page's folder gives none.
    Path GetResource(const std::string& pageId, const std::string& name) const;
    Path GetResource(const std::string& name) const { return GetResource(mCurrentGamePageId, name); }
    Path GetResourceBasePath() const { return PageFolder(mCurrentGamePageId); }

    std::string GetGameType(const std::string& pageId);
    std::string GetNextPageGameType();

    Path GetSupportImagePath(const std::string& pageId);
    Path GetSupportImagePath() { return GetSupportImagePath(mCurrentGamePageId); }
    void GetSupportImage(const std::string& pageId, Callback<SpritePtr> callback);
    void GetSupportImage(const std::string& pageId, Callback<TexturePtr> callback);
    void GetSupportImage(Callback<SpritePtr> callback) { GetSupportImage(mCurrentGamePageId, callback); }
    void GetSupportImage(Callback<TexturePtr> callback) { GetSupportImage(mCurrentGamePageId, callback); }
    /// The square around `rect`, which is in fractions of the page, pushed inside the picture; for 1 × 1 all of it.
    void GetPageImage(Rect2f rect, Callback<TexturePtr> callback);

    /// From the camera's page into the page's background area. Lists are clamped to 0 … 1.
    static Point2f CovertCoordinates(const BookPage& page, float x, float y, bool clamp);
    static Geometry CovertCoordinates(const BookPage& page, const Geometry& points);

protected:
    /// The pages that were read as a Page, by book id + "-" + page id.
    template <class Page>
    using PageCache = std::map<std::string, std::shared_ptr<Page>>;

    /// The series' folder in the data folder.
    explicit BookDataManager(std::string folderName) : mFolderName(std::move(folderName)) {}
    virtual ~BookDataManager() = default;

    /// None, with a log line, for a file that is missing or cannot be read.
    template <class Record>
    static std::optional<Record> ReadRecord(const Path& file);
    bool HasZipOf(const BookPayload& book) const;

    virtual std::string DefaultPage() const { return {}; }
    virtual void OnGamePageSet() {}

    template <class Page>
    std::shared_ptr<Page> ReadPage(PageCache<Page>& cache, const std::string& pageId) const;
    template <class Page>
    static void ForgetPages(PageCache<Page>& cache, const std::optional<std::string>& bookId);

private:
    Path PageFolder(const std::string& pageId) const;

    std::string mFolderName;
    std::vector<BookPayload> mBookPayloads;
    std::string mCurrentGameBookId, mCurrentGamePageId;
    std::optional<BookInfo> mCurrentGameBookInfo;
};

template <class Record>
std::optional<Record> BookDataManager::ReadRecord(const Path& file)
{
    try {
        return file ? ParseFromFile<Record>(*file) : std::nullopt;
    } catch (const Failure& failure) {
        Log::E("File content is invalid: {}: {}", *file, failure.what());
        return std::nullopt;
    }
}

template <class Page>
std::shared_ptr<Page> BookDataManager::ReadPage(PageCache<Page>& cache, const std::string& pageId) const
{
    if (!GetBookPayload()) {
        Log::E("Game book state is invalid!");
        return nullptr;
    }
    const std::string key = mCurrentGameBookId + "-" + pageId;
    if (cache.contains(key))
        return cache.at(key);

    Log::I("pageId--:{}", pageId);
    std::optional<Page> page = ReadRecord<Page>(GetResource(pageId, kPageFile));
    return page ? cache[key] = std::make_shared<Page>(std::move(*page)) : nullptr;
}

template <class Page>
void BookDataManager::ForgetPages(PageCache<Page>& cache, const std::optional<std::string>& bookId)
{
    std::erase_if(cache, [&](const auto& entry) { return !bookId || entry.first.starts_with(*bookId + "-"); });
}

} // namespace Zelto
