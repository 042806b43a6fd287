#pragma once

#include "engine/particles/particles.h"
#include "games/books/frame/find/answer_panel.h"
#include "games/books/frame/find/dynamic_click_animator.h"
#include "games/books/frame/find/find_game.h"
#include "games/books/frame/find/find_states.h"
#include "games/kit/story/story_words.h"
#include "shell/kit/game_navi_back_button.h"

namespace Zelto::PictureBook {

inline constexpr StorySounds kFindSounds{};

/// The screen of a find game (Books/Find/Main): the page, a road of the things to find around it, and the question.
/// It asks, judges and gives tips. A series adds its opening, what follows a right answer, and its ending.
class FindScreen : public Behaviour, protected StoryWords<kFindSounds>
{
public:
    enum class BookState
    {
        LeftToRight,
        ShowSupport,
        Tip,
        AnswerFailed,
        AnswerSuccess
    };
    /// What the cat can be asked to do. Only `AnswerFailed` shows anything.
    enum class IPState
    {
        Enter,
        LeftToRight,
        ShowSpeak,
        Speak,
        ShowQuestion,
        ShowSupport,
        Tip,
        AnswerFailed,
        AnswerSuccess
    };
    /// How far below its place something is off the screen.
    static constexpr float OFFSET = 2000;

    Ref<Object> roadBG, roadSegmentParent, roadPointParent, roadImagesParent;
    Ref<Object> detectiveMainObj, tutorialObj, guestureTutorialObj;
    Ref<AnswerPanel> answerPanelObj;
    Ref<Particles> fxShowQuestion;
    Ref<FindStates> mStateController;
    FIELDS(roadBG, roadSegmentParent, roadPointParent, roadImagesParent, detectiveMainObj, tutorialObj,
           guestureTutorialObj, answerPanelObj, fxShowQuestion, mStateController)

    /// Before it is first shown. `doneCallback` runs after the ending.
    virtual void AttachGameScene(Ref<FindGame> scene, Action doneCallback);
    const FindStates& States() const { return *mStateController; }

    // The question. find_screen.cpp

    virtual void ShowQuestion(bool hasDialog = false);
    void StartAnswer(bool interactable);
    /// Repeats the question on the large card.
    virtual void OnTargetImageClick() { Start(EnlargeQuestion()); }
    void GameEnd();
    virtual void HideAll() const = 0;
    void ResizeAndStartMove() const { answerPanelObj->ResizeAndStartMove(); }
    void RestoreBigImageToSmall(bool needMove) const { answerPanelObj->RestoreBigImageToSmall(needMove); }
    bool CanAnswer() const { return mCanAnswer; }
    bool IsRight(Point2f point) const { return CurrentAnswer().ApproximateContains(point.x, point.y); }
    const BookPage::Question& CurrentQuestion() const { return At(mQuestions, mCurrentQuestionIndex); }
    const BookPage::Answer& CurrentAnswer() const;

    // The road and the buttons below it.
    virtual void ShowMenu(Action callback, bool showCharactors, bool showTip, float duration);
    void HideMenu(Action callback = {});
    /// The last two states never call back.
    void SetBookState(BookState state, Action callback = {}) const;

    void OnBGClick() const { mButton_13->Appear(); }
    void OnBottomFingerClick() const { Voice("Au_IP1_61"); }

    // The finger. find_answers.cpp

    void FlyZoomToCenter();
    void SetZoomerPosition(std::optional<Point2f> point);
    void OnFingerDisapear() const;
    /// For as long as the book lies open elsewhere.
    void Hold();
    /// Says again what Hold has cut, or else the question.
    void GoOn();
    /// Judges a pointing, in fractions of the page.
    void SetPosition(float x, float y, bool isTestCorrect);
    void OnAnswerFaild();
    void OnAnswerSuccess();
    void SetIPState(IPState state);

    void ShowTutorial();
    void HideTutorial();
    void ShowGuestureTutorial(Action doneCallback);
    void HideGuestureTutorial();

    // Tips. find_tips.cpp

    virtual void OnTipsClick();
    void ShowTipGuide();
    int GetCurrentStars() const { return StarsForTips(tipClickCount); }

protected:
    using State = FindStates::FindGameState;
    enum class Reaction
    {
        Rest,    ///< To a new question, or a finger that has gone or is no news any more.
        Watch,   ///< To a finger that appears.
        Sigh,    ///< To a wrong answer,
        Recover, ///< and a while later.
        Praise
    };

    /// Once the curtain is open. It ends with ShowQuestion.
    virtual void Open() = 0;
    /// The voices, from the moment when the question has appeared. A right answer ends them.
    virtual Routine AskAloud() = 0;
    /// Until it is over there is no menu. AskAloud shows it to who has not found the thing by then.
    virtual bool AwaitsTutorial() const { return false; }
    virtual void React(Reaction reaction) = 0;
    /// With each right answer: so many things have been found.
    virtual void OnFound(int) {}
    /// From two seconds after a right answer. It ends with GoToNextQuestion.
    virtual Routine Celebrate(BookPage::Answer answer) = 0;
    /// After the result dialog, which is still shown. It ends with Finish.
    virtual void End(Ref<Object> dialog) = 0;
    virtual void OnBack();

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    // Words for the series' sequences.

