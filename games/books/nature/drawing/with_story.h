#pragma once

#include "games/books/frame/drawing/drawing_panel.h"
#include "games/books/nature/frame/scenes.h"

namespace Zelto::Nature {

/// Makes a DrawingPanel the nature book's: before and after the game "BG/Image" shows the page's story picture.
template <class Panel>
class WithStory : public Panel
{
public:
    /// These pages never scroll.
    Tween ShowBookMove(float, float, Action callback) override
    {
        callback();
        return {};
    }

protected:
    using Panel::Panel;

private:
    void OnStarted() override
    {
        this->mGameScene->LoadImageFromBook(this->Page().plotImage, this->Into(plotImg()), true);
        Panel::OnStarted();
    }

    Routine TellOpening() override
    {
        co_await Narrate(this->Page().pageAudio);
        plotImg()->SetActive(false);
    }

    void TellEnding() override
    {
        const auto tell = [this](SpritePtr solved) {
            if (solved) // Until now the picture has kept the page's secret.
                plotImg()->SetLoaded(std::move(solved));
            Narrate(this->Page().gameEndAudio1, {this, [this] { this->FinishGame(); }});
        };
        this->mGameScene->LoadAnswerImage(0, {this, tell});
    }

    StageWords::Speaking Narrate(const std::string& voice, Action then = {})
    {
        plotImg()->SetActive(true);
        return BehaviourExtension::PlayDubAudioFromBook(this, voice, std::move(then));
    }

    Ref<Image> plotImg() const { return this->template Get<Image>("BG/Image"); }
};

} // namespace Zelto::Nature
