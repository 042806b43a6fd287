#pragma once

#include "games/books/frame/dots/path_drawer.h"
#include "games/books/frame/drawing/drawing_panel.h"

namespace Zelto::PictureBook {

/// The screen of connect the dots. After each photo roads grow along the good lines and the cat walks them, up to the
/// first line that is missing. The next photo goes on from there.
class LinePanel : public DrawingPanel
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

    /// For each line, whether it counts as drawn.
    using Verdicts = std::vector<bool>;

    Ref<PathDrawer> mPathDrawer;
    Ref<Object> DetectivObj;      ///< Walks from dot to dot, with the cat's puppet in it.
    float detectiveMoveDelay = 1; ///< The roads are so many seconds ahead of the cat.
    Ref<Object> tutorialObj;      ///< If the series has one.
    Ref<Image> StoryMaskObj;      ///< Darkens the page while the thief walks.
    Ref<Image> endImg, endImgTop; ///< The well and its lid.
    float thiefMoveSpeed = 300;
    FIELDS(mPathDrawer, DetectivObj, detectiveMoveDelay, tutorialObj, StoryMaskObj, endImg, endImgTop, thiefMoveSpeed)

    /// Scores that are missing are 0, and surplus ones are dropped.
    static Verdicts Judge(const std::vector<float>& scores, int lineCount);
    /// There are no tips to take in this game.
    static int GetCurrentStars() { return 3; }

    /// Only ShowSupport does anything to the page, and only it and LeftToRight call back.
    void SetBookState(BookState state, Action callback = {}) const;
    void ShowEndPos(Vec2 endPos) const;
    void OpenWell() const;
    void CloseWell() const;

protected:
    /// The cat's animations, and the voice in which it sets the task.
    struct Manner
    {
        std::string_view walk, stand, puzzled, afterPuzzled, taskVoice;
    };

    explicit LinePanel(const Manner& manner) : mManner(manner) {}

    /// The page has faded in. It ends with ShowDetective or ShowMenu.
    virtual Routine Introduce() = 0;
    /// The cat has reached the last dot. It calls AwardStars on its way.
    virtual Routine Celebrate() = 0;
    virtual void OnJudged(Verdicts lines) { Start(ShowResultLineThread(std::move(lines))); }

    void OnNextButtonClick() override;
    Routine ShowDetective(bool playGameGuideAudio);
    /// The thief's taunts, in turn and without end.
    Routine RepeatThiefAudio();
    void ShowMenu();
    /// But not while another page lies there.
    Routine ShowMenuAfter(float seconds);
    void ShowNextButton(Action callback = {});
    /// The page may have been turned since the photo.
    Routine ShowNextButtonAgain();
    void AwardStars() const { mGameScene->OnStarUpdate(GetCurrentStars()); }
    void CatPlays(std::string_view animation) const;
    /// `picture` is a full path.
    void ShowResult(const std::string& picture);

    int LineCount() const { return std::ssize(Page().validArea) - 1; }
    Vec2 Dot(int index) const { return OnPage(DotOnPrint(index)); }
    void ScrollToDot(int index) { ScrollTo(DotOnPrint(index).x, 2); }

private:
    Name CameraVoice() const override { return "Au_IP1_47"; }
    Name TaskVoice() const override { return mManner.taskVoice; }
    void ShowSupport() override;
    Routine ShowResultLineThread(Verdicts lines);
    void ColourPage() const;
    Routine DrawPlayerResultLines(Verdicts lines);
    void WalkLine(int line);
    Routine StumbleAt(int line);
    void HideTutorial();
    Point2f DotOnPrint(int index) const { return At(At(Page().validArea, index).convertedGeometry, 0); }

    Manner mManner;
    bool isDetectiveShowed = false;
    int currentResultLineIndex = 0, currenDetectivetIndex = 0; ///< The first line not yet paved, and not yet walked.
};

} // namespace Zelto::PictureBook
