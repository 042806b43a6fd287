#include "desktop/play/verb.h"
#include "engine/scene/scene.h"
#include "foundation/catalogue/series_manager.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/draw/data/game_data_manager.h"
#include "games/draw/data/resource_download_page.h"
#include "shell/catalogue/sync_resources.h"

namespace desk {
namespace {

using namespace Zelto;
using namespace Zelto::Draw;

constexpr int kMostFramesForAPage = 600;

/// Shows a waiting page of the app by itself, and plays on until `launch` has led to the action that it is given.
template <class Page>
void PassThrough(std::string_view pageTemplate, const std::function<void(Page&, Action)>& launch)
{
    const Ref<Object> canvas = Scene::Build(fmt::format("Shortcut [Canvas]\n  Page use={} hidden", pageTemplate));
    Scene::KeepAcrossLoads(*canvas);
    const auto isDone = std::make_shared<bool>(false);
    launch(*canvas->Get<Page>("Page"), Unowned([isDone] { *isDone = true; }));
    for (int frame = 0; !*isDone; ++frame) {
        if (frame == kMostFramesForAPage)
            Fail("{} does not come to its end", pageTemplate);
        PassFrames();
    }
    canvas->Destroy();
}

void FetchCatalogue()
{
    PassThrough<SyncResources>("App/Prefabs/SyncResources", [](auto& page, Action done) { page.launch(done, true); });
}

void InstallBook(const std::string& book)
{
    GameDataManager& data = GameDataManager::GetInstance();
    if (data.GetBookPayloads().empty())
        FetchCatalogue();
    if (!data.IsBookResourceDownloaded(book))
        PassThrough<ResourceDownloadPage>("Draw/Pages/ResourceDownloadPage",
                                          [&](auto& page, Action done) { page.Launch(book, done); });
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
