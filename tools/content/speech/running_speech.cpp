#include "tools/content/speech/running_speech.h"

namespace content {

namespace {

constexpr std::string_view kParticles = "哦啊呀啦哇哟喽";
constexpr std::string_view kBeforePlainOne = "第十零期";
constexpr std::string_view kAfterPlainOne = "一二三四五六七八九十零月号加减等和是";

// 谁, 什么 and 哪里 tell in every word. The others are weighed only where they are words: 太好了, not 太阳.
constexpr std::string_view kAsking = "谁什哪", kTellingWords = "几真太最";
constexpr std::string_view kLightInPassing = "的地得了着", kSaidInPassing = "在把是和就被从让给";
constexpr std::string_view kNumbers = "两三四五六七八九十", kCountedBy = "个只条张块颗根朵把辆杯棵串";
constexpr std::string_view kOtherCounts = "一几这那"; ///< Before a measure word too.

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

    const bool isBeforeFalling = next.syllable.tone == kFalling || next.character == "个";
    // 看一看, 好不好; but in 不要不要 a word is said twice.
    const bool isBetweenTwins = before.character == next.character && near[-2].character != now.character;
    if (now.character == "不" && tone == kFalling)
        return isBetweenTwins ? kLight : isBeforeFalling ? kRising : kFalling;
    const bool endsWord = now.before > 0 && now.after == 0; // 唯一
    const bool isPlainNumber = endsWord || IsAmong(kBeforePlainOne, before.character) ||
                               (IsAmong(kAfterPlainOne, next.character) && before.character != next.character);
    if (now.character == "一" && tone == kHigh && !isPlainNumber)
        return isBetweenTwins ? kLight : isBeforeFalling ? kRising : kFalling;
    return tone;
}

Weight WeightOf(const Surroundings& near)
{
    const std::string &before = near[-1].character, &now = near[0].character, &next = near[1].character;
    if (IsAmong(kAsking, now) || (IsAmong(kNumbers, now) && IsAmong(kCountedBy, next)))
        return kTelling;
    if (near[0].syllable.tone == kLight)
        return !next.empty() && IsAmong(kLightInPassing, now) ? kPassing : kOrdinary;
    const bool counts = IsAmong(kCountedBy, now) && (IsAmong(kNumbers, before) || IsAmong(kOtherCounts, before));
    if (near[0].IsInWord() || counts)
        return kOrdinary;
    if (IsAmong(kTellingWords, now))
        return kTelling;
    return !next.empty() && IsAmong(kSaidInPassing, now) ? kPassing : kOrdinary;
}

/// Before a third tone, another rises. More than two in a row are said by words, 可以 点, and elsewhere in pairs from
/// the end, 小 雨伞: only the last of a word or pair stays low.
void RaiseThirdTones(const std::vector<ReadCharacter>& clause, std::vector<Syllable>& syllables)
{
    const auto isLow = [&](size_t i) { return i < clause.size() && clause[i].syllable.tone == kLow; };
    for (size_t begin = 0, end = 0; begin < clause.size(); begin = ++end) {
        while (isLow(end))
            ++end;
        bool wantsPartner = false; ///< The one after this stays low, and is no word's.
        for (size_t i = end; i-- > begin;) {
            const bool isInWord =
                end - begin > 2 && ((clause[i].before && i > begin) || (clause[i].after && i + 1 < end));
            const bool staysLow = i + 1 == end || (isInWord ? !clause[i].after : !wantsPartner);
            if (!staysLow)
                syllables[i].tone = kRising;
            wantsPartner = staysLow && !isInWord;
        }
    }
}

} // namespace

std::vector<Syllable> InRunningSpeech(const std::vector<ReadCharacter>& clause)
{
    std::vector<Syllable> syllables;
    for (size_t i = 0; i < clause.size(); ++i) {
        const Surroundings near(clause, i);
        syllables.push_back({clause[i].syllable.pinyin, SpokenTone(near), WeightOf(near)});
    }
    RaiseThirdTones(clause, syllables);
    return syllables;
}

} // namespace content
