#pragma once

#include "games/books/detective/drawing/game_line_tutorial_controller.h"
#include "games/books/detective/drawing/with_story.h"
#include "games/books/frame/dots/line_game.h"
#include "games/books/frame/dots/line_panel.h"

namespace Zelto::TOLV {

class GameLine final : public PictureBook::LineGame
{
public:
    GameLine() : LineGame(GameDataManager::GetInstance()) {}
};

/// The thief walks along the dots and hides in a well at the last one, where the cat finds him in the end.
class GameLineUIController final : public WithStory<PictureBook::LinePanel>
{
public:
    GameLineUIController();

private:
    void OnCreated() override;
    Routine Introduce() override;
    Routine Celebrate() override;
    void OnJudged(Verdicts lines) override;

    Routine DrawTipLineThread();
    void HideThief() const;
    void ShowThief() const;

    bool CheckTutorialShouldShow() const;
    void ShowTutorial(Action showCallback);

    Ref<Object> ThiefObj;
    Ref<Puppet> mThief;
};

} // namespace Zelto::TOLV
