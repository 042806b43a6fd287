/*
 * Turns the tones that characters are read with into those spoken within a clause. WithToneChanges
 * hands each character to SpokenTone with both its neighbours, and the first rule there that fits
 * decides. An empty neighbour marks an end of the clause.
 */
#include "tools/content/speech/tone_changes.h"

namespace content {

namespace {

constexpr std::string_view kParticles = "哦啊呀啦哇哟喽";
constexpr std::string_view kBeforePlainOne = "第十零期";
constexpr std::string_view kAfterPlainOne = "一二三四五六七八九十零月号加减等和是";

bool IsAmong(std::string_view characters, const std::string& character)
{
    // find would report an empty string at position 0, so a missing neighbour must be ruled out
    // first.
    return !character.empty() && characters.find(character) != characters.npos;
}

Tone SpokenTone(const ReadCharacter& before, const ReadCharacter& now, const ReadCharacter& next)
{
    const Tone tone = now.syllable.tone;
    const bool isFirst = before.character.empty(), isLast = next.character.empty();
    if (isFirst && tone == kLight) // a call such as 哇
        return isLast ? kFalling : kHigh;
    if (isLast)
        return !isFirst && IsAmong(kParticles, now.character) ? kLight : tone;
    if (tone == kLow && next.syllable.tone == kLow)
        return kRising;

    const bool isBeforeFalling = next.syllable.tone == kFalling || next.character == "个";
    const bool isBetweenTwins = before.character == next.character; // 看一看, 好不好
    if (now.character == "不" && tone == kFalling)
        return isBetweenTwins ? kLight : isBeforeFalling ? kRising : kFalling;
    // In 等一等 the next character is among kAfterPlainOne, yet the twins make 一 light, unless it
    // ends a word.
    const bool isPlainNumber = now.endsWord || IsAmong(kBeforePlainOne, before.character) ||
                               (IsAmong(kAfterPlainOne, next.character) && !isBetweenTwins);
    if (now.character == "一" && tone == kHigh && !isPlainNumber)
        return isBetweenTwins ? kLight : isBeforeFalling ? kRising : kFalling;
    return tone;
}

} // namespace

std::vector<Syllable> WithToneChanges(const std::vector<ReadCharacter>& clause)
{
    const ReadCharacter none{};
    std::vector<Syllable> syllables;
    // The neighbours keep the tones they were read with, so three low tones in a row become
    // rising, rising, low.
    for (size_t i = 0; i < clause.size(); ++i)
        syllables.push_back({clause[i].syllable.pinyin, SpokenTone(i > 0 ? clause[i - 1] : none, clause[i],
                                                                   i + 1 < clause.size() ? clause[i + 1] : none)});
    return syllables;
}

} // namespace content
