#pragma once

#include "games/books/detective/frame/scenes.h"
#include "games/books/frame/drawing/drawing_panel.h"

namespace Zelto::TOLV {

/// The plot in which the thief of the current level is caught. It hides itself before `then` runs.
void PlayClosingPlot(Object& screen, const PagePayload& page, Action then);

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