    Speaking BookVoice(const std::string& name);
    /// Says the question so many times, and once more if another line has cut the last of them short.
    Routine Ask(int times = 1);
    /// Who may have forgotten the question hears it again.
    void Remind();
    /// To be called a second or more before ShowQuestion: where a finger has rested since then is no miss, and a page
    /// that was turned meanwhile is back before the question comes.
    void ExpectQuestion() const { mGameScene->EnableRecognition(); }
    void LoadInto(const Ref<Image>& image, const std::string& name);
    /// Shows the book, the back button and the road.
    void SetOutBoard(bool slides);
    /// The two halves of ShowQuestion: the empty card, and then its picture, its words and the voices.
    void SetOutQuestion();
    Routine PresentQuestion();
    /// That the finger was wrong is being said, or about to be.
    bool IsConsoling() const { return States().subState == FindStates::SubState::PlayingDubAudio; }
    /// No line is being spoken, the large card is not about to speak one, nobody has just pointed, and the page lies
    /// there.
    bool IsQuiet() const
    {
        return !IsDubAudioPlaying() && !IsConsoling() && States().gameState != State::ShowQuestionBig &&
               !mGameScene->IsFingerNew() && mGameScene->IsPageThere();
    }
    /// The child points, or has just been right: what is said now would soon be cut.
    bool IsBeingAnswered() const;
    bool IsPointing() const { return isFingerDetected; }
    bool IsShowingTip() const { return mTiping; }
    /// Not over another line, such as the one that has cut the question short.
    Routine Encourage(float pause = 0) const;
    /// All makes room for the large card.
    void OpenAnswerPanel(BookState bookState);
    void ShowRealImage(const BookPage::Answer& answer);
    /// The picture leaves the large card; that shrinks, and all comes back; the thing on the road gets its colours.
    void LiftPicture() const;
    void CloseAnswerPanel();
    void LightRoadImage() const;
    void PopRoadImage() const;
    /// False if none is left.
    bool GoToNextQuestion();
    void Finish() const;

    Ref<Object> RoadImage(int question) const { return roadImagesParent->Get(std::to_string(question)); }
    Ref<Image> RoadThing(int question) const { return RoadImage(question)->Get<Image>("Thing"); }

    Ref<FindGame> mGameScene;
    std::vector<BookPage::Question> mQuestions;
    int mCurrentQuestionIndex = 0;
    bool isTutorialShowed = false;

    Ref<Object> mBook, mQuestionObject, mFlyImage;
    Ref<Button> mImage_22; ///< The question's card.
    Ref<Particles> mStar;
    Vec2 mDetectiveHome;

private:
    /// How far things go down to be out of sight: OFFSET, also where they stand on the smaller board of a long phone.
    static float WayOut();

    /// Something that has its place on the screen, and another below.
    struct Sliding
    {
        Sliding() = default;
        explicit Sliding(Ref<Object> object) : object(object), home(object->AnchoredPosition()) {}
        void Park() const { object->SetAnchoredPosition(home - Vec2{0, WayOut()}); }
        Tween In(float seconds) const { return TweenAnchoredPosition(object, home, seconds); }
        Tween Out() const;

        Ref<Object> object;
        Vec2 home;
    };

    bool Perform(std::string_view operation) override;
    void BindTestButtons();
    void LoadRoadImage(int question);
    Routine EnlargeQuestion();
    void HoldMagnifier();
    void ResetTipButton() const;
    void StartTipCoolDown();
    void ShowTipWindow();
    void CloseTipWindow();

    Action mDoneCallback;
    std::int64_t mGameStartTime = 0, mQuestionStartTime = 0;
    bool mCanAnswer = false;
    TaskHandle mQuestionVoices;
    bool mIsReminding = false; ///< They only repeat the question.
    /// It has been heard to its end, and what it asks for comes last. A finger can't be wrong before that, but may have
    /// pointed at another thing.
    bool mIsQuestionKnown = false, mIsAnsweredEarly = false;
    bool mCouldAnswer = false, mWasAsking = false; ///< As the page was turned.
    Ref<Object> mHeldTutorial;

    Ref<DynamicClickAnimator> zoomer;
    bool canZoomerMove = false, isFingerDetected = false;
    double mFoundAt = 0; ///< When the last thing was found, in game time.

    TipRules mTipRules{};
    Tween mTipCoolDown;
    int tipClickCount = 0;
    bool mTiping = false;

    Ref<GameNaviBackButton> mButton_13;
    Sliding mButton_16, mFingerAnim, mImage_20; ///< The tip button, the finger indicator and the rosette.
    std::vector<Sliding> mRoad;
    Ref<Image> mImage_23, mTipsCD, mDark;
    Ref<Text> mText_21;
    Vec3 mPictureHome;
};

} // namespace Zelto::PictureBook
