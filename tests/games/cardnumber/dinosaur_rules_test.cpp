/*
 * Checks the dinosaur game's arithmetic from the drawing of a question to the reading of the cards
 * that answer it, and then the map. Piles and operands are drawn at random, so these tests repeat
 * their draws and check either every result or the set of all results. Mode and level data sit in
 * a shared GameDataManager, which has to be set before anything is drawn. Equations, card merging
 * and the map's placement get their input directly and need no such setting.
 */
#include "engine/base/random.h"
#include "games/cardnumber/dinosaur/data/question_ctrl.h"
#include "games/cardnumber/dinosaur/map/placement.h"
#include "games/cardnumber/dinosaur/play/number_game_ctrl.h"
#include "tests/support/engine_test.h"

namespace Zelto::CardNumber {
namespace {

using testing::AnyOf, testing::ElementsAre;

struct DinosaurRules : EngineTest
{
    // The generator is handed a level and at times a number, but no mode. Without this call first,
    // it would draw by whatever the previous case left in the manager.
    static void Choose(GameMode mode, int level)
    {
        GameDataManager& data = GameDataManager::GetInstance();
        data.mCurrentGameMode = mode;
        data.levelData = LevelData::Of(mode, level);
    }

    static std::vector<Ice> Pile(GameMode mode, int level)
    {
        Choose(mode, level);
        return QuestionCtrl::GenLevelQuestion(level);
    }

