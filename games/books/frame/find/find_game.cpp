/*
 * Connects the page, the saved level and the camera with the screen that plays the game. The
 * finger comes in two ways: OnRealtimeFinger queues each sighting and moves the magnifier, while
 * OnFinger turns a place pointed at into a point of the page and has the screen judge it. The
 * screen reports its end through OnDone, which stops the recognition and loads the next page.
 */
#include "games/books/frame/find/find_game.h"

#include "engine/base/random.h"
#include "games/books/frame/find/find_screen.h"

namespace Zelto::PictureBook {
namespace {

constexpr float updatePosInterval = 0.1f; // Between two moves of the magnifier.

} // namespace

void FindGame::OnGameInit()
{
    PointingScene::OnGameInit();
    SendFindEvent("enter");
    // Read before OnStarUpdate can write this play's stars to the same level.
    oldStars = GetGameSaveLevel().GetStarCount(0);
    // The loop holds references, so the geometry is converted in the payload itself, before the
    // screen is attached.
    for (BookPage::Answer& answer : GetPagePayload().answer)
        answer.ConvertGeometry(GetPagePayload());
    AudioManager::GetInstance()->PlayBackgroundMusic(AssetCategory::App, "Au_bg_3");
    mGameController = Get<FindScreen>("Main");
    mGameController->AttachGameScene(this, {this, &FindGame::OnDone});
    mGameController->SetActive(true);
    // Comes last, as the callback uses mGameController, and is undone in OnGameExit with the same
    // object and method.
    BookService::AddOnFingerCallback({this, &FindGame::OnRealtimeFinger});
}

void FindGame::OnGameExit()
{
    PointingScene::OnGameExit();
    SendFindEvent("exit");
    BookService::RemoveOnFingerCallback({this, &FindGame::OnRealtimeFinger});
}

void FindGame::OnDone()
{
    DisableRecognition();
    SetGameTypePlayed();
    LoadNextPage();
}

void FindGame::SendFindEvent(std::string_view what, std::optional<std::int64_t> duration) const
{
    SendGameEvent(fmt::format("{}_find_{}", Books().About().eventWord, what), duration);
}

void FindGame::OnStarUpdate(int newComingStars)
{
    SendFindEvent(fmt::format("answer_star{}", newComingStars));
    newStars = newComingStars;
    GetGameSaveLevel().SetPart1Complished(newComingStars);
    KeepWin();
}

void FindGame::OnFrame()
{
    // Held at exactly 0, because OnRealtimeFinger compares with that.
    tmpZoomUpdateTimer = std::max(0.f, tmpZoomUpdateTimer - Clock::FrameTime());
}

void FindGame::OnRealtimeFinger(const std::optional<BookService::Finger>& finger)
{
    if (!IsRecognitionEnabled() || mGameController->States().gameState == FindStates::FindGameState::WaitStart)
        return;
    // Each sighting goes into the queue, a missing finger too. Only the lens is held back to one
    // move in 0.1 seconds, and it gets what the queue returns.
    InsertFingerPosition(finger ? finger->GetSupportFinger() : std::nullopt);
    if (tmpZoomUpdateTimer == 0) {
        mGameController->SetZoomerPosition(GetFingerPosition());
        tmpZoomUpdateTimer = updatePosInterval;
    }
}

void FindGame::OnFinger(float x, float y)
{
    // A finger that has lain there is ignored, unless it is on the right answer while one can be
    // given. HasFound converts the point itself, so both checks take it as it came.
    if (HasLainAt({x, y}) && !HasFound({x, y}))
        return;
    const Point2f point = BookDataManager::CovertCoordinates(GetPagePayload(), x, y, false);
    Log::I("Finger in region: {}", point.ToString());
    mGameController->SetPosition(point.x, point.y, false);
}

bool FindGame::HasFound(Point2f point) const
{
    return mGameController->CanAnswer() &&
           mGameController->IsRight(BookDataManager::CovertCoordinates(GetPagePayload(), point.x, point.y, false));
}

void FindGame::OnHold()
{
    mGameController->Hold();
}

void FindGame::OnGoOn()
{
    mGameController->GoOn();
}

void FindGame::SimulateFinger()
{
    if (!IsRecognitionEnabled() || !mGameController->States().IsAnswering())
        return;
    switch (RandomInt(0, 3)) {
    // True skips the check of the place, so 0, 0 counts as found.
    case 2: return mGameController->SetPosition(0, 0, true);
    case 1: return mGameController->SetZoomerPosition(Point2f{RandomFloat(0, 1), RandomFloat(0, 1)});
    default: return mGameController->SetZoomerPosition(std::nullopt);
    }
}

} // namespace Zelto::PictureBook
