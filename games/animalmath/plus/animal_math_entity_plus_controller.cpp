#include "games/animalmath/plus/animal_math_entity_plus_controller.h"

#include "engine/device/screen.h"
#include "foundation/log/log.h"
#include "games/animalmath/kit/visit.h"
#include "games/animalmath/plus/animal_math_entity_plus_service.h"

namespace AnimalMath {
namespace {

/// On a screen that is taller than this for its width, the machine shrinks.
constexpr float kTallestAtFullSize = 1.8f;
/// The button calls this long after it has come, and then every so often.
constexpr float kFirstCallSeconds = 15, kNextCallSeconds = 20;

} // namespace

COMPONENT(AnimalMathEntityPlusController);

void AnimalMathEntityPlusController::OnCreated()
{
    instance = this;
    mRobot = Get<Puppet>("Bg_scene3_plus");
    mAddends = {mRobot->Get<AddendArea>("LeftType"), mRobot->Get<AddendArea>("RightType")};
    mPlates = mRobot->Get<PlateCarousel>("AllPlates/SmallPlates");
    bgBtn->onClick.Add({returnBtn.get(), &GameNaviBackButton::Appear});
    checkBtn->onClick.Add({this, &AnimalMathEntityPlusController::OnClickCheckBtn});
    FitToScreen();

    GameDataManager& game = GameDataManager::instance;
    game.bigPlatePos = mRobot->Get("AllPlates/BigPlate")->WorldPosition();
    isRunGuide = game.curPlusQuestionNumber == 0 && Visit::IsGuideDue();
}

void AnimalMathEntityPlusController::FitToScreen()
{
    const float tallness = float(Screen().height) / float(Screen().width);
    const float scale = 1 - std::max(tallness - kTallestAtFullSize, 0.f) / 2;
    object().SetScale(scale);
    object().SetAnchoredPosition({0, kCanvasHeight / 2 * scale});
}

void AnimalMathEntityPlusController::OnStarted()
{
    Music("BGM_feed");
    Start(ShowQuestion());
    returnBtn->Show();
}

Routine AnimalMathEntityPlusController::ShowQuestion()
{
    for (const Field side : {Left, Right})
        Start(Addend(side).ShowQuestion(CurrentAddition()[side]));
    co_await Seconds(1.5);
    for (const Field side : {Left, Right})
        co_await Addend(side).Rebuild(0);
    co_await Seconds(1);
    AnimalMathEntityPlusService::instance->EnableSDK();
}

void AnimalMathEntityPlusController::OnFrame()
{
    FitToScreen();
    if (!checkBtn->IsActive()) {
        checkBtnTimer = 0;
        waitTime = kFirstCallSeconds;
        checkBtn->Get<Puppet>("Ani")->Clear();
    } else if ((checkBtnTimer += Clock::FrameTime()) >= waitTime) {
        checkBtnTimer = 0;
        waitTime = kNextCallSeconds;
        Plays(checkBtn->Get<Puppet>("Ani"), "idle");
    }
}

int AnimalMathEntityPlusController::Asked(Field field) const
{
    return field == Sum ? Addend(Left).Asked() + Addend(Right).Asked() : Addend(field).Asked();
}

bool AnimalMathEntityPlusController::IsRight(Field field) const
{
    const int shown = field == Sum ? mPlates->shownCount : Addend(field).shownCount;
    return shown == Asked(field) && !mRebuilds[field].IsRunning();
}

void AnimalMathEntityPlusController::ShowLaid(Field field, int count)
{
    const bool isDone = isRunGuide && IsRight(field); // Though the child takes it away again.
    if (!isDone && !mRebuilds[field].IsRunning() && std::exchange(mLaid[field], count) != count)
        mRebuilds[field] = Start(Rebuild(field, count));
}

void AnimalMathEntityPlusController::ShowNothing(Field field)
{
    if (mLaid[field] != 0)
        mRebuilds[field].Stop();
    ShowLaid(field, 0);
}

Routine AnimalMathEntityPlusController::Rebuild(Field field, int count)
{
    HideCheckBtn();                                                           // It would judge half a display.
    if (!isRunGuide)                                                          // That chooses its words anew.
        for (const Name hint : {"zuri_78", "zuri_79", "zuri_80", "zuri_134"}) // They spoke of what lay there before.
            Retract(hint);
    if (field == Left)
        Addend(Left).LogRebuild(count);
    if (field == Sum)
        co_await mPlates->Rebuild(count);
    else
        co_await Addend(field).Rebuild(count);
}

void AnimalMathEntityPlusController::NoCheck()
{
    Addend(Left).shownCount = Addend(Right).shownCount = 0;
    HideCheckBtn();
}

void AnimalMathEntityPlusController::OnClickCheckBtn()
{
    if (IsRight() || isRunGuide)
        CheckBtnOnClick();
    else if (!mLastLook.IsRunning())
        mLastLook = Start(CheckAfterLook());
}

/// The right card may just have been laid, or lie under the child's arm.
Routine AnimalMathEntityPlusController::CheckAfterLook()
{
    const TaskHandle lastLook = Start(AnimalMathEntityPlusService::instance->LookBeforeVerdict());
    co_await Until([&, this] { return IsRight() || lastLook.HasFinished(); });
    if (AnimalMathEntityPlusService::instance->couldShowBtn)
        CheckBtnOnClick();
}

bool AnimalMathEntityPlusController::CheckBtnOnClick()
{
    if (IsBusy())
        return false;
    AnimalMathEntityPlusService::instance->couldShowBtn = false;
    Click();

    const bool isRight = IsRight();
    if (isRunGuide && !isRight)
        return false;
    bgBtn->clickable = false;
    returnBtn->Disappear();
    Swell(checkBtn);
    if (isRight)
        Visit::EarnHeart();
    Log::I(isRight ? "回答正确" : "回答错误");
    mAnswer = Start(isRight ? PlayRight() : PlayWrong());
    return isRight;
}

void AnimalMathEntityPlusController::SetLight(Ref<Image> light, bool active)
{
    if (active)
        FadeIn(light, 0.3f);
    else
        FadeAway(light, 0.3f);
}

void AnimalMathEntityPlusController::SetFoodShadowLight(bool active) const
{
    for (const Ref<AddendArea>& addend : mAddends)
        addend->SetFoodShadowLight(active);
}

} // namespace AnimalMath
