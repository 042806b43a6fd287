#pragma once

#include "engine/video/video_player.h"
#include "games/books/detective/drawing/with_story.h"
#include "games/books/frame/data/draw_payloads.h"

namespace Zelto::TOLV {

class TakePictureResult2UIController;

/// The screen of the paint game: the child chooses a sample, a video shows how to draw it, and the drawing is
/// photographed.
class GamePaintUIController final : public WithStory<PictureBook::DrawingPanel>
{
public:
    void AttachGameScene(Ref<PictureBook::DrawingGame> scene, Action doneCallback) override;
    Routine SetIPState(IPState state) override;

    // For the result dialog.
    void OnRecolorClick() const;
    void FadeIP(float endValue, float duration) const { TweenAlpha(mainDetective, endValue, duration); }
    void ShowIPAtEnd() const;
    /// Where the child draws, in shares of the page.
    Rect2f SheetOnPage() const { return BookPage::BoundsOf(Page().realArea[0].geometry); }

private:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;
    void ShowSupport() override;
    void OnNextButtonClick() override;
    Name TaskVoice() const override { return "in_the_frame"; }

    Routine FollowCompanion() override;
    Routine Introduce();
    Routine MakeRoom();
    Routine PresentChoices();
    void OnChoiceClick(int choice);
    Routine BringVideo(int choice);
    Routine Teach();
    void OnReplayClick();
    void ShowNextButton(bool hasFailed = false);
    Routine ShowResult();
    void OnRecolorCallback(const std::string& imgUrl);
    /// The drawing, cut from a picture of the whole page.
    void Cut(const std::string& imgUrl, Callback<SpritePtr> callback);

    Tween CatGoesTo(std::string_view marker, float seconds) const;
    Ref<Object> Choice(int choice, std::string_view suffix = "") const;
    Ref<TakePictureResult2UIController> Result() const;

    Ref<Object> mChoices, mVideoPanel;
    Ref<Puppet> mainDetective;
    Ref<VideoPlayer> mVideo;
    Ref<Button> mReplayButton;
    PictureBook::PaintQuestionPayload mPaintPayload;
    PaintPayload resultPayload;
    TaskHandle mPresentation, mLesson;
    Tween mPulse;
};

} // namespace Zelto::TOLV
