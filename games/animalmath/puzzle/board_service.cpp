/*
 * Turns what the recognition finds on a printed board into one believed state, and each change of
 * that state into a dialog, a voice and a pause. Exceptions arrive through OnException; results
 * come from the derived game, which asks IsSure and TakesResult before it calls SetServiceState. A
 * complaint sets pauseRecognition, and a delayed task clears it again. Meanwhile OnFrame counts
 * the time until Remind speaks once more.
 */
#include "games/animalmath/puzzle/board_service.h"

#include "engine/time/clock.h"
#include "foundation/app/app.h"
#include "foundation/host/message_schemas.h"
#include "foundation/log/log.h"

namespace Zelto::AnimalPuzzle {
namespace {

// Holds for a missing or a wrong board; an empty one has its own interval in Board.
constexpr float kBoardReminderSeconds = 10;
/// For so long no other trouble may interrupt the dialog.
constexpr float kNoBoardPauseSeconds = 3.6f, kWrongBoardPauseSeconds = 3.7f;
/// What an arm hides for longer is gone. Who has pressed the button awaits an answer, so that it is believed sooner.
constexpr double kLongestHidden = 3.5, kLongestHiddenByPress = 2;
constexpr char kDebugPreviewPlace[] = "0,0.8,0.8,0";

} // namespace

void BoardService::OnCreated()
{
    AnimalService::AddOnExceptionCallback({this, &BoardService::OnException});
    AnimalService::SetBoardId(mBoard.id);
}

void BoardService::OnShown()
{
    if (HostValues::DEBUG)
        Varnoki::MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_SHOW, kDebugPreviewPlace);
    AnimalService::Enable(mBoard.id);
}

void BoardService::OnHidden()
{
    if (HostValues::DEBUG)
        Varnoki::MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_HIDE);
    AnimalService::Disable();
}

void BoardService::OnFrame()
{
    // Not in a pause, which has its own voice.
    if (mTellsOnceRight && HasAnswer() && IsRight() && Clock::FrameTime() > 0) {
        // Cleared before speaking, so that the button is named once and not on each frame.
        mTellsOnceRight = false;
        SayWhatToDo();
    }
    if (mPatience.IsOver(HasAnswer() && controller->answerBtn->IsActive()))
        mReminder = Start(Remind());
    if (serviceState == ServiceState::AllRight)
        return;
    const bool isEmpty = serviceState == ServiceState::NoPuzzleChip;
    // The timer stands still in AllRight and starts from zero at each change of state, so the
    // first reminder comes one full interval after the complaint.
    if ((voiceTimer += Clock::FrameTime()) < (isEmpty ? mBoard.emptyReminderSeconds : kBoardReminderSeconds))
        return;
    voiceTimer = 0;
    mReminder = Start(Remind());
}

Routine BoardService::Remind()
{
    // The state is read only after this look, so the reminder fits what lies there now and not
    // what lay there when it was started.
    co_await AnimalService::LookAgain();
    // In the order of ServiceState: 0 for no board, 1 for the wrong one, 2 for an empty one.
    // AllRight is 3 and would lie past the end, hence the test before At.
    const std::array voices = {mBoard.noBoardVoice, mBoard.wrongBoardVoice, mBoard.emptyVoice};
    if (serviceState != ServiceState::AllRight)
        Voice(At(voices, int(serviceState)));
    else if (IsPlaying()) {
        SayWhatToDo();
        // If the right thing already lies there, SayWhatToDo has just dealt with it; otherwise
        // OnFrame speaks again once it does.
        mTellsOnceRight = !IsRight();
    }
}

void BoardService::TakeAnswer()
{
    // A reminder may still be waiting for its look, and would otherwise speak into the answer.
    mReminder.Stop();
    mTellsOnceRight = false;
    StopVoice();
}

void BoardService::ExpectRight()
{
    mTimesFound = 0;
    // kRight is above every ServiceState, so whatever else is found next counts as less and is
    // doubted until mHiddenUntil.
    mLying = kRight;
    mHiddenUntil = Clock::GameTime() + kLongestHiddenByPress;
}

bool BoardService::IsSure(ServiceState state, int looks, bool isRight)
{
    // The numbers grow with what lies there, from 0 for no board to 4 for a right answer. Suppose
    // AllRight, 3, was seen at second 100: reports of no board at 101 and 102 are doubted, though
    // they are two in a row, because 103.5 has not come. A third at 104 is believed, and mLying
    // falls to 0.
    const int found = isRight ? kRight : int(state);
    // A finding that differs from the last one starts again at 1.
    mTimesFound = std::exchange(mFound, found) == found ? mTimesFound + 1 : 1;
    const bool isLess = found < mLying;
    if (!isLess) {
        mLying = found;
        mHiddenUntil = Clock::GameTime() + kLongestHidden;
    }
    const bool isSure = isRight || (mTimesFound >= looks && !(isLess && Clock::GameTime() < mHiddenUntil));
    if (isSure)
        mLying = found;
    else
        AnimalService::LookTwice();
    return isSure;
}

