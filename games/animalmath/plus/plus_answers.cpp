// What the machine does with an answer: it puts each piece on a plate of its own, for as long as there are plates.

#include "games/animalmath/pad/animal_math_entity_plate.h"
#include "games/animalmath/plus/animal_math_entity_plus_controller.h"
#include "games/animalmath/plus/animal_math_entity_plus_manager.h"
#include "games/animalmath/plus/animal_math_entity_plus_service.h"

namespace AnimalMath {
namespace {

constexpr float kScaleOnSmallPlate = 0.63f;
constexpr float kFanfareSeconds = 1.2f;
constexpr int kShakes = 8;
constexpr float kShakeDegrees = 10;

using PlusState = AnimalMathEntityPlusManager::State;

} // namespace

void AnimalMathEntityPlusController::BeginAnswer(Name effect, Name animation)
{
    HideCheckBtn();
    Effect(effect);
    AnimalMathEntityPlusManager::instance->SetState(PlusState::Pause);
    Plays(mRobot, animation);
    Start(TellOfPlates());
}

/// An answer may take half a minute, which must not begin in silence. A hint that the child has just got is heard out.
Routine AnimalMathEntityPlusController::TellOfPlates() const
{
    co_await Seconds(kFanfareSeconds);
    co_await Silence();
    Voice("zuri_130");
}

void AnimalMathEntityPlusController::SuckIn(Ref<Object> item, int side) const
{
    Hide(item->Child(AddendArea::Shadow));
    TweenWorldPosition(item, Addend(side).outPos->WorldPosition(), 0.3f);
    TweenScale(item, 0, 0.3f);
}

Routine AnimalMathEntityPlusController::DropOnto(int plate, Ref<Object> item, Name effect)
{
    item->SetWorldPosition(mRobot->Get("FromPos")->WorldPosition());
    item->SetScale(kScaleOnSmallPlate);
    Effect(effect);
    TweenWorldPosition(item, mPlates->Plate(plate)->WorldPosition() + AnimalMathFood::kLift, 0.2f);
    co_await Seconds(0.2);
    item->Get<AnimalMathFood>("")->SetTargetPlate(mPlates->Plate(plate));
}

Routine AnimalMathEntityPlusController::ItemsInRobotShake()
{
    std::vector<Ref<Object>> foods;
    for (const Ref<AddendArea>& addend : mAddends) {
        foods.push_back(addend->foodIcon->object());
        foods.insert(foods.end(), addend->Items().begin(), addend->Items().end());
    }
    co_await Seconds(0.3);
    for (const Ref<Object>& food : foods) {
        const Sequence shaking;
        for (int shake = 0; shake < kShakes; ++shake)
            shaking.Append(TweenAngles(food, {0, 0, -kShakeDegrees}, 0.1f))
                .Append(TweenAngles(food, {0, 0, kShakeDegrees}, 0.1f));
        shaking.Append(TweenAngles(food, {}, 0.1f));
    }
}

void AnimalMathEntityPlusController::ServeOnBigPlate()
{
    const Order order = CurrentAddition();
    const Ref<AnimalMathEntityPlate> bigPlate = mRobot->Get<AnimalMathEntityPlate>("AllPlates/BigPlate");
    Show(bigPlate);
    bigPlate->SetPlate(order[Left].food, order[Right].food, order[Left].count, order[Right].count);
    Hide(mPlates, mAddends[Left], mAddends[Right]);
    GameDataManager::instance.bigPlatePos = bigPlate->object().WorldPosition();
}

/// Only the big plate stays, which the feeding scene takes over.
void AnimalMathEntityPlusController::SceneFadeOut()
{
    TweenAlpha(machineBg, 0, 0.5f);
    for (const Ref<Graphic>& part : mRobot->object().AllInTree<Graphic>())
        if (!part->object().FindInAncestors<AnimalMathEntityPlate>())
            TweenAlpha(part, 0, 0.5f);
}

// clang-format off
Routine AnimalMathEntityPlusController::PlayRight()
{
    const Ref<Puppet> smoke = Get<Puppet>("Smoke");
                                                                                        co_await Seconds(0.6);
    BeginAnswer("effect_machineright", "right");  Start(ItemsInRobotShake());           co_await Seconds(1.8);
    Show(smoke);  Effect("effect_colorfilm");  Plays(smoke, "caidai");                  co_await Seconds(1.7);
                                                                                        co_await Seconds(0.5);
    Hide(smoke);
    int plate = 0;
    for (const Field side : {Left, Right}) {
        for (const Ref<Object>& item : Addend(side).Items()) {
            SuckIn(item, side);
            if (side == Left)                                                           co_await Seconds(0.1);
            Effect("effect_foodflymachine");                                            co_await Seconds(0.7);
            Effect("effect_pipeline");
                Plays(mRobot, side == Left ? "right_z" : "right_y");                    co_await Seconds(1.84);
            co_await DropOnto(plate++, item, "effect_fooddrop");
            if (plate < Asked(Sum)) {
                mPlates->RotatePlate();                                                 co_await Seconds(0.3);
            }
        }
    }
    Plays(mRobot, "right_idle", Looping);                                               co_await Seconds(0.5);
    Effect("effect_machinefog");  rightParticles->Play();                               co_await Seconds(0.23);
    ServeOnBigPlate();                                                                  co_await Seconds(1.4);
                                                                                        co_await Seconds(0.5);
    Voice("zuri_83");                                                                   co_await Seconds(2);
    SceneFadeOut();                                                                     co_await Seconds(0.5);
    AnimalMathEntityPlusManager::instance->SetState(PlusState::Result);
}

Routine AnimalMathEntityPlusController::PlayWrong()
{
    const int plates = mPlates->shownCount, pieces = Addend(Left).shownCount + Addend(Right).shownCount;
    std::vector<Ref<Object>> leftOver;
                                                                                        co_await Seconds(0.6);
    BeginAnswer("effect_machinewrong", "wrong");                                        co_await Seconds(1.5);
    wrongParticles->Play();                                                             co_await Seconds(1.5);
    int plate = 0;
    for (const Field side : {Left, Right}) {
        for (const Ref<Object>& item : Addend(side).Items()) {
            if (plate == plates) {
                leftOver.insert(leftOver.end(), {item->Child(AddendArea::Picture), item->Child(AddendArea::Surplus)});
                continue;
            }
            SuckIn(item, side);                                                         co_await Seconds(0.3);
            Effect("effect_pipeline");
                Plays(mRobot, side == Left ? "wrong_z" : "wrong_y");                    co_await Seconds(1.84);
            co_await DropOnto(plate++, item, "effect_downplate");
            const bool isLastOfSide = item == Addend(side).Items().back();
            if (side == Left ? plate < plates || !isLastOfSide : plate < plates && !isLastOfSide) {
                mPlates->RotatePlate();                                                 co_await Seconds(0.3);
            }
        }
    }
                                                                                        co_await Seconds(0.5);
    std::optional<Speaking> verdict;
    if (AnimalMathEntityPlusService::instance->SumLying() == plates) // The child may have seen its mistake long since.
        verdict = Voice(plates < pieces ? "zuri_81" : "zuri_82");
    for (; plate < plates; ++plate) {
        leftOver.push_back(mPlates->Plate(plate));
        leftOver.back()->Get<Image>("")->sprite = LoadSprite("AnimalMath/Machine/small-plate-empty");
    }
    for (const bool isShown : {false, true, false, true}) {
        for (const Ref<Object>& thing : leftOver)
            thing->SetActive(isShown);
                                                                                        co_await Seconds(0.2);
    }

    Plays(mRobot, "idle", Looping);
    if (verdict)
                                                                                        co_await *verdict;
    ClearBottomArea();  ClearLeftCheckArea();  ClearRightCheckArea();
    AnimalMathEntityPlusManager::instance->SetState(PlusState::Playing);
    AnimalMathEntityPlusService::instance->EnableSDK();
    Start(AnimalMathEntityPlusService::instance->PointOutButton());
    bgBtn->clickable = true;
}
// clang-format on

} // namespace AnimalMath
