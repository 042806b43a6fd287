#include "games/animalmath/feed/feeding_animal.h"

#include "foundation/log/log.h"
#include "games/animalmath/data/game_data_manager.h"
#include "games/animalmath/kit/visit.h"

namespace AnimalMath {
namespace {

constexpr Vec2 kFrontFoot{122, -299}; ///< The lower right corner of the animal's box,
constexpr float kLeftmostTail = -590; ///< unless a long animal would then reach off the screen.
constexpr float kSecondsUntilAsleep = 5, kSecondsUntilPlaying = 10;
constexpr char kSleepAnimation[] = "sleep_2";

} // namespace

COMPONENT(FeedingAnimal);

void FeedingAnimal::Enter(int meals)
{
    _growthCount = mGrowthCountAtEntry = meals;
    mGrowth = AnimalDataManager::GetAnimalGrowthValue(GameDataManager::instance.curAnimalName);
    ShowCurrentAnimal();
}

Commons::AnimalBox FeedingAnimal::Box(bool isChild) const
{
    return Commons::GetFeedAnimalSizeDelta(isChild, GameDataManager::instance.curAnimalName);
}

float FeedingAnimal::CurrentScale() const
{
    return Box(mGrowth.IsChild(_growthCount)).BaseScale() * mGrowth.ScaleAt(_growthCount);
}

void FeedingAnimal::ShowCurrentAnimal()
{
    const Commons::AnimalBox box = Box(mGrowth.IsChild(_growthCount));
    const float x = std::max(kFrontFoot.x - box.size.x / 2, kLeftmostTail + box.size.x * object().Scale().x / 2);
    object().SetSize(box.size);
    object().SetAnchoredPosition({x, kFrontFoot.y});

    if (mFigure)
        mFigure->object().Destroy();
    const Ref<Object> figure = Visit::Figure(_growthCount)->Copy(Get("AnimalBgTrans"));
    figure->SetAnchoredPosition({(0.5f - figure->Pivot().x) * figure->Size().x * CurrentScale(), 0});
    figure->SetAngles({0, 180, 0});
    figure->SetScale(CurrentScale());
    Log::I("----_curAnimalScaleConst:{}  _feedCount:{}  bodyScaleCoe:{}", box.BaseScale(),
           _growthCount - mGrowthCountAtEntry, mGrowth.bodyScaleCoe);
    mFigure = figure->Get<Puppet>("");
    mFigure->takesTouches = false;
    Plays(mFigure, "idle", Looping);
}

void FeedingAnimal::SetAnimalAnimation(Name animation, float seconds)
{
    Plays(mFigure, animation);
    mReturnToIdle.Stop();
    mReturnToIdle = After(seconds, [this] { Plays(mFigure, "idle", Looping); });
}

void FeedingAnimal::StartPlayAni()
{
    EndCheckSleepState();
    Plays(mFigure, "play").Then("idle");
}

Routine FeedingAnimal::StartLoopIdleAndPlayAni()
{
    if (mIsAsleep)
        co_return;
    Plays(mFigure, "idle", Looping);
    co_await Seconds(kSecondsUntilPlaying);
    StartPlayAni();
}

Routine FeedingAnimal::Grow()
{
    const bool isAddition = GameDataManager::instance.IsAddition();
    if (mGrowth.IsChild(++_growthCount)) {
        const Prop figure = mFigure;
        Sequence()
            .Append(TweenScale(figure, CurrentScale() + mGrowth.adjustRange, 0.4f))
            .Append(TweenScale(figure, CurrentScale() - mGrowth.adjustRange, 0.2f))
            .OnComplete({this, [this, figure] { figure->SetScale(CurrentScale()); }});
        Effect(isAddition ? "effect_growup" : "effect_grow");
        co_await Seconds(1);
    } else {
        if (HasJustGrownUp())
            Start(TurnAdult());
        else
            ShowCurrentAnimal();
        Effect(isAddition ? "effect_growup" : "effect_adult");
        co_await Seconds(2);
    }
}

// clang-format off
Routine FeedingAnimal::TurnAdult()
{
    const float asTallAsAdult = Box(true).BaseScale() * Box(false).size.y / Box(true).size.y;

    growUpParticles->Play();    co_await TweenScale(mFigure->object(), asTallAsAdult, 0.5f);
                                co_await TweenAlpha(mFigure, 0.5f, 0.5f);
    ShowCurrentAnimal();  FadeIn(mFigure, 0.5f);
}
// clang-format on

void FeedingAnimal::EndCheckSleepState()
{
    _sleepTimes.reset();
    if (std::exchange(mIsAsleep, false)) {
        StopMinorEffect();
        Plays(mFigure, "idle", Looping);
    }
}

void FeedingAnimal::CheckIsSleepState()
{
    if (!_sleepTimes || (*_sleepTimes += Clock::FrameTime()) < kSecondsUntilAsleep)
        return;
    _sleepTimes.reset();
    mIsAsleep = true;
    Plays(mFigure, mFigure->Has(kSleepAnimation) ? kSleepAnimation : "idle", Looping);
    ResumeSnoring();
}

void FeedingAnimal::ResumeSnoring() const
{
    if (mIsAsleep && mFigure->Has(kSleepAnimation))
        Effect("effect_snore", Looping);
}

} // namespace AnimalMath
