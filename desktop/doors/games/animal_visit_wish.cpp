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
#include "games/kit/skeletons/skeleton_bundle_loader.h"

namespace desk::visit {
namespace {

using namespace AnimalMath;
using Machine = AnimalMathEntityPlusController;

std::string FaceOf(int food)
{
    const std::string name = FoodDataManager::GetFoodName(food).substr(std::string_view("food_").size());
    return name == "greens" ? "cauliflower" : name;
}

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

std::optional<Wish> WishOfDialogs()
{
    if (IsShown("SettlementDialog*"))
        return Wish::Nothing("The visit is over. Go on with the yellow button on the tablet");
    if (IsShown("PauseDialog*"))
        return Wish::Nothing("Go on with the yellow button, or leave with the violet one");
    return std::nullopt;
}

/// What lays the order on the number board; the wrong answer has one piece more or fewer.
std::string LayOrder(Order order, bool isWrong)
{
    if (isWrong)
        order[0].count += order[0].count > 1 ? -1 : 1;
    if (GameDataManager::instance.TakesCardPairs())
        return fmt::format("lay math {} {}", FaceOf(order[0].food), order[0].count);
    std::string move = "lay math";
    for (const Portion& portion : order)
        move += Times(portion.count, FaceOf(portion.food));
    return move;
}

bool LieOthersThan(std::map<std::string, int> wanted)
{
    return std::ranges::any_of(TheTable().Look().cards, [&](const Card& card) { return --wanted[card.face] < 0; });
}

/// By what lies there already, since laying more would not mend too much.
std::string TellOrder(const Order& order)
{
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
    const int laid = int(TheTable().Look().cards.size());
    if (CanTap("Feed/FeedBtn") && laid == asked)
        return "Click the yellow button to feed the animal";
    const bool mayCountAnew = laid > 0 && !GameDataManager::instance.TakesCardPairs();
    return fmt::format("Lay {}{}", wanted, mayCountAnew ? " in all" : "");
}

Wish WishOfNumberGuide(const AnimalMathNumberGuide& guide)
{
    for (const char* button : {"Step5/FeedBtn", "Step10/FeedBtn"})
        if (CanTap(button))
            return Wish::Chore("Click the yellow button to feed the animal", {fmt::format("tap {}", button)});
    if (!guide.IsWaitingForCards() || guide.CurrentStep() == 2)
        return Wish::Nothing();
    if (guide.CurrentStep() == 7)
        return Wish::Chore("Lay one grass card, and no other", {"card take all", "lay math grass"});
    return Wish::Chore(TellOrder(guide.Question()), {"card take all", LayOrder(guide.Question(), false)});
}

Wish WishOfFeeding(AnimalMathFeedConroller& feed)
{
    const bool isPadPhase = GameDataManager::instance.IsPadPhase();
    if (const std::optional<Wish> wish = WishOfDialogs())
        return *wish;
    if (const std::optional<Wish> wish = WishForBoard(isPadPhase ? Board::Plus : Board::Number))
        return *wish;
    if (AnimalMathNumberGuide::instance)
        return WishOfNumberGuide(*AnimalMathNumberGuide::instance);
    if (!feed.IsQuestionOpen())
        return Wish::Nothing();

    // The button may still stand for the cards of before, until the new ones have been read.
    const auto answer = [&](bool isWrong) -> Moves {
        return {"card take all", LayOrder(feed.Question(), isWrong), "wait 1", "tap Feed/FeedBtn"};
    };
    return Wish::Question(TellOrder(feed.Question()), answer(false), answer(true));
}

std::string LayField(Machine::Field field, int count)
{
    const bool takesDots =
        field != Machine::Sum && GameDataManager::instance.curPlusGameMode == PlusGameMode::CountingCards;
    return fmt::format("lay math{} field {}", takesDots ? Times(count, "dot") : fmt::format(" {}", count), int(field));
}

Wish WishOfMachine(Machine& machine)
{
    if (const std::optional<Wish> wish = WishOfDialogs())
        return *wish;
    if (const std::optional<Wish> wish = WishForBoard(Board::Plus))
        return *wish;
    if (!AnimalMathEntityPlusService::instance->IsQuestionOpen() || machine.IsAnswering())
        return Wish::Nothing();

    const int a = machine.Asked(Machine::Left), b = machine.Asked(Machine::Right);
    const bool takesDots = GameDataManager::instance.curPlusGameMode == PlusGameMode::CountingCards;
    const auto tell = [&](int count) { return takesDots ? Cards(count, "dot") : fmt::format("the {}", count); };
    const Moves addends = {"card take all", LayField(Machine::Left, a), LayField(Machine::Right, b)};
    const auto lay = [&](int sum) {
        Moves moves = addends;
        moves.push_back(LayField(Machine::Sum, sum));
        return moves;
    };

    if (machine.isRunGuide) {
        if (CanTap("Step11/Button"))
            return Wish::Chore("Click the yellow button to start the machine", {"tap Step11/Button"});
        const std::string sentences[] = {"Lay " + tell(a) + " in the left field",
                                         "Lay " + tell(b) + " in the right field",
                                         fmt::format("Lay the {} in the lower field", a + b)};
        for (const Machine::Field field : {Machine::Left, Machine::Right, Machine::Sum})
            if (!machine.IsLocked(field) && !machine.IsBusy())
                return Wish::Chore(sentences[field], lay(a + b));
        return Wish::Nothing();
    }

    const auto answer = [&](int sum) {
        Moves moves = lay(sum);
        moves.insert(moves.end(), {"wait 1", "tap CheckBtn"});
        return moves;
    };
    std::map<std::string, int> faces;
    for (const int addend : {a, b})
        faces[takesDots ? "dot" : std::to_string(addend)] += takesDots ? addend : 1;
    ++faces[std::to_string(a + b)];
    const std::string places = fmt::format("{} left, {} right, the {} below", tell(a), tell(b), a + b);
    return Wish::Question(LieOthersThan(faces) ? fmt::format("Clear the table (the broom), then lay {}", places)
                                               : fmt::format("Lay {}. Then click the yellow button", places),
                          answer(a + b), answer(a + b - 1));
}

const Game kFeeding{WishOfFeeding}, kMachine{WishOfMachine};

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
    const AnimalResource bundles = At(pack.OpenPack()->animalsAni, SpeciesOf(slot));
    Loader::SetBasePath(*pack.GetResourceBasePath());
    Loader::Unload(true);
    PassThrough(page, [&](Object& it, Action done) {
        it.SetActive(true);
        Loader::LoadBundles(*it.Get<ResourceDownloadPage>(), bundles.androidUrls, done, true);
    });
    const auto figure = [&](bool isChild) {
        const std::string name = kSpecies[SpeciesOf(slot)].FigureName(isChild);
        return Loader::Find(name, true)->LoadTemplate(name);
    };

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
