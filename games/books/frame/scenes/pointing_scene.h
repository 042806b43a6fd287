#pragma once

#include "games/books/frame/scenes/book_scene.h"
#include "shell/kit/hints/ai_finger_animator.h"

namespace Zelto::PictureBook {

/// A game in which the child points into the book. It makes sure that the right page lies there, before the game and
/// during it. Somewhere below the root lies an AiFingerAnimator.
class PointingScene : public BookScene<BaseGameScene>
{
public:
    using BookScene::BookScene;

    /// Asks for the page. Afterwards recognition is paused until the game calls EnableRecognition.
    void ShowGamePageVerifyDialog(Action doneAction);

    // The game pauses recognition while it talks or shows something. No pause outlives the scene.
    void EnableRecognition();
    void DisableRecognition();
    bool IsRecognitionEnabled() const { return mRecognitionEnabled; }
    /// See OnHold.
    bool IsHeld() const { return mIsHeld; }
    /// The last look saw the page. What is said after one that didn't would soon be cut by the request for it.
    bool IsPageThere() const { return !mIsHeld && !mSeesNoPage && !IsNetworkAway(); }
    /// The finger rests, and it is being found out on what.
    bool IsLookingAtFinger() const;
    /// A finger has lain where it does for so many seconds.
    bool HasFingerRested(double seconds = 0) const { return mRestsAt && Clock::GameTime() >= mCameToRest + seconds; }
    /// It has only just come, and is about to be judged: what is said now would soon be cut.
    bool IsFingerNew() const { return HasFingerRested() && !HasFingerRested(kSecondsToJudge); }
    /// The finger has lain there since before something was asked, or since it was judged there, or hardly stirred.
    bool HasLainAt(Point2f point) const;
    void BeginAsking() { mHasLooked = false; }
    /// As if the finger had just come.
    void JudgeAgain();

    /// Tells the vision library where the finger is expected, in the units of the page's `geometry`.
    void SetAnswerPosition(Point2f point) const;

protected:
    // Overrides call these first.
    void OnGameInit() override;
    void OnGameExit() override;

    /// The child has pointed at this place of the page; both run from 0 to 1.
    virtual void OnFinger(float x, float y) = 0;
    /// It is told so even of a finger that has gone on since.
    virtual bool HasFound(Point2f) const { return false; }
    virtual void OnDetectStarted() {}
    virtual void OnDetectFinished() {}
    /// The right page has been seen, after the first check.
    virtual void OnGamePage(const BookService::Book&) {}
    /// Another page lies there now, or without a network nobody can tell where the child points. Until that is mended
    /// the game stands still: it says nothing, and no time runs. Then it says again what is to be done.
    virtual void OnHold() {}
    virtual void OnGoOn() {}
    /// For a game that only follows the moving finger, which the tablet sees by itself.
    virtual bool NeedsNetwork() const { return true; }
    /// For a game that begins without a check, as the page was just asked for.
    void TakePageAsVerified() { mPageVerified = true; }
    virtual void OnException(ExceptionType type, ExceptionCode code, const std::string& message);

private:
    static constexpr double kSecondsToJudge = 2;

    void OnBook(const BookService::Book& book);
    void OnFingerCallback(float x, float y);
    void OnFingerSeen(const std::optional<BookService::Finger>& finger);
    void ShowGamePageChangedDialog();
    void LookForPage();
    void Hold();
    void GoOn();
    /// A single request may fail anywhere.
    bool IsNetworkAway() const { return mFailedRequests > 1 && NeedsNetwork(); }
    Routine AwaitNetwork();

    Ref<AiFingerAnimator> mAiFingerAnimator;
    bool mRecognitionEnabled = true;
    bool mPageVerified = false, mPageChangedDialogShowing = false, mIsHeld = false;
    int mInvalidPageCount = 0, mFailedRequests = 0; ///< Looks in a row.
    TaskHandle mNetworkWait;
    bool mSeesNoPage = false;          ///< Or another, at the last look.
    std::optional<Point2f> mPointedAt; ///< Until it has been seen whether the finger is still there.
    std::optional<Point2f> mRestsAt;   ///< In the units of the camera's report, and since when:
    double mCameToRest = 0;
    int mReportsWithoutFinger = 0;
    std::optional<Point2f> mLainAt; ///< See HasLainAt.
    bool mHasLooked = false;        ///< Since something was asked.
};

} // namespace Zelto::PictureBook
