/*
 * Links the recognition of the child's finger with the screen "Main", which holds the rules of the
 * game. Finger points are turned into page coordinates and handed on, holding the book stops and
 * resumes the screen's clock, and the stars of a win come back through OnStarUpdate.
 */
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
    // Must come before AttachGameScene, which takes the middle of each thing from these areas.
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
    const auto screen = Get<GamePairUIController>("Main");
    const Point2f point = BookDataManager::CovertCoordinates(GetPagePayload(), x, y, true);
    // A finger that was never lifted and hardly stirred is no new mistake.
    if (HasLainAt({x, y}) && (screen->IsReminding() || !screen->FreeItemAt(point)))
        return;
    screen->SetPosition(point.x, point.y);
}

// A thing already lying in a box does not count as found, even if it belongs to the pair.
bool GamePair::HasFound(Point2f point) const
{
    const Point2f place = BookDataManager::CovertCoordinates(GetPagePayload(), point.x, point.y, true);
    const auto screen = Get<GamePairUIController>("Main");
    const auto item = screen->FreeItemAt(place);
    return item && screen->IsTwin(*item);
}

void GamePair::OnHold()
{
    Get<GamePairUIController>("Main")->Hold();
}

void GamePair::OnGoOn()
{
    Get<GamePairUIController>("Main")->GoOn();
}

void GamePair::OnStarUpdate(int newComingStars)
{
    // `oldStars` keeps the count read at the start, so the result can show both.
    newStars = newComingStars;
    GetGameSaveLevel().SetPart2Complished(newComingStars);
    KeepWin();
}

} // namespace Zelto::TOLV