void BoardService::OnException(ExceptionType type, ExceptionCode code, const std::string& message)
{
    const bool isOther = code == ExceptionCode::SERVICE_PIPELINE_NO_MATCH_PAGE;
    if (type == ExceptionType::TYPE_SERVICE_PIPELINE &&
        !IsSure(isOther ? ServiceState::NoMatchPage : ServiceState::NoCardboard))
        return;
    // Stands before the test for play, so that the controller knows of the board's absence also
    // outside the game.
    if (type == ExceptionType::TYPE_SERVICE_PIPELINE)
        controller->isBoardLaid = false;
    if (!IsActive() || !IsPlaying() || pauseRecognition)
        return;
    if (type == ExceptionType::TYPE_NETWORK_ERROR) {
        mText->text = "网络异常！";
    } else if (type == ExceptionType::TYPE_SERVER_ERROR) {
        mText->text = "服务器异常！";
    } else if (type != ExceptionType::TYPE_SERVICE_PIPELINE) {
        mText->text = "其它异常：" + message;
    } else if (code == ExceptionCode::SERVICE_PIPELINE_NO_BOOK) {
        mText->text = mBoard.noBoardStatus;
        SetServiceState(ServiceState::NoCardboard);
    } else if (code == ExceptionCode::SERVICE_PIPELINE_NO_MATCH_PAGE) {
        mText->text = mBoard.wrongBoardStatus;
        SetServiceState(ServiceState::NoMatchPage);
    } else {
        mText->text = "异常：" + message;
    }
}

bool BoardService::TakesResult()
{
    controller->isBoardLaid = true;
    // A pause made by PauseRecognition in AllRight shuts results out; one made by a complaint lets
    // them through.
    return IsActive() && IsPlaying() && (!pauseRecognition || serviceState != ServiceState::AllRight);
}

void BoardService::SetServiceState(ServiceState state)
{
    if (std::exchange(serviceState, state) == state)
        return;
    // All that the old state started must end before Complain begins, or these calls would cut off
    // the new dialog and voice.
    voiceTimer = 0;
    mReminder.Stop();
    controller->CloseDialog();
    StopVoice();
    mResume.Stop();
    pauseRecognition = state != ServiceState::AllRight;
    if (pauseRecognition)
        Complain(state);
}

void BoardService::Complain(ServiceState state)
{
    if (state == ServiceState::NoCardboard) {
        controller->OpenDialog(controller->noCardboardDialogObj, mBoard.noBoardVoice);
        ContinueRecognition(kNoBoardPauseSeconds);
    } else if (state == ServiceState::NoMatchPage) {
        controller->OpenDialog(controller->wrongBoardDialogObj, mBoard.wrongBoardVoice);
        ContinueRecognition(kWrongBoardPauseSeconds);
    } else {
        // Only NoPuzzleChip gets here, as no caller passes AllRight.
        controller->HideButton();
        Voice(mBoard.emptyVoice);
        OnEmptyBoard();
        ContinueRecognition(mBoard.emptyPauseSeconds);
    }
}

bool BoardService::Perform(std::string_view operation)
{
    constexpr std::string_view prefix = "TestBtn";
    if (!operation.starts_with(prefix))
        return false;
    const int button = std::stoi(std::string(operation.substr(prefix.size())));
    // Captioned buttons do nothing outside play. Higher numbers go on to OnTestButton, which has
    // to check that itself.
    if (button <= std::ssize(mBoard.testCaptions)) {
        if (!IsPlaying())
            return true;
        Log::D(At(mBoard.testCaptions, button - 1));
    }
    switch (button) {
    // These three play the complaint without touching serviceState.
    case 2: Complain(ServiceState::NoCardboard); break;
    case 4: Complain(ServiceState::NoMatchPage); break;
    case 6: Complain(ServiceState::NoPuzzleChip); break;
    default: OnTestButton(button);
    }
    return true;
}

void BoardService::PauseRecognition()
{
    // A resume still pending from a complaint would lift this new pause too early.
    mResume.Stop();
    pauseRecognition = true;
}

void BoardService::ContinueRecognition(float delay)
{
    mResume.Stop();
    mResume = After(delay, [this] { pauseRecognition = false; });
}

} // namespace Zelto::AnimalPuzzle
