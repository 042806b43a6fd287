#pragma once

#include "games/cardnumber/dinosaur/data/level_data.h"

namespace Zelto::CardNumber {

enum class ObstacleType
{
    Normal,
    Lightning, ///< Takes all blocks in view that have its number.
    Bomb
};

enum class ObstacleSize
{
    Small,
    Middle,
    Large
};

struct Ice
{
    ObstacleType obstacleType = ObstacleType::Normal;
    ObstacleSize obstacleSize = ObstacleSize::Middle;
    int number = -1; ///< A bomb has none.
    int uiIndex = 0; ///< Its look, 1 or 2, which the panel draws.
};

/// Draws piles and questions from the data manager's `levelData`. Past a mode's last level its last row is played, in
/// long multiplying the one before.
namespace QuestionCtrl {

/// Three to a row, from the judge line downwards. Uses the level's row up.
std::vector<Ice> GenLevelQuestion(int levelId);
/// The operand that goes with a block's number; below 0 it is subtracted.
int GenEachQuestionNumber(int levelId, int target);
/// Moves up to `count` values out of `allVal`. `threeDigitCount` limits those of 100 and more: 1 means one, 0.5 half
/// of `count`, 0.4 some number below that, all else any. One too many costs its draw.
std::vector<int> GenVal(std::vector<int>& allVal, int count, float threeDigitCount);
/// All divisors, rising.
std::vector<int> Factorization(int number);

} // namespace QuestionCtrl
} // namespace Zelto::CardNumber
