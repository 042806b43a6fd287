#pragma once

#include "games/cardnumber/fishing/data/game_data_manager.h"

/// The arithmetic of the fishing game. Levels count from 0. A reading is the text of each number card, followed by "_".
namespace Zelto::Card::Number {

inline constexpr int kMostCards = 7, kGoldFishToWin = 3, kPointsPerBubble = 10, kTutorialSteps = 3;
inline constexpr float BUBBLE_MIN_DIAM = 280, BUBBLE_MAX_DIAM = 420;

/// Only digits, and few enough to be held as a number.
bool IsInteger(std::string_view text);
std::vector<int> NumbersOf(std::string_view reading);
/// The sum or the product, at most the largest int; 0 without numbers.
int ResultOf(int gameType, const std::vector<int>& numbers);

/// What the tutorial's bubble carries.
int TutorialNumber(int gameType);
/// The cards that a step, from 1, asks for. Others that make the number with as many cards solve it too.
std::vector<int> TutorialCards(int gameType, int step);
bool SolvesTutorialStep(int gameType, int step, std::string_view reading);

struct NumberRange
{
    int least = 0, most = 0;
};
/// What the bubble with this index may carry when an addition level begins. None beyond the table.
std::optional<NumberRange> FirstBubbleRange(int level, int index);

/// Grows with the number; one outside the level's range gives a size outside the usual two.
float BubbleDiameter(const Level& level, int number);
bool EarnsGoldFish(int level, int rightAnswers);

} // namespace Zelto::Card::Number
