#pragma once

#include "engine/scene/object.h"
#include "games/books/frame/data/page_payload.h"
#include "games/books/frame/data/progress.h"
#include "games/frame/packs/book_data_manager.h"

namespace Zelto::PictureBook {

/// The data manager of the detective books or of the nature book. What both series share knows a series only as this.
class Series : public BookDataManager
{
public:
    struct Facts
    {
        std::string_view folder;
        std::string_view levelScene;     ///< The level select, to which every game leads back.
        std::string_view eventWord;      ///< With which its analytics events begin.
        bool pageCheckGoesFirst = false; ///< Its open-book dialog hides before it runs the done callback.
    };

    const Facts& About() const { return mFacts; }

    /// Always the same object for a page. A page on which its game could not begin counts as missing.
    std::shared_ptr<PagePayload> GetPagePayload(const std::string& pageId);
    std::shared_ptr<PagePayload> GetPagePayload() { return GetPagePayload(GetGamePageId()); }
    std::shared_ptr<BookPage> GetPage(const std::string& pageId) override { return GetPagePayload(pageId); }
    void CleanPayloadCache(const std::optional<std::string>& bookId) override;

    /// The level of the last level page that was made current, counted from 0; empty before.
    std::string GetCurrentGameLevelID() const { return mCurrentLevelId ? std::to_string(*mCurrentLevelId) : ""; }
    /// The same as a number. Fails while there is none.
    int GetLevelIndex() const;
    void Reset() override;

    /// The scene that plays a page of the current book, as GameSceneManager knows it. Where the page cannot be read or
    /// its type has no game, that is logged and there is none.
    std::optional<std::string> SceneKeyOf(const std::string& pageId);
    void LoadLevelScene() const;
    /// After a level's find game, whose scene that is: the levels come back, unless the series has a second game there.
    virtual void PlayNextPage(Object& /*scene*/) { LoadLevelScene(); }

    // At a level's end.

    /// The game is won, and the save has its stars.
    virtual void NoteWin() const {}
    /// Tells the map, and has a finished book tell its end story again.
    virtual void NoteWhetherBookIsFinished() const = 0;

    /// The built-in background for a page's type. For a page that is still to come there is no id.
    virtual std::string BackgroundOf(const std::string& pageType, const std::string& /*pageId*/) const
    {
        return pageType;
    }

    /// Whether one of the books that the save has room for is current.
    virtual bool HasBook() const = 0;
    // Of the current player, book and level. Don't keep them: a login or a download brings another record.
    virtual Progress& Save() const = 0;
    virtual LevelProgress& GetGameSaveLevel() const = 0;

protected:
    explicit Series(const Facts& facts) : BookDataManager(std::string(facts.folder)), mFacts(facts) {}

    /// None for a page of the current book that belongs to no level.
    virtual std::optional<int> LevelOfPage(int page) const = 0;
    /// Empty for a type that the series has no game for.
    virtual std::string SceneKeyOfType(const std::string& pageType) const = 0;

private:
    void OnGamePageSet() override;

    Facts mFacts;
    PageCache<PagePayload> mPagePayloadCaches;
    std::optional<int> mCurrentLevelId;
};

/// A series whose progress is a GameSave, which is a SaveableProgress.
template <class GameSave>
class SeriesWith : public Series
{
public:
    using Book = typename GameSave::Book;

    /// Whether the id ends in the number of a book that the save has room for.
    static bool IsKnownBook(const std::string& bookId)
    {
        return GetBookIndex(bookId) >= 1 && GetBookIndex(bookId) <= GameSave::kBooks;
    }

    bool HasBook() const override { return IsKnownBook(GetGameBookId()); }
    GameSave& Save() const override { return *GameSave::Read(); }
    Book& GetGameSaveBook(const std::string& bookId) const { return Save().BookAt(GetBookIndex(bookId) - 1); }
    Book& GetGameSaveBook() const { return GetGameSaveBook(GetGameBookId()); }
    typename Book::Level& GetGameSaveLevel() const override { return GetGameSaveBook().LevelAt(GetLevelIndex()); }

    bool IsOnLastLevel() const { return GetLevelIndex() + 1 == Book::kLevels; }
    void NoteWhetherBookIsFinished() const override
    {
        MemoryCache::RecentComplishedBookIndex = IsOnLastLevel() ? GetGameBookIndex() : 0;
        if (!IsOnLastLevel())
            return;
        MemoryCache::ShouldPlayEndPlot = true;
        GetGameSaveBook().endPlotPlayed = false;
    }

protected:
    explicit SeriesWith(const Facts& facts) : Series(facts) { GameSave::Register(); }

public:
    // Nothing calls what follows.
    std::deque<typename Book::Level>& GetGameSaveLevels() const { return GetGameSaveBook().GetLevels(); }
};

/// Makes a dialog or page of the frame that series' own.
template <class Base, class Manager>
class WithBooks : public Base
{
public:
    using Base::Base;
    Manager& Books() const override { return Manager::GetInstance(); }
};

/// A page id as a number; 0 if it is none.
int PageNumber(const std::string& pageId);

} // namespace Zelto::PictureBook
