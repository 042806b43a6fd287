/*
 * Takes a caught fish from its first appearance to the tank. A Fish grows in OnStarted(), swims in
 * OnFrame() once bMove has been set from outside, and is caught by Hock, whose trigger calls
 * HockFish(); the leap from there ends in Splash(). That counts down restAniFishNumber, which
 * NumberScore waits for before it replaces the bubbles. A gold fish goes through ShowOff() or a
 * tap on the way, and goldFishStep keeps OnFrame() from moving it meanwhile. FishSwimming has no
 * part in this and just wanders.
 */
#include "games/cardnumber/fishing/play/fish.h"

#include "engine/base/random.h"
#include "engine/particles/particles.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"
#include "engine/time/clock.h"
#include "engine/widgets/button.h"
#include "games/cardnumber/fishing/menu/game_exit_panel.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/number_score.h"

namespace Zelto::Card::Number {
namespace {

// World units a second.
constexpr float kTutorialSpeed = 1, kSwimSpeed = 5, kDashSpeed = 200;

constexpr float kFishScale = 0.75f, kJumpHeight = 500;
constexpr float kHookEffectScale = 100, kSplashScale = 300, kLightScale = 1000;
constexpr float kShowStepSeconds = 0.4f, kMaskAlpha = 0.75f;
/// Crab, octopus, jellyfish and starfish have no nose to turn upwards before they jump.
constexpr int kUprightTypes[] = {2, 4, 7, 9};
/// The tutorial speaks of a little fish, and paints this one into the sand.
constexpr int kTutorialType = 0;
constexpr Vec3 kEndOfLine{-360, 560, 0}; ///< Where the cat's hook hangs.
/// Of "Au_Card_IP1_14_1" and on.
constexpr float kGoldVoiceSeconds[kGoldFishToWin] = {5.7f, 3.4f, 2.7f};

} // namespace

COMPONENT(Fish);
COMPONENT(Hock);
COMPONENT(FishSwimming);

// OnStarted() chooses the sprite by this flag, so a later call would change the light and the mask
// but not the picture.
void Fish::SetGoldFish(bool goldFish)
{
    isGoldFish = goldFish;
    goldLight->SetActive(goldFish);
    if (!goldFish)
        return object().MakeFirst(); // behind the mask
    fishImage->object().SetLocalPosition({});
    FadeMask(kMaskAlpha, kShowStepSeconds);
}

void Fish::FadeMask(float alpha, float seconds) const
{
    TweenAlpha(Get<Image>("../Mask"), alpha, seconds);
}

void Fish::OnStarted()
{
    const Ref<Object> stage = Scene::Find(kStagePath);
    fishType = RandomInt(0, fishSprites.size());
    // Kept from the start, so that Speed() and Splash() go by how the fish began, even if the game
    // state has changed since.
    isTutorial = GameNumber::instance->gameState == GameNumber::GameState::Tutorial;
    if (isTutorial)
        fishType = kTutorialType;
    fishImage->sprite = isGoldFish ? goldSprite : At(fishSprites, fishType);
    target = stage->Get("HockPos");
    Get<Button>()->onClick.Add({this, &Fish::GoldFishOnClick});

    if (GameNumber::instance->gameState == GameNumber::GameState::Playing) {
        hockEffect = hockEffectObj->Copy(stage);
        hockEffect->SetWorldPosition(target->WorldPosition());
        TweenScale(hockEffect, kHookEffectScale, 1);
        GameExitPanel::instance->hockEffectList.push_back(hockEffect);
    }
    object().SetScale(0);
    TweenScale(object(), kFishScale, 1).OnComplete({this, [] { GameNumber::instance->OnNewFishCreated(); }});
}

void Fish::OnFrame()
{
    if (!bMove || bHock)
        return;
    if (isGoldFish && goldFishStep == GoldStep::Waiting) {
        goldFishStep = GoldStep::Showing;
        mShow = Start(ShowOff());
    }
    if (goldFishStep == GoldStep::Showing)
        return;
    // Only now can it be hooked: one that left before its catch was complete would keep the others waiting for ever.
    Get<Collider>()->SetEnabled(true);
    // With frames of 0.02 s this is a step of 0.1 units when swimming and 4 when dashing.
    MoveTowards(object(), target, Speed() * Clock::FrameTime());
}

float Fish::Speed() const
{
    if (isTutorial)
        return kTutorialSpeed;
    return isDoScaleEnd ? kDashSpeed : kSwimSpeed;
}

// Takes 0.4 s for the light, 0.4 s to the world's origin, the voice, and 0.4 s of fading: 6.9 s
// with the first voice's 5.7 s. A tap can cut it short, so what must happen in either case stands
// in EndShow().
Routine Fish::ShowOff()
{
    co_await TweenScale(goldLight, kLightScale, kShowStepSeconds);
    isDoScaleEnd = true;
    // Held in a member so that a tap can kill the flight too; otherwise it would pull against
    // MoveTowards() in OnFrame().
    mToTheMiddle = TweenWorldPosition(object(), {}, kShowStepSeconds);
    co_await mToTheMiddle;
    co_await PlayVoice();

    goldLight->FindInTree<Particles>()->lifetime = {kShowStepSeconds};
    FadeMask(0, kShowStepSeconds);
    co_await Seconds(kShowStepSeconds);
    EndShow();
}

// The count is also the index into the seconds, hence the range check: the second gold fish waits
// for entry 1, 3.4 s. Outside the range, or when the game is over, ShowOff() goes on at once.
Routine Fish::PlayVoice()
{
    const int count = NumberScore::instance->allGoldfishNumber;
    if (count < 1 || count > kGoldFishToWin || GameNumber::instance->isGameOver)
        co_return;
    Voice(fmt::format("Au_Card_IP1_14_{}", count));
    co_await Seconds(kGoldVoiceSeconds[count - 1]);
}

void Fish::GoldFishOnClick()
{
    if (!isGoldFish || std::exchange(isFishClick, true))
        return;
    mShow.Stop();
    mToTheMiddle.Kill();
    StopVoice();
    FadeMask(0, 0.2f);
    EndShow();
}

void Fish::EndShow()
{
    // The light may be gone already: a first tap after ShowOff() has run to its end comes through
    // here again.
    if (goldLight)
        goldLight->Destroy();
    goldFishStep = GoldStep::ToTheHook;
    GameNumber::instance->MoveAllFishes(false);
    GameNumber::instance->isFirstGoldFish = false;
}

void Fish::HockFish()
{
    // Touching the hook's area again must not start a second leap, which would count the fish down
    // twice.
    if (std::exchange(bHock, true))
        return;
    bMove = false;
    // Taken off the panel's list before it is destroyed, so that the list keeps no dead entry.
    std::erase(GameExitPanel::instance->hockEffectList, hockEffect);
    if (hockEffect)
        hockEffect->Destroy();

    const bool isUpright = std::ranges::count(kUprightTypes, fishType) > 0;
    // The steps run one after the other: 0.5 s of scaling and, for those with a nose, 0.3 s of
    // turning, so the jump begins after 0.5 or 0.8 s. The tutorial's move to the line runs beside
    // the scaling and is over by then.
    const Sequence leap = Sequence().Append(TweenScale(object(), kFishScale, 0.5f));
    if (isTutorial) // Its hook is where the bubble was, not at the line.
        TweenLocalPosition(object(), kEndOfLine, 0.5f);
    if (!isUpright)
        leap.Append(TweenAngles(object(), {0, 0, -90}, 0.3f));
    leap.OnComplete({this, [this] {
                         const Vec3 tank = Scene::Find(kStagePath)->Get("YuGangPos")->LocalPosition();
                         TweenTurnBy(object(), {0, 0, -180}, 2);
                         TweenScale(object(), 0.4f, 2);
                         TweenLocalJump(object(), tank, kJumpHeight, 1, 1).OnComplete({this, &Fish::Splash});
                     }});
}

void Fish::Splash()
{
    // The splash is a child of the stage, not of the fish, and so outlives it by its 3 s.
    const Ref<Object> stage = Scene::Find(kStagePath), splash = waterEffectObj->Copy(stage);
    splash->SetWorldPosition(stage->Get("YuGangPos")->WorldPosition());
    splash->SetScale(kSplashScale);
    Scene::DestroyAfter(splash, 3);
    if (isTutorial)
        return object().Destroy(); // It was practice, and scores nothing.
    NumberScore::instance->AddScoreAnimation();

    const Ref<GameNumber> game = GameNumber::instance;
    // The flag is shared through GameNumber, so gold fish that land close together speak once. The
    // callback belongs to the game because this fish is destroyed a few lines below.
    if (isGoldFish && !std::exchange(game->isGoldFishVoicePlaying, true))
        Voice("Au_Card_IP1_13", {game.get(), [game] { game->isGoldFishVoicePlaying = false; }});
    --NumberScore::instance->restAniFishNumber;
    object().Destroy();
}

void Hock::OnCreated()
{
    ContactsOf(object()).onEntered.Add({this, &Hock::OnEntered});
}

void Hock::OnEntered(Ref<Object> other)
{
    const Ref<Fish> fish = other->Find<Fish>();
    if (!fish)
        return;
    const Ref<GameNumber> game = GameNumber::instance;
    if (game->gameState == GameNumber::GameState::Tutorial) {
        Plays(game->catSkeletonGraphic, "daiji_yufudianyu4");
        game->catSkeletonGraphic->Queue("daiji_yufu", Looping);
    } else if (game->gameState != GameNumber::GameState::Playing) {
        return other->Destroy();
    } else if (std::exchange(NumberScore::instance->isCalc, false)) {
        // Taking isCalc back with the first fish of a catch keeps the others from playing this
        // again.
        game->PlayRight();
    }
    fish->HockFish();
}

void FishSwimming::OnFrame()
{
    static RandomStream sWhim; // Decoration must not shift the bubbles' numbers.
    if (mWay.IsAlive())
        return;
    // Rounds down, so a draw of 7.8 becomes a way of 7 s.
    const auto whole = [](int from, int below) { return std::floor(sWhim.Between(from, below)); };
    TweenScale(object(), sWhim.Between(0.6f, 1.2f), 3);
    const Vec3 place{whole(startX, endX), whole(startY, endY), 0};
    mWay = TweenLocalPosition(object(), place, whole(startTime, 10));
}

} // namespace Zelto::Card::Number
