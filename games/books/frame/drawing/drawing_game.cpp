/*
 * Frames a drawing game: it reports entry and exit, starts the music, prepares the page's areas
 * and wires the panel to the scene. The panel reports back through OnStarUpdate and, at the end,
 * OnGameDone.
 */
#include "games/books/frame/drawing/drawing_game.h"

#include "games/books/frame/drawing/drawing_panel.h"

namespace Zelto::PictureBook {

void DrawingGame::OnGameInit()
{
    DrawingScene::OnGameInit();
    SendOwnEvent("enter");
    oldStars = GetGameSaveLevel().GetStarCount(1);
    AudioManager::GetInstance()->PlayBackgroundMusic(AssetCategory::App, "Au_bg_4");
    SetBookInfo(mService);

    PagePayload& page = GetPagePayload();
    // The panel places things by the converted geometry, so this has to come before ShowPanel.
    for (auto* areas : {&page.validArea, &page.realArea})
        for (BookPage::Area& area : *areas)
            area.ConvertGeometry(page);
}

void DrawingGame::OnGameExit()
{
    DrawingScene::OnGameExit();
    SendOwnEvent("exit");
}

void DrawingGame::ShowPanel()
{
    const Ref<DrawingPanel> panel = Get<DrawingPanel>("Main");
    // Attached before it is activated, since the panel's OnStarted already loads its images
    // through the scene.
    panel->AttachGameScene(this, {this, &DrawingGame::OnGameDone});
    panel->SetActive(true);
}

void DrawingGame::OnGameDone()
{
    SetGameTypePlayed();
    SetGameEnd();
}

void DrawingGame::OnStarUpdate(int newComingStars)
{
    newStars = newComingStars;
    GetGameSaveLevel().SetPart2Complished(newStars);
    KeepWin();
}

void DrawingGame::SendOwnEvent(std::string_view what, std::optional<std::int64_t> duration) const
{
    SendGameEvent(fmt::format("{}_{}_{}", Books().About().eventWord, mEventWord, what), duration);
}

} // namespace Zelto::PictureBook
