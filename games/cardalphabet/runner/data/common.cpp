/*
 * Turns the words listed in a pack into playable levels, and compares and spells those words.
 * GetData takes only the text from the pack; WordOf derives the picture, the clip names and their
 * lengths from it. A level is complete or absent, never partly filled.
 */
#include "games/cardalphabet/runner/data/common.h"

#include "engine/audio/audio_clip.h"
#include "engine/base/names.h"
#include "engine/base/random.h"
#include "foundation/log/log.h"
#include "games/cardalphabet/runner/data/runner_words.h"
#include "games/frame/packs/list_entry.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr int kRoads = 3;
// Counted from 0, one for each of the five words: 2 means that the third letter is the level's.
constexpr int kPlacesOfX[Common::kWordsInLevel] = {2, 2, 1, 2, 2};
constexpr float kSecondsOfMissingClip = 1;

float LengthOfVoice(const std::string& name)
{
    // A clip that cannot be loaded counts as one second, so callers still get a usable length.
    const AudioClipPtr clip = LoadAudioClip("CardAlphabet/Audios/Dub/" + name);
    return clip ? clip->Length() : kSecondsOfMissingClip;
}

Word WordOf(const std::string& text, int missingLetterIndex, const PagePayload& payload)
{
    // Only the spelling clip keeps the pack's own case: "Zoo" gives "zoo.png", "word_zoo_1" and
    // "word_Zoo_2".
    Word word{.text = text,
              .image = payload.wordImg + LowerCase(text) + ".png",
              .audioName = "word_" + LowerCase(text) + "_1",
              .audioSpellName = "word_" + text + "_2",
              .missingLetterIndex = missingLetterIndex};
    word.audioTime = LengthOfVoice(word.audioName);
    word.audioSpellTime = LengthOfVoice(word.audioSpellName);
    return word;
}

} // namespace

std::string Word::Cards() const
{
    std::string cards;
    for (const char letter : LowerCase(text))
        cards += cards.find(letter) == cards.npos ? letter : RunnerWords::Capital(letter);
    return cards;
}

std::vector<bool> Word::MatchAnswer(std::string_view s) const
{
    // Only the word is put in small letters, so `s` must come that way. For "Cat", "cot" gives
    // true, false, true, and "c" gives true, false, false; surplus letters are ignored.
    const std::string wanted = LowerCase(text);
    std::vector<bool> matches;
    for (size_t i = 0; i < wanted.size(); ++i)
        matches.push_back(i < s.size() && wanted[i] == s[i]);
    return matches;
}

std::optional<Level> Common::GetData(int index, const PagePayload& payload)
{
    const Level listed = EntryOrEmpty(payload.levels, index);
    Level level;
    for (int i = 0; i < kWordsInLevel; ++i) {
        const std::string text = EntryOrEmpty(listed.questions, i).word.text;
        const int missingLetterIndex = index == kLevelOfX ? kPlacesOfX[i] : 0;
        // The word must reach past its missing letter: place 2 needs three letters, and place 0
        // rejects just the empty text.
        if (std::ssize(text) <= missingLetterIndex) {
            Log::E("The pack has no word {} for level {}", i + 1, index + 1);
            return std::nullopt;
        }
        // The upper bound is exclusive, so the road is 1, 2 or 3.
        level.questions.push_back({WordOf(text, missingLetterIndex, payload), RandomInt(1, kRoads + 1)});
    }
    return level;
}

} // namespace Zelto::CardAlphabet
