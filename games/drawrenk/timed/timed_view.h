#pragma once

#include "games/drawrenk/level/draw_game_view.h"

namespace Zelto::DrawRENK {

/// A story that runs by the clock alone: no row waits for a voice or an animation.
class TimedView : public DrawGameView
{
protected:
    using DrawGameView::DrawGameView;

    /// The opening. Ends with RequestTeaching.
    virtual Routine PlayStartPlot1() = 0;
    /// After each photo; PageOfStory tells which. Ends with TurnPage, or on the last page with End.
    virtual Routine TakePhotoComplete() = 0;

    void OnFrame() override;

    void TurnPage() { NextPage({this, &TimedView::Init}); }
    void End(Vec3 resultPoint);
    /// Plays the minor effect so many times, and goes on one gap after the last.
    Routine Repeat(std::string effect, int times, float gap);
    void StarAt(float x, float y) const { Put(starSkele, x, y), Star(); }

    /// Shows the sheet, and brings it to white of that alpha.
    static void Flash(const Ref<Image>& sheet, float alpha, float seconds);
    /// A camera's flash, up to where the sheet hides everything.
    Routine FlashIn(Ref<Image> sheet);
    static void FlashOut(const Ref<Image>& sheet);

    bool isScreenChanged = false; ///< `bgTrans` eases back to the rest framing.

private:
    void OnPlayStartPlot() final;
    void OnTakePhotoComplete(const EventArgument&) final { Start(TakePhotoComplete()); }
};

} // namespace Zelto::DrawRENK
