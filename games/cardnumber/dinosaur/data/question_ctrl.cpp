/*
 * Builds a level's pile of blocks and the question that goes with a block's number. For the pile,
 * the mode and the level's row give candidate numbers, GenVal draws some of them, PlainBlocks
 * makes shuffled blocks from those, and lightning and bombs are then put in between. For a
 * question, the operands that fit the target are listed and one is drawn. Both find their row
 * through RowIndex, and building a pile can narrow that row in the shared game data.
 */
#include "games/cardnumber/dinosaur/data/question_ctrl.h"

#include <numeric>

#include "engine/base/random.h"
#include "games/cardnumber/dinosaur/data/game_data_manager.h"

namespace Zelto::CardNumber::QuestionCtrl {
namespace {

constexpr int kNarrowedSpan = 20;
constexpr int kFirstSpecialPlace = 7; // Lightning and bombs are spread over the places from here on.

int Draw(NumberRange range)
{
    // The upper end is left out, so `max` itself is not drawn. AllIn, by contrast, includes both
    // ends.
    return RandomInt(range.min, range.max);
}

int DrawShare(PercentageRange shares, int whole)
{
    return RandomInt(int(shares.min * whole), int(shares.max * whole));
}

int AnyOf(const std::vector<int>& values)
{
    // An empty list gives 0, which is also the operand when nothing fits in the adding modes.
    return values.empty() ? 0 : values[RandomInt(0, int(values.size()))];
}

template <class Test>
std::vector<int> AllIn(NumberRange range, Test passes)
{
    std::vector<int> values;
    for (int value = range.min; value <= range.max; ++value)
        if (passes(value))
            values.push_back(value);
    return values;
}

int RowIndex(const GameDataManager& data, int levelId)
{
    const int rows = int(data.levelData.level1.size());
    return levelId < rows ? levelId : rows - (data.mCurrentGameMode == GAME_MODE_MULTI_MULTIDIGIT ? 2 : 1);
}

std::vector<int> NumbersFor(GameMode mode, NumberLevel1& row)
{
    const auto fitsTens = [&](int number) { return !row.integralTens || number % 10 == 0; };
    if (mode == GAME_MODE_MULTI_SINGLEDIGIT)
        return row.bubbleNumberArray;
    if (mode != GAME_MODE_MULTI_MULTIDIGIT)
        return AllIn(row.numberRange, fitsTens);

    NumberRange& factors = row.questionNumberRange;
    // Keeps a window of 21 neighbouring factors: from 11 to 99, its start is one of 11 to 78.
    // `factors` refers to the row itself, so the narrowing outlives this call.
    if (!row.isExceed20) {
        factors.min = RandomInt(factors.min, factors.max - kNarrowedSpan);
        factors.max = factors.min + kNarrowedSpan;
    }
    // Without carrying, the ones digits may make 9 at most: 23 × 3 passes, 24 × 3 does not. A
    // product reached in two ways is listed twice and so is likelier to be drawn.
    std::vector<int> products;
    for (const int first : AllIn(factors, fitsTens))
        for (const int second : row.quesNumberArray)
            if (row.isCarry || first % 10 * (second % 10) <= 9)
                products.push_back(first * second);
    return products;
}

/// Shuffled. The larger the number, the larger its block.
std::vector<Ice> PlainBlocks(const std::vector<int>& values, int count, int small, int large)
{
    std::vector<int> numbers(count), places(count);
    std::ranges::generate(numbers, [&] { return AnyOf(values); });
    std::ranges::sort(numbers);
    std::iota(places.begin(), places.end(), 0);

    using enum ObstacleSize;
    std::vector<Ice> blocks;
    // `k` is a rank among the sorted numbers. Of 10 blocks with `small` 3 and `large` 2, ranks 0
    // to 2 are small, 3 to 7 middle, 8 and 9 large. Drawing every rank once is what shuffles the
    // pile.
    for (const int k : GenVal(places, count, -1))
        blocks.push_back({ObstacleType::Normal, k < small ? Small : k < count - large ? Middle : Large, numbers[k]});
    return blocks;
}

void Insert(std::vector<Ice>& pile, int place, const Ice& ice)
{
    pile.insert(pile.begin() + std::clamp(place, 0, int(pile.size())), ice);
}

/// Upwards from two thirds of the way down.
void Spread(std::vector<Ice>& pile, const std::vector<Ice>& specials)
{
    // With 30 blocks and 2 specials, `deepest` is 20 and the step 6: they go in at 20, then at 14,
    // which pushes the first down by one. The division is reached only when `count` is above 0.
    const int count = int(specials.size()), deepest = int(std::ceil(float(pile.size()) / 3 * 2));
    for (int j = 0; j < count; ++j)
        Insert(pile, deepest - j * std::max((deepest - kFirstSpecialPlace) / count, 1), specials[j]);
}

} // namespace

std::vector<Ice> GenLevelQuestion(int levelId)
{
    GameDataManager& data = GameDataManager::GetInstance();
    const int level = RowIndex(data, levelId);
    const NumberLevel1Common& counts = data.levelData.level1Common;

    std::vector<int> candidates = NumbersFor(data.mCurrentGameMode, At(data.levelData.level1, level));
    const std::vector<int> values = GenVal(candidates, Draw(counts.selectNumberCount), counts.threeDigitCount);
    const int plain = Draw(counts.genNumberCount);
    const int large = DrawShare(counts.largeRemoveCount, plain), small = DrawShare(counts.smallRemoveCount, plain);
    const std::vector<Ice> bombs(Draw(counts.bombCount), {ObstacleType::Bomb});
    std::vector<Ice> lightning(Draw(counts.lightningCount), {ObstacleType::Lightning});

    std::vector<Ice> pile = PlainBlocks(values, plain, small, large);
    for (Ice& ice : lightning)
        ice.number = AnyOf(values);

    // What a level brings in lies in its first row, so that the tip finds it on the line.
    const int pastTheMiddle = (plain + int(lightning.size() + bombs.size())) / 2 + 2;
    if (level == kLightningLevel) {
        Insert(pile, RandomInt(0, 2), At(lightning, 0));
        Insert(pile, pastTheMiddle, At(lightning, 1));
    } else if (level == kBombLevel) {
        const int inFirstRow = RandomInt(0, 2);
        // Once the guide has been played, the first bomb lies further down, at place 8 or 9.
        Insert(pile, GameSave::Read()->isPlayedBoomGuide ? RandomInt(8, 10) : inFirstRow, At(bombs, 0));
        Insert(pile, plain / 2 + 2, At(lightning, 0));
        Insert(pile, pastTheMiddle, At(bombs, 1));
    } else {
        Spread(pile, lightning);
        Spread(pile, bombs);
    }
    return pile;
}

int GenEachQuestionNumber(int levelId, int target)
{
    const GameDataManager& data = GameDataManager::GetInstance();
    const NumberLevel1& row = At(data.levelData.level1, RowIndex(data, levelId));
    const auto divisorsThat = [&](auto passes) {
        std::vector<int> divisors = Factorization(target);
        std::erase_if(divisors, [&](int divisor) { return !passes(divisor, target / divisor); });
        return divisors;
    };

    switch (data.mCurrentGameMode) {
    case GAME_MODE_ADD_20: return AnyOf(AllIn({row.questionNumberRange.min, target - 1}, [](int) { return true; }));
    case GAME_MODE_ADD_SUB_100:
        return AnyOf(AllIn(row.questionNumberRange, [&](int i) {
            // The block to lay is `target - i`. Without carrying, target 47 takes 25 (22 + 25) but
            // not 28 (19 + 28), and target 42 takes -15 (57 - 15). A target of -1, as a bomb has,
            // fits nothing and ends in 0.
            const bool canBeLaid = i > 0 ? i < target : i == 0 || target - i < 100;
            const bool needsNoCarry = i > 0 ? i % 10 <= target % 10 : i < 0 && -i % 10 + target % 10 <= 9;
            return target != -1 && canBeLaid && (!row.integralTens || i % 10 == 0) && (row.isCarry || needsNoCarry);
        }));
    case GAME_MODE_MULTI_SINGLEDIGIT: {
        // 36 takes 4, 6 or 9. A number without such a pair, such as 11, becomes its own operand,
        // which leaves 1 to lay.
        const auto operands = divisorsThat([](int operand, int laid) { return operand <= 9 && laid <= 9; });
        return operands.empty() ? target : AnyOf(operands);
    }
    default: {
        // Without carrying, 96 takes only 3, with 32 to lay: 2 × 48 and 8 × 12, for instance,
        // carry.
        const auto operands = divisorsThat([&](int operand, int laid) {
            return operand >= 2 && operand <= 9 && laid >= 11 && laid <= 99 &&
                   (row.isCarry || operand * (laid % 10) <= 9);
        });
        return AnyOf(!operands.empty() ? operands : target <= 99 ? std::vector{target, 1} : std::vector{1});
    }
    }
}

std::vector<int> GenVal(std::vector<int>& allVal, int count, float threeDigitCount)
{
    // 0 stands for no limit. The `f` on 0.4 matters, as the float would not equal a double 0.4.
    // With a `count` of 10, that case allows 1 to 4.
    const int limit = threeDigitCount == 1      ? 1
                      : threeDigitCount == 0.5f ? count / 2
                      : threeDigitCount == 0.4f ? RandomInt(1, count / 2)
                                                : 0;
    std::vector<int> picked;
    for (int attempt = 0, threeDigitPicks = 0; attempt < count && !allVal.empty(); ++attempt) {
        const auto value = allVal.begin() + RandomInt(0, int(allVal.size()));
        // The refused value stays in `allVal` and the attempt is spent, so fewer than `count`
        // values may come back.
        if (limit > 0 && *value >= 100 && ++threeDigitPicks > limit)
            continue;
        picked.push_back(*value);
        allVal.erase(value);
    }
    return picked;
}

std::vector<int> Factorization(int number)
{
    return AllIn({1, number}, [number](int divisor) { return number % divisor == 0; });
}

} // namespace Zelto::CardNumber::QuestionCtrl
