// How many cards a family needs to answer every question, worked out from what the games can ask.

#include <climits>
#include <set>

#include <fmt/ranges.h>

#include "desktop/table/cards.h"
#include "engine/storage/files.h"
#include "games/animalmath/data/foods.h"
#include "games/animalmath/data/species.h"
#include "games/animalmath/puzzle/puzzle_data.h"
#include "games/cardalphabet/runner/data/game_data_manager.h"
#include "games/cardalphabet/tree/data/level.h"
#include "games/cardnumber/dinosaur/data/equation.h"
#include "games/cardnumber/dinosaur/data/game_data_manager.h"
#include "games/cardnumber/dinosaur/data/question_ctrl.h"
#include "games/cardnumber/fishing/data/rules.h"
#include "tests/support/engine_test.h"

namespace desk {
namespace {

/// How many of each face.
using Cards = std::map<std::string, int>;

Cards Count(const std::vector<std::string>& faces)
{
    Cards cards;
    for (const std::string& face : faces)
        ++cards[face];
    return cards;
}

// A number counts as one card however many digits it has, so {10, 10, 3} gives two of "10" and one
// of "3".
Cards CountNumbers(const std::vector<int>& numbers)
{
    Cards cards;
    for (const int number : numbers)
        ++cards[std::to_string(number)];
    return cards;
}

/// Of all ways to make the number, the one that asks for the fewest cards twice; of these, the shortest.
std::vector<int> EasiestWay(int gameType, int number, std::vector<int> begun = {})
{
    namespace Fishing = Zelto::Card::Number;
    constexpr int kHighestCard = 10;
    // A way that already makes the number is not lengthened. An empty one is passed over, since no
    // card has been laid yet.
    if (!begun.empty() && Fishing::ResultOf(gameType, begun) == number)
        return begun;
    std::vector<int> best;
    // Cards beyond the first of their face come first, then length: {5, 5, 2} costs (1, 3) and {9,
    // 3} costs (0, 2). An empty way means that nothing was found and ranks behind any real one.
    const auto cost = [](const std::vector<int>& way) {
        return way.empty() ? std::pair(INT_MAX, size_t())
                           : std::pair(int(way.size() - CountNumbers(way).size()), way.size());
    };
    // Going on from the last card laid keeps the cards in falling order, so 7 and 3 are tried as
    // {7, 3} but not again as {3, 7}. The limit on the number of cards also ends the recursion
    // where laying 1 leaves a product as it was.
    for (int card = begun.empty() ? kHighestCard : begun.back(); card >= 1 && begun.size() < Fishing::kMostCards;
         --card) {
        begun.push_back(card);
        // Going past the number cuts the branch, as a further card of at least 1 lowers neither a
        // sum nor a product. On equal cost std::min keeps its first argument, so the way found
        // earlier stays.
        if (Fishing::ResultOf(gameType, begun) <= number)
            best = std::min(best, EasiestWay(gameType, number, begun),
                            [&](const auto& a, const auto& b) { return cost(a) < cost(b); });
        // The recursion worked on its own copy, so taking back this one card restores the way for
        // the next candidate.
        begun.pop_back();
    }
    return best;
}

// Gathers, for each deck and face, the largest number that a single call to Need asked for. The
// NeedFor methods feed it from the games' own data and generators, and Listed turns the result
// into the text that the docs have to contain.
class CardsAtHome : public engine::EngineTest
{
protected:
    /// These are laid at the same time.
    void Need(Deck deck, const Cards& cards)
    {
        // The maximum is kept and not the sum, because cards can be used again for the next
        // question. Two 3s for one question and a 3 with a 4 for another leave two 3s and one 4.
        for (const auto& [face, count] : cards)
            mCards[deck][face] = std::max(mCards[deck][face], count);
    }

    void NeedForDinosaurs();
    void NeedForFishing();
    void NeedForPark();
    void NeedForPuzzle();
    void NeedForLetters();

