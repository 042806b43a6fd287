#pragma once

#include "games/books/frame/dialogs/finger_click_controller.h"
#include "games/books/frame/drawing/companion.h"
#include "games/books/frame/drawing/drawing_game.h"
#include "shell/kit/game_navi_back_button.h"

namespace Zelto::PictureBook {

/// The screen of a DrawingGame (Books/Drawing/Panel): the page, the back button, and the one button that photographs.
/// Each series puts its WithStory on top, for what is told before and after the game.
class DrawingPanel : public Behaviour, protected StoryWords<kPanelSounds>
{
public:
    static constexpr float OFFSET = 600; ///< So far below its place a hidden button waits.
    static constexpr int SCORE_MAX = 100;

    enum class IPState
    {
        LeftToRight,
        ShowSpeak,
        Speak,
        ShowQuestion,
        ShowSupport,
        Tip,
        AnswerFailed,
        AnswerSuccess
    };

    virtual void AttachGameScene(Ref<DrawingGame> scene, Action doneCallback);
    /// What the companion does in this game. It ends at once for a state that the game has no use for.
    virtual Routine SetIPState(IPState) { co_return; }

    /// Where the page must stand for its `x`, 0 to 1, to be as near the window's middle as the page's ends allow.
    static float ComputeScrollX(float x, float contentWidth, float windowWidth);
    /// Moves the page sideways to the anchored x `value`, in place of a move that is under way.
    virtual Tween ShowBookMove(float time, float value, Action callback = {});

protected:
    void OnCreated() override;
    void OnStarted() override;

    /// Between the curtain and the page check.
    virtual Routine TellOpening() { co_return; }
    /// The right page lies on the table.
    virtual void ShowSupport() = 0;
    virtual void OnNextButtonClick() = 0;
    /// After the result. It ends with FinishGame.
    virtual void TellEnding() = 0;
    virtual void OnBackClick();
    /// The companion's button has been pressed.
    virtual Routine FollowCompanion() { co_return; }

    void FinishGame();
    void HideGamePanel();
    void HideNextButton();
    /// It can be clicked once it has arrived.
    void RaiseNextButton(float seconds, Action arrived = {});
    /// The same for a camera that can be clicked once all has been said about it: before that, nothing has been drawn.
    void OfferPhoto(Action arrived);
    /// What is said of it, once the drawing is done.
    virtual Name CameraVoice() const { return "Au_IP1_47_2"; }
    /// Sets the task, once more for a child whose photo showed nothing of it.
    virtual Name TaskVoice() const = 0;
    /// Reminds of it after each long silence, until the camera is hidden. Before a photo it first asks for the page, if
    /// that has been turned.
    void RemindOfCamera(bool needsPage = true) { mCameraWatch = Start(KeepReminding(needsPage)); }
    virtual Routine Remind();
    /// Says what the child is to do there, and says it again if the page has been turned meanwhile.
    Routine SayOverPage(std::string voice);
    Routine SetTask() { return SayOverPage(std::string(TaskVoice())); }
    /// Tells of a photo that has failed, and then makes the offer. If the child is being asked for the right page, both
    /// wait for that.
    void OfferAgain(ExceptionCode failure, Action offer) { Start(TellAndOffer(failure, std::move(offer))); }
    /// "Button_20" is the camera, "Button_1" goes on.
    void SetNextButtonPicture(std::string_view name) const;
    /// Once in a scene, until the game has been finished for the first time. Tells whether it showed. The hand points
    /// at the camera while that is spoken of, and comes back when there has been time to draw.
    bool ShowFingerTipIfNew();
    void HideFingerTip();

    /// A point of the page, from the upper left corner of its picture.
    Vec2 OnPage(Point2f point) const;
    Tween ScrollTo(float pageX, float seconds);
    /// The heart swings into the score display, which waits below the screen, and hides there.
    void FlyToCounter(const Ref<Object>& heart, int points, Action arrived = {});
    Callback<SpritePtr> Into(Ref<Image> image);
    PagePayload& Page() const { return mGameScene->GetPagePayload(); }

    Ref<DrawingGame> mGameScene;
    Ref<Object> mBook, mMainContent, mIP;
    Ref<Companion> mCompanion;
    Ref<Image> mImage_52; ///< Dims the page while the companion speaks.
    Ref<GameNaviBackButton> mBackButton;
    Ref<Button> mNextButton;
    std::vector<Chat> mChats;
    int mCurrentChats = 0, mScore = 0;

private:
    Routine Open();
    Routine FreeCamera();
    Routine KeepReminding(bool needsPage);
    Routine TellAndOffer(ExceptionCode failure, Action then);
    Routine PointAtCamera();
    void OnCompanionClick();
    void OnBGClick() { mBackButton->Appear(); }

    Action mDoneCallback;
    Ref<Object> mCompanionButton, mCounter;
    Ref<FingerClickController> mFingerTips;
    TaskHandle mCameraLock, mCameraWatch, mPointing;
    std::int64_t mGameStartTime = 0;
    Vec2 mNextButtonPlace;
    Tween mNextButtonMove, mScroll;
    bool mFingerTipShown = false;

public:
    // Nothing calls what follows.
    int GetScore() const { return mScore; }
    /// The companion says its lines, and its button comes up.
    Routine CheckSpeak();
};

} // namespace Zelto::PictureBook
