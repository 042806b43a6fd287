/*
 * Runs one puzzle round, from the explanation to the move to the feeding scene. Recognition
 * reports reach AnimalPuzzleCardService, which keeps the latest sure verdict; a press of the
 * confirm button makes AnimalPuzzleController look once more and pass that verdict to
 * PuzzleController, which plays the happy or sad ending. AnimalPuzzleManager holds the state that
 * gates all this: None, then Tips or Playing, then Result and End. The components find each other
 * through static instances set in OnCreated, so they may be used from OnStarted on, not before.
 */
#include "games/animalmath/puzzle/puzzle_game.h"

#include "engine/widgets/button.h"
#include "foundation/behaviour/behaviour.h"
#include "foundation/log/log.h"
#include "foundation/motion/image_effects.h"
#include "foundation/navigation/game_scene_manager.h"
#include "shell/loading/scene_transfer.h"

namespace Zelto::AnimalPuzzle {

COMPONENT(AnimalPuzzleManager);
COMPONENT(AnimalPuzzleCardService);
COMPONENT(AnimalPuzzleController);
COMPONENT(PuzzleController);

void AnimalPuzzleManager::OnCreated()
{
    instance = this;
    Get<Button>("Back")->onClick.Add(Back);
}

void AnimalPuzzleManager::OnStarted()
{
    // The map's chosen level reaches both the picture on screen and the recogniser here, before
    // any state is entered that lets answers count.
    PuzzleController::instance->SetAnimal(GameDataManager::instance.curLevel);
    PuzzleController::SetSDKAnimalID(GameDataManager::instance.curLevel);
    SetState(AnimalSave::GetSkipPuzzleTips() ? State::Playing : State::Tips);
}

void AnimalPuzzleManager::Back()
{
    SceneTransfer::CloseIfPresent(GameSceneManager::LoadHome);
}

void AnimalPuzzleManager::SetState(State state)
{
    // The new state is stored before the comparison, so asking for the current state again does
    // nothing and can't start the tips or the scene change twice. Playing and Result have no
    // action of their own; they only change what GetState answers.
    if (std::exchange(gameState, state) == state)
        return;
    if (state == State::Tips)
        Start(AnimalPuzzleController::instance->PlayTips());
    else if (state == State::End)
        LoadFeedScene();
}

void AnimalPuzzleManager::LoadFeedScene()
{
    GameSceneManager::LoadSceneAsync("AnimalFeed");
}

namespace {

/// It is right only if each piece is read rightly, and otherwise nobody tells which wasn't.
constexpr int kLooksAtPieces = 4;
constexpr BoardService::Board kPuzzleBoard{
    .id = "0",
    .noBoardVoice = "pimbo_07",
    .wrongBoardVoice = "pimbo_08",
    .emptyVoice = "pimbo_09",
    .emptyPauseSeconds = 4,
    .emptyReminderSeconds = 10,
    .noBoardStatus = "无纸板",
    .wrongBoardStatus = "不是拼图板",
    .testCaptions = {"有纸板", "无纸板", "是拼图板", "不是拼图板", "有拼图碎片", "没有拼图碎片"}};

} // namespace

AnimalPuzzleCardService::AnimalPuzzleCardService() : BoardService(kPuzzleBoard) {}

void AnimalPuzzleCardService::OnCreated()
{
    instance = this;
    AnimalService::AddOnPuzzleCallback({this, &AnimalPuzzleCardService::OnAnimalResult});
    BoardService::OnCreated();
}

// False during Tips, Result and End, so only the middle of the round counts as play.
bool AnimalPuzzleCardService::IsPlaying() const
{
    return AnimalPuzzleManager::instance->GetState() == AnimalPuzzleManager::State::Playing;
}

void AnimalPuzzleCardService::OnAnimalResult(const AnimalService::PuzzleResult& result)
{
    // A right puzzle wins over the card flag. State 1 with hasCard 0 is right; state 0 with
    // hasCard 1 is pieces wrongly laid; state 0 with hasCard 0 is an empty board.
    const bool isRight = result.puzzleState == 1, isEmpty = !isRight && result.hasCard != 1;
    // IsSure is asked before TakesResult, so it hears of a report even when that report is then
    // dropped.
    const bool isSure =
        isEmpty ? IsSure(ServiceState::NoPuzzleChip) : IsSure(ServiceState::AllRight, kLooksAtPieces, isRight);
    if (!TakesResult())
        return;
    // An unsure report leaves the old verdict standing. A sure empty board also writes false here,
    // so taking the pieces away clears an earlier success.
    if (isSure)
        puzzleIsRight = isRight;
    mText->text = puzzleIsRight ? "拼图正确" : "拼图错误";
    if (isEmpty && isSure)
        SetServiceState(ServiceState::NoPuzzleChip);
    if (isEmpty)
        return;
    SetServiceState(ServiceState::AllRight);
    // With every report: if the pieces lay there from the start, the state never changes.
    controller->OfferButton();
}

// Button 5 offers the confirm button as a report with pieces would. Button 7 forces a right
// verdict, anything higher a wrong one, and the other numbers do nothing here.
void AnimalPuzzleCardService::OnTestButton(int number)
{
    if (number == 5)
        controller->OfferButton();
    if (number < 7)
        return;
    puzzleIsRight = number == 7;
    Log::D(puzzleIsRight ? "拼图正确" : "拼图错误");
}

void AnimalPuzzleController::OnCreated()
{
    instance = this;
    answerBtn->Get<Button>()->onClick.Add({this, &AnimalPuzzleController::ConfirmOnClick});
}

Routine AnimalPuzzleController::PlayTips()
{
    Voice("pimbo_05");
    co_await AnimalService::LookAgain(5.8f);
    co_await Explain("pimbo_06", 10.2f);
    // Stored only after both lines, so an explanation cut short is given again next time.
    AnimalSave::FinishAnimalPuzzleTips();
    AnimalPuzzleManager::instance->SetState(AnimalPuzzleManager::State::Playing);
    AnimalPuzzleCardService::instance->TellOnceRight();
}

void AnimalPuzzleController::ConfirmOnClick()
{
    if (AnimalPuzzleManager::instance->GetState() != AnimalPuzzleManager::State::Playing)
        return; // The button is fading away.
    MinorEffect("Au#_card_02");
    // Checked after the sound, so a repeated press still clicks but doesn't start a second
    // judgement.
    if (mJudgement.IsRunning())
        return; // However often it is pressed.
    AnimalPuzzleCardService::instance->TakeAnswer();
    AnimalPuzzleCardService::instance->ExpectRight();
    mJudgement = Start(Judge());
}

Routine AnimalPuzzleController::Judge()
{
    co_await AnimalService::LookAgain(); // A mistake may have been put right, or something taken away.
    const AnimalPuzzleCardService& board = *AnimalPuzzleCardService::instance;
    // Without an answer the round stays in Playing and the judgement ends, so the button can be
    // pressed again.
    if (!board.HasAnswer())
        co_return;
    // The right ending is awaited, which keeps mJudgement running until the scene changes. The
    // wrong one isn't, so the child can correct the pieces and confirm at once.
    if (board.GetPuzzleIsRight())
        co_await PuzzleController::instance->PuzzleRight();
    else
        PuzzleController::instance->PuzzleWrong();
}

void PuzzleController::SetAnimal(int levelId)
{
    skeletonGraphic = CreateAnimal(levelId, animalPos);
    // The pictures follow AnimalIdOf, which takes age into account, and not the level number.
    picture->sprite = At(pictures, AnimalIdOf(levelId));
}

Routine PuzzleController::PuzzleRight()
{
    const bool isCub = AnimalIdOf(GameDataManager::instance.curLevel) == 0;
    // Leaving Playing first makes the fading button deaf; ConfirmOnClick checks for just this.
    AnimalPuzzleManager::instance->SetState(AnimalPuzzleManager::State::Result);
    // clang-format off
    Voice(isCub ? "pimbo_10" : "pimbo_11");  confirmBtn->Get<ImageAlpha>()->Play(1, 0, 0.4f);
        // The wait equals the button's 0.4 second fade, so it is hidden only once invisible. With
        // the 5 seconds after it, End comes 5.4 seconds after the verdict.
        Hide(picture->Get("Seams"));  Show(Get("Joy"));                                   co_await Seconds(0.4);
    Hide(confirmBtn);  Plays(skeletonGraphic, "happy2").Then("idle2");                    co_await Seconds(5);
    // clang-format on
    AnimalPuzzleManager::instance->SetState(AnimalPuzzleManager::State::End);
}

void PuzzleController::PuzzleWrong()
{
    Voice("pimbo_12");
    AnimalPuzzleCardService::instance->TellOnceRight();
    Plays(skeletonGraphic, "sad2").Then("idle2");
}

} // namespace Zelto::AnimalPuzzle
