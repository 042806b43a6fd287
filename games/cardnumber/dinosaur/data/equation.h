#pragma once

#include <string>

#include "games/cardnumber/dinosaur/data/level_data.h"

namespace Zelto::CardNumber {

enum class Operator
{
    ADD,
    SUB,
    MUL
};

/// The clip as it sounds before that number: 减 rises before 五, 九 and 两百.
std::string BeforeNumber(std::string clip, int number);

/// The numbers that were laid, and the question's operand. Before a subtraction the laid ones are added up.
struct Equation
{
    static constexpr char kThinkAgain[] = "error"; ///< The clip.

    /// In `reading` every number is followed by "_".
    Equation(std::string_view reading, Operator op, int operand);

    /// Wraps at 32 bits, as do numbers with too many digits.
    int Value() const;
    /// The clips that say it.
    std::vector<std::string> Spoken(bool isRight) const;

    std::vector<int> laid;
    Operator op;
    int operand;
};

/// The cards that answer a question, from left to right.
struct Solution
{
    static Solution Of(GameMode mode, Operator op, int operand, int target);
    /// Some of its cards have been laid, or the first one of another sum.
    bool IsBegunBy(const std::vector<int>& laid) const;

    std::vector<int> cards;
    bool isOneNumber = false; ///< They must lie edge to edge.
    bool operator==(const Solution&) const = default;
};

} // namespace Zelto::CardNumber
