#pragma once

#include "games/books/frame/find/find_screen.h"
#include "games/books/nature/find/game_find.h"
#include "games/kit/pause/patience.h"

namespace Zelto::Nature {

/// Begins and ends with the page's story picture. It has no thief and no tutorial, and every play starts afresh.
class GameFindUIController final : public PictureBook::FindScreen
{
public:
    static inline Ref<GameFindUIController> instance;

    Ref<Object> DetectivImg; ///< The cat beside the question. No step of the game shows it.
    FIELDS_AFTER(FindScreen, DetectivImg)

    /// Where the thing of a question stands on the road, which runs down the left side, along the bottom and up again.
    static Vec2 RoadPosition(int question, int questions);

    void AttachGameScene(Ref<PictureBook::FindGame> scene, Action doneCallback) override;
    void HideAll() const override;
    /// With `hasDialog` the cat's speech bubble fades first, as after its button.
    void ShowQuestion(bool hasDialog = false) override;
    /// Pans a page that is wider than the screen: 0 shows its left edge, 1 its right.
    void ShowBookMove(float time, float value, Action callback) const;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    void Open() override { Start(TellOpening()); }
    Routine TellOpening();
    void OnCompanionButton();
    Routine AskAloud() override;
    void React(Reaction) override;
    Routine Celebrate(BookPage::Answer answer) override;
    void End(Ref<Object> dialog) override { Start(TellEnding(dialog)); }
    Routine TellEnding(Ref<Object> dialog);

    Ref<Image> plotImg;
    Patience mPatience;
};

} // namespace Zelto::Nature
