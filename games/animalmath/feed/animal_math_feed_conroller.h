#pragma once

#include "games/animalmath/data/food_data_manager.h"
#include "games/animalmath/feed/animal_math_feed_card_service.h"
#include "games/animalmath/feed/feed_dialogs.h"
#include "games/animalmath/feed/feeding_animal.h"
#include "games/animalmath/feed/things_plate.h"
#include "games/animalmath/feed/title_card.h"
#include "games/animalmath/feed/two_card_prompt.h"
#include "games/animalmath/kit/visit.h"
#include "games/animalmath/pad/animal_math_entity_pad.h"
#include "shell/kit/game_navi_back_button.h"

namespace AnimalMath {

/// Runs a visit in the scene "AnimalMathFeed": title, board, three questions, settlement. The flow is in
/// animal_math_feed_conroller.cpp, the questions in feed_questions.cpp, and what the feed button sets off in
/// feed_answers.cpp; feed_test_buttons.cpp stands in for the board.
class AnimalMathFeedConroller final : public Component, private ZooWords
{
public:
    enum class State
    {
        None,
        Show, ///< An addition has just been asked.
        Tips, ///< Waiting for the board. A guided feeding stays in it.
        Playing,
        Result
    };

    static inline Ref<AnimalMathFeedConroller> instance;

    Ref<FeedDialogs> dialogs;
    Ref<TwoCardPrompt> prompt;
    Ref<TitleCard> gameTips;
    Ref<GameNaviBackButton> _returnBtn;
    FIELDS(dialogs, prompt, gameTips, _returnBtn)

    bool IsWaitingForBoard() const { return _curGameState == State::Tips && !mHasBegunQuestions; }
    /// Whether cards on the board are an answer just now.
    bool IsQuestionOpen() const { return mIsQuestionOpen; }
    const Order& Question() const { return mQuestion; }
    /// Word by word, so that another voice would mix with it.
    bool IsSayingRequest() const { return voiceRoutine.IsRunning(); }
    void StopRequest() { voiceRoutine.Stop(); }

    // Of the question's first portion.
    int GetFoodIndex() const { return mQuestion.empty() ? 0 : mQuestion.front().food; }
    int GetFoodCounts() const { return mQuestion.empty() ? 1 : mQuestion.front().count; }
    std::string GetFoodName() const { return mQuestion.empty() ? "" : FoodDataManager::GetFoodName(GetFoodIndex()); }

    /// Sets the reader looking for the board.
    void PlayTips();
    /// Goes over to Playing after a while.
    void PlayEnterFeedAnim();

    // For the card reader.
    void BeginQuestions();
    void ShowThingsPlate();
    void PlayPlateShakeAni();
    /// Unless they lie there. Takes the place of a lay-out that is still running. At its end the reader goes on, and
    /// the feed button may show.
    void ShowTypesThingsPlate(std::vector<int> foods);
    bool IsPlateFilling() const { return mLayOut.IsRunning(); }
    void HideFeedBtn() { Hide(_feedBtn); }

    // For the guides.
    static bool GetIsRunGuideForFeed() { return Visit::IsGuideDue(GameLevel::Feeding); }
    static bool GetIsRunGuideForPlus() { return Visit::IsGuideDue(GameLevel::Addition); }
    /// Lets the scene lead to the machine once the board has been seen.
    void SetGoToPlusScene(bool active) { goToPlusScene = active; }
    void ShowNumberGuideFood(Portion portion);
    /// Gives the pad.
    Ref<Object> LoadPlusGuideQuestion(const Order& order, Ref<Object> parent);
    void HighLightShow() { FadeIn(highlight, 0.5f); }
    void HighLightHide() { FadeAway(highlight, 0.3f); }
    /// Lays the foods in one row, at once and without a sound.
    void ShowNumberGuidePlate(const std::vector<int>& foods);
    Routine ClickFeedNumberGuide();

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    Routine InitData();
    void OnClickCloseTipBtn();
    void EndTitle();
    void SetState(State state);
    void UpdateScreenScale();
    /// Shows so many hearts.
    void RefreshProgress(int hearts);
    /// Earned in this visit.
    static int Hearts() { return GameDataManager::instance.curPlusQuestionNumber; }
    Ref<Object> HeartOfAnswer(int number) const;
    void Say(Routine sentence);
    void AskAgain();
    void AskOnceShown();
    /// What is right is still being put on the plate.
    bool IsButtonDue() const { return Reader().LiesRight() && !_feedBtn->IsActive(); }
    static AnimalMathFeedCardService& Reader() { return *AnimalMathFeedCardService::instance; }

