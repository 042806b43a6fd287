/*
 * Sorts each laid card against the letters one question still lacks. Take asks first whether the
 * card was judged before, then strikes it from the answer or counts it as wrong. Letter questions
 * respect case; for words Plain folds both sides to lower case.
 */
#include "games/cardalphabet/tree/play/judge.h"

#include <algorithm>

#include "engine/base/names.h"

namespace Zelto::Card::Alphabet {

Judge::Judge(const Question& question)
    : answer(question.Answer()), caseSensitive(question.playType == PlayType::RECONGNIZE)
{
}

std::string Judge::Plain(std::string_view text) const
{
    return caseSensitive ? std::string(text) : LowerCase(text);
}

bool Judge::IsMissing(const std::string& card) const
{
    return Plain(answer).find(Plain(card)) != std::string::npos;
}

bool Judge::HasJudged(const std::string& card) const
{
    return WasWrong(card) || std::ranges::count(mRightCards, Plain(card)) > 0;
}

bool Judge::WasWrong(const std::string& card) const
{
    return std::ranges::count(wrongAnswer, card) > 0;
}

Judge::Verdict Judge::Take(const std::string& card, bool isGuided)
{
    if (HasJudged(card))
        return Verdict::Known;
    // From apple, p leaves ale. A second p would now count as wrong, had HasJudged not caught it
    // above.
    if (std::erase_if(answer, [&](char letter) { return Plain({&letter, 1}) == Plain(card); }) > 0) {
        mRightCards.push_back(Plain(card));
        return Verdict::Right;
    }
    if (isGuided)
        return Verdict::Ignored;
    wrongAnswer.push_back(card);
    ++wrongSum;
    return Verdict::Wrong;
}

} // namespace Zelto::Card::Alphabet
