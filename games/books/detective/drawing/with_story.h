/*
 * Gives a drawing panel the detective's ending and exit: the closing plot plays before the game is
 * finished, and a back click is reported before the panel acts on it.
 */
#pragma once

#include "games/books/detective/frame/closing_plot.h"
#include "games/books/detective/frame/scenes.h"
#include "games/books/frame/drawing/drawing_panel.h"

namespace Zelto::TOLV {

/// Makes a DrawingPanel the detective's.
template <class Panel>
class WithStory : public Panel
{
protected:
    using Panel::Panel;

    void TellEnding() override
    {
        PlayClosingPlot(this->object(), this->Page(), {this, [this] { this->FinishGame(); }});
    }

    void OnBackClick() override
    {
        this->mGameScene->SendOwnEvent("click_back");
        Panel::OnBackClick();
    }
};

} // namespace Zelto::TOLV
