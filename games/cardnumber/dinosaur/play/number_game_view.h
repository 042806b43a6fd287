#pragma once

#include "engine/gfx/sprite.h"
#include "games/cardnumber/dinosaur/play/object_view.h"
#include "games/cardnumber/dinosaur/play/question_bar.h"

namespace Zelto::CardNumber {

/// One level, from its start card through the questions to the rescue. Its object is the layer that pans and zooms.
class NumberGameView final : public Actor
{
public:
    std::vector<SpritePtr> tipsSprite; ///< The start card's picture for each mode.
    FIELDS(tipsSprite)

    /// Tells of lightning or bombs if that is due, and then runs `callback`.
    void PlayLevelTwoAndThreeTip(Action callback);
    /// Shows, judges and speaks the equation that a reading makes with the question's operand.
    void HundredAdd(const std::string& reading);
    static bool CheckAnswerIsInEliminateList(int answerNum);
    static bool IsRight(const Equation& equation);
    /// A question is up, and no answer is being judged.
    bool IsAsking() const;
    /// The child is being told to think again.
    bool IsCorrecting() const { return mIsCorrecting && mSpeech.IsRunning(); }

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override { Send(CMD_CLEAR_ALL_OBSTACLE, false); }

    void FitBackground();
    bool LoadDragon();
    Routine ShowTipsUI();
    void OnClickTipsConfirm();

    void ScreenMove() { Start(LookAtDinosaur()); }
    Routine LookAtDinosaur();
    Routine Pan(bool isDown);
    void ShowDialog(std::string text);
    void SpotlightFirst(ObstacleType type);
    Routine PlayLightningTip(Action callback);
    Routine PlayBombTip(Action callback);

    void RefreshQuestion(const EventArgument& keepsOperand);
    void QuestionShow();
    void OnAnswer(const std::string& reading);
    Routine PlayResultAduio(Equation equation, bool isRight);
    void StopPlayResultAduio();

    void OnGameOver();
    Routine FreeDinosaur();

    Ref<Object> animalPanel; ///< The dinosaur's body.
    Ref<Puppet> iceSkele, realSkele;
    Ref<Object> mNaviBack, curDialogObj, mMask;
    Ref<ObjectView> mObjectView;
    Ref<QuestionBar> mBar;
    int lastEachQuestionNumber = 0; ///< Below 0 for a subtraction.
    TaskHandle mLevelTip, mSpeech;
    bool mIsCorrecting = false;

public:
    // Nothing calls what follows.
    /// Brings the bar up without cards, and starts the reading.
    void InitOperatorStr(Operator op);
};

} // namespace Zelto::CardNumber
