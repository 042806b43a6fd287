#pragma once

#include "games/frame/packs/book_page.h"

namespace Zelto::CardAlphabet {

/// A pack gives only the text; Common::GetData works out the rest.
struct Word
{
    std::string text;
    std::string image;                     ///< Seen from the page's folder.
    std::string audioName, audioSpellName; ///< Built-in clips: the word, and the word spelled out.
    float audioTime = 0, audioSpellTime = 0;
    std::string audioTipsName;
    int missingLetterIndex = 0; ///< Where the level's letter stands.
    FIELDS(text, image, audioName, audioTime, audioSpellName, audioSpellTime, audioTipsName, missingLetterIndex)

    /// For each of the word's letters, whether `s` has it, as a small letter, in the same place.
    std::vector<bool> MatchAnswer(std::string_view s) const;
    /// The cards that lay it: "zoo" is z o O, since a box holds each letter once small and once as a capital.
    std::string Cards() const;
};

struct Question
{
    Word word;
    int roadId = 0; ///< 1 to 3.
    int rightScore = 0, wrongScore = 0;
    FIELDS(word, roadId, rightScore, wrongScore)
};

struct Level
{
    std::vector<Question> questions;
    std::vector<std::string> content;
    int scoreMax = 0;
    FIELDS(questions, content, scoreMax)
};

struct AlphabetResource
{
    std::vector<std::string> androidUrls, iosUrls;
    std::string name;
    FIELDS(androidUrls, iosUrls, name)
};

/// The "label.json" of the runner's one page.
struct PagePayload : BookPage
{
    AlphabetResource bgMap1, bgMap2, roadMonster, ipAni, wordAni;
    std::string wordImg; ///< Stands before the name of each word's picture.
    std::string wordAudio;
    std::vector<Level> levels; ///< One for each letter.
    FIELDS(bgMap1, bgMap2, roadMonster, ipAni, wordAni, wordImg, wordAudio, levels)
};

} // namespace Zelto::CardAlphabet
