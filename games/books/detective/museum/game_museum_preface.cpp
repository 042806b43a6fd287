/*
 * Hangs up to three of the book's last pages as paintings and leads from one of them into its
 * room. A click on a painting goes through the play time manager to a dialog that asks for the
 * page, and then the page is set and the room's scene loaded. A static flag, which outlives the
 * change of scenes, tells the next start to leave out the greeting.
 */
#include "games/books/detective/museum/game_museum_preface.h"

#include "foundation/navigation/game_scene_manager.h"
#include "games/books/detective/frame/dialogs.h"
#include "shell/kit/click_action.h"
#include "shell/loading/scene_transfer.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::TOLV {
namespace {

/// From the book's last page backwards.
constexpr const char* kPaintings[] = {"Museum/TwentySevenBut", "Museum/TwentySixBut", "Museum/TwentyFiveBut"};

std::vector<Chat> MuseumGreeting(bool hasBeenHere)
{
    if (hasBeenHere)
        return {{"点击书本单词，回忆探案经历！", "Au_2_p"}};
    return {{"居民将寻回的失物捐出以纪念这次行动。", "Au_2_o1"},
            {"于是我们丰富多彩的博物馆成立了！", "Au_2_o2"},
            {"点击单词，一起回忆我们的探案往事吧！", "Au_2_o3"}};
}

} // namespace

COMPONENT(GameMuseumPreface);

void GameMuseumPreface::OnGameInit()
{
    AudioManager::GetInstance()->PlayBackgroundMusic(AssetCategory::App, "Au_bg_5");
    LoadBookImage({this, [this](SpritePtr hall) { Get<Image>("Main/BG")->SetLoaded(hall); }});
    const std::vector<std::string> pages = Books().GetPageIds().value_or(std::vector<std::string>());
    // With 27 pages the first painting gets index 26, the second 25. With fewer than three pages
    // the remaining paintings are left untouched, and without page ids none is hung.
    for (size_t i = 0; i < std::min(pages.size(), std::size(kPaintings)); ++i)
        HangPainting(Get(kPaintings[i]), pages[pages.size() - 1 - i]);
    ClickAction::Bind(Get<Button>("Museum/BackBut"), {this, [this] { Books().LoadLevelScene(); }});
}

void GameMuseumPreface::OnStarted()
{
    if (!Page())
        return;
    SceneTransfer::OpenIfPresent();
    // Read and cleared in one step, so that the flag spares one greeting only.
    if (std::exchange(sBackFromMuseum, false))
        return;
    // Hidden while the guide speaks, so that no painting is clicked before its end.
    Get("Museum")->SetActive(false);
    ShowIpTaskGuide(MuseumGreeting(IsGameTypePlayed()), {this, [this] { Get("Museum")->SetActive(true); }});
}

void GameMuseumPreface::HangPainting(const Ref<Object>& painting, const std::string& pageId)
{
    painting->Get<Text>("Number")->text = pageId;
    const auto show = [painting](SpritePtr page) { painting->Get<Image>("Page")->SetLoaded(page); };
    Books().GetSupportImage(pageId, Callback<SpritePtr>(this, show));
    const Action enter{this, [this, pageId] { ShowOpenBookDialog(pageId); }};
    ClickAction::Bind(painting->Get<Button>(),
                      {this, [this, enter] { GamePlayTimeManager::PassToNextGame(object(), enter); }});
}

void GameMuseumPreface::ShowOpenBookDialog(const std::string& pageId)
{
    const auto enter = [this, pageId] {
        // Set before the load, so that the new scene finds its page.
        Books().SetGamePage(pageId);
        GameSceneManager::LoadSceneAsync("GameMuseum");
    };
    // The dialog starts the book service, which would else go on asking during the next game.
    const Action stopLooking = [] { BookService::Disable(); };
    object().FindInTree<OpenBookDialog>(Hidden::Include)->Show(GetGameBookId(), pageId, {this, enter}, {}, stopLooking);
}

} // namespace Zelto::TOLV
