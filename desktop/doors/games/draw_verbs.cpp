#include "desktop/doors/games/catalogue.h"
#include "desktop/play/verb.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/draw/data/game_data_manager.h"
#include "games/draw/data/resource_download_page.h"

namespace desk {
namespace {

using namespace Zelto;
using namespace Zelto::Draw;

void InstallBook(const std::string& book)
{
    GameDataManager& data = GameDataManager::GetInstance();
    if (data.GetBookPayloads().empty())
        FetchCatalogue();
    if (!data.IsBookResourceDownloaded(book))
        PassThrough("Draw/Pages/ResourceDownloadPage",
                    [&](Object& page, Action done) { page.Get<ResourceDownloadPage>()->Launch(book, done); });
}

void OpenLevel(Words& words)
{
    GameDataManager& data = GameDataManager::GetInstance();
    const int chapter = words.Integer(), level = words.Integer();
    const std::string book = data.ChapterBook(chapter), firstPage = At(At(Common::drawPage, chapter), level);
    InstallBook(book);

    data.SetGameBook(book);
    data.SetLevelId(chapter, level);
    data.SetFirstPage(firstPage);
    GameTmpDataManager::instance.mTransferSceneName = words.Text();
    GameTmpDataManager::instance.mCurTransferType = "LoadSceneNoLeave";
    GameSceneManager::LoadSceneAsync("SceneTransfer");
}

void SpoilPackFile(Words& words)
{
    const std::string book = words.Text(), name = words.Text();
    InstallBook(book);
    const GameDataManager& data = GameDataManager::GetInstance();
    const std::string file = data.GetResourceCacheDir() + "/" + data.GetBookPayload(book)->md5sum + "/" + name;
    if (!FileExists(file))
        Fail("The pack {} has no file {}", book, name);
    if (words.Done())
        DeletePath(file);
    else
        WriteFile(file, words.Take("from") ? ReadFile(words.File()) : words.Rest());
}

const Verb kDrawLevel{"draw level", "CHAPTER LEVEL SCENE",
                      "opens a drawing level without the map, downloading its pack first; both count from 0",
                      Verb::Move, OpenLevel};

const Verb kDrawUpdate{"draw update", "BOOK", "fetches the catalogue, and then the pack unless it is installed",
                       Verb::Move, [](Words& words) {
                           FetchCatalogue();
                           InstallBook(words.Text());
                       }};

const Verb kDrawSpoil{"draw spoil", "BOOK FILE [TEXT | from FILE]",
                      "downloads a drawing pack, and deletes one of its files or replaces it by the text", Verb::Move,
                      SpoilPackFile};

} // namespace
} // namespace desk
