#pragma once

#include "games/books/frame/dots/line_game.h"
#include "games/books/frame/dots/line_panel.h"
#include "games/books/nature/drawing/with_story.h"

namespace Zelto::Nature {

class GameLine final : public AsLevel<PictureBook::LineGame>
{
public:
    void ShowIpTaskGuide(Action done) const;
};

class GameLineUIController final : public WithStory<PictureBook::LinePanel>
{
public:
    GameLineUIController();

private:
    Routine Introduce() override { return ShowDetective(true); }
    Routine Celebrate() override;
};

} // namespace Zelto::Nature
