#pragma once

#include "engine/particles/particles.h"
#include "games/animalmath/plus/addend_area.h"
#include "games/animalmath/plus/plate_carousel.h"
#include "shell/kit/game_navi_back_button.h"

namespace AnimalMath {

/// The addition machine of the scene "AnimalMathPlus". Its two tanks and its ring of plates mirror the three fields of
/// the board; its button sets off one of the sequences in plus_answers.cpp.
class AnimalMathEntityPlusController final : public Component, private ZooWords
{
public:
    /// A field of the board, and what shows it.
    enum Field
    {
        Left,
        Right,
        Sum
    };

    static inline Ref<AnimalMathEntityPlusController> instance;

    Ref<Image> machineBg, robotUpLight, robotDownLight;
    Ref<Particles> rightParticles, wrongParticles;
    Ref<Button> checkBtn, bgBtn;
    Ref<GameNaviBackButton> returnBtn;
    FIELDS(machineBg, robotUpLight, robotDownLight, rightParticles, wrongParticles, checkBtn, bgBtn, returnBtn)

    AddendArea& Addend(int side) const { return *At(mAddends, side); }
    int Asked(Field field) const;

    /// The display shows what is asked for.
    bool IsRight(Field field) const;
    bool IsRight() const { return IsRight(Left) && IsRight(Right) && IsRight(Sum); }

    /// Rebuilds the field's display, unless that shows it, or is being rebuilt already, or was right in the guide.
    void ShowLaid(Field field, int count);
    void SetLeftCheckAreaFoods(int aCounts) { ShowLaid(Left, aCounts); }
    void SetBottomCheckArea(int bottomCounts) { ShowLaid(Sum, bottomCounts); }
    /// Shows the shadows alone, or no plates.
    void ShowNothing(Field field);
    void ClearLeftCheckArea() { ShowNothing(Left); }
    void ClearRightCheckArea() { ShowNothing(Right); }
    void ClearBottomArea() { ShowNothing(Sum); }
    bool GetLeftDoAni() const { return mRebuilds[Left].IsRunning(); }
    bool GetRightDoAni() const { return mRebuilds[Right].IsRunning(); }
    bool GetBottomDoAni() const { return mRebuilds[Sum].IsRunning(); }
    bool IsRebuilding() const { return GetLeftDoAni() || GetRightDoAni() || GetBottomDoAni(); }
    bool IsAnswering() const { return mAnswer.IsRunning(); }
    bool IsBusy() const { return IsRebuilding() || IsAnswering(); }

    void ShowCheckBtn() { Show(checkBtn); }
    void HideCheckBtn() { Hide(checkBtn); }
    /// Forgets the addends that were laid, and takes the button away.
    void NoCheck();
    /// Judges what the displays show, and returns whether that is right.
    bool CheckBtnOnClick();

    // For the guide.
    bool isRunGuide = false;
    void SetRobotUpLight(bool active) { SetLight(robotUpLight, active); }
    void SetRobotDownLight(bool active) { SetLight(robotDownLight, active); }
    void SetFoodShadowLight(bool active) const;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void FitToScreen();
    /// The same as CheckBtnOnClick, but a wrong answer only after another look.
    void OnClickCheckBtn();
    Routine CheckAfterLook();
    Routine ShowQuestion();
    Routine Rebuild(Field field, int count);
    static void SetLight(Ref<Image> light, bool active);

    Routine PlayRight();
    Routine PlayWrong();
    void BeginAnswer(Name effect, Name animation);
    Routine TellOfPlates() const;
    Routine ItemsInRobotShake();
    void SuckIn(Ref<Object> item, int side) const;
    Routine DropOnto(int plate, Ref<Object> item, Name effect);
    void ServeOnBigPlate();
    void SceneFadeOut();

    std::array<Ref<AddendArea>, 2> mAddends;
    Ref<PlateCarousel> mPlates;
    Ref<Puppet> mRobot;
    std::array<TaskHandle, 3> mRebuilds;     ///< By Field.
    std::array<std::optional<int>, 3> mLaid; ///< What they rebuild, or have rebuilt last.
    TaskHandle mAnswer, mLastLook;
    float checkBtnTimer = 0, waitTime = 0;

public:
    // Nothing calls what follows.
    void SetRightCheckAreaFoods(int bCounts) { ShowLaid(Right, bCounts); }
};

} // namespace AnimalMath
