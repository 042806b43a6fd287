#include "games/books/detective/pair/game_pair.h"

#include "games/books/detective/pair/game_pair_ui_controller.h"

namespace Zelto::TOLV {

COMPONENT(GamePair);

void GamePair::OnGameInit()
{
    PointingScene::OnGameInit();
    SendGameEvent("detective_pair_enter");
    AudioManager::GetInstance()->PlayBackgroundMusic(AssetCategory::App, "Au_bg_4");
    oldStars = GetGameSaveLevel().GetStarCount(1);
    for (BookPage::Area& area : GetPagePayload().validArea)
        area.ConvertGeometry(GetPagePayload());

    const auto done = [this] {
        SetGameTypePlayed();
        SetGameEnd();
    };
    Get<GamePairUIController>("Main")->AttachGameScene(this, {this, done});
    Get("Main")->SetActive(true);
}

void GamePair::OnGameExit()
{
    PointingScene::OnGameExit();
    SendGameEvent("detective_pair_exit");
}

void GamePair::OnFinger(float x, float y)
{
    if (Get<GamePairUIController>("Main")->IsReminding() && HasLainAt({x, y}))
        return;
    const Point2f point = BookDataManager::CovertCoordinates(GetPagePayload(), x, y, true);
    Get<GamePairUIController>("Main")->SetPosition(point.x, point.y);
}

bool GamePair::HasFound(Point2f point) const
{
    const Point2f place = BookDataManager::CovertCoordinates(GetPagePayload(), point.x, point.y, true);
    const auto screen = Get<GamePairUIController>("Main");
    return std::ranges::any_of(screen->Items(), [&](const GamePairUIController::Item& item) {
        return !item.selected && item.Selected(place.x, place.y) && screen->IsTwin(item);
    });
}

void GamePair::OnPageGone()
{
    Get<GamePairUIController>("Main")->Hold();
}

void GamePair::OnPageBack()
{
    Get<GamePairUIController>("Main")->GoOn();
}

void GamePair::OnStarUpdate(int newComingStars)
{
    newStars = newComingStars;
    GetGameSaveLevel().SetPart2Complished(newComingStars);
    KeepWin();
}

} // namespace Zelto::TOLV
