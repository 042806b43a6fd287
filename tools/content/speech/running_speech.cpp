#include "tools/content/speech/running_speech.h"

namespace content {

namespace {

constexpr std::string_view kParticles = "哦啊呀啦哇哟喽";
constexpr std::string_view kBeforePlainOne = "第十零期";
constexpr std::string_view kAfterPlainOne = "一二三四五六七八九十零月号加减等和是";

constexpr std::string_view kLightInPassing = "的地得了着", kSaidInPassing = "在把是和就被从让给";
constexpr std::string_view kTellingWords = "谁什哪几真太最";
constexpr std::string_view kNumbers = "两三四五六七八九十", kCountedBy = "个只条张块颗根朵把辆杯棵串";

bool IsAmong(std::string_view characters, const std::string& character)
{
    return !character.empty() && characters.find(character) != characters.npos;
}

/// A clause that can be asked for what lies beyond its ends.
class Surroundings
{
public:
    Surroundings(const std::vector<ReadCharacter>& clause, size_t at) : mClause(clause), mAt(at) {}

    const ReadCharacter& operator[](int away) const
    {
        static const ReadCharacter none{};
        const size_t i = mAt + away;
        return i < mClause.size() ? mClause[i] : none;
    }

private:
    const std::vector<ReadCharacter>& mClause;
    const size_t mAt;
};

Tone SpokenTone(const Surroundings& near)
{
    const ReadCharacter &before = near[-1], &now = near[0], &next = near[1];
    const Tone tone = now.syllable.tone;
    const bool isFirst = before.character.empty(), isLast = next.character.empty();
    if (isFirst && tone == kLight) // a call such as 哇
        return isLast ? kFalling : kHigh;
    if (isLast)
        return !isFirst && IsAmong(kParticles, now.character) ? kLight : tone;
    if (tone == kLow && next.syllable.tone == kLow)
        return kRising;

    const bool isBeforeFalling = next.syllable.tone == kFalling || next.character == "个";
    // 看一看, 好不好; but in 不要不要 a word is said twice.
    const bool isBetweenTwins = before.character == next.character && near[-2].character != now.character;
    if (now.character == "不" && tone == kFalling)
        return isBetweenTwins ? kLight : isBeforeFalling ? kRising : kFalling;
    const bool isPlainNumber = now.endsWord || IsAmong(kBeforePlainOne, before.character) ||
                               (IsAmong(kAfterPlainOne, next.character) && before.character != next.character);
    if (now.character == "一" && tone == kHigh && !isPlainNumber)
        return isBetweenTwins ? kLight : isBeforeFalling ? kRising : kFalling;
    return tone;
}

Weight WeightOf(const Surroundings& near)
{
    const std::string& now = near[0].character;
    if (IsAmong(kTellingWords, now) || (IsAmong(kNumbers, now) && IsAmong(kCountedBy, near[1].character)))
        return kTelling;
    const bool isLast = near[1].character.empty(), isLight = near[0].syllable.tone == kLight;
    return !isLast && IsAmong(isLight ? kLightInPassing : kSaidInPassing, now) ? kPassing : kOrdinary;
}

} // namespace

std::vector<Syllable> InRunningSpeech(const std::vector<ReadCharacter>& clause)
{
    std::vector<Syllable> syllables;
    for (size_t i = 0; i < clause.size(); ++i) {
        const Surroundings near(clause, i);
        syllables.push_back({clause[i].syllable.pinyin, SpokenTone(near), WeightOf(near)});
    }
    return syllables;
}

} // namespace content
