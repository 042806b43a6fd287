#include "games/books/detective/frame/scenes.h"

#include "foundation/navigation/game_scene_manager.h"
#include "games/kit/plots/plot_animations.h"

namespace Zelto::TOLV {
namespace {

[[maybe_unused]] const bool kPlotsFindTheBook = [] {
    PlotAnimations::sFileInBook = [](const std::string& name) {
        return GameDataManager::GetInstance().GetResource(name);
    };
    PlotAnimations::sTown = [] {
        const GameDataManager& books = GameDataManager::GetInstance();
        return books.HasBook() ? books.GetGameBookIndex() : 0;
    };
    return true;
}();

} // namespace

void PlayNextPage()
{
    GameDataManager& books = GameDataManager::GetInstance();
    const std::string page = books.GetNextPageId().value_or("");
    const std::optional<std::string> scene = books.SceneKeyOf(page);
    if (!scene)
        return books.LoadLevelScene();
    books.SetGamePage(page);
    GameSceneManager::LoadScene(*scene);
}

} // namespace Zelto::TOLV
