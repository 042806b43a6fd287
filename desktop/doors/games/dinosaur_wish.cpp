// What the dinosaur rescue wants, on its map and in a level.
#include "desktop/doors/eyes/eyes_door.h"
#include "desktop/doors/games/table_wish.h"
#include "desktop/play/verb.h"
#include "desktop/play/verbs/object_path.h"
#include "engine/device/screen.h"
#include "engine/input/finger.h"
#include "games/cardnumber/dinosaur/map/map_scene.h"
#include "games/cardnumber/dinosaur/play/end_line_ctrl.h"
#include "games/cardnumber/dinosaur/play/number_game_view.h"

namespace desk {
namespace {

namespace Dino = Zelto::CardNumber;

// Writes the cards as faces for "lay numbers": each digit after a space, and " _" between two
// cards unless they form one number. Cards 12 and 5 give " 1 2 _ 5", or " 1 2 5" as one number.
// The leading space lets the result follow the verb directly.
std::string FacesOf(const Dino::Solution& solution)
{
    std::string faces;
    for (const int card : solution.cards) {
        if (!faces.empty() && !solution.isOneNumber)
            faces += " _";
        // A hint may hold the first two of three digits on one card.
        for (const char digit : std::to_string(card))
            faces += {' ', digit};
    }
    return faces;
}

// Tests the views that can interrupt a level first, and turns to the question only when none of
// them is up. The first match decides, so the order of the tests is their priority.
Wish WishOfDinosaurLevel(Dino::NumberGameView& view)
{
    if (IsShown("PauseView/Pause"))
        return Wish::Chore("Go on with the yellow button, or back to the map", {"tap continueBtn"});
    if (CanTap("tips/confirmBtn"))
        return Wish::Chore("Start with the yellow button", {"tap tips/confirmBtn"});
    if (CanTap("propPopup/closeBtn"))
        return Wish::Chore("The next level has a new kind of ice. Go on with the yellow button", {"tap closeBtn"});
    // The panel can be up before its button takes a tap; until then the wish is just to watch.
    if (IsShown("settlement"))
        return CanTap("mapBtn")
                   ? Wish::Chore("The dinosaur is free. The yellow button leads back to the map", {"tap mapBtn"})
                   : Wish::Nothing();
    if (!view.IsAsking()) {
        const Dino::GameDataManager& data = Dino::GameDataManager::GetInstance();
        // Once the game is over, the line is no longer asked for a target.
        const bool isAnswered = data.isGameOver || !Dino::EndLineCtrl::instance->HasTarget();
        if (isAnswered && !TheTable().Look().cards.empty())
            return Wish::Chore("Take the cards off the table: click the broom", {"card take all"});
        return Wish::Nothing();
    }

    const Dino::GameDataManager& data = Dino::GameDataManager::GetInstance();
    // The player looks for the unknown in "? operator operand = target"; `facesFor` solves this
    // for another target too, which gives the wrong answer below.
    const int target = Dino::EndLineCtrl::instance->answerNumber, operand = data.mEachQuestionNumber;
    const auto facesFor = [&](int value) {
        return FacesOf(Dino::Solution::Of(data.mCurrentGameMode, data.mCurrentOperator, operand, value));
    };
    // Both answers clear the table first, because cards left there would count as part of them.
    const auto cardsFor = [&](int value) { return Moves{"card take all", "lay numbers" + facesFor(value)}; };
    // How often each digit is needed, so that other cards on the table can be noticed. The spaces
    // and "_" of the faces are skipped: " 1 2 _ 2" counts "1" once and "2" twice.
    std::map<std::string, int> digits;
    for (const char face : facesFor(target))
        if (std::isdigit((unsigned char)face))
            ++digits[{face}];
    const bool multiplies = data.mCurrentOperator == Dino::Operator::MUL;
    // Stray cards are mentioned before any advice on the mode, since they would spoil even a right
    // answer.
    const char* how = LieOthersThan(digits) ? "What lies on the table counts too; the broom clears it"
                      : Dino::MergesDigits(data.mCurrentGameMode)
                          ? "Lay the missing number; a right click joins a digit to the last"
                      : multiplies ? "Lay the missing number's card"
                                   : "Lay the missing number. Two cards may add up to it";
    // The operator's value is an index into the signs, so the enumerators must keep the order
    // plus, minus, times. The wrong answer solves for a nearby target. For ? x 3 = 12 that is 15,
    // so 5 instead of 4, because 11 can't be divided by 3; for ? + 3 = 8 it is 7, so 4 instead of
    // 5.
    return Wish::Question(fmt::format("? {} {} = {}. {}", "+-x"[int(data.mCurrentOperator)], operand, target, how),
                          cardsFor(target), cardsFor(multiplies ? target + operand : target - 1));
}

// Goes from the tips through the album to the open map. Only when nothing covers the map does it
// pick a dinosaur, and then either taps it or drags the map one step towards it.
Wish WishOfDinosaurMap(Dino::MapScene& map)
{
    constexpr std::pair<const char*, const char*> kTips[] = {
        {"Tip1ConfirmBtn", "For parents: you can choose the kind of sums. Go on with the yellow button"},
        {"Tip2ConfirmBtn", "Choose the kind of sums, and take it with the yellow button"},
        {"Tip3ConfirmBtn", "The round button above changes the sums later. Go on with the yellow button"},
    };
    for (const auto& [button, sentence] : kTips)
        if (CanTap(button))
            return Wish::Chore(sentence, {fmt::format("tap {}", button)});
    if (CanTap("Intro/returnBtn"))
        return Wish::Chore("Listen, or go back to the album", {"tap Intro/returnBtn"});
    if (CanTap("Collect/back"))
        return Wish::Chore("Look at the album, or go back to the map", {"tap Collect/back"});
    // A map that waits for a tap is not enough: while one of these views is shown, a tap or swipe
    // meant for the map is held back.
    if (!map.IsWaitingForTap() || IsShown("bg_title") || IsShown("Collect") || IsShown("GuideUI/dialog") ||
        IsShown("Setting/Shadow") || IsShown("Transfer"))
        return Wish::Nothing();

    if (IsShown("reddot"))
        return Wish::Chore("The album has a new dinosaur: click the green button", {"tap CollectBtn"});

    const std::vector<engine::Ref<Dino::Dragon>> dinosaurs = map.object().AllInTree<Dino::Dragon>();
    // The minimum below needs at least one element.
    if (dinosaurs.empty())
        return Wish::Nothing();
    // false sorts before true, so a dinosaur that is still locked wins over an unlocked one, and
    // the lowest id decides among equals: (false, 7) comes before (true, 2).
    const engine::Ref<Dino::Dragon> dinosaur =
        std::ranges::min(dinosaurs, {}, [](const auto& it) { return std::pair(it->isUnlock, it->id); });
    const engine::Ref<engine::Object> next = dinosaur->object();
    // No reason against a tap means that the dinosaur can be tapped where it is now.
    if (!engine::Finger::WhyNotTappable(next))
        return Wish::Chore("Give a frozen dinosaur a quick click, and the car drives there", {"tap /" + next->Path()});
    // From the middle of the view to the dinosaur, in world units.
    const engine::Vec2 way = next->WorldPosition().xy() - engine::ScreenCameraPosition();
    // The finger goes the opposite way, as the map follows it. The swipe is always 0.3 long,
    // however far the dinosaur is: a way of (300, 400) has length 500 and leads from 0.5 0.5 to
    // 0.32 0.26. The next call measures again from where the map then stands.
    const engine::Vec2 to = engine::Vec2{0.5f, 0.5f} - way * (0.3f / engine::Length(way));
    return Wish::Chore(dinosaur->isUnlock ? "Drag the map to find a dinosaur"
                                          : "Drag the map to find a dinosaur that is still a shadow",
                       {fmt::format("swipe 0.5 0.5 to {:.2f} {:.2f}", to.x, to.y)});
}

/// By itself this happens in about one question of two hundred.
void LandBomb(Words&)
{
    constexpr float kTouchingTheLineY = 150;
    // Takes the first bomb in the list that has not been eliminated, and returns at once, so the
    // failure below is reached only without such a bomb.
    for (const engine::Ref<Dino::Obstacle>& block : Dino::GameDataManager::GetInstance().allObstacleList)
        if (block->IsBomb() && block->obstacleState == Dino::ObstacleState::Non_Eliminate) {
            // Frozen before it is moved, so that it stays at the line.
            block->rig->Freeze();
            return block->object().SetLocalPosition({0, kTouchingTheLineY});
        }
    engine::Fail("The pile holds no further bomb");
}

/// No pile has been seen to do this by itself.
void JamPile(Words&)
{
    constexpr float kBeneathThePileY = -4000;
    // The whole pile is frozen first; the release below must come after this loop, or the first
    // block would be frozen again.
    for (const engine::Ref<Dino::Obstacle>& block : Dino::GameDataManager::GetInstance().allObstacleList)
        block->rig->Freeze();
    const engine::Ref<Dino::Obstacle> first = engine::At(Dino::GameDataManager::GetInstance().allObstacleList, 0);
    first->object().SetLocalPosition({0, kBeneathThePileY});
    // Only this block can move again, and it is already beneath the others.
    first->rig->Release();
}

// Needs a map scene, and makes all dinosaurs in its tree disappear, whether unlocked or not.
void MeltDinosaurs(Words&)
{
    for (const engine::Ref<Dino::Dragon>& dinosaur : ObjectsAt("MapScene").at(0)->AllInTree<Dino::Dragon>())
        dinosaur->Disappear();
}

const Verb kMelt{"dinosaurs melt", "", "those on the map go, as they do once a minute", Verb::Move, MeltDinosaurs};
const Verb kJamPile{"dinosaur pile jams", "", "the ice sticks fast, with its first block caught beneath", Verb::Move,
                    JamPile};
const Verb kLandBomb{"dinosaur bomb lands", "", "a bomb of the pile reaches the judge line now", Verb::Move, LandBomb};

// Constructing these objects is what registers the two functions; each is asked only about
// components of its parameter's type.
const Game kDinosaurLevel{WishOfDinosaurLevel};
const Game kDinosaurMap{WishOfDinosaurMap};

} // namespace
} // namespace desk
