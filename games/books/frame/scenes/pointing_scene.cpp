#include "games/books/frame/scenes/pointing_scene.h"

#include "engine/time/clock.h"
#include "foundation/host/message_bridge.h"
#include "games/books/frame/dialogs/network_toast.h"
#include "games/kit/pause/patience.h"
#include "recognition/native/zelto_lib_bridge.h"
#include "shell/debug/debug_switches.h"

namespace Zelto::PictureBook {
namespace {

constexpr int INVALID_PAGE_TIP_TRIGGER_COUNT = 3;
constexpr float kIndicatorResetDelay = 0.1f;
constexpr int kReportsToMiss = 3; // A finger that rests is overlooked now and then.
constexpr char kGamePause[] = "Game";
constexpr char kPointingWithoutNetwork[] = "pointing_without_network";
constexpr char kPreviewPlace[] = "0,0.8,0.8,0";

void WatchForPointing()
{
    BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_MOTION);
    BookService::SetRegionReadModeEnabled(true);
    BookService::Enable();
}

/// A finger that rests may stray so far, in parts of the page.
bool IsClose(Point2f one, Point2f other)
{
    return Maths::Distance(one, other) < 0.05f;
}

} // namespace

void PointingScene::OnGameInit()
{
    BookService::SetBookType(BookDetectionType::ORDINARY_BOOK);
    BookService::AddOnDetectStartedCallback({this, &PointingScene::OnDetectStarted});
    BookService::AddOnDetectFinishedCallback({this, &PointingScene::OnDetectFinished});
    BookService::AddOnExceptionCallback({this, &PointingScene::OnException});
    BookService::AddOnBookCallback({this, &PointingScene::OnBook});
    BookService::AddOnFingerCallback({this, &PointingScene::OnFingerSeen});
    mAiFingerAnimator = object().FindInTree<AiFingerAnimator>(Hidden::Include);
    mAiFingerAnimator->SetFingerPointAction({this, &PointingScene::OnFingerCallback});
    if (DebugSwitches::WantsPreview())
        MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_SHOW, kPreviewPlace);
    SetBookInfo(ServiceBits::SERVICE_BOOK);
}

void PointingScene::OnGameExit()
{
    BookService::RemoveOnDetectStartedCallback({this, &PointingScene::OnDetectStarted});
    BookService::RemoveOnDetectFinishedCallback({this, &PointingScene::OnDetectFinished});
    BookService::RemoveOnExceptionCallback({this, &PointingScene::OnException});
    BookService::RemoveOnBookCallback({this, &PointingScene::OnBook});
    BookService::RemoveOnFingerCallback({this, &PointingScene::OnFingerSeen});
    BookService::SetRegionReadModeEnabled(false);
    BookService::Disable();
    EnableRecognition();
    if (DebugSwitches::WantsPreview())
        MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_HIDE);
}

void PointingScene::ShowGamePageVerifyDialog(Action doneAction)
{
    // The detective's dialog tells of the match before it goes, the nature book's after. Either game is called in the
    // first of the two steps, so only the nature book's can lift the pause from inside `doneAction`.
    const bool goesFirst = Books().About().pageCheckGoesFirst;
    const auto onMatched = [=, this] {
        mPageVerified = true;
        mAiFingerAnimator->Reset();
        WatchForPointing();
        if (!goesFirst)
            doneAction();
    };
    const auto onGone = [=, this] {
        if (IsInactive())
            return;
        DisableRecognition();
        mAiFingerAnimator->SetEnabled(true);
        if (goesFirst)
            doneAction();
    };
    ShowOpenBookDialog({this, onMatched}, {this, &PointingScene::LookForPage}, {this, onGone});
}

void PointingScene::LookForPage()
{
    BookService::SetRecognitionMode(BookService::RECOGNITION_MODE_LOOP);
    BookService::SetRegionReadModeEnabled(false); // It is found on the tablet, without the network.
    BookService::Enable();
    mAiFingerAnimator->SetEnabled(false);
}

void PointingScene::ShowGamePageChangedDialog()
{
    mPageChangedDialogShowing = true;
    mPointedAt.reset();
    mNetworkWait.Stop();
    StopDubAudio();
    Hold();
    WaitMoment(kIndicatorResetDelay, [this] { mAiFingerAnimator->Reset(); });
    const auto onMatched = [this] {
        mInvalidPageCount = 0;
        mPageChangedDialogShowing = false;
        mAiFingerAnimator->Reset(); // A finger that lay on the page as it was found is no answer.
        mRestsAt.reset();           // Nobody has followed it.
        BeginAsking();
        mAiFingerAnimator->SetEnabled(true);
        WatchForPointing();
        WaitMoment(0, [this] { GoOn(); }); // The dialog silences the voice as it goes.
    };
    ShowOpenBookDialog({this, onMatched}, {this, &PointingScene::LookForPage}, {});
}

void PointingScene::Hold()
{
    if (!std::exchange(mIsHeld, true))
        OnHold();
}

void PointingScene::GoOn()
{
    if (std::exchange(mIsHeld, false))
        OnGoOn();
}

