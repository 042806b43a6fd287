// What the feeding scene and the addition machine want, and a short way into them.

#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/doors/games/catalogue.h"
#include "desktop/doors/games/table_wish.h"
#include "desktop/play/verb.h"
#include "games/animalmath/data/animal_save.h"
#include "games/animalmath/data/game_resource_manager.h"
#include "games/animalmath/data/resource_download_page.h"
#include "games/animalmath/feed/animal_math_feed_conroller.h"
#include "games/animalmath/feed/animal_math_number_guide.h"
#include "games/animalmath/feed/animal_math_plus_guider.h"
#include "games/animalmath/plus/animal_math_entity_plus_controller.h"
#include "games/animalmath/plus/animal_math_entity_plus_service.h"
#include "games/animalmath/plus/machine_guide.h"
#include "games/kit/skeletons/skeleton_bundle_loader.h"

namespace desk::visit {
namespace {

using namespace AnimalMath;
using Machine = AnimalMathEntityPlusController;

/// Or a wrong card of the last question that comes back to its place would count as one that was never taken away.
constexpr char kPauseToLook[] = "wait 1";

// The first five characters are cut off unread, so each food name must begin with "food_". What is
// left is the word for the card, except that "food_greens" lies on the table as "cauliflower".
std::string FaceOf(int food)
{
    const std::string name = FoodDataManager::GetFoodName(food).substr(std::string_view("food_").size());
    return name == "greens" ? "cauliflower" : name;
}

// Each face brings its own leading space, so the result can be put straight behind "lay math": 2
// and "dot" give " dot dot". A count of zero or less gives an empty string.
std::string Times(int count, const std::string& face)
{
    std::string faces;
    while (count-- > 0)
        faces += " " + face;
    return faces;
}

std::string Cards(int count, const std::string& face)
{
    return fmt::format("{} {} card{}", count, face, count == 1 ? "" : "s");
}

// Both callers ask this before anything else, since a dialog comes before the board and the
// question. An empty result means that neither dialog is shown and the caller may go on.
std::optional<Wish> WishOfDialogs()
{
    if (IsShown("SettlementDialog*"))
        return TellOfButton("SettlementDialog*/ConfirmBtn", "The visit is over. Go on with the yellow button");
    if (IsShown("PauseDialog*"))
        return Wish::Nothing("Go on with the yellow button, or leave with the violet one");
    return std::nullopt;
}

/// What lays the order on the number board; the wrong answer has one piece more or fewer.
std::string LayOrder(Order order, bool isWrong)
{
    // A single piece becomes two and three become two, so the wrong answer never asks for zero
    // cards. The order is a copy, so the caller's question stays as it was.
    if (isWrong)
        order[0].count += order[0].count > 1 ? -1 : 1;
    // With card pairs the amount is a number card beside one food card, and only the first portion
    // counts: three of grass give "lay math grass 3". Otherwise each piece is a card of its own:
    // "lay math grass grass grass".
    if (GameDataManager::instance.TakesCardPairs())
        return fmt::format("lay math {} {}", FaceOf(order[0].food), order[0].count);
    std::string move = "lay math";
    for (const Portion& portion : order)
        move += Times(portion.count, FaceOf(portion.food));
    return move;
}

/// By what lies there already, since laying more would not mend too much.
std::string TellOrder(const Order& order)
{
    // Counts are added up by face, so two portions of the same food become one entry here, while
    // the sentence still names them one after the other.
    std::map<std::string, int> faces;
    int asked = 0;
    std::string wanted;
    const auto want = [&](int count, const std::string& face, const std::string& words) {
        faces[face] += count;
        asked += count;
        wanted += (wanted.empty() ? "" : " and ") + words;
    };
    if (GameDataManager::instance.TakesCardPairs()) {
        want(1, FaceOf(order[0].food), fmt::format("one {} card", FaceOf(order[0].food)));
        want(1, std::to_string(order[0].count), fmt::format("the number {} edge to edge", order[0].count));
    } else {
        for (const Portion& portion : order)
            want(portion.count, FaceOf(portion.food), Cards(portion.count, FaceOf(portion.food)));
    }
    if (LieOthersThan(faces))
        return fmt::format("Only {} may lie there. A right click takes a card off", wanted);
    // Only the number of cards is compared from here on. Which faces lie there has been settled by
    // LieOthersThan above, so that test has to stay first.
    const int laid = int(TheTable().Look().cards.size());
    if (CanTap("Feed/FeedBtn") && laid == asked)
        return "Click the yellow button to feed the animal";
    // The sentence names the whole order and not what is still missing: with one of three cards
    // laid it still says three, and "in all" makes that clear. A card pair is no amount to count
    // up, so it goes without.
    const bool mayCountAnew = laid > 0 && !GameDataManager::instance.TakesCardPairs();
    return fmt::format("Lay {}{}", wanted, mayCountAnew ? " in all" : "");
}

// While the guide runs, its wishes are chores with one right way and no wrong answer. The buttons
// are tried first, because a step that shows one wants a click and no cards.
Wish WishOfNumberGuide(const AnimalMathNumberGuide& guide)
{
    for (const char* button : {"Step5/FeedBtn", "Step10/FeedBtn"})
        if (CanTap(button))
            return Wish::Chore("Click the yellow button to feed the animal", {fmt::format("tap {}", button)});
    // In step 2 nothing is asked, even if the guide is waiting for cards.
    if (!guide.IsWaitingForCards() || guide.CurrentStep() == 2)
        return Wish::Nothing();
    // This step wants one fixed grass card, whatever the guide's question holds, so it must be
    // caught before TellOrder reads that question.
    if (guide.CurrentStep() == 7)
        return Wish::Chore("Lay one grass card", {"card take all", "lay math grass"});
    return Wish::Chore(TellOrder(guide.Question()), {"card take all", LayOrder(guide.Question(), false)});
}

// The checks go from the outside in: dialog, board, number guide, open question. The guide has its
// own question, so the feed's question is looked at only when there is no guide.
Wish WishOfFeeding(AnimalMathFeedConroller& feed)
{
    const bool isPadPhase = GameDataManager::instance.IsPadPhase();
    if (const std::optional<Wish> wish = WishOfDialogs())
        return *wish;
    // The pad phase is played on the board of the addition machine, the rest on the number board.
    if (const std::optional<Wish> wish = WishForBoard(isPadPhase ? Board::Plus : Board::Number))
        return *wish;
    if (AnimalMathNumberGuide::instance)
        return WishOfNumberGuide(*AnimalMathNumberGuide::instance);
    if (!feed.IsQuestionOpen())
        return Wish::Nothing();

    // The button may still stand for the cards of before, until the new ones have been read.
    const auto answer = [&](bool isWrong) {
        Moves moves = {"card take all", LayOrder(feed.Question(), isWrong), "wait 1", "tap Feed/FeedBtn"};
        // Index 1 lies between taking all cards away and laying the wrong ones, so the empty board
        // is there for a while before the next cards come.
        if (isWrong)
            moves.insert(moves.begin() + 1, kPauseToLook);
        return moves;
    };
    return Wish::Question(TellOrder(feed.Question()), answer(false), answer(true));
}

// The sum is given as a number card in every mode. Only the two addends are laid as dots, and only
// in the counting mode.
bool TakesDots(Machine::Field field)
{
    return field != Machine::Sum && GameDataManager::instance.curPlusGameMode == PlusGameMode::CountingCards;
}

// A three in the left field becomes "lay math dot dot dot field 0" with dots, and "lay math 3
// field 0" with number cards.
std::string LayField(Machine::Field field, int count)
{
    return fmt::format("lay math{} field {}", TakesDots(field) ? Times(count, "dot") : fmt::format(" {}", count),
                       int(field));
}

/// The next step in this field; empty if nothing is missing there.
std::string TellField(const Machine& machine, Machine::Field field)
{
    // Without a guide all fields are open at once. With one, only the field that it asks for is,
    // and the others are not yet called incomplete.
    const bool takesDots = TakesDots(field),
               isOpen = !MachineGuide::instance || MachineGuide::instance->AskedField() == field;
    const int asked = machine.Asked(field);
    int cards = 0, laid = 0;
    bool isSpoilt = false; // One card of the wrong kind, and the machine heeds none on the board.
    for (const Card& card : TheTable().Look().cards) {
        if (!FieldsOf(Board::Plus)[field].Contains(card.centre))
            continue;
        // A face that begins with a digit counts by its value, any other card counts as one. So
        // the cards 2 and 3 make 5, and five dots make 5 as well.
        const bool isNumber = std::isdigit((unsigned char)card.face[0]);
        isSpoilt |= takesDots ? card.face != "dot" : !isNumber;
        laid += isNumber ? std::stoi(card.face) : 1;
        ++cards;
    }
    // An addend may be put together from several cards, but the sum has to be one single card: 2
    // and 3 in the lower field are not taken for 5.
    const bool isRight = laid == asked && (cards == 1 || field != Machine::Sum);
    // A card of the wrong kind is reported even in a field that the guide has not asked for, since
    // it keeps the machine from heeding the whole board.
    if (!isSpoilt && (isRight || !isOpen))
        return {};

    // The array is indexed by the field's value, so its words must keep the order of Left, Right
    // and Sum.
    const char* place = std::array{"left", "right", "lower"}[field];
    const std::string wanted =
        takesDots ? fmt::format("{} yellow dot{}", asked, asked == 1 ? "" : "s") : fmt::format("the {}", asked);
    // Too few dots can be filled up, so three of five lead to "needs 5 yellow dots in all" below.
    // A number card that is not the right one has to go first, even if its value is too small.
    if (isSpoilt || laid > asked || (cards > 0 && !takesDots))
        return fmt::format("Only {} may lie in the {} field: a right click takes a card off, the broom all", wanted,
                           place);
    return cards > 0 ? fmt::format("The {} field needs {} in all", place, wanted)
                     : fmt::format("Lay {} in the {} field", wanted, place);
}

// With the guide running the wish is a chore, otherwise a question with a right and a wrong
// answer. Both build their moves with the same `lay`, so they always start from a cleared board.
Wish WishOfMachine(Machine& machine)
{
    if (const std::optional<Wish> wish = WishOfDialogs())
        return *wish;
    if (const std::optional<Wish> wish = WishForBoard(Board::Plus))
        return *wish;
    if (machine.isRunGuide && CanTap("Step11/Button"))
        return Wish::Chore("Click the yellow button to start the machine", {"tap Step11/Button"});
    if (!AnimalMathEntityPlusService::instance->IsQuestionOpen() || machine.IsAnswering())
        return Wish::Nothing();

    std::string sentence;
    // Only the first field that lacks something is spoken of, in the order left, right, lower. If
    // the sentence stays empty, all three are in order and just the button is missing.
    for (const Machine::Field field : {Machine::Left, Machine::Right, Machine::Sum})
        if (sentence.empty())
            sentence = TellField(machine, field);
    // All three fields are laid anew, even if the sentence speaks of one only. The addends are
    // always the right ones, and only the sum is chosen by the caller.
    const auto lay = [&](int sum) -> Moves {
        return {"card take all", LayField(Machine::Left, machine.Asked(Machine::Left)),
                LayField(Machine::Right, machine.Asked(Machine::Right)), LayField(Machine::Sum, sum)};
    };
    const int sum = machine.Asked(Machine::Sum);
    if (machine.isRunGuide)
        return sentence.empty() || machine.IsBusy() ? Wish::Nothing() : Wish::Chore(sentence, lay(sum));

    const auto answer = [&](int sum) {
        Moves moves = lay(sum);
        if (sum != machine.Asked(Machine::Sum))
            moves.insert(moves.begin() + 1, kPauseToLook);
        moves.insert(moves.end(), {"wait 1", "tap CheckBtn"});
        return moves;
    };
    // The wrong answer is one too small with the right addends: for 2 and 3 it lays a 4. Since it
    // differs from the asked sum, `answer` adds the pause by itself.
    return Wish::Question(sentence.empty() ? "Click the yellow button to start the machine" : sentence, answer(sum),
                          answer(sum - 1));
}

const Game kFeeding{WishOfFeeding}, kMachine{WishOfMachine};

// The steps build on each other: catalogue, pack, skeleton bundles, state of the game, scene.
// PassThrough returns only when its page is done, so each step finds the result of the one before.
void OpenVisit(Words& words)
{
    const int slot = words.Integer();
    const bool isAddition = words.Take("addition");
    GameResourceManager& pack = GameResourceManager::GetInstance();
    if (pack.GetBookPayloads().empty())
        FetchCatalogue();
    constexpr char page[] = "AnimalMath/Prefabs/UI/ResourceDownload";
    if (!pack.IsBookResourceDownloaded(pack.kBookId))
        PassThrough(page, [&](Object& it, Action done) { it.Get<ResourceDownloadPage>()->Launch(pack.kBookId, done); });

    using Loader = SkeletonBundleLoader;
    // The pack can be opened only now that it is downloaded, and the base path below comes from it
    // too.
    const AnimalResource bundles = At(pack.OpenPack()->animalsAni, SpeciesOf(slot));
    Loader::SetBasePath(*pack.GetResourceBasePath());
    Loader::Unload(true);
    PassThrough(page, [&](Object& it, Action done) {
        // PassThrough builds its page hidden, so it is switched on here before the bundles are
        // loaded through it.
        it.SetActive(true);
        Loader::LoadBundles(*it.Get<ResourceDownloadPage>(), bundles.androidUrls, done, true);
    });
    // This looks the figure up among the loaded bundles and uses the result at once, so it may be
    // called only after the bundles have arrived.
    const auto figure = [&](bool isChild) {
        const std::string name = kSpecies[SpeciesOf(slot)].FigureName(isChild);
        return Loader::Find(name, true)->LoadTemplate(name);
    };

    // Scene::Load is handed nothing but a name. Level, area, slot and both figures must therefore
    // be set before it is called.
    GameDataManager& game = GameDataManager::instance;
    AnimalSave::SetGameLevel(isAddition ? GameLevel::Addition : GameLevel::Feeding);
    game.EnterArea(AreaOf(slot));
    game.BeginVisit(slot);
    game.childAnimalObj = figure(true);
    game.oldAnimalObj = figure(false);
    Scene::Load("AnimalMathFeed");
}

const Verb kAnimalVisit{"animal visit", "SLOT [addition]",
                        "opens the feeding scene for a slot from 0 to 59 without the zoo, downloading the pack first",
                        Verb::Move, OpenVisit};

} // namespace
} // namespace desk::visit
