#pragma once

#include "games/books/frame/drawing/drawing_panel.h"
#include "games/books/nature/frame/scenes.h"

namespace Zelto::Nature {

/// Makes a DrawingGame the nature book's, where it is a whole level.
template <class Game>
class AsLevel : public InSeries<Game>
{
    void OnGameDone() override
    {
        Game::OnGameDone();
        this->LoadNextPage();
    }
};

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
        const Pending<bool> spoken;
        Narrate(this->Page().pageAudio, {this, [spoken] { spoken.Set(true); }});
        co_await spoken;
        plotImg()->SetActive(false);
    }

    void TellEnding() override
    {
        Narrate(this->Page().gameEndAudio1, {this, [this] { this->FinishGame(); }});
    }

    void Narrate(const std::string& voice, Action then)
    {
        plotImg()->SetActive(true);
        BehaviourExtension::PlayDubAudioFromBook(this, voice, std::move(then));
    }

    Ref<Image> plotImg() const { return this->template Get<Image>("BG/Image"); }
};

} // namespace Zelto::Nature
