#pragma once

#include <span>

#include "foundation/saves/saveable.h"
#include "games/frame/packs/list_entry.h"

namespace Zelto::Card::Alphabet {

struct GameSave : Saveable<GameSave>
{
    static constexpr char NAME[] = "card-alphabet.save";

    struct Level
    {
        bool unlockAnimationPlayed = false;
        int lastQuestionId = -1; ///< Where the level goes on; -1 after it was finished.
        int lastScore = 0, maxScore = 0;
        int starCount = -1; ///< -1 while it is locked.
        FIELDS(unlockAnimationPlayed, lastQuestionId, lastScore, maxScore, starCount)
        void Join(SaveRules& rules) { rules.Place(starCount, lastQuestionId, lastScore); }
    };

    bool startPlotPlayed = false, rightArrowClicked = false, firstInGame = false;
    bool recognizeAlphabetPlayed = false, guessAlphabetPlayed = false; ///< These guides have run.
    std::vector<Level> wordLevels{{.starCount = 0}};
    FIELDS(startPlotPlayed, rightArrowClicked, firstInGame, recognizeAlphabetPlayed, guessAlphabetPlayed, wordLevels)

    std::span<Level> GetLevels() { return wordLevels; }
    /// The list grows with the pack: a level that it lacks is added, locked.
    Level& LevelAt(int index)
    {
        if (wordLevels.empty())
            wordLevels.push_back({.starCount = 0});
        return EntryOrAdded(wordLevels, index);
    }
    /// A star opens the next level, also where that has not been noted yet.
    bool IsLevelUnlocked(int index)
    {
        return index == 0 || LevelAt(index).starCount >= 0 || LevelAt(index - 1).starCount >= 1;
    }

    using GameSaveFactory = FreshSaveableFactory<GameSave>;
};

} // namespace Zelto::Card::Alphabet
