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
    /// Where the child goes on: at the last level that it has begun, or once that is over, after it.
    int NextLevel() const;
    void PlayFirstShow();
    void EndFirstShow();
    /// The town's celebration, and then the map.
    void PlayEndPlot();
    void HoldAtFarEnd();
    void ShowBubbles(bool shown);

    int mBookIndex = 0; ///< From 1.
};

} // namespace Zelto
