#pragma once

#include <string_view>
#include <vector>

#include "foundation/prelude.h"

namespace Zelto::CardNumber {

enum class GameMode
{
    GAME_MODE_ADD_20,
    GAME_MODE_ADD_SUB_100,
    GAME_MODE_MULTI_SINGLEDIGIT,
    GAME_MODE_MULTI_MULTIDIGIT
};
constexpr int kModeCount = 4;
using enum GameMode;

std::string_view NameOf(GameMode mode);
/// Whether cards that lie edge to edge are the digits of one number.
constexpr bool MergesDigits(GameMode mode)
{
    return mode == GAME_MODE_ADD_SUB_100 || mode == GAME_MODE_MULTI_MULTIDIGIT;
}

// The levels of each mode that bring in a new kind of ice.
constexpr int kLightningLevel = 1, kBombLevel = 2;

struct NumberRange
{
    int min = 0, max = 0;
};

struct PercentageRange
{
    double min = 0, max = 0;
};

/// What one level asks. Its ranges include both ends.
struct NumberLevel1
{
    int levelId = 0;                 ///< Its place among the mode's rows, from 1.
    NumberRange numberRange;         ///< Adding: the numbers on the ice.
    NumberRange questionNumberRange; ///< Adding: the operands, below 0 subtracted. Long multiplying: the first factors.
    bool integralTens = false;       ///< Whole tens only.
    bool isCarry = false;            ///< Carrying and borrowing may be needed.
    bool isExceed20 = true;          ///< Else the first factors are cut down to a stretch of 20.
    std::vector<int> bubbleNumberArray; ///< Times tables: the numbers on the ice.
    std::vector<int> quesNumberArray;   ///< Long multiplying: the second factors.
};

/// How large a level's pile is. Each range is drawn from by RandomInt, which leaves out `max`.
struct NumberLevel1Common
{
    NumberRange selectNumberCount{6, 7}; ///< Different numbers.
    NumberRange genNumberCount{8, 16};   ///< Plain blocks.
    NumberRange bombCount{1, 3}, lightningCount{1, 3};
    NumberRange propsCount{1, 4}; ///< Nothing draws from it: lightning and bombs have their own counts.
    /// Shares of the plain blocks. Those that are neither small nor large are the middle ones.
    PercentageRange smallRemoveCount{0.3, 0.1}, midRemoveCount, largeRemoveCount{0.1, 0.3};
    float threeDigitCount = 0; ///< See QuestionCtrl::GenVal.
};

struct LevelData
{
    static LevelData Of(GameMode mode, int levelIndex);

    std::vector<NumberLevel1> level1; ///< All rows of the mode.
    NumberLevel1Common level1Common;
};

} // namespace Zelto::CardNumber
