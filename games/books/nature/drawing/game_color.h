/*
 * Declares the scene, panel and result dialog of the nature book's colouring game, which take
 * their course from the frame and replace the wording, the companion's moves and the telling of
 * the answer.
 */
#pragma once

#include "games/books/frame/colour/color_game.h"
#include "games/books/frame/colour/color_panel.h"
#include "games/books/frame/colour/color_result_dialog.h"
#include "games/books/nature/drawing/with_story.h"

namespace Zelto::Nature {

class GameColor final : public PictureBook::ColorGame
{
public:
    GameColor() : ColorGame(GameDataManager::GetInstance()) {}
    // Hides the base's version that takes the lines as well, so the definition has to name
    // ColorGame to reach it.
    void ShowIpTaskGuide(Action done) const;
};

class GameColorUIController final : public WithStory<PictureBook::ColorPanel>
{
public:
    void AttachGameScene(Ref<PictureBook::DrawingGame> scene, Action doneCallback) override;
    Routine SetIPState(IPState state) override;

private:
    Routine Present() override;
};

/// Shows the Chinese word, and says the sentence.
class ColorTakePictureResultUIController final : public WithBooks<PictureBook::ColorResultDialog>
{
    Routine Tell(BookPage::Answer answer, Ref<Text> text) override;
};

} // namespace Zelto::Nature
