#pragma once

#include "games/books/detective/frame/scenes.h"
#include "games/books/frame/map/level_select.h"

namespace Zelto {

/// The scene "Level": a detective book's town, with its twelve levels and its museum.
class LevelScene final : public TOLV::WithBooks<PictureBook::LevelSelect>
{
public:
    LevelScene() : WithBooks("Map") {}

private:
    void OnShown() override;
    void OnHidden() override;
    void SetUp() override;
    void OnLevelTapped(int index) override;
    std::optional<int> PageOfLevel(int index) const override;
    void OnEntering(int index) override;

    void SetUpBubble(int index);
    void SetUpMuseum();
    void Appear();
    void PlayFirstShow();
    void EndFirstShow();
    void HoldAtFarEnd();
    void ShowBubbles(bool shown);

    int mBookIndex = 0; ///< From 1.
    Ref<Button> mMuseum;

public:
    // Nothing calls what follows.
    /// The town's celebration, and then the map.
    void PlayEndPlot();
};

} // namespace Zelto