/// The child can't mend it, and need not hear how to point: it does.
Routine PointingScene::AwaitNetwork()
{
    Patience patience;
    co_await Until([] { return !IsDubAudioPlaying(); });
    if (!IsNetworkAway())
        co_return;
    Hold();
    PlayDubAudioFromResource(kPointingWithoutNetwork);
    co_await Until([&] {
        if (patience.IsOver(IsNetworkAway()))
            PlayDubAudioFromResource(kPointingWithoutNetwork);
        return !IsNetworkAway() && !IsDubAudioPlaying();
    });
    BeginAsking();
    GoOn();
}

void PointingScene::EnableRecognition()
{
    if (std::exchange(mRecognitionEnabled, true))
        return;
    BookService::ResetMotionState();
    AiCore::EnableRecognition(kGamePause);
}

void PointingScene::DisableRecognition()
{
    if (std::exchange(mRecognitionEnabled, false))
        AiCore::DisableRecognition(kGamePause);
    if (std::exchange(mPointedAt, {}))
        BookService::SetMotionOneshot();
}

void PointingScene::JudgeAgain()
{
    mLainAt.reset();
    BookService::SetMotionOneshot();
}

bool PointingScene::IsLookingAtFinger() const
{
    using enum AiFingerAnimator::State;
    return (mPointedAt && !AiCore::IsCameraAway()) || mAiFingerAnimator->GetState() == RECOGNIZING ||
           mAiFingerAnimator->GetState() == RECOGNITION_OK;
}

bool PointingScene::HasLainAt(Point2f point) const
{
    return mLainAt && IsClose(*mLainAt, point);
}

void PointingScene::SetAnswerPosition(Point2f point) const
{
    ZeltoLibBridge::zeltoopt_book_service_set_cur_step_answer_coordinate(point.x, point.y);
}

void PointingScene::OnBook(const BookService::Book& book)
{
    mFailedRequests = 0;
    if (std::exchange(mSeesNoPage, false))
        BeginAsking(); // The finger may only hold the book.
    if (!mPageVerified)
        return;
    if (book.bookId == GetGameBookId() && book.pageId == GetGamePageId()) {
        OnGamePage(book);
        // A finger that has just come to rest was overlooked, and without a motion nothing else has it looked at.
        if (!book.HasFinger() && IsFingerNew() && BookService::Finger{mRestsAt->x, mRestsAt->y}.GetSupportFinger())
            BookService::SetMotionOneshot();
    } else if (!mRecognitionEnabled) { // The game is speaking, and would go on under the dialog.
        BookService::SetMotionOneshot();
    } else {
        Log::W("Invalid book: {} => {}", book.bookId, book.pageId);
        mSeesNoPage = true;
        if (!mPageChangedDialogShowing)
            ShowGamePageChangedDialog();
    }
    mInvalidPageCount = 0;
}

void PointingScene::OnException(ExceptionType type, ExceptionCode, const std::string&)
{
    mSeesNoPage = type == ExceptionType::TYPE_SERVICE_PIPELINE;
    if (!mSeesNoPage) {
        Toast::Show(object(), kNetworkTrouble);
        ++mFailedRequests;
        if (IsNetworkAway() && !mNetworkWait.IsRunning())
            mNetworkWait = Start(AwaitNetwork());
        return;
    }
    mFailedRequests = 0;
    if (mPageVerified && mRecognitionEnabled && !mPageChangedDialogShowing &&
        ++mInvalidPageCount >= INVALID_PAGE_TIP_TRIGGER_COUNT)
        ShowGamePageChangedDialog();
}

void PointingScene::OnFingerCallback(float x, float y)
{
    if (!mRecognitionEnabled || mSeesNoPage)
        return BookService::SetMotionOneshot();
    if (mAiFingerAnimator->IsEnabled())
        mPointedAt = {x, y};
}

/// It may have gone on while it was being found out where it points. Who only lifts it has still pointed, but for one
/// that had lain there since before the game looked.
void PointingScene::OnFingerSeen(const std::optional<BookService::Finger>& finger)
{
    if (!finger && mRestsAt && mReportsWithoutFinger++ < kReportsToMiss)
        return;
    mReportsWithoutFinger = 0;
    if (!finger || !mRestsAt || !IsClose(*mRestsAt, {finger->x, finger->y})) {
        mRestsAt = finger ? std::optional(Point2f{finger->x, finger->y}) : std::nullopt;
        mCameToRest = Clock::GameTime();
    }
    const std::optional<Point2f> place = finger ? finger->GetSupportFinger() : std::nullopt;
    if (!std::exchange(mHasLooked, true))
        mLainAt = place;
    if (const std::optional<Point2f> pointed = std::exchange(mPointedAt, {})) {
        if ((place ? IsClose(*place, *pointed) : !HasLainAt(*pointed)) || HasFound(*pointed)) {
            OnFinger(pointed->x, pointed->y);
            mLainAt = pointed;
        } else if (!BookService::IsHandMoving()) { // A finger that moves will be looked at as it comes to rest.
            BookService::SetMotionOneshot();
        }
    }
    if (!place || !HasLainAt(*place))
        mLainAt.reset();
}

} // namespace Zelto::PictureBook
