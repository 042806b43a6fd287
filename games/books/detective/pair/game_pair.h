#pragma once

#include "games/books/detective/frame/scenes.h"

namespace Zelto::TOLV {

/// The second game of a level in which two of four things are alike. Its screen is the child "Main".
class GamePair final : public PictureBook::PointingScene
{
public:
    GamePair() : PointingScene(GameDataManager::GetInstance()) {}

    int oldStars = 0, newStars = 0; ///< Of the play before, and of this one once it is won.

    void OnStarUpdate(int newComingStars);

private:
    void OnGameInit() override;
    void OnGameExit() override;
    void OnFinger(float x, float y) override;
    bool HasFound(Point2f point) const override;
    void OnHold() override;
    void OnGoOn() override;
};

} // namespace Zelto::TOLV
