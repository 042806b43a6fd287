/*
 * Runs the nature book's title page and leads from it into the levels. The entrance picks a book
 * from the catalogue, TownClick passes it to EnterBook together with the download page, and
 * LoadLevel is the callback with which that goes on.
 */
#include "games/books/nature/map/map_scene.h"

#include "foundation/audio/audio_manager.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/books/frame/map/book_entrance.h"
#include "games/books/nature/data/game_data_manager.h"
#include "shell/kit/click_action.h"
#include "shell/kit/pages/preface.h"
#include "shell/loading/scene_transfer.h"

namespace Zelto::Nature {

COMPONENT(MapScene);

void MapScene::OnCreated()
{
    AudioManager::GetInstance()->PlayBackgroundMusic("Au_bg_2");
    // This handler captures nothing of the scene, so it needs no owner, unlike the entrance's
    // handler below.
    ClickAction::Bind(Get<Button>("NaviBack"),
                      Unowned([] { SceneTransfer::CloseIfPresent(GameSceneManager::LoadHome); }));
    ClickAction::Bind(Get<Button>("Preface/Entrance"), {this, &MapScene::OnEntrance});
    Get<Preface>("Preface")->Show();
    SceneTransfer::OpenIfPresent();
}

void MapScene::OnEntrance()
{
    const std::vector<BookPayload> books = GameDataManager::GetInstance().GetBookPayloads();
    // The last book listed wins if there are several. The empty check must come first, since
    // back() on an empty vector is undefined.
    if (!books.empty())
        return TownClick(books.back().book_name);
    Log::W("The catalogue has no nature book");
    ApologiseForBook(object());
}

void MapScene::TownClick(const std::string& bookId)
{
    PictureBook::EnterBook(GameDataManager::GetInstance(), *Get<PackDownloadPage>("ResourceDownload"), bookId,
                           {this, &MapScene::LoadLevel});
}

void MapScene::LoadLevel()
{
    // The level scene is loaded from the callback of the closing transfer, not beside it.
    SceneTransfer::CloseIfPresent({this, [] { GameDataManager::GetInstance().LoadLevelScene(); }});
}

} // namespace Zelto::Nature
