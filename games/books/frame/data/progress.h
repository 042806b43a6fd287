#pragma once

#include <deque>
#include <optional>

#include "foundation/app/host_values.h"
#include "foundation/app/memory_cache.h"
#include "foundation/saves/saveable.h"
#include "games/frame/packs/book_page.h"
#include "games/frame/packs/list_entry.h"

namespace Zelto::PictureBook {

struct LevelProgress
{
    bool complished = false;
    std::vector<int> stars; ///< Of the find game and of the other game; empty until one of them is finished.
    FIELDS(complished, stars)

    virtual ~LevelProgress() = default;

    // The best result of each stays.
    virtual void SetPart1Complished(int star) { SetStars(0, star); }
    virtual void SetPart2Complished(int star) { SetStars(1, star); }
    virtual bool IsPart1Complished() const { return true; }

    int GetStarCount(int index) const { return EntryOrEmpty(stars, index); }
    int GetStarTotalCount() const;

private:
    void SetStars(int part, int star);
};

/// What the saves of both series hold beside their books.
struct Progress
{
    struct Settings
    {
        int difficulty = 0;
        FIELDS(difficulty)
        void Join(SaveRules& rules) { rules.Choice(difficulty); }
    };

    std::optional<Settings> settings;
    std::vector<std::string> playedGameTypes, tutorialPlayedGameTypes; ///< Page types, once for each time.
    bool settingsTutorialPlayed = false;                               ///< The parents have been asked to stay close.
    bool startPlotPlayed = false, endPlotPlayed = false;
    bool plot3Played = false, plot4Played = false, plot5Played = false;
    bool recolorButtonClicked = false;

    Difficulty GetDifficulty() const;
    void SetDifficulty(Difficulty difficulty) { settings = Settings{int(difficulty)}; }

    bool IsGameTypePlayed(const std::string& type) const;
    void SetGameTypePlayed(const std::string& type) { playedGameTypes.push_back(type); }
    bool IsGameTypeTutorialPlayed(const std::string& type) const;
    void SetGameTypeTutorialPlayed(const std::string& type) { tutorialPlayedGameTypes.push_back(type); }
};

/// A file may hold fewer levels than the book has. LevelAt and GetLevels add what is missing, and as this is a deque,
/// earlier references stay valid.
template <std::derived_from<LevelProgress> LevelType, int levelCount>
struct BookProgress
{
    using Level = LevelType;
    static constexpr int kLevels = levelCount;

    std::deque<Level> levels = std::deque<Level>(kLevels);
    bool startPlotPlayed = false, endPlotPlayed = false;
    int recentPlayedLevelIndex = 0;
    FIELDS(levels, startPlotPlayed, endPlotPlayed, recentPlayedLevelIndex)
    void Join(SaveRules& rules)
    {
        rules.Choice(recentPlayedLevelIndex);
        rules.Place(nullptr, endPlotPlayed); // due again whenever the last level has been finished
    }

    Level& LevelAt(int index) { return EntryOrAdded(levels, index); }
    std::deque<Level>& GetLevels()
    {
        LevelAt(kLevels - 1);
        return levels;
    }

    bool IsLevelUnlocked(int index) const { return index == 0 || EntryOrEmpty(levels, index - 1).complished; }
    bool IsComplished() const { return EntryOrEmpty(levels, kLevels - 1).complished; }

    void SetLevelComplished(int index)
    {
        const bool wasComplete = std::exchange(LevelAt(index).complished, true);
        MemoryCache::RecentUnlockedLevelIndex = wasComplete || index >= kLevels - 1 ? 0 : index + 1;
    }

    int GetStarTotalCount() const
    {
        int count = 0;
        for (const Level& level : levels)
            count += level.GetStarTotalCount();
        return count;
    }
};

/// The base of a series' record, which adds its NAME. Books are counted from 0, and added like levels.
template <class Save, class BookType, int bookCount>
struct SaveableProgress : Saveable<Save>, Progress
{
    using Book = BookType;
    static constexpr int kBooks = bookCount;

    std::deque<Book> books = std::deque<Book>(kBooks);
    FIELDS(settings, books, playedGameTypes, tutorialPlayedGameTypes, settingsTutorialPlayed, startPlotPlayed,
           endPlotPlayed, plot3Played, plot4Played, plot5Played, recolorButtonClicked)
    void Join(SaveRules& rules) { rules.Place(nullptr, endPlotPlayed); }

    Book& BookAt(int index) { return EntryOrAdded(books, index); }
    std::deque<Book>& GetBooks()
    {
        BookAt(kBooks - 1);
        return books;
    }

    bool IsBookUnlocked(int index) const
    {
        return index == 0 || HostValues::DEBUG || EntryOrEmpty(books, index - 1).IsComplished();
    }
    bool IsComplished() const { return std::ssize(books) >= kBooks && std::ranges::all_of(books, &Book::IsComplished); }
};

} // namespace Zelto::PictureBook
