#pragma once

#include "games/cardalphabet/tree/play/game_alphabet_ui_controller.h"
#include "games/cardalphabet/tree/play/judge.h"
#include "games/kit/cards/card_memory.h"
#include "games/kit/pause/patience.h"

namespace Zelto::Card::Alphabet {

/// Runs one level: waits for an empty table, has the question shown, judges one card at a time, and keeps the score.
/// Its first child shows all of it.
class GameAlphabet final : public Component, private TreeWords
{
public:
    /// A card would be judged now.
    bool IsAsking() const;
    /// From a question's presentation until its last card.
    bool IsQuestionOpen() const { return mIsQuestionOpen; }
    const Question& CurrentQuestion() const { return At(dataLevel.questions, curQuestionId); }
    const Judge& CurrentJudge() const { return mJudge; }

private:
    enum class GuideKind
    {
        None,
        Recognize,
        Guess
    };

    void OnCreated() override;
    void OnShown() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnHidden() override;

    bool Init();
    /// The right card lies there, and no other.
    bool IsAnswerLaid() const;
    bool HasAnsweredEarly() const;
    void OpenCardService();
    void CloseCardService() { Data().CloseRecognition(); }
    void OnCard(const std::vector<CardService::Card>& cards);
    void OnException(ExceptionType type, ExceptionCode, const std::string&);
    void TestInput();
    void TakeCleanDesk();
    void TakeCard(std::string card);

    Routine InitAni();
    bool Guide();
    std::string TutorialLine(int number) const;
    Routine StartQuestion();
    Routine UpdateQuestion(int id);
    Routine GiveTurn();
    /// Once more.
    Routine AskForCard();
    Routine VerifyAnswer(std::string card);
    Routine EndQuestion();
    Routine GoOn();
    /// Notes a verdict in the score and in the save. Returns what it has changed.
    int CountAnswer(Judge::Verdict verdict);
    /// Values below 0 are left out.
    static void BuriedPointEvent(std::string_view key, int level = -1, int questionId = -1, int isRight = -1);

    Ref<GameAlphabetUIController> view;
    Level dataLevel;
    int curQuestionId = 0, curScore = 0;
    int mRecordScore = 0; ///< Before this play.
    Judge mJudge;
    CardMemory& mTable = CardMemory::Letters;
    CardMemory::Cards mTooMany; ///< Of which the child has been told last.
    TaskHandle mVerification;
    Patience mPatience;
    GuideKind mGuide = GuideKind::None;
    bool mIsQuestionOpen = false;
    bool mOwesRequest = false; ///< Cards were there instead. If they go, the child is to be asked for the right one.
};

} // namespace Zelto::Card::Alphabet