    static std::vector<int> PlacesOf(ObstacleType type, const std::vector<Ice>& pile)
    {
        std::vector<int> places;
        for (int i = 0; i < std::ssize(pile); ++i)
            if (pile[i].obstacleType == type)
                places.push_back(i);
        return places;
    }
};

TEST_F(DinosaurRules, TheHintAnswersEveryQuestionOfEveryLevel)
{
    for (int mode = 0; mode < kModeCount; ++mode)
        for (int level = 0; level < 19; ++level)
            for (int round = 0; round < 20; ++round)
                for (const Ice& ice : Pile(GameMode(mode), level)) {
                    if (ice.obstacleType == ObstacleType::Bomb)
                        continue;
                    // In the adding modes the sign of the draw holds the operator: -5 means minus
                    // 5 and 5 means plus 5. That is why the operator is read from it first and the
                    // solution and the equation then get the bare amount.
                    const int drawn = QuestionCtrl::GenEachQuestionNumber(level, ice.number);
                    const Operator op = mode >= 2 ? Operator::MUL : drawn < 0 ? Operator::SUB : Operator::ADD;
                    const Solution solution = Solution::Of(GameMode(mode), op, std::abs(drawn), ice.number);
                    ASSERT_FALSE(solution.isOneNumber && solution.cards.front() == 0) << "no number begins like this";
                    std::string reading;
                    for (const int card : solution.cards) {
                        ASSERT_GE(card, 0);
                        ASSERT_TRUE(card <= 9 || (mode == 3 && drawn == 1)) << "there is no such card: " << card;
                        // As one number, the cards 1 and 2 give 12, and the separator added below
                        // closes it. As separate cards they give 1_2_ and then a second separator,
                        // so Equation has to pass over an empty part.
                        reading += std::to_string(card) + (solution.isOneNumber ? "" : "_");
                    }
                    ASSERT_EQ(Equation(reading + "_", op, std::abs(drawn)).Value(), ice.number)
                        << "mode " << mode << ", level " << level << ", operand " << drawn;
                }
}

TEST_F(DinosaurRules, ANewKindOfIceLiesInTheFirstRowUntilItsTipIsHeard)
{
    using enum ObstacleType;
    for (int round = 0; round < 20; ++round) {
        const std::vector<Ice> first = Pile(GAME_MODE_ADD_20, 0), second = Pile(GAME_MODE_ADD_20, 1);
        EXPECT_THAT(PlacesOf(Normal, first), ElementsAre(0, 1, 2, 3, 4, 5, 6, 7));
        EXPECT_THAT(PlacesOf(Lightning, second), ElementsAre(AnyOf(0, 1), 8));
        for (const bool hasHeardTip : {false, true}) {
            // The pile is drawn by this flag, so it must be set before Pile is called. Place 8
            // holds a bomb either way; the other bomb moves from place 0 or 1 to place 10 or 11
            // once the tip was heard.
            GameSave::Read()->isPlayedBoomGuide = hasHeardTip;
            const std::vector<Ice> third = Pile(GAME_MODE_ADD_20, 2);
            EXPECT_THAT(PlacesOf(Lightning, third), ElementsAre(7));
            if (hasHeardTip)
                EXPECT_THAT(PlacesOf(Bomb, third), ElementsAre(8, AnyOf(10, 11)));
            else
                EXPECT_THAT(PlacesOf(Bomb, third), ElementsAre(AnyOf(0, 1), 8));
        }
    }
}

TEST_F(DinosaurRules, OperandsKeepToTheirRow)
{
    const struct
    {
        GameMode mode;
        int level, target;
        std::set<int> operands;
    } cases[] = {
        {GAME_MODE_ADD_20, 0, 4, {1, 2, 3}},
        {GAME_MODE_ADD_SUB_100, 2, 70, {-20, -10, 10, 20, 30, 40, 50}}, // whole tens, and no card of 100
        {GAME_MODE_ADD_SUB_100, 3, 37, {-2, -1, 1, 2, 3, 4}},           // nothing carried
        {GAME_MODE_MULTI_SINGLEDIGIT, 0, 12, {2, 3, 4, 6}},
        {GAME_MODE_MULTI_SINGLEDIGIT, 2, 0, {0}},
        {GAME_MODE_MULTI_MULTIDIGIT, 6, 36, {3}},
        {GAME_MODE_MULTI_MULTIDIGIT, 2, 36, {2, 3}},
        {GAME_MODE_MULTI_MULTIDIGIT, 0, 10, {1, 10}},
    };
    for (const auto& [mode, level, target, operands] : cases) {
        Choose(mode, level);
        std::set<int> drawn;
        // In the adding modes the cards must make the target less the operand: for 37, the operand
        // -2 asks for 39, while -3 would ask for 40 and so for a carry. The sets must match
        // exactly, so there are enough draws that an allowed operand is hardly ever missed.
        for (int i = 0; i < 200; ++i)
            drawn.insert(QuestionCtrl::GenEachQuestionNumber(level, target));
        EXPECT_EQ(drawn, operands) << NameOf(mode) << ", target " << target;
    }
}

TEST_F(DinosaurRules, ThreeDigitNumbersAreRationed)
{
    std::vector<int> large = {100, 200, 300, 400, 500, 600, 700, 800};
    // The three sizes add up to the eight numbers of the pool. The last call asks for nine and
    // gets five, as many as are left after one and two are gone, so keep the calls in this order.
    EXPECT_EQ(QuestionCtrl::GenVal(large, 4, 1).size(), 1u);
    EXPECT_EQ(QuestionCtrl::GenVal(large, 4, 0.5f).size(), 2u);
    EXPECT_EQ(QuestionCtrl::GenVal(large, 9, -1).size(), 5u);
}

TEST_F(DinosaurRules, AnEquationIsSpokenAsItIsReckoned)
{
    EXPECT_THAT(Equation("12_3_", Operator::SUB, 5).Spoken(true),
                ElementsAre("12", "jia", "3", "jian_rising", "5", "deng", "10"));
    EXPECT_THAT(Equation("12_", Operator::SUB, 2).Spoken(true), ElementsAre("12", "jian", "2", "deng", "10"));
    EXPECT_THAT(Equation("12_", Operator::MUL, 4).Spoken(false),
                ElementsAre("12", "cheng", "4", "deng", "48", "error", "48"));
    // A negative result is spoken as fu and its amount, here for 1 - 5 = -4. With false as the
    // argument, error and the result follow once more.
    EXPECT_THAT(Equation("1_", Operator::SUB, 5).Spoken(false),
                ElementsAre("1", "jian_rising", "5", "deng", "fu", "4", "error", "fu", "4"));
    EXPECT_THAT(Equation("999_", Operator::ADD, 2).Spoken(false), ElementsAre("large"));
    // The product is 3486784401, more than a signed 32-bit number holds. It must still be found
    // large, and not be spoken as a wrapped negative number.
    EXPECT_THAT(Equation("9_9_9_9_9_9_9_9_9_", Operator::MUL, 9).Spoken(false), ElementsAre("large"));
    // Value keeps the low 32 bits: 65536 times 65536 is 2 to the power of 32, which leaves 0, and
    // tripling that changes nothing. The sum below, a one with fifteen zeros, wraps to a negative
    // number in the same way.
    EXPECT_EQ(Equation("65536_65536_", Operator::MUL, 3).Value(), 0);
    EXPECT_EQ(Equation("999999999999999_", Operator::ADD, 1).Value(), -1530494976);
}

TEST_F(DinosaurRules, CardsEdgeToEdgeAreOneNumber)
{
    const auto card = [](const char* text, float x, float y = 0.4f) {
        return CardService::Card{{x, y, x + 0.1f, y, x + 0.1f, y + 0.2f, x, y + 0.2f}, text};
    };
    // Cards are 0.1 wide and 0.2 high. A gap of 0.005 still joins two digits and one of 0.015
    // parts them, as does a shift of 0.11 in height. A leading 0 stays alone, a fourth digit
    // starts a new number, and rows are read one after the other even if their cards alternate
    // from left to right.
    const std::pair<NumberGameCtrl::Cards, const char*> cases[] = {
        {{card("2", 0.205f), card("1", 0.1f)}, "12_"},
        {{card("1", 0.1f), card("2", 0.215f)}, "1_2_"},
        {{card("0", 0.1f), card("5", 0.2f)}, "0_5_"},
        {{card("5", 0.1f), card("0", 0.2f)}, "50_"},
        {{card("1", 0.1f), card("2", 0.2f), card("3", 0.3f), card("4", 0.4f)}, "123_4_"},
        {{card("1", 0.1f), card("2", 0.2f, 0.51f)}, "1_2_"},
        {{card("1", 0.1f), card("3", 0.15f, 0.7f), card("2", 0.2f), card("4", 0.25f, 0.7f)}, "12_34_"},
    };
    for (const auto& [cards, reading] : cases)
        EXPECT_EQ(NumberGameCtrl::GetMergeCard(cards), reading);
}

TEST_F(DinosaurRules, TheMapShowsTheNextDinosaurAndHoldsTheLastThreeBack)
{
    GameSave save;
    // At the top of each pass the dinosaurs with ids below rescued are unlocked, so the next one
    // to rescue has the id rescued itself.
    for (int rescued = 0; rescued <= Common::kDinosaurCount; save.mapAnimals[rescued++].isUnlocked = true) {
        for (int round = 0; round < 30; ++round) {
            const std::vector<PlacedDinosaur> placed = DrawPlacement(save, 1);
            ASSERT_THAT(placed.size(), AnyOf(4u, 5u, 6u));
            EXPECT_TRUE(rescued == Common::kDinosaurCount || placed[0].id == rescued);
            for (const auto [spot, id] : placed) {
                EXPECT_NE(spot, 1);
                // Up to eight rescues the highest id shown is 8. After that the limit rises with
                // each rescue, so 9, 10 and 11 don't appear before their turn.
                EXPECT_LE(id, std::clamp(rescued, 8, 11));
                EXPECT_EQ(std::ranges::count(placed, spot, &PlacedDinosaur::spot), 1);
                EXPECT_LE(std::ranges::count(placed, id, &PlacedDinosaur::id), 2);
            }
        }
    }
}

} // namespace
} // namespace Zelto::CardNumber