    void ShowReturnBtn() { _returnBtn->Appear(); }
    void OnClickReturn();
    void OnClickYesBtn() { ShowSettlementDialog(); }
    void OnClickContinueBtn();
    void OnCompletedFeedButNotGrowth();
    Routine ShowResultPanel();
    void ShowSettlementDialog();
    void OnClickConfirm();
    static void TransScene();

    Routine InitQuestionData();
    void SetQuestion(Order question);
    Routine ShowRandomFood();
    void MakeFoodPanel();
    void FillFoodPanel();
    void ShowNumberBadge();
    void HideNumberBadge();
    Routine NextPlusPadQuestion();
    void MakePad(Ref<Object> parent);
    void AwaitAnswer();
    Routine GoToPlusScene();
    void ShowPlusPlateFood();
    Routine LayOutPlate(std::vector<int> foods);
    void EndLayOut();
    void RefreshThingsPlate();
    void ShowFeedBtn();

    void OnClickFeedBtn();
    Routine AnswerAfterLook();
    void Answer();
    Routine FeedEvent();
    Routine Eat(std::vector<Ref<Object>> foods);
    Routine FlyHeart();
    Routine ErrorEvent();
    Routine RepeatRequest(bool showsBadge, bool namesCount);

    Ref<FeedingAnimal> mAnimal;
    Ref<ThingsPlate> mPlate;
    Ref<Button> _feedBtn, _bgBtn;
    Ref<Object> mThought; ///< The question's panel, or its pad.
    Ref<Image> highlight;
    Ref<Object> plusPlate, _pauseTrans;
    std::vector<Ref<Object>> plateFoods; ///< On plusPlate.
    std::vector<int> mFoodsOnPlate;      ///< Or about to lie there.

    State _curGameState = State::None;
    Order mQuestion;
    bool _isCanEat = false;
    bool isRunGuide = false;
    bool mHasBegunQuestions = false, mIsQuestionOpen = false, mIsSettled = false;
    bool goToPlusScene = false; ///< An addition has been drawn for the machine.
    int mPausesEnded = 0;
    std::string mHint; ///< The last to a child who waited. It speaks of what lies on the plate.
    Patience mPatience{ReminderClock::kLongestSilence};
    TaskHandle mSetUp, voiceRoutine, _nextPlusPadQuestion, mLayOut, mLastLook, gotoPlusSceneRoutine;

    // For analytics, in milliseconds.
    std::int64_t _feedGameTime = 0, _feedBtnKeepTime = 0;
    std::optional<std::int64_t> _firstPutCardTime;

    bool AcceptsTestButton(std::string_view label) const;

public:
    // Nothing calls what follows: it is for test buttons, and the scene has none.
    void OnClick0(); ///< Asks a question.
    void OnClick1(); ///< There is a board,
    void OnClick2(); ///< or none.
    void OnClick3(); ///< It is the number board,
    void OnClick4(); ///< or another.
    void OnClick5(); ///< The food that was asked for lies on it,
    void OnClick6(); ///< or none.
    void OnClick7(); ///< The answer is right,
    void OnClick8(); ///< or wrong.
    void OnClick9(); ///< Brings the plate.
};

} // namespace AnimalMath