    /// By how many of them are needed, as in "1 × 0 10, 2 × 1 2 3".
    std::string Listed(Deck deck)
    {
        std::vector<std::string> faces = Faces(deck);
        // Faces that are not numbers become 0 here and so come before the positive ones. The
        // stable sort keeps their order in the deck.
        std::ranges::stable_sort(faces, {}, [](const std::string& face) { return std::atoi(face.c_str()); });
        std::map<int, std::vector<std::string>> facesByCount;
        // A face that nothing asked for is entered with 0 and left out of the list. It still
        // counts among the deck's faces, so "each" below appears only when the whole deck shares
        // one count.
        for (const std::string& face : faces)
            if (const int count = mCards[deck][face])
                facesByCount[count].push_back(face);
        std::string list;
        for (const auto& [count, these] : facesByCount)
            list += fmt::format("{}{} × {}", list.empty() ? "" : ", ", count,
                                these.size() == faces.size() ? "each" : fmt::format("{}", fmt::join(these, " ")));
        return list;
    }

private:
    std::map<Deck, Cards> mCards;
};

void CardsAtHome::NeedForDinosaurs()
{
    using namespace Zelto::CardNumber;
    constexpr int kLevels = 18, kPiles = 50; // One level more than the longest mode has.
    GameDataManager& data = GameDataManager::GetInstance();
    for (int mode = 0; mode < kModeCount; ++mode)
        for (int level = 0; level < kLevels; ++level)
            for (int pile = 0; pile < kPiles; ++pile) {
                // Mode and level data are set on the shared manager before the questions are
                // generated, because the generator is handed nothing but the level.
                data.mCurrentGameMode = GameMode(mode);
                data.levelData = LevelData::Of(GameMode(mode), level);
                for (const Ice& ice : QuestionCtrl::GenLevelQuestion(level)) {
                    if (ice.obstacleType == ObstacleType::Bomb)
                        continue;
                    const int operand = QuestionCtrl::GenEachQuestionNumber(level, ice.number);
                    // Modes from 2 upwards multiply. Below that the operand's sign chooses, so -3
                    // becomes a subtraction of 3, and the solution gets the absolute value.
                    const Operator op = mode >= 2 ? Operator::MUL : operand < 0 ? Operator::SUB : Operator::ADD;
                    Cards digits;
                    // This game's numbers are laid digit by digit: a solution with 11 and 12 takes
                    // three cards "1" and one "2" at the same time.
                    for (const int card : Solution::Of(GameMode(mode), op, std::abs(operand), ice.number).cards)
                        for (const char digit : std::to_string(card))
                            ++digits[{digit}];
                    Need(Deck::Numbers, digits);
                }
            }
}

void CardsAtHome::NeedForFishing()
{
    using namespace Zelto::Card::Number;
    GameDataManager::GetInstance().InitPayload();
    for (const int type : {GAME_TYPE_PLUS, GAME_TYPE_MULTIPLICATION}) {
        for (int step = 1; step <= kTutorialSteps; ++step)
            Need(Deck::Numbers, CountNumbers(TutorialCards(type, step)));
        // A number can occur in many levels. The set makes the costly search for its easiest way
        // run once per game type.
        std::set<int> numbers;
        for (const Level& level : GameDataManager::GetInstance().GetLevels(type))
            numbers.insert(level.numbers.begin(), level.numbers.end());
        for (const int number : numbers)
            Need(Deck::Numbers, CountNumbers(EasiestWay(type, number)));
    }
}

void CardsAtHome::NeedForPark()
{
    using namespace AnimalMath;
    for (int index = 0; index < kSpeciesCount; ++index) {
        const Species& species = kSpecies[index];
        const Area area = AreaOf(index * kSlotsPerSpecies);
        // Both appetites, the usual one and the other, can come up, so the larger limit decides.
        const int most = std::max(species.appetite.single.usually.most, species.appetite.single.otherwise.most);
        const int mostInSum = std::max(species.appetite.sum.usually.most, species.appetite.sum.otherwise.most);
        for (const Dish& dish : species.menu) {
            if (dish.weight == 0)
                continue;
            // Foods are matched by name, and the food's card serves as an index into the faces of
            // the Math deck. A dish has to name a listed food, as the search result is used
            // without a check.
            const std::string food = Faces(Deck::Math)[int(std::ranges::find(kFoods, dish.food, &Food::name)->card)];
            // Here an amount is laid as that many cards of the food itself. A part of a sum leaves
            // at least 1 for the other part, so a sum of up to 5 asks for at most 4 of one food.
            if (area == Area::Rainforest)
                Need(Deck::Math, {{food, std::max(most, mostInSum - 1)}});
            // Elsewhere one food card and one number card tell the amount, whatever its size.
            for (int count = 1; area != Area::Rainforest && count <= most; ++count)
                Need(Deck::Math, {{food, 1}, {std::to_string(count), 1}});
        }
        // Both parts are at least 1, so sums start at 2. The grassland takes as many dots as the
        // sum and its numeral; other areas take three numbers, and 2 + 2 = 4 needs two cards "2"
        // and one "4".
        for (int sum = 2; area != Area::Rainforest && sum <= mostInSum; ++sum)
            for (int first = 1; first < sum; ++first)
                Need(Deck::Math, area == Area::Grassland ? Cards{{"dot", sum}, {std::to_string(sum), 1}}
                                                         : CountNumbers({first, sum - first, sum}));
    }
}

void CardsAtHome::NeedForPuzzle()
{
    Need(Deck::Pieces, Count(Faces(Deck::Pieces)));
    // The two food lists of a level are separate needs: the greater count of a food decides, not
    // both together.
    for (const auto& level : Zelto::AnimalPuzzle::GameDataManager::GetLevels())
        for (const auto* foods : {&level.childRightFood, &level.oldRightFood})
            Need(Deck::Food, Count(*foods));
}

void CardsAtHome::NeedForLetters()
{
    const auto runner =
        Zelto::ParseFromFile<Zelto::CardAlphabet::PagePayload>("packs/varnoki_alphabet_card_v2/1/label.json");
    for (const auto& level : runner.value().levels)
        for (const auto& question : level.questions) {
            // A word is laid whole, so a letter that occurs twice in it is needed twice.
            Cards letters;
            for (const char letter : question.word.Cards())
                ++letters[{letter}];
            Need(Deck::Letters, letters);
        }
    const auto tree =
        Zelto::ParseFromFile<std::vector<Zelto::Card::Alphabet::Level>>("packs/tree_alphabet/1/payload.json");
    // Here the letters of an answer are registered one at a time, so a repeated letter still asks
    // for a single card.
    for (const auto& level : tree.value())
        for (const auto& question : level.questions)
            for (const char letter : question.Answer())
                Need(Deck::Letters, {{{letter}, 1}});
}

TEST_F(CardsAtHome, TheDocsTellHowManyAnswerEveryQuestion)
{
    NeedForDinosaurs();
    NeedForFishing();
    NeedForPark();
    NeedForPuzzle();
    NeedForLetters();
    const std::string docs = engine::ReadFile("docs/table.md");
    // The lists are made only after the five gatherers have run, since any of them may raise a
    // count in a deck that another has filled.
    for (const auto& [name, deck] : {std::pair("letters", Deck::Letters),
                                     {"numbers", Deck::Numbers},
                                     {"math", Deck::Math},
                                     {"food", Deck::Food},
                                     {"pieces", Deck::Pieces}}) {
        // The complete row has to match, spacing included. On a mismatch the message shows the row
        // to put into the docs.
        const std::string row = fmt::format("| `{}` | {} |", name, Listed(deck));
        EXPECT_NE(docs.find(row), docs.npos) << "docs/table.md has to say " << row;
    }
}

} // namespace
} // namespace desk
