#pragma once

#include "engine/scene/template.h"
#include "engine/widgets/scroll_view.h"
#include "games/books/frame/data/series.h"
#include "shell/kit/slide_component.h"

namespace Zelto::PictureBook {

/// The current book's levels as buttons on a landscape that scrolls (Books/LevelSelect). While the scroll view is
/// switched off, they take no taps.
class LevelSelect : public Behaviour
{
public:
    Ref<Template> UnlokEffect;
    FIELDS(UnlokEffect)

    /// Behind the curtain. A level whose page cannot be played stays shut.
    void EnterGame(int index);
    /// The scroll position, 0 to 1, that has the button in the middle.
    float GetLevelPosition(const Button& button) const;
    /// Scrolls to the button, and lets its lock burst.
    void PlayUnlockEffect(Ref<Button> button);

protected:
    /// The parent of the buttons.
    static constexpr char kLandscape[] = "Background/Content/Background";

    /// Where the back button leads.
    explicit LevelSelect(std::string_view mapScene) : mMapScene(mapScene) {}

    virtual Series& Books() const = 0;
    /// In the first frame, with the buttons bound and the music playing. Not without a book: that leads to the map.
    virtual void SetUp() = 0;
    virtual void OnLevelTapped(int) {}
    /// None for a button without a level.
    virtual std::optional<int> PageOfLevel(int index) const = 0;
    /// The curtain is shut, and the game's scene is about to be loaded.
    virtual void OnEntering(int index) = 0;

    void OnCreated() override;
    static void DressLevel(Button& button, int index, bool isUnlocked);
    /// A button beyond the levels.
    static void DressPrize(Button& button, bool isBookComplete);
    /// Gives the action that opens the page's game; or tells the child, and gives none.
    Action WayToPage(int page);

    Ref<ScrollView> mScroller;
    Ref<SlideButton> mNaviBack;
    Ref<Object> mFingerAnim;
    std::vector<Ref<Button>> mButtons;

private:
    void OnStarted() final;
    void OnLevelClick(int index);
    void LoadMap() const;
    void ComeBackToOpenLevels();

    std::string_view mMapScene;
    bool isEnterinGame = false;
};

} // namespace Zelto::PictureBook
