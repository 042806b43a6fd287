/*
 * Fits the frame's colouring game to the detective books. The scene passes the books' shared
 * manager to the frame, the panel takes its closing plot and back event from WithStory, and the
 * result dialog is bound to the same books through WithBooks.
 */
#pragma once

#include "games/books/detective/drawing/with_story.h"
#include "games/books/frame/colour/color_game.h"
#include "games/books/frame/colour/color_panel.h"
#include "games/books/frame/colour/color_result_dialog.h"

namespace Zelto::TOLV {

class GameColor final : public PictureBook::ColorGame
{
public:
    GameColor() : ColorGame(GameDataManager::GetInstance()) {}
};

class GameColorUIController final : public WithStory<PictureBook::ColorPanel>
{
public:
    Routine SetIPState(IPState state) override;

private:
    Routine Present() override;
    Routine ShowQuestion() override;
};

/// Says the English word, the Chinese word and the sentence.
class ColorTakePictureResultUIController final : public WithBooks<PictureBook::ColorResultDialog>
{
    Routine Tell(BookPage::Answer answer, Ref<Text> text) override;
};

} // namespace Zelto::TOLV
