#pragma once

#include "games/cardnumber/fishing/play/ani_calculate.h"

namespace Zelto::Card::Number {

/// The play itself: makes the bubbles, judges readings against them, and keeps the level's counts.
class NumberScore final : public FishingPart<NumberScore>
{
public:
    /// In place of a bubble's number: one of the level's.
    static constexpr int kDrawn = -1;

    Ref<Template> bubbleObj, scoreAddObj;
    std::vector<Ref<Object>> bubbleCreator; ///< Left, middle, right.
    std::vector<Ref<Object>> numberSlots;
    Ref<Object> bubblePool, topBar, answerPos, equalsSign, answerUI, scoreAddStartPos, scoreAddEndPos;
    Ref<Text> scoreText;
    Ref<AniCalculate> aniCalculate;
    FIELDS(bubbleObj, scoreAddObj, bubbleCreator, numberSlots, bubblePool, topBar, answerPos, equalsSign, answerUI,
           scoreAddStartPos, scoreAddEndPos, scoreText, aniCalculate)

    std::vector<Ref<Object>> bubbleList; ///< Those that can be struck, each named by its number.
    int score = 0, allGoldfishNumber = 0;

    // The right answer under way.
    bool isCalc = false;       ///< None of its fish has reached the hook.
    bool isPlayingAni = false; ///< The cat has not cast again.
    int restfishNumber = 0;    ///< Its bubbles that have not burst,
    int restAniFishNumber = 0; ///< and its fish that have not landed.

    /// Fails when the levels cannot be loaded.
    void ScoreInit() { GameDataManager::GetInstance().InitPayload(); }
    void GetAllQuestion();
    const std::vector<Level>& LevelsOf(int type) const
    {
        return type == GAME_TYPE_PLUS ? plusLevel : multiplicationLevel;
    }
    void InitCreatePosY();
    void SetSpeed(int speed) { curSpeed = speed; }

    void ClearAllData();
    void ClearAllBubbles() { DestroyChildren(bubblePool); }
    /// One or three with the number `index`, or kDrawn. Nothing while a calculation is shown or a strike runs.
    void CreateBubble(int index, int count, bool isFirst);

    /// Whether a bubble, or the tutorial's step, has what these cards make.
    bool IsRight(std::string_view reading) const;
    void FindCardContent(std::string_view reading);
    /// The last reading was wrong, and its calculation is being shown.
    bool IsShowingMistake() const { return mIsMistake && mCalculation.IsRunning(); }
    /// Judges the last reading against the bubbles.
    Routine ClacNumber();
    /// For cards whose calculation still stands there, and which have become right.
    Routine ContinueClacNumber();
    /// As a strike of so many bubbles begins.
    void CountCatch(int fishCount);
    void AddScoreAnimation();

    void TooMuch();
    void ClearCardUI();
    void ClearCardPanel();
    void EndScoreRoutine();

private:
    void OnFrame() override;

    int GetPlusQuestionNumber();
    void RandomBubbleCreatorPosition(int num);
    Ref<Object> MakeBubble(int number, int creator, const Level& level);

    Routine ShowCalculation(bool isRight);
    Routine StrikeInTutorial(bool isRight);
    std::vector<Ref<Object>> BeginCatch();
    void StrikeBubbles(const std::vector<Ref<Object>>& struck);

    std::vector<Level> plusLevel, multiplicationLevel;
    std::vector<float> createPosY;
    int curSpeed = Level::SPEED_TYPE_SLOW; ///< The bubbles' motion does not depend on it.
    int firstCreateBubbleCounts = 0;
    Ref<Object> tutorialBubble;

    TaskHandle mCalculation; ///< Of the last reading.
    bool mIsMistake = false;
    std::vector<int> readCardList;
    int answerNumber = 0;
    int doFinishNumber = 0, allRigthAnswer = 0; ///< Struck bubbles, and right answers.
    int curfishNumber = 0;                      ///< Bubbles that are still to be replaced.
    bool addGoldfishFlag = false;               ///< This answer has been counted.
};

} // namespace Zelto::Card::Number
