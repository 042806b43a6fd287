#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/behaviour/behaviour.h"
#include "games/frame/drawing/draw_events.h"

namespace Zelto::Draw {

/// The end of a drawing level. On CMD_RESULT_SHOW a circle closes on the story, a camera prints a photo, and a second
/// page offers to play again. A pack says what the photo and that page show, and which of its buttons leads where.
class BaseResultView : public Behaviour
{
protected:
    void OnCreated() override;

    /// The circle is about to close.
    virtual void OnStoryEnded() {}
    /// Puts the photo together, and calls ShowResultUI when it is ready.
    virtual void ShowResultSkele() = 0;
    /// Fills the play-again page, with ShowQuestion.
    virtual void ShowQuestionPictures() = 0;

    void ShowResultUI() { Start(PrintPhoto()); }
    /// Puts on this image of the play-again page what the next play will ask for, so many pages before the last.
    void ShowQuestion(const Ref<Image>& image, int pagesBack);
    void LeaveToLevels();
    void LeaveToChapters();

    Ref<Object> skeleBgTrans, playAgainUITrans;

private:
    void OnStarted() override;

    void ShowResultView(const EventArgument& centre);
    void OnCircleClosed();
    Routine PrintPhoto();
    Routine ShowPlayAgainUI();
    void PlayAgain();

    Ref<Object> _resultViewTrans, _maskShaderTrans, _resultUITrans;
    Ref<Object> cameraImgTrans, catImgTrans, starSkele, _returnBtn, clickAniTrans;
    Ref<Text> resultTitleTxt;
};

} // namespace Zelto::Draw
