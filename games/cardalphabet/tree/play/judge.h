#pragma once

#include "games/cardalphabet/tree/data/level.h"

namespace Zelto::Card::Alphabet {

/// Keeps count of what has been laid for one question.
class Judge
{
public:
    static constexpr int WRONG_MAX = 8;

    enum class Verdict
    {
        Known, ///< It was judged before, and has been laid anew.
        Right,
        Wrong,
        Ignored ///< Wrong, while a guide runs.
    };

    Judge() = default;
    explicit Judge(const Question& question);

    /// A right card takes every occurrence of its letter.
    Verdict Take(const std::string& card, bool isGuided);

    bool IsRight() const { return answer.empty(); }
    bool HasFailed() const { return !IsRight() && wrongSum >= WRONG_MAX; }
    /// The letters that are still to come.
    const std::string& Missing() const { return answer; }
    bool IsMissing(const std::string& card) const;
    bool HasJudged(const std::string& card) const;
    bool WasWrong(const std::string& card) const;

private:
    std::string Plain(std::string_view text) const;

    std::string answer;
    std::vector<std::string> wrongAnswer, mRightCards;
    int wrongSum = 0;
    bool caseSensitive = false;
};

} // namespace Zelto::Card::Alphabet
