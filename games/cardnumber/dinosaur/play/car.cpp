/*
 * Moves the rescue car and times its effects. SetState and ResetCarPosition each turn a request
 * into a coroutine, which Do runs in the single errand slot. The caller's action is called from
 * inside that coroutine, so the ice breaks in step with the animation. Driving also tells the
 * question bar where to go, and a return to x 0 ends by asking for the next question.
 */
#include "games/cardnumber/dinosaur/play/car.h"

#include "engine/time/clock.h"
#include "games/cardnumber/dinosaur/play/number_game_ctrl.h"
#include "games/cardnumber/dinosaur/play/number_game_view.h"

namespace Zelto::CardNumber {
namespace {

constexpr Vec2 kOffTheScreen{1500, 100};
constexpr float kSecondsToHoot = 1.2f;

} // namespace

COMPONENT(Car);

void Car::OnCreated()
{
    Instance = this;
    skele = Get<Puppet>();
    mLightCarSkele = Get<Puppet>("lightCarSkele");
    mEliminateSkele = Get<Puppet>("eliminateSkele");
    object().SetLocalPosition(kOffTheScreen);
    Hide(mLightCarSkele, mEliminateSkele);
}

void Car::SetState(State state, Vec2 targetPos, float scale, Action action)
{
    switch (state) {
    case State::Enter: return Do(ShowEnter(targetPos.x, std::move(action)));
    case State::EliminateOne: return Do(ShowEliminateOne(targetPos.x, scale, std::move(action)));
    case State::EliminateTwo: return Do(ShowEliminateTwo(std::move(action)));
    // None, Idle and EliminateThree end here: the current errand goes on, and the action isn't
    // called.
    default: return;
    }
}

void Car::Do(Routine errand)
{
    // Stopping the old errand also drops what it had left to do, including an action whose moment
    // hadn't come.
    mErrand.Stop();
    mErrand = Start(std::move(errand));
}

Routine Car::DriveTo(float x)
{
    Send(CMD_MOVE_QUESTION, x);
    co_await NextFrame();
    const bool goesLeft = x < object().LocalPosition().x;
    // StepTowards tells whether there is still way to go. A car that is already there skips the
    // running animation and its sound.
    if (QuestionBar::StepTowards(object(), x)) {
        Plays(skele, goesLeft ? "run" : "run_h", Looping);
        Effect("effect_dinosaurcar_run");
        do
            co_await NextFrame();
        while (QuestionBar::StepTowards(object(), x));
    }
    AudioManager::GetInstance()->StopMajorEffectAudio();
    // The brakes are heard on the first drive only; the exchange clears the flag for good.
    if (std::exchange(mIsFirstPlayCarBreak, false))
        Effect("effect_dinosaur_carbreak");
    Plays(skele, "idle", Looping);
}

Routine Car::ReturnAndAsk()
{
    Log::I("{}", object().LocalPosition().x);
    if (object().LocalPosition().x != 0)
        co_await DriveTo(0);
    const Ref<NumberGameCtrl> reader = object().FindInAncestors<NumberGameCtrl>();
    reader->ClearCardsPre();
    reader->SetStartRefresh();
    // The question is sent from the callback, so a level's tip comes before it.
    object().FindInAncestors<NumberGameView>()->PlayLevelTwoAndThreeTip([] {
        Send(CMD_REFRESH_QUESTION);
        Send(CMD_FIRST_TIPSUI_SHOW);
    });
}

// clang-format off
Routine Car::ShowEnter(float x, Action then)
{
    // Rolling in takes one second, but the running animation goes on for two before the action is
    // called.
    TweenLocalX(object(), x, 1);  Plays(skele, "run", Looping);                           co_await Seconds(2);
    Plays(skele, "idle", Looping);  then();
}

Routine Car::ShowEliminateOne(float x, float scale, Action atPeak)
{
    Log::I("{},{}", x, object().LocalPosition().x);                                       co_await DriveTo(x);
    Plays(skele, "eliminate").Then("idle");                                               co_await Seconds(1);
    Effect("effect_dinosaurcar_clear01");
        // The beam is a little larger than the block: a block at scale 1 gets a beam at 1.2.
        Show(mLightCarSkele);  mLightCarSkele->object().SetScale({scale + 0.2f, scale + 0.2f, 1});
        // The car's parent goes to the end of its siblings for the beam and back to the front
        // afterwards. The action follows 2.3 seconds after the car has arrived.
        Plays(mLightCarSkele, "xi2", Looping);  object().Parent()->MakeLast();            co_await Seconds(1.3);
    atPeak();                                                                             co_await Seconds(0.7);
    Hide(mLightCarSkele);  Send(CMD_HIDE_QUESTION);  object().Parent()->MakeFirst();
}

Routine Car::ShowEliminateTwo(Action atPeak)
{
    Show(mEliminateSkele);  Plays(mEliminateSkele, "effect");
        Plays(skele, "eliminate_pro").Then("idle");                                       co_await Seconds(2);
    Effect("effect_dinosaurcar_clear02");                                                 co_await Seconds(1.2);
    // Called 3.2 seconds after the start, as there is no drive before it.
    atPeak();                                                                             co_await Seconds(0.5);
    Hide(mEliminateSkele);  Send(CMD_HIDE_QUESTION);
}
// clang-format on

void Car::ShowPlayAnimation()
{
    Plays(skele, "play").Then("idle");
    After(kSecondsToHoot, [] {
        // The game can end during the 1.2 seconds, and the car shouldn't hoot then.
        if (!Data().isGameOver)
            Effect("effect_dinosaurcar_idle");
    });
}

void Car::ShowPlay2Animation()
{
    Plays(skele, "play2").Then("idle");
}

} // namespace Zelto::CardNumber
