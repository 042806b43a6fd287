#pragma once

#include <deque>

#include "foundation/saves/saveable.h"
#include "games/draw/data/common.h"
#include "games/frame/packs/list_entry.h"

namespace Zelto::Draw {

/// The child's progress. A file may hold shorter lists than the pack needs, so reach into them with BookAt, LevelAt and
/// PlayCountOf, which add what is missing. They are deques so that this leaves earlier references valid.
struct GameSave : Saveable<GameSave>
{
    static constexpr char NAME[] = "draw.save";

    struct Book
    {
        struct Level
        {
            bool isPlayedUnlock = false;
            bool complished = false;            ///< Played up to its result.
            bool isPlayedCollectUnlock = false; ///< The album has revealed its picture.
            std::string collectImgPath;         ///< The latest collection atlas; missing on another device.
            FIELDS(isPlayedUnlock, complished, isPlayedCollectUnlock, collectImgPath)
        };

        std::deque<Level> levels{{.isPlayedUnlock = true}, {}, {}, {}};
        bool isPlayedUnlock = false, startPlotPlayed = false, endPlotPlayed = false;
        int centerLevelIndex = 0;
        FIELDS(levels, isPlayedUnlock, startPlotPlayed, endPlotPlayed, centerLevelIndex)

        Level& LevelAt(int index) { return EntryOrAdded(levels, index); }
        std::deque<Level>& GetLevels();
        /// Only the last level counts.
        bool IsComplished() const { return EntryOrEmpty(levels, Common::kLevelsInChapter - 1).complished; }
        void SetLevelComplished(int index) { LevelAt(index).complished = true; }
        void SaveCollectImgPath(int index, std::string path) { LevelAt(index).collectImgPath = std::move(path); }
    };

    struct Chapters
    {
        int PlayCount = 0; ///< How often the level has started.
        FIELDS(PlayCount)
    };

    std::deque<Book> books = std::deque<Book>(Common::kChapters);
    bool isFirst = false;     ///< The map owes its guidance for the chapters; true in a new record.
    bool isFirstFood = false; ///< The same for the levels.
    int centerChapterIndex = 0;
    bool isPlayedPlayAgainTips = false;
    std::deque<Chapters> chapters = std::deque<Chapters>(Common::kLevels); ///< One for each level.
    FIELDS(books, isFirst, isFirstFood, centerChapterIndex, isPlayedPlayAgainTips, chapters)

    static void Register();

    Book& BookAt(int index) { return EntryOrAdded(books, index); }
    int& PlayCountOf(int chapter, int level);
    // At full length.
    std::deque<Book>& GetBooks();
    std::deque<Chapters>& GetChapters();

    bool IsComplished() const;
    void SetBookComplished(int index);
    void SetPlanetComplished();

    /// In memory only.
    void AddCollectImg(int levelId, const std::string& image);
    const std::map<int, std::string>& GetCollectImgList() const { return mCollectImgLists; }

private:
    std::map<int, std::string> mCollectImgLists;
};

} // namespace Zelto::Draw
