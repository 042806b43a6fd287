#pragma once

#include "engine/ui/text.h"
#include "games/animalmath/puzzle/board_controller.h"
#include "games/kit/pause/patience.h"
#include "recognition/services/animal_service.h"

namespace Zelto::AnimalPuzzle {

/// Watches one printed board for a game, and tells the child when it is missing, the wrong one, or empty.
class BoardService : public Component, protected PuzzleWords
{
public:
    enum class ServiceState
    {
        NoCardboard,
        NoMatchPage,
        NoPuzzleChip,
        NoFood = NoPuzzleChip,
        AllRight
    };

    struct Board
    {
        const char* id;
        const char *noBoardVoice, *wrongBoardVoice, *emptyVoice;
        float emptyPauseSeconds, emptyReminderSeconds;
        const char *noBoardStatus, *wrongBoardStatus;
        std::array<const char*, 6> testCaptions; ///< What the test panel's buttons pretend.
    };

    Ref<BoardController> controller;
    Ref<Text> mText; ///< For testers.
    FIELDS(controller, mText)

    void PauseRecognition();
    void ContinueRecognition(float delay);
    /// The child has pressed the button, and need not hear what else it was to do.
    void TakeAnswer();
    /// By the button it says that all is right. Some of that may lie under its arm, and have been laid so lately that
    /// no look has seen it yet.
    void ExpectRight();
    /// The child is being told what to lay. As soon as that lies there it hears of the button instead.
    void TellOnceRight() { mTellsOnceRight = true; }
    /// Something lies on the right board, and is being looked at.
    bool HasAnswer() const { return serviceState == ServiceState::AllRight && !pauseRecognition; }

protected:
    explicit BoardService(const Board& board) : mBoard(board) {}

    void OnCreated() override;
    virtual bool IsPlaying() const = 0;
    /// Whether the latest report held what the game asks for.
    virtual bool IsRight() const = 0;
    virtual void OnEmptyBoard() {}
    /// To a child who has laid something and waits.
    virtual void SayWhatToDo() = 0;

    /// Whether to believe what a look has found. Else there is another one at once. Once is enough for what is right;
    /// anything else must be found by so many looks in a row. An arm may hide what lay there, so less than that is
    /// believed only after some seconds.
    bool IsSure(ServiceState state, int looks = 2, bool isRight = false);
    /// To be asked of each result, which tells that the right board lies there. Whoever has done what a complaint asks
    /// for need not hear that out.
    bool TakesResult();
    void SetServiceState(ServiceState state);
    /// The fifth has something lie on the board; those after the sixth are the game's own.
    virtual void OnTestButton(int number) = 0;

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    /// "TestBtn3" and the like, which the buttons of the test panel send.
    bool Perform(std::string_view operation) override;
    void OnException(ExceptionType type, ExceptionCode code, const std::string& message);
    /// What entering that state does.
    void Complain(ServiceState state);
    Routine Remind();

    static constexpr int kRight = int(ServiceState::AllRight) + 1;

    const Board& mBoard;
    int mFound = 0; ///< By the last look: a ServiceState, or one more if it was right.
    int mTimesFound = 0;
    int mLying = 0; ///< The same of what is believed to lie there, though an arm may hide it.
    double mHiddenUntil = 0;
    ServiceState serviceState = ServiceState::AllRight;
    bool pauseRecognition = false, mTellsOnceRight = false;
    TaskHandle mResume, mReminder;
    float voiceTimer = 0;
    Patience mPatience;
};

} // namespace Zelto::AnimalPuzzle
