#pragma once

#include "engine/ui/image.h"
#include "games/cardnumber/dinosaur/data/actor.h"

namespace Zelto::CardNumber {

/// The album: one tab with the twelve kinds, in which new rescues are revealed, and one with a card for each rescue.
class CollectView final : public Actor
{
    void OnCreated() override;
    void OnShown() override;
    void OnFrame() override;

    Routine LoadImages();
    Routine PlayLock();
    Routine Reveal(int id, int revealedBefore);
    void Dress(Object& card, int id, bool isLarge = false) const;
    void ShowProgress(int revealed);

    void ShowTab(int number);
    void RefreshType2Data();
    void OnClickDragon(const Animal& animal);
    void OnClickReturn();
    Routine ShowIntro(int id);
    Routine HideIntro();
    void OnClickBackBtn();

    struct Pictures
    {
        SpritePtr frame, dinosaur, largeFrame;
    };
    std::array<Pictures, Common::kDinosaurCount> mPictures;

    Ref<Object> back, body, grid, list, intro;
    Ref<Image> progressBar;
    std::optional<float> mFillingTo;
    TaskHandle mIntroMove;
};

} // namespace Zelto::CardNumber
