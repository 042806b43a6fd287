/*
 * Shows the map of towns and leads from the title to a chosen book. OnCreated binds the buttons
 * and picks the opening view; OnStarted then locks or opens each town from the save. A tap on the
 * title goes through OnTitleDismissed to the settings tutorial, the opening plot or straight to
 * the map, as the save's flags decide. A tap on a town goes through TownClick and LoadLevel to the
 * book's cover and on to its level scene. Town ids count from 1, the save's book indices from 0.
 */
#include "games/books/detective/map/map_scene.h"

#include "foundation/analytics/event_tracker.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/books/detective/map/parents_pages.h"
#include "games/books/detective/map/show_book_ui_controller.h"
#include "games/books/frame/map/book_entrance.h"
#include "games/kit/pause/reminder.h"
#include "games/kit/plots/plot_animation_controller.h"
#include "shell/kit/click_action.h"
#include "shell/loading/scene_transfer.h"

namespace Zelto::TOLV {
namespace {

constexpr float kOpeningGlideSeconds = 5;
constexpr int kOpeningPlot = 1, kAllBooksPlot = 7;

} // namespace

COMPONENT(MapScene);

void MapScene::OnCreated()
{
    AudioManager::GetInstance()->PlayBackgroundMusic("Au_bg_2");
    mScroller = Get<ScrollView>("ScrollView");
    mPreface = Get<Preface>("Preface");
    mFingerTips = Town(1)->Get("FingerAnimation");
    mNaviBack = Get<Button>("NaviBack");
    mNaviSettings = Get<Button>("NaviSettings");

    ClickAction::Bind(mNaviBack, GameSceneManager::LoadHome);
    BindReported(mNaviSettings, "detective_map_click_settings",
                 {this, [this] { Get("SettingsPage")->SetActive(true); }});
    const auto enter = [this] {
        mPreface->_Entrance->clickable = false; // A second tap would play the opening twice.
        mPreface->Dismiss({this, &MapScene::OnTitleDismissed});
    };
    BindReported(mPreface->Get<Button>("Entrance"), "detective_map_click_title", {this, enter});
    mScroller->Get<Reminder>()->onSpeaking.Add({this, &MapScene::ComeBackToOpenTowns});
    ShowOpeningView();
    SceneTransfer::OpenIfPresent();
}

void MapScene::OnShown()
{
    EventTracker::SendEvent("detective_map_enter");
}

void MapScene::OnHidden()
{
    EventTracker::SendEvent("detective_map_exit");
}

void MapScene::ShowOpeningView()
{
    const GameSave& save = mBookManager.Save();
    if (save.IsComplished() && !save.endPlotPlayed) {
        AutoFocus();
    } else if (MemoryCache::RecentComplishedBookIndex >= 1 && MemoryCache::RecentComplishedBookIndex < kBooks) {
        // Moves on to the town after the one just completed: 2 leads to town 3, or stays at 2 if
        // there are only two towns. The exchange clears the value, so this happens once. The last
        // book is excluded above, having no next town.
        mPreface->SetActive(false);
        PlayMinorEffectAudio("Au#_HL_38");
        SetFocus(std::min(std::exchange(MemoryCache::RecentComplishedBookIndex, 0) + 1, TownCount()));
    } else {
        mPreface->Show();
        SetFocus(1);
    }
}

void MapScene::OnStarted()
{
    for (int index = 0; index < TownCount(); ++index)
        SetUpTown(index, mBookManager.GetBookPayloads()[index].book_name);
}

void MapScene::SetUpTown(int index, const std::string& bookId)
{
    // An unknown book is logged and its town left unbound, just as the scene has it; the other
    // towns are still set up.
    if (!GameDataManager::IsKnownBook(bookId))
        return Log::E("Invalid book id: {}", bookId);
    const Ref<Button> town = Town(index + 1)->Get<Button>();
    // The id is captured as a copy, so a later tap does not depend on the list of payloads.
    const auto open = [this, bookId] {
        mFingerTips->SetActive(false);
        TownClick(bookId);
    };
    BindReported(town, fmt::format("detective_map_click_town{}", index + 1), {this, open});

    const bool isUnlocked = mBookManager.Save().IsBookUnlocked(index);
    // The first town has no such piece to take away; index 1 removes frone2.
    if (index > 0 && isUnlocked)
        mScroller->content->Get(fmt::format("frone{}", index + 1))->SetActive(false);
    town->Get("main")->SetActive(isUnlocked);
    town->clickable = isUnlocked;
}

void MapScene::OnTitleDismissed()
{
    GameSave& save = mBookManager.Save();
    // The tutorial comes before all else. Its flag is set in the callback only, so leaving before
    // the confirmation brings it up again next time.
    if (!save.settingsTutorialPlayed) {
        ShowMenu(false);
        Get<UIParentsConfirmation>("UIParentsConfirmation")->Show({this, [this] {
                                                                       mBookManager.Save().settingsTutorialPlayed =
                                                                           true;
                                                                       PlayStartPlotAnimation();
                                                                   }});
    } else if (save.startPlotPlayed) {
        AutoFocus();
    } else {
        PlayStartPlotAnimation();
    }
}

void MapScene::PlayStartPlotAnimation()
{
    // Stays up through the glide and the plot until EndStartPlot takes it away, so nothing between
    // may end the sequence without calling that.
    Get("InvisibleMask")->SetActive(true);
    mScroller->SetNormalisedX(1);
    // Dragging would work against the tween, which moves the same scroller from the far end, 1, to
    // the start, 0.
    mScroller->horizontal = false;
    ShowMenu(false);
    TweenScrollX(mScroller, 0, kOpeningGlideSeconds)
        .SetEase(Ease::Linear)
        .OnComplete({this, [this] {
                         PlayPlot(kOpeningPlot, {this, &MapScene::EndStartPlot});
                     }});
}

void MapScene::EndStartPlot()
{
    PlayDubAudioFromResource("Au_IP1_4");
    mFingerTips->SetActive(true);
    mScroller->horizontal = true;
    mScroller->SetEnabled(true);
    ShowMenu(true);
    // Written after the plot and not before it, so an opening that was interrupted is played
    // again.
    mBookManager.Save().startPlotPlayed = true;
    AutoFocus();
    Get("InvisibleMask")->SetActive(false);
}

void MapScene::PlayEndPlotAnimation()
{
    ShowMenu(false);
    mScroller->horizontal = false;
    PlayPlot(kAllBooksPlot, {this, [this] {
                                 mBookManager.Save().endPlotPlayed = true;
                                 SceneTransfer::CloseIfPresent(GameSceneManager::LoadHome);
                             }});
}

void MapScene::PlayPlot(int number, Action then)
{
    const Ref<PlotAnimations> plot = PlotAnimationController::Load(number, object());
    PlotAnimationController::PlayAnimation(plot, 0, 0, {this, [plot, then] {
                                                            // The plot is hidden first, so it no longer covers
                                                            // what the continuation shows.
                                                            plot->SetActive(false);
                                                            then();
                                                        }});
}

void MapScene::TownClick(const std::string& bookId)
{
    // A town chosen by hand cancels a pending move to the next town, which would otherwise decide
    // the opening view when the map is next created.
    MemoryCache::RecentComplishedBookIndex = 0;
    PictureBook::EnterBook(mBookManager, *Get<PackDownloadPage>("ResourceDownload"), bookId,
                           {this, &MapScene::LoadLevel}, {this, &MapScene::AutoFocus});
}

void MapScene::LoadLevel()
{
    const Action loadLevel{this, [this] { mBookManager.LoadLevelScene(); }};
    // The cover is searched for from the parent, as it need not lie below this object, and hidden
    // objects are included because it may be inactive until Show.
    if (const auto cover = object().Parent()->FindInTree<ShowBookUIController>(Hidden::Include))
        cover->Show(mBookManager.GetGameBookId(), mBookManager.GetGameBookIndex(),
                    {this, [loadLevel] { SceneTransfer::CloseIfPresent(loadLevel); }}, {this, &MapScene::AutoFocus});
}

void MapScene::SetFocus(int id)
{
    Object& land = *mScroller->content;
    const float screen = object().Size().x;
    // Centres the town but stops at the edges of the land. With a screen of 2000 and a land of
    // 9000, a town at 8500 asks for 7500 and gets 7000; one at 600 asks for -400, which the
    // maximum below raises to 0. A land narrower than the screen also ends at 0.
    const float shift = std::min(Town(id)->AnchoredPosition().x - screen / 2, land.Size().x - screen);
    land.SetAnchoredPosition({-std::max(shift, 0.f), land.AnchoredPosition().y});
}

void MapScene::AutoFocus()
{
    // Debug runs keep the view where it is. Otherwise the index of the last begun book, counted
    // from 0, becomes a town id.
    if (!HostValues::DEBUG)
        SetFocus(mBookManager.Save().LastBegunBook() + 1);
}

void MapScene::ComeBackToOpenTowns()
{
    std::vector<Ref<Object>> open;
    // Stops at the first locked town, so the list is an unbroken run from town 1; an unlocked town
    // behind a locked one is not included.
    for (int id = 1; id <= TownCount() && mBookManager.Save().IsBookUnlocked(id - 1); ++id)
        open.push_back(Town(id));
    Reminder::ComeBackTo(open);
}

void MapScene::ShowMenu(bool shown)
{
    mNaviBack->SetActive(shown);
    mNaviSettings->SetActive(shown);
}

int MapScene::TownCount() const
{
    // Limited by both numbers: payloads beyond kBooks have no town, and a town without a payload
    // must not be used as an index into the list.
    return std::min<int>(mBookManager.GetBookPayloads().size(), kBooks);
}

Ref<Object> MapScene::Town(int id) const
{
    return Get(fmt::format("ScrollView/Viewport/Content/town{}", id));
}

} // namespace Zelto::TOLV
