// What becomes of a reading.

#include "engine/physics/physics.h"
#include "engine/scene/scene.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/menu/number_result.h"
#include "games/cardnumber/fishing/play/card_service_number.h"
#include "games/cardnumber/fishing/play/number_score.h"

namespace Zelto::Card::Number {
namespace {

// The points live longer than they fly, so they are still there when their tween completes and
// writes the score.
constexpr float kPointsFlySeconds = 1.5f, kPointsLifeSeconds = 2;

} // namespace

// MakeBubble() names each bubble by its number, so the result is compared as text: in the addition
// course 3 and 5 make "8", which needs a bubble named "8". The tutorial ignores the bubbles and
// asks its step.
bool NumberScore::IsRight(std::string_view reading) const
{
    const Ref<GameNumber> game = GameNumber::instance;
    if (game->gameState == GameNumber::GameState::Tutorial)
        return SolvesTutorialStep(game->curGameType, game->tutorialStep, reading);
    const std::string result = std::to_string(ResultOf(game->curGameType, NumbersOf(reading)));
    return std::ranges::any_of(bubbleList, [&](const Ref<Object>& bubble) { return bubble->name == result; });
}

void NumberScore::FindCardContent(std::string_view reading)
{
    const Ref<GameNumber> game = GameNumber::instance;
    const bool isPlaying = game->gameState == GameNumber::GameState::Playing;
    if (!isPlaying && game->gameState != GameNumber::GameState::Tutorial)
        return;
    // Both outlast this call: ContinueClacNumber() judges by them again when a fitting bubble has
    // come later.
    readCardList = NumbersOf(reading);
    answerNumber = ResultOf(game->curGameType, readCardList);
    mIsMistake = !IsRight(reading);
    mCalculation.Stop(); // A new card need not wait until a mistake has been shown.
    if (isPlaying) {
        mCalculation = Start(ClacNumber());
        return;
    }
    if (game->tutorialStep < 1 || game->tutorialStep > kTutorialSteps)
        return;

    // Judged before TutorialStepFinish() is called, so that the strike goes by the step these
    // cards were laid for.
    const bool isRight = SolvesTutorialStep(game->curGameType, game->tutorialStep, reading);
    if (isRight) {
        CardServiceNumber::instance->CloseCardService();
        CardServiceNumber::instance->RestTutorialTimer();
        ClearCardUI();
        game->TutorialStepFinish();
    } else {
        ClearCardPanel();
    }
    mCalculation = Start(StrikeInTutorial(isRight));
}

Routine NumberScore::ShowCalculation(bool isRight)
{
    const Vec3 place = answerPos->WorldPosition();
    if (readCardList.size() == 1)
        return aniCalculate->Play(place, answerNumber, isRight);
    return aniCalculate->Play(readCardList, GameNumber::instance->curGameType, place, answerNumber, isRight);
}

// A wrong answer has to end in ReadAgain(), since OnCard() closed the service before handing over
// the reading.
Routine NumberScore::StrikeInTutorial(bool isRight)
{
    co_await ShowCalculation(isRight);
    if (isRight)
        aniCalculate->Strike({tutorialBubble});
    else
        CardServiceNumber::instance->ReadAgain();
}

/// Gives the bubbles that carry `answerNumber`. With any, the answer is right and its catch begins.
std::vector<Ref<Object>> NumberScore::BeginCatch()
{
    // Without any card nothing is struck, whatever answerNumber holds. Several bubbles with the
    // same number are all struck: two eights count as two in doFinishNumber.
    std::vector<Ref<Object>> struck;
    for (const Ref<Object>& bubble : bubbleList)
        if (!readCardList.empty() && std::stoi(bubble->name) == answerNumber)
            struck.push_back(bubble);
    doFinishNumber += int(struck.size());
    if (!struck.empty()) {
        isPlayingAni = isCalc = true;
        StopVoice(); // Whatever it asks for has been done.
    }
    return struck;
}

// The bubbles are chosen before the calculation is shown, so the same choice decides both how it
// is played and what is struck afterwards.
Routine NumberScore::ClacNumber()
{
    const std::vector<Ref<Object>> struck = BeginCatch();
    co_await ShowCalculation(!struck.empty());
    if (struck.empty())
        CardServiceNumber::instance->ReadAgain();
    else
        StrikeBubbles(struck);
}

// Say 3 and 5 were shown as wrong for want of an 8, and then an 8 has risen. The sum still stands
// there, so just its ending is played before the strike.
Routine NumberScore::ContinueClacNumber()
{
    const std::vector<Ref<Object>> struck = BeginCatch();
    if (readCardList.size() == 1)
        co_await aniCalculate->SingleEndPlay();
    else
        co_await aniCalculate->EndPlay();
    StrikeBubbles(struck);
}

/// They wait where they are, while the others go on.
void NumberScore::StrikeBubbles(const std::vector<Ref<Object>>& struck)
{
    for (const Ref<Object>& bubble : struck) {
        bubble->Get<Body>()->Sleep();
        // Off the list, a struck bubble no longer makes a reading right, so the same cards can't
        // catch it twice.
        std::erase(bubbleList, bubble);
    }
    aniCalculate->Strike(struck);
}

void NumberScore::CountCatch(int fishCount)
{
    curfishNumber = restfishNumber = restAniFishNumber = fishCount;
    // One answer counts once, however often a strike reports it; OnFrame() clears the flag when
    // the replacements are made.
    if (std::exchange(addGoldfishFlag, true))
        return;
    const Ref<GameNumber> game = GameNumber::instance;
    game->hasGoldFish = EarnsGoldFish(game->curLevel, ++allRigthAnswer);
    allGoldfishNumber += game->hasGoldFish;
    // Compared for equality, so that the win is kept just as the count reaches the goal.
    if (game->hasGoldFish && allGoldfishNumber == kGoldFishToWin)
        NumberResult::instance->KeepWin();
}

void NumberScore::AddScoreAnimation()
{
    if (GameNumber::instance->gameState == GameNumber::GameState::Tutorial)
        return;
    MinorEffect("Au#_card_15");
    const Ref<Object> points = scoreAddObj->Copy(scoreAddStartPos);
    Scene::DestroyAfter(points, kPointsLifeSeconds);
    TweenWorldPosition(points, scoreAddEndPos->WorldPosition(), kPointsFlySeconds);
    // The score is worked out anew from all struck bubbles, not raised fish by fish. After a first
    // catch of two, either landing writes 2 * kPointsPerBubble, and their order doesn't matter.
    TweenScale(points, 0, kPointsFlySeconds).OnComplete({this, [this] {
                                                             score = doFinishNumber * kPointsPerBubble;
                                                             scoreText->text = std::to_string(score);
                                                         }});
}

void NumberScore::TooMuch()
{
    const Ref<GameNumber> game = GameNumber::instance;
    if (std::exchange(game->isTooMuch, true))
        return;
    game->SetTipsUI(true, true);
    MinorEffect("Au#_card_06");
    game->CardTooMuch();
}

void NumberScore::ClearCardUI()
{
    ClearCardPanel();
    GameNumber::instance->SetTipsUI(false, true);
}

// Leaves the tips as they are, unlike ClearCardUI(), so a wrong tutorial reading keeps its hint.
void NumberScore::ClearCardPanel()
{
    for (const Ref<Object>& slot : numberSlots)
        DestroyChildren(slot);
    Hide(equalsSign, answerUI);
    aniCalculate->HideStrip();
}

void NumberScore::EndScoreRoutine()
{
    // A calculation under way ends here with neither a strike nor ReadAgain(); whoever calls this
    // must see to the card service.
    StopTasks();
    aniCalculate->ResetAniCalculate();
}

} // namespace Zelto::Card::Number
