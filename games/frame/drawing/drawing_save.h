#pragma once

#include <deque>

#include "foundation/saves/saveable.h"
#include "games/frame/drawing/pack_shape.h"
#include "games/frame/packs/list_entry.h"

namespace Zelto::Draw {

/// The child's progress in a drawing pack. A file may hold shorter lists than the pack needs, so reach into them with
/// BookAt, LevelAt and PlayCountOf, which add what is missing. They are deques so that this leaves earlier references
/// valid.
struct DrawingSave
{
    struct Book
    {
        struct Level
        {
            bool isPlayedUnlock = false;
            bool complished = false;            ///< Played up to its result.
            bool isPlayedCollectUnlock = false; ///< The album has revealed its picture.
            std::string collectImgPath;         ///< The latest collection atlas, which is on one tablet only.
            FIELDS(isPlayedUnlock, complished, isPlayedCollectUnlock, collectImgPath)
            void Join(SaveRules& rules) { rules.Own(collectImgPath); }
        };

        std::deque<Level> levels{{.isPlayedUnlock = true}, {}, {}, {}};
        bool isPlayedUnlock = false, startPlotPlayed = false, endPlotPlayed = false;
        int centerLevelIndex = 0;
        FIELDS(levels, isPlayedUnlock, startPlotPlayed, endPlotPlayed, centerLevelIndex)
        void Join(SaveRules& rules) { rules.Choice(centerLevelIndex); }

        Level& LevelAt(int index) { return EntryOrAdded(levels, index); }
        std::deque<Level>& GetLevels();
        /// Only the last level counts.
        bool IsComplished() const { return EntryOrEmpty(levels, kLevelsInChapter - 1).complished; }
        void SetLevelComplished(int index) { LevelAt(index).complished = true; }

        // Nothing calls what follows.
        void SaveCollectImgPath(int index, std::string path) { LevelAt(index).collectImgPath = std::move(path); }
    };

    struct Chapters
    {
        int PlayCount = 0; ///< How often the level has started.
        FIELDS(PlayCount)
    };

    std::deque<Book> books = std::deque<Book>(kChapters);
    bool isFirst = false;     ///< The map owes its guidance for the chapters; true in a new record.
    bool isFirstFood = false; ///< The same for the levels.
    int centerChapterIndex = 0;
    bool isPlayedPlayAgainTips = false;
    std::deque<Chapters> chapters = std::deque<Chapters>(kLevels); ///< One for each level.
    FIELDS(books, isFirst, isFirstFood, centerChapterIndex, isPlayedPlayAgainTips, chapters)
    void Join(SaveRules& rules)
    {
        rules.TrueAtFirst(isFirst, isFirstFood);
        rules.Choice(centerChapterIndex);
    }

    Book& BookAt(int index) { return EntryOrAdded(books, index); }
    int& PlayCountOf(int chapter, int level);
    // At full length.
    std::deque<Book>& GetBooks();

    /// The app's folder may have moved since, and its pictures with it. Returns whether it has.
    bool FindPictures();

    bool IsComplished() const;
    void SetBookComplished(int index);
    void SetPlanetComplished();

    // Nothing calls what follows.
    std::deque<Chapters>& GetChapters();
};

/// The base of a pack's record, which adds its NAME.
template <class Save>
struct DrawingSaveable : Saveable<Save>, DrawingSave
{
    struct GameSaveFactory final : JsonSaveableFactory<Save>
    {
        std::shared_ptr<ISaveable> Create(const std::string& file) override
        {
            if (const std::shared_ptr<Save> read = this->Parse(file)) {
                if (read->FindPictures())
                    Guarded([&] { WriteSave(file, read->Serialize()); });
                return read;
            }
            const auto fresh = std::make_shared<Save>();
            fresh->isFirst = fresh->isFirstFood = true;
            return fresh;
        }
    };

    static void Register() { Saveable<Save>::template Register<GameSaveFactory>(); }
};

} // namespace Zelto::Draw
