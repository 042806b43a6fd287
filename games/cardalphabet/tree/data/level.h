#pragma once

#include <string>
#include <vector>

#include "engine/base/fields.h"
#include "foundation/prelude.h"

namespace Zelto::Card::Alphabet {

inline constexpr int kMostStars = 3;

/// Also the name of its folder in the pack.
enum GameType
{
    WORD = 1,
    MAX = 2
};

enum class PlayType
{
    RECONGNIZE = 1, ///< One letter, whose case counts.
    SPELL = 2,      ///< A whole word, one card after the other.
    GUESS = 3,      ///< The letter that a word misses.
    MAX = 4
};

struct Question
{
    PlayType playType{};
    std::string text;
    std::string image;
    int missingLetterIndex = 0; ///< Below 0, every letter is to be laid.
    std::string phrase;
    int rightScore = 0, wrongScore = 0;
    std::vector<std::string> audioClips; ///< The word; what its close-up says; the phrase.
    FIELDS(playType, text, image, missingLetterIndex, phrase, rightScore, wrongScore, audioClips)

    /// The letters to lay. No card carries a space.
    std::string Answer() const;
};

/// An entry of the pack's "payload.json".
struct Level
{
    static constexpr int kOrdinary = 1, kReview = 2;

    std::vector<Question> questions;
    int mode = 0;
    std::vector<std::string> content; ///< The letters that it teaches.
    std::vector<std::string> transitionAudios1, transitionAudios2, transitionAudios3;
    int scoreMax = 0;
    FIELDS(questions, mode, content, transitionAudios1, transitionAudios2, transitionAudios3, scoreMax)

    /// Logs what is wrong.
    bool Verify() const;
    bool IsReview() const { return mode == kReview; }
    std::string Label() const;
    /// From 0 to 1; 0 in a level without a `scoreMax`.
    float ShareOf(int score) const;
    int StarsOf(int score) const;
};

} // namespace Zelto::Card::Alphabet
