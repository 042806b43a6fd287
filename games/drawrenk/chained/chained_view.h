#pragma once

#include "games/drawrenk/level/draw_game_view.h"

namespace Zelto::DrawRENK {

/// A story in one opening and one more part after each page's photo, whose rows often wait for a voice to end.
/// PickStarView is the model.
class ChainedView : public DrawGameView
{
protected:
    using DrawGameView::DrawGameView;

    /// The opening. Ends with PlayTipsVedio.
    virtual Routine PlayStartPlot1() = 0;
    // After the photo of the first, second and third page. Each ends with TurnPage, the last with ShowResult.
    virtual Routine PlayStartPlot2() = 0;
    virtual Routine PlayStartPlot3() { co_return; }
    virtual Routine PlayStartPlot4() { co_return; }

    /// The teaching overlay comes after a breath.
    void PlayTipsVedio();
    void TurnPage() { NextPage({this, &ChainedView::PlayTipsVedio}); }

    Ref<Object> skele_parent;
    void OnCreated() override;

private:
    void OnPlayStartPlot() final { Start(PlayStartPlot1()); }
    void OnTakePhotoComplete(const EventArgument&) final;
};

} // namespace Zelto::DrawRENK
