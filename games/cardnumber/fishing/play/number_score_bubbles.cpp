// Where the bubbles come from.

#include "engine/base/random.h"
#include "engine/device/screen.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "games/cardnumber/fishing/data/game_save.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/bubble.h"
#include "games/cardnumber/fishing/play/card_service_number.h"
#include "games/cardnumber/fishing/play/number_score.h"

namespace Zelto::Card::Number {
namespace {

constexpr float moveDelta = 80; ///< From a spawn point's rest height down to a new bubble's edge.
constexpr int kSpawnReach = 1500, kMiddleSpawnReach = 250;
constexpr float kTallScreenRatio = 1.7786666f;
constexpr int kTutorialCreator = 2;
constexpr Color kTutorialInk{0.298f, 0.298f, 0.298f, 1};
constexpr float kRisingSeconds = 1.5f; ///< In which new bubbles pass the warning line.

} // namespace

COMPONENT(NumberScore);

void NumberScore::GetAllQuestion()
{
    plusLevel = GameDataManager::GetInstance().GetLevels(GAME_TYPE_PLUS);
    multiplicationLevel = GameDataManager::GetInstance().GetLevels(GAME_TYPE_MULTIPLICATION);
    NumberSave::Read();
}

// Has to run before the first bubble: MakeBubble() reads these heights and moves the spawn points
// away from them.
void NumberScore::InitCreatePosY()
{
    createPosY.clear();
    for (const Ref<Object>& creator : bubbleCreator)
        createPosY.push_back(creator->AnchoredPosition().y);
}

void NumberScore::ClearAllData()
{
    // Emptied before the bubbles are destroyed, so that IsRight() and BeginCatch() never meet a
    // dead one.
    bubbleList.clear();
    readCardList.clear();
    doFinishNumber = score = allGoldfishNumber = allRigthAnswer = firstCreateBubbleCounts = 0;
    restfishNumber = restAniFishNumber = curfishNumber = 0;
    addGoldfishFlag = false;
    scoreText->text = "0";
    ClearAllBubbles();
    ClearCardUI();
    CardServiceNumber::instance->ClearCardsPre(); // Or the same cards would pass for a reading that is forgotten.
}

void NumberScore::OnFrame()
{
    const GameNumber::GameState state = GameNumber::instance->gameState;
    if (state == GameNumber::GameState::Tips && Input::WasKeyPressed(Key::Z))
        GameNumber::instance->CloseEmptyTips();
    if (state != GameNumber::GameState::Playing)
        return;
    if (Input::WasKeyPressed(Key::F1))
        CreateBubble(3, 3, false);

    // CountCatch() sets both counts to the size of the catch, and each splash lowers only
    // restAniFishNumber. After a catch of two, the second splash brings it to 0, and two new
    // bubbles are made in the next frame.
    if (curfishNumber > 0 && restAniFishNumber == 0) {
        for (; curfishNumber > 0; --curfishNumber)
            CreateBubble(kDrawn, 1, false);
        addGoldfishFlag = false;
    }
}

void NumberScore::CreateBubble(int index, int count, bool isFirst)
{
    if (aniCalculate->IsStrike() || aniCalculate->IsCalcuteAni())
        return;
    const Ref<GameNumber> game = GameNumber::instance;
    Hide(topBar);
    WarningLine::instance->isInCreate = true;

    if (game->gameState == GameNumber::GameState::Tips || game->gameState == GameNumber::GameState::Tutorial) {
        // Kept out of bubbleList, because the tutorial judges by its step. The level only gives
        // the size here, and the number is taken as passed, so kDrawn must not be used.
        tutorialBubble = MakeBubble(index, kTutorialCreator, At(plusLevel, game->curLevel % plusLevel.size()));
        tutorialBubble->FindInTree<Text>()->color = kTutorialInk;
    } else {
        const Level& level = At(LevelsOf(game->curGameType), game->curLevel);
        for (int k = 0; k < count; ++k) {
            int number = index;
            if (index == kDrawn && isFirst && game->curGameType == GAME_TYPE_PLUS)
                number = GetPlusQuestionNumber();
            else if (index == kDrawn)
                number = level.numbers[RandomInt(0, level.numbers.size())];
            // A single bubble comes from any of the three spawn points. More are spread from left
            // to right, so count must not exceed three.
            bubbleList.push_back(MakeBubble(number, count == 1 ? RandomInt(0, 3) : k, level));
        }
    }
    After(kRisingSeconds, [] { WarningLine::instance->isInCreate = false; });
    CardService::SetMotionOneshot();
}

int NumberScore::GetPlusQuestionNumber()
{
    const auto range = FirstBubbleRange(GameNumber::instance->curLevel, firstCreateBubbleCounts++);
    // RandomInt leaves out its upper bound, hence the + 1: a range of 2 to 5 calls RandomInt(2,
    // 6). Each call moves on to the next range, and without one the number is 0.
    return range ? RandomInt(range->least, range->most + 1) : 0;
}

void NumberScore::RandomBubbleCreatorPosition(int num)
{
    const bool isTall = float(Screen().height) / float(Screen().width) > kTallScreenRatio;
    const int reach = isTall ? Screen().width / 2 : kSpawnReach;
    // On a screen of 1080 by 2400 the ratio is 2.22 and the reach 540: left draws from -540 to
    // -252, middle from -250 to 250, right from 251 to 539. The three ranges never overlap.
    const int bounds[] = {-reach, -kMiddleSpawnReach, kMiddleSpawnReach + 1, reach};
    const Ref<Object> creator = At(bubbleCreator, num);
    Vec3 position = creator->LocalPosition();
    position.x = RandomInt(bounds[num], num == 0 ? bounds[1] - 1 : bounds[num + 1]);
    creator->SetLocalPosition(position);
}

Ref<Object> NumberScore::MakeBubble(int number, int creator, const Level& level)
{
    const float diameter = BubbleDiameter(level, number);
    const Ref<Object> spawnPoint = At(bubbleCreator, creator);
    RandomBubbleCreatorPosition(creator);
    // Starts from the remembered rest height, or the point would sink further with every bubble.
    // With a rest height of -600 and a diameter of 200 it lies at -780, and the bubble's upper
    // edge at -680, which is moveDelta below the rest height.
    spawnPoint->SetAnchoredPosition(
        {spawnPoint->AnchoredPosition().x, At(createPosY, creator) - diameter / 2 - moveDelta});

    const Ref<Object> bubble = bubbleObj->Copy(bubblePool);
    MinorEffect("Au#_card_07");
    bubble->SetWorldPosition(spawnPoint->WorldPosition());
    // The name must stay a plain number: BeginCatch() parses it, and IsRight() compares it as
    // text.
    bubble->name = bubble->FindInTree<Text>()->text = std::to_string(number);
    bubble->SetSize({diameter, diameter});
    // The collider doesn't follow SetSize(), so it gets the radius itself; otherwise the bubbles
    // would touch at another distance than they show.
    bubble->Get<CircleCollider>()->radius = diameter / 2;
    return bubble;
}

} // namespace Zelto::Card::Number
