/*
 * Holds the question tables of the four modes and the sizes of the piles, and puts together the
 * data of a level from them. LevelData::Of picks the table by mode and the pile by level index,
 * then numbers the rows in a copy, so the tables themselves never change. The order of rows is the
 * order of levels.
 */
#include "games/cardnumber/dinosaur/data/level_data.h"

#include "engine/base/names.h"

namespace Zelto::CardNumber {
namespace {

// clang-format off
const std::vector<NumberLevel1> kAddWithin20 = {
    {.numberRange{2, 10}, .questionNumberRange{1, 10}},
    {.numberRange{4, 12}, .questionNumberRange{1, 12}},
    {.numberRange{6, 14}, .questionNumberRange{1, 14}},
    {.numberRange{8, 16}, .questionNumberRange{1, 16}},
    {.numberRange{10, 18}, .questionNumberRange{1, 18}},
    {.numberRange{6, 18}, .questionNumberRange{1, 18}},
    {.numberRange{4, 20}, .questionNumberRange{1, 20}},
    {.numberRange{8, 20}, .questionNumberRange{1, 20}},
    {.numberRange{12, 20}, .questionNumberRange{1, 20}},
    {.numberRange{14, 20}, .questionNumberRange{1, 20}},
    {.numberRange{2, 20}, .questionNumberRange{1, 20}},
};

// The sign of the operand chooses the operation: a range below 0 gives only subtractions, one
// across 0 gives both. Ice with 50 and an operand of 20 is answered with 30; with -20 it is
// answered with 70. The rows begin with whole tens, turn to small operands, and then widen, with
// carrying allowed in some of them.
const std::vector<NumberLevel1> kAddSubWithin100 = {
    {.numberRange{20, 70}, .questionNumberRange{10, 30}, .integralTens = true},
    {.numberRange{30, 70}, .questionNumberRange{-30, -10}, .integralTens = true},
    {.numberRange{20, 90}, .questionNumberRange{-50, 50}, .integralTens = true},
    {.numberRange{25, 50}, .questionNumberRange{-4, 4}},
    {.numberRange{35, 80}, .questionNumberRange{-9, 9}},
    {.numberRange{30, 70}, .questionNumberRange{10, 30}},
    {.numberRange{40, 99}, .questionNumberRange{20, 50}},
    {.numberRange{20, 80}, .questionNumberRange{-9, 20}},
    {.numberRange{20, 49}, .questionNumberRange{5, 19}, .isCarry = true},
    {.numberRange{50, 99}, .questionNumberRange{20, 40}, .isCarry = true},
    {.numberRange{25, 69}, .questionNumberRange{10, 30}, .isCarry = true},
    {.numberRange{15, 45}, .questionNumberRange{-25, -11}},
    {.numberRange{20, 40}, .questionNumberRange{-55, -31}},
    {.numberRange{30, 60}, .questionNumberRange{-40, -21}},
    {.numberRange{25, 49}, .questionNumberRange{-29, -15}, .isCarry = true},
    {.numberRange{45, 70}, .questionNumberRange{-49, -25}, .isCarry = true},
    {.numberRange{0, 99}, .questionNumberRange{-99, 99}, .isCarry = true},
};

// Only the products are listed; the other ranges stay at 0 in this mode. Ice with 24 and a factor
// of 6 is answered with 4. The last row holds every product of two factors from 1 to 9 except 1
// itself. A row need not be sorted: the third has its 0 between 9 and 10, so its ends are not its
// smallest and largest numbers.
const std::vector<NumberLevel1> kTimesTables = {
    {.bubbleNumberArray{2, 3, 4, 5, 6, 7, 8, 9}},
    {.bubbleNumberArray{5, 10, 15, 20, 25, 30}},
    {.bubbleNumberArray{4, 5, 6, 7, 8, 9, 0, 10, 15, 20, 25, 30, 35, 40, 45}},
    {.bubbleNumberArray{4, 6, 8, 9, 10, 12, 15, 16, 20}},
    {.bubbleNumberArray{12, 14, 16, 18, 21, 24, 27, 28, 32, 36}},
    {.bubbleNumberArray{4, 6, 8, 9, 10, 12, 14, 15, 16, 18, 20}},
    {.bubbleNumberArray{12, 14, 18, 21, 24, 27, 28, 32, 36}},
    {.bubbleNumberArray{24, 28, 30, 35, 36, 40, 42, 48, 49, 54, 56, 63}},
    {.bubbleNumberArray{20, 21, 24, 25, 27, 28, 30, 32, 35, 36, 40, 42, 45, 48, 49}},
    {.bubbleNumberArray{16, 18, 24, 27, 32, 36, 40, 45}},
    {.bubbleNumberArray{40, 45, 48, 54, 56, 63, 64, 72, 81}},
    {.bubbleNumberArray{30, 32, 35, 36, 40, 42, 48, 49, 54, 56}},
    {.bubbleNumberArray{2, 3, 4, 5, 6, 7, 8, 9, 10, 12, 14, 15, 16, 18, 20, 21, 24, 25,
                        27, 28, 30, 32, 35, 36, 40, 42, 45, 48, 49, 54, 56, 63, 64, 72, 81}},
};

// The numbers on the ice are not listed but follow from a first factor out of the range and a
// second out of the list. The first row multiplies 10, 20, 30, 40 or 50 by 1 to 5, which gives 10
// to 250; the last reaches from 11 * 6 = 66 to 51 * 9 = 459. numberRange stays at 0 here, so it
// says nothing about the products.
const std::vector<NumberLevel1> kLongMultiplying = {
    {.questionNumberRange{10, 50}, .integralTens = true, .quesNumberArray{1, 2, 3, 4, 5}},
    {.questionNumberRange{10, 50}, .integralTens = true, .quesNumberArray{3, 4, 5, 6, 7, 8}},
    {.questionNumberRange{11, 41}, .isCarry = true, .quesNumberArray{2, 3, 4}},
    {.questionNumberRange{11, 51}, .isCarry = true, .quesNumberArray{2, 3, 4, 5, 6, 7, 8}},
    {.questionNumberRange{10, 51}, .isCarry = true, .quesNumberArray{1, 2, 3, 4, 5, 6, 7, 8, 9}},
    {.questionNumberRange{11, 41}, .isCarry = true, .quesNumberArray{2, 5}},
    {.questionNumberRange{11, 71}, .quesNumberArray{2, 5}},
    {.questionNumberRange{21, 81}, .isCarry = true, .isExceed20 = false, .quesNumberArray{2, 3, 4}},
    {.questionNumberRange{21, 81}, .isExceed20 = false, .quesNumberArray{3, 4, 5, 6}},
    {.questionNumberRange{11, 51}, .quesNumberArray{2, 3, 4, 5}},
    {.questionNumberRange{10, 51}, .isExceed20 = false, .quesNumberArray{5, 6, 7, 8}},
    {.questionNumberRange{11, 51}, .isExceed20 = false, .quesNumberArray{6, 7, 8, 9}},
};

/// Of the first levels; all later ones have the usual pile.
const NumberLevel1Common kPiles[] = {
    {.selectNumberCount{4, 4}, .genNumberCount{8, 8},   .bombCount{0, 0}, .lightningCount{0, 0}, .threeDigitCount = 1},
    {.selectNumberCount{4, 4}, .genNumberCount{10, 10}, .bombCount{0, 0}, .lightningCount{2, 2}, .threeDigitCount = 0.5f},
    {.selectNumberCount{6, 4}, .genNumberCount{10, 10}, .bombCount{2, 2}, .lightningCount{1, 1}, .threeDigitCount = 1},
    {.threeDigitCount = 0.4f},
    {.threeDigitCount = 0.4f},
    {.threeDigitCount = 1},
    {.threeDigitCount = 0.4f},
    {.threeDigitCount = -1},
    {.threeDigitCount = -1},
    {.threeDigitCount = 0.4f},
    {.threeDigitCount = -1},
    {.threeDigitCount = -1},
};
// clang-format on

} // namespace

std::string_view NameOf(GameMode mode)
{
    // Works because the modes count up from 0 without gaps. The index is not checked, so a stored
    // number has to pass through GameSave::Mode first.
    return kEnumNames<GameMode>[int(mode)];
}

// The level index affects only the pile. All rows of the mode are returned whatever it is, and the
// caller chooses among them.
LevelData LevelData::Of(GameMode mode, int levelIndex)
{
    // In the order of GameMode, as the mode is the index; a new mode needs its table at the same
    // place. Pointers avoid copying the tables that are not chosen.
    const std::vector<NumberLevel1>* rows[] = {&kAddWithin20, &kAddSubWithin100, &kTimesTables, &kLongMultiplying};
    // Index 1 brings the first lightning and index 2 the first bombs, in step with kLightningLevel
    // and kBombLevel. From index 12 on the defaults apply: 6 different numbers and 8 to 15 plain
    // blocks. The cast turns a negative index into a huge one, which gets the defaults too instead
    // of reading before the array.
    LevelData data{*rows[int(mode)],
                   size_t(levelIndex) < std::size(kPiles) ? kPiles[levelIndex] : NumberLevel1Common()};
    // Ids count from 1 while level indices count from 0, so index 0 belongs to levelId 1. They are
    // given by position, so a row put in between shifts the ids of all that follow.
    int levelId = 0;
    for (NumberLevel1& row : data.level1)
        row.levelId = ++levelId;
    return data;
}

} // namespace Zelto::CardNumber
