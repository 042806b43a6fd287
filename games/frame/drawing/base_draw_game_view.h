#pragma once

#include "engine/widgets/button.h"
#include "games/frame/drawing/cast.h"
#include "games/frame/drawing/drawing_words.h"
#include "games/frame/drawing/level_view.h"
#include "games/frame/drawing/story.h"
#include "games/frame/drawing/worn_drawing.h"
#include "games/frame/level/base_draw_game_scene.h"
#include "games/kit/pause/patience.h"

namespace Zelto::Draw {

class TeachingOverlay;

/// What every drawing level does around its story: it loads the page's bundles, asks for the page, has the drawing
/// photographed and turned into skins, and leads out again.
class BaseDrawGameView : public LevelView, protected DrawingWords
{
public:
    /// The child has opened the book at the page.
    virtual void Init() {}
    /// The teaching card has gone to its corner and shows the task from there. Who dreamt of it stops: "taught1" for
    /// the story's first page, and so on.
    void OnTaught();
    void TakeDrawing(const std::string& drawing) override { userImg = drawing; }
    /// The child looks at the lesson once more, and is then asked anew.
    void OnTeachingAgain();

protected:
    explicit BaseDrawGameView(const Story& story) : mStory(story) {}

    /// Sets `gameQuestion.questionId`, by the level's play count and the page's number of questions.
    virtual void ChooseQuestion();
    /// The drawing, whose file is the argument, has been shown. Its skins may still be on their way.
    virtual void OnTakePhotoComplete(const EventArgument&) {}

    /// False for a level whose figures are laid out in its scene.
    virtual bool HasBundles() const { return true; }
    /// The child has drawn a face. A figure that would give the drawing of the story's first page one has the animation
    /// "drawn-face1", which puts that out, and so on.
    virtual void KeepDrawnFace() { PoseCast(object(), PoseOfDrawnFace(), kFaceTrack); }
    std::string PoseOfDrawnFace() const { return "drawn-face" + std::to_string(mPageOfStory + 1); }

    void OnCreated() override;
    /// Chooses the question, and then counts the play.
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

    /// The backgrounds are in. Once the bundles are too, the transfer cover lifts and the child opens the book.
    void LoadImgFinish();
    /// Puts the atlas of that skin target on the figure, or logs that there is none.
    void Dress(const Ref<Puppet>& figure, const std::string& image, int skin);
    /// Where that atlas has the drawing.
    WornDrawing Worn(const std::string& image, int skin) const;

    enum class Question
    {
        AsThePageSays, ///< Chosen anew if the page is marked `random`.
        Kept
    };
    /// Makes the book's next page the level's. False if that cannot be read; the level is then being left.
    [[nodiscard]] bool GoToNextPage(Question question = Question::AsThePageSays);
    /// Only for the story: the book stays where it is, since the result screen shows the last page.
    void BackToFirstPage() { SetPageOfStory(0); }
    int PageOfStory() const { return mPageOfStory; }
    bool IsOnLastPage() const override { return mPageOfStory + 1 >= std::ssize(mStory.pages); }

    const Story& mStory;
    GameQuestion gameQuestion;
    std::string userImg;      ///< The drawing that was captured last, as the story needs it.
    Ref<Object> transferPage; ///< Covers the stage until there is something on it.
    bool changeSkin = false;  ///< A skin has been put on.

private:
    static constexpr int kFaceTrack = 1;

    void LoadBundlesFinish();
    void OpenPageWhenLoaded();
    void SetPageOfStory(int page);

    void OnWaitForTakePhoto(const EventArgument&);
    Routine OfferPhoto();
    Routine OfferPhotoAgain();
    Routine TellToDraw(std::string voice);
    void OnPhotoButton();
    Routine CountDown();
    Sequence BouncePhotoButton() const;
    void OnTakePhoto(const EventArgument&);
    /// Has the drawing shown and made into skins.
    void OnPhotoTaken(const DrawPayload& result);
    void OnPhotoFailed(ExceptionType type, ExceptionCode code);
    Routine LookForFace(std::string drawing);

    void OnBack();
    void OnExitGame(const EventArgument&);
    void OnPlayAgain(const EventArgument&);

    Ref<Button> mBtnPhoto, mNaviBack;
    Ref<Puppet> flash;
    Ref<Object> uiOpenBoolObj;
    Ref<TeachingOverlay> mTeaching;
    bool initial_img_finish = false, initial_skele_finish = false;

    TaskHandle mOffer;
    int mPageOfStory = 0; ///< From 0.
    int mPagesTurned = 0;
    Patience mPatience; ///< With a child that may draw, or may have forgotten the camera.
};

} // namespace Zelto::Draw
