/*
 * Holds the rules of the fishing game as functions without changing state. A reading of the cards
 * is split by NumbersOf and reduced to one number by ResultOf, and the tutorial check builds on
 * both. The others set what the first bubbles may carry, how large a bubble is and when a gold
 * fish is due.
 */
#include "games/cardnumber/fishing/data/rules.h"

#include <algorithm>
#include <limits>

#include "engine/base/failure.h"

namespace Zelto::Card::Number {
namespace {

// Nine digits reach 999,999,999, which fits a 32-bit int; ten might not, and std::stoi would
// throw.
constexpr size_t kMostDigits = 9;
/// Up to here every second right answer earns a gold fish, and from the next level on every third.
constexpr int kLastEasyLevel = 5;

// In the table a row is a level and a column a bubble: at level 1, bubble 0 carries exactly 10 and
// the others 6 to 9.
constexpr int kFirstBubbles = 6;
// clang-format off
constexpr NumberRange kFirstBubbleRanges[][kFirstBubbles] = {
    {{1, 7}, {1, 7}, {1, 7}, {1, 7}, {1, 7}, {1, 7}},
    {{10, 10}, {6, 9}, {6, 9}, {6, 9}, {6, 9}, {6, 9}},
    {{10, 12}, {10, 12}, {3, 9}, {3, 9}, {3, 9}, {3, 9}},
    {{10, 15}, {10, 15}, {10, 15}, {4, 9}, {4, 9}, {4, 9}},
    {{10, 16}, {10, 16}, {10, 16}, {10, 16}, {6, 9}, {6, 9}},
    {{10, 17}, {10, 17}, {10, 17}, {10, 17}, {10, 17}, {8, 9}},
    {{18, 18}, {10, 17}, {10, 17}, {10, 17}, {10, 17}, {5, 9}},
    {{6, 9}, {10, 18}, {10, 18}, {10, 18}, {10, 18}, {19, 21}},
    {{10, 18}, {10, 18}, {10, 18}, {10, 18}, {10, 18}, {10, 18}},
    {{8, 9}, {10, 18}, {10, 18}, {10, 18}, {19, 21}, {19, 21}},
    {{12, 18}, {12, 18}, {12, 18}, {12, 18}, {19, 24}, {19, 24}},
    {{5, 9}, {10, 18}, {10, 18}, {19, 21}, {19, 21}, {19, 21}},
    {{10, 18}, {10, 18}, {10, 18}, {19, 26}, {19, 26}, {19, 26}},
    {{27, 27}, {10, 18}, {10, 18}, {19, 26}, {19, 26}, {19, 26}},
    {{19, 26}, {19, 26}, {19, 26}, {19, 26}, {19, 26}, {27, 29}},
    {{16, 18}, {19, 26}, {19, 26}, {19, 26}, {19, 26}, {27, 30}},
    {{20, 26}, {20, 26}, {20, 26}, {20, 26}, {27, 30}, {27, 30}},
    {{1, 30}, {1, 30}, {1, 30}, {1, 30}, {1, 30}, {1, 30}},
};
// clang-format on

} // namespace

bool IsInteger(std::string_view text)
{
    return !text.empty() && text.size() <= kMostDigits && text.find_first_not_of("0123456789") == text.npos;
}

std::vector<int> NumbersOf(std::string_view reading)
{
    std::vector<int> numbers;
    // Takes what stands before each "_" and skips what is no number: "12_x_7_" gives 12 and 7.
    // Text after the last "_" is ignored.
    for (size_t end; (end = reading.find('_')) != reading.npos; reading.remove_prefix(end + 1))
        if (const std::string_view text = reading.substr(0, end); IsInteger(text))
            numbers.push_back(std::stoi(std::string(text)));
    return numbers;
}

int ResultOf(int gameType, const std::vector<int>& numbers)
{
    const bool adds = gameType == GAME_TYPE_PLUS;
    std::int64_t result = adds || numbers.empty() ? 0 : 1;
    // Capping after each number keeps the next step within 64 bits: even the largest int squared
    // is about 4.6e18, below the limit of 9.2e18.
    for (const int number : numbers)
        result = std::min<std::int64_t>(adds ? result + number : result * number, std::numeric_limits<int>::max());
    return int(result);
}

int TutorialNumber(int gameType)
{
    // Step 1 asks for a single card, which is therefore the number itself: 5 for addition, 8 for
    // multiplication.
    return TutorialCards(gameType, 1).front();
}

std::vector<int> TutorialCards(int gameType, int step)
{
    static const std::vector<std::vector<int>> kAdded{{5}, {2, 3}, {1, 2, 2}}, kMultiplied{{8}, {2, 4}, {1, 2, 4}};
    return engine::At(gameType == GAME_TYPE_PLUS ? kAdded : kMultiplied, step - 1);
}

bool SolvesTutorialStep(int gameType, int step, std::string_view reading)
{
    const std::vector<int> numbers = NumbersOf(reading);
    // Each card must be one digit and its "_": step 2 takes four characters, as in "2_3_".
    const bool areSingleDigits = std::ssize(reading) == 2 * step;
    // 2 * 2 * 2 makes 8 with three cards too, but is turned down; "1_1_8_" passes.
    return areSingleDigits && std::ssize(numbers) == step && ResultOf(gameType, numbers) == TutorialNumber(gameType) &&
           reading != "2_2_2_";
}

std::optional<NumberRange> FirstBubbleRange(int level, int index)
{
    if (level < 0 || level >= std::ssize(kFirstBubbleRanges))
        return std::nullopt;
    // Bubbles after the sixth share its range. The index must not be negative.
    return kFirstBubbleRanges[level][std::min(index, kFirstBubbles - 1)];
}

float BubbleDiameter(const Level& level, int number)
{
    const int span = level.Max() - level.Min();
    // For numbers 3 to 7, a 5 gives 280 + 2 * 140 / 4 = 350. A level with a single value has span
    // 0 and gets the smallest size.
    return BUBBLE_MIN_DIAM + (span == 0 ? 0 : (number - level.Min()) * (BUBBLE_MAX_DIAM - BUBBLE_MIN_DIAM) / span);
}

bool EarnsGoldFish(int level, int rightAnswers)
{
    // Up to level 5 the answers 2, 4, 6 earn one, later 3, 6, 9. The lower bound keeps out 0,
    // which any divisor divides.
    return rightAnswers >= 2 && rightAnswers % (level <= kLastEasyLevel ? 2 : 3) == 0;
}

} // namespace Zelto::Card::Number
