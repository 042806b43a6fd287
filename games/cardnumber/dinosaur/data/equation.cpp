/*
 * Turns the cards that were read into numbers, calculates and speaks the equation they form with
 * the operand, and works out which cards would have answered a question. Equation deals with what
 * was laid, Solution with what is wanted. Arithmetic on laid numbers is unsigned, because a
 * reading may have any number of digits and signed overflow would be undefined.
 */
#include "games/cardnumber/dinosaur/data/equation.h"

#include <cstdint>
#include <numeric>
#include <utility>

namespace Zelto::CardNumber {
namespace {

constexpr int kLargestSpokenNumber = 1000;

} // namespace

std::string BeforeNumber(std::string clip, int number)
{
    const std::string digits = std::to_string(number);
    // 5, 57 and 200 begin low, but 2 and 25 do not. A negative number begins with its minus sign
    // and leaves the clip as it is.
    const bool beginsLow = digits[0] == '5' || digits[0] == '9' || (digits[0] == '2' && digits.size() > 2);
    return clip.ends_with("jian") && beginsLow ? clip + "_rising" : clip;
}

Equation::Equation(std::string_view reading, Operator op, int operand) : op(op), operand(operand)
{
    std::uint32_t number = 0;
    bool hasDigits = false;
    // "12_7_" becomes 12 and 7. The "_" completes a number, so digits without one after them are
    // dropped, and a "_" without digits before it adds nothing.
    for (const char letter : reading) {
        if (letter != '_') {
            number = number * 10 + (letter - '0');
            hasDigits = true;
        } else if (std::exchange(hasDigits, false)) {
            laid.push_back(int(std::exchange(number, 0)));
        }
    }
}

int Equation::Value() const
{
    // The operand is the starting value and the laid numbers are worked into it: 7 and 5 less 3 is
    // -3 + 7 + 5 = 9. With nothing laid, a product is the operand itself.
    std::uint32_t value = op == Operator::SUB ? -operand : operand;
    for (const std::uint32_t number : laid)
        value = op == Operator::MUL ? value * number : value + number;
    return int(value);
}

std::vector<std::string> Equation::Spoken(bool isRight) const
{
    const int value = Value();
    // What wraps round may be below zero.
    const auto isTooLarge = [](int number) { return number > kLargestSpokenNumber || number < -kLargestSpokenNumber; };
    // The laid numbers are tested as well, since a wrapped value can look small. 2000 - 1500 is
    // therefore "large" too, although the value is 500.
    if (isTooLarge(value) || std::ranges::any_of(laid, isTooLarge))
        return {"large"};
    std::vector<std::string> clips;
    const auto say = [&](const char* word, int number) {
        if (word)
            clips.push_back(BeforeNumber(word, number));
        if (number < 0)
            clips.push_back("fu");
        clips.push_back(std::to_string(std::abs(number)));
    };
    const char* between = op == Operator::MUL ? "cheng" : "jia";
    // 7 and 5 less 3 gives "7", "jia", "5", "jian", "3", "deng", "9"; a wrong answer adds "error"
    // and "9" once more.
    for (size_t i = 0; i < laid.size(); ++i)
        say(i == 0 ? nullptr : between, laid[i]);
    say(op == Operator::SUB ? "jian" : between, operand);
    say("deng", value);
    if (!isRight)
        say(kThinkAgain, value);
    return clips;
}

Solution Solution::Of(GameMode mode, Operator op, int operand, int target)
{
    // What the cards must amount to. For a target of 15 and an operand of 6 that is 9 when adding
    // and 21 when subtracting; for 42 and a factor of 6 it is 7. A factor of 0 gets 0, which
    // avoids the division.
    const int wanted = op == Operator::ADD   ? target - operand
                       : op == Operator::SUB ? target + operand
                       : operand == 0        ? 0
                                             : target / operand;
    // 47 becomes the cards 4 and 7, read as one number.
    if (wanted >= 10 && (mode == GAME_MODE_ADD_SUB_100 || mode == GAME_MODE_MULTI_MULTIDIGIT))
        return {{wanted / 10, wanted % 10}, true};
    if (mode != GAME_MODE_ADD_20 || wanted <= 9)
        return {{wanted}};
    // No single card shows more than 9, so 13 is split into 6 and 7. Up to 18 neither half exceeds
    // 9; beyond that three cards are needed, 4, 6 and 9 for 19.
    if (wanted <= 18)
        return {{wanted / 2, wanted - wanted / 2}};
    return {{wanted - 15, 6, 9}};
}

bool Solution::IsBegunBy(const std::vector<int>& laid) const
{
    // For 13 the cards are 6 and 7, but a lone 4 can still be completed with a 9. Digits of one
    // number have no such freedom.
    const bool isFirstOfSum =
        !isOneNumber && laid.size() == 1 && laid.front() < std::accumulate(cards.begin(), cards.end(), 0);
    // An empty table passes as begun, while as many cards as the solution has never do, right or
    // wrong.
    return laid.size() < cards.size() && (isFirstOfSum || std::ranges::all_of(laid, [this](int number) {
                                              return std::ranges::count(cards, number) > 0;
                                          }));
}

} // namespace Zelto::CardNumber
