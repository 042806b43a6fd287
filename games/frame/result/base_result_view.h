#pragma once

#include "foundation/behaviour/behaviour.h"
#include "games/kit/events/draw_events.h"

namespace Zelto {

/// The end of a drawing level. On CMD_RESULT_SHOW a circle closes on the story, a camera prints a photo, and a second
/// page offers to play again. A pack says what the photo and that page show, and which of its buttons leads where.
class BaseResultView : public Behaviour
{
protected:
    void OnCreated() override;

    virtual void MarkCompleted() = 0;
    /// Puts the photo together, and calls ShowResultUI when it is ready.
    virtual void ShowResultSkele() = 0;
    /// Fills the play-again page.
    virtual void ShowQuestionPictures() = 0;
    /// The save's note that the hand has pointed at the play-again button once.
    virtual bool& IsPlayedPlayAgainTips() = 0;
    virtual int GameId() const = 0;

    void ShowResultUI() { Start(PrintPhoto()); }
    void LeaveToLevels();
    void LeaveToChapters(const std::string& mapScene);

    Ref<Object> mResultUI, mPlayAgainUI;

private:
    void OnStarted() override;
    void OnDestroyed() override;

    void ShowResultView(const EventArgument& centre);
    void OnCircleClosed();
    Routine PrintPhoto();
    Routine ShowPlayAgainUI();
    void PlayAgain();

    Ref<Object> mCamera, mPhoto, mCat, mStar, mReturnBtn, mHand;
};

} // namespace Zelto
