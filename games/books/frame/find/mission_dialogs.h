#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "games/books/frame/find/find_game.h"

namespace Zelto::PictureBook {

/// A dialog whose board, "BG", rises from below the screen. The board has a "Button_1".
class RisingBoard : public Behaviour
{
public:
    Tween BackgroundMove(const Ref<Object>& board) const;
};

/// Ends a find game: what was found drops onto the board, and the stars are awarded (Books/Find/Mission).
class MissionAccomplishedUIController final : public RisingBoard
{
public:
    /// `doneCallback` runs a second after the button. The dialog does not hide itself.
    void Show(Ref<FindGame> scene, Action doneCallback);
    void UpdatePlayerStars(int newStars) const { mScene->GetGameSaveLevel().SetPart1Complished(newStars); }
    /// Stores them too.
    void ShowStars(int newStars, Action showStarsCallBack) const;
    void BackgroundMoveOut();

private:
    void OnCreated() override;
    Routine DropAnimationThread();
    void Drop(const Ref<Image>& slot, SpritePtr picture);
    void OfferButton();

    Ref<FindGame> mScene;
    Action mDoneCallback;
    std::vector<Ref<Image>> mImage_23_Items;
};

} // namespace Zelto::PictureBook
