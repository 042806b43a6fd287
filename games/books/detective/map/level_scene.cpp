/*
 * Lays out a book's town and leads from it into the levels and the museum. SetUp places everything
 * and passes on Appear, which either shows the bubbles at once or, while startPlotPlayed is unset,
 * runs the first show: a glide from the far end, the arrival plot, then EndFirstShow, which gives
 * control back. PageOfLevel chooses the page for a bubble and OnEntering writes the level to the
 * book's save. SetUp reads mBookIndex, so OnShown has to come before it.
 */
#include "games/books/detective/map/level_scene.h"

#include "engine/assets/pictures.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/analytics/event_tracker.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/utils/string_helper.h"
#include "games/kit/plots/plot_animation_controller.h"
#include "games/kit/plots/plot_heart_controller.h"
#include "shell/kit/click_action.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto {
namespace {

using TOLV::GameDataManager;
using TOLV::kLevelsInBook;

/// For each book, the bubbles' upper left corners from that of the landscape, y downwards; and last the museum's local
/// position. The roads in assets/TOLV/Towns lead past them.
// clang-format off
constexpr Vec2 mBtnPositions[TOLV::kBooks][kLevelsInBook + 1] = {
    {{1882, 1220}, {340, 1050}, {2449, 643}, {4303, 871}, {5313, 1810}, {6028, 792}, {6797, 1791}, {9013, 771},
     {9742, 1529}, {11670, 718}, {13109, 574}, {13874, 1347}, {4382, -544}},
    {{1909, 1451}, {636, 592}, {2126, 611}, {3722, 527}, {5062, 1451}, {6351, 1654}, {8021, 591}, {10454, 529},
     {11968, 408}, {13845, 656}, {12920, 1748}, {11398, 1721}, {1569, -598}},
    {{2748, 1547}, {763, 1174}, {2702, 823}, {4576, 1007}, {5801, 1174}, {6837, 268}, {7791, 1770}, {10545, 1610},
     {9304, 432}, {11243, 394}, {12778, 714}, {14282, 1610}, {4574, -464}},
    {{2438, 1707}, {1145, 1430}, {3137, 860}, {4761, 1371}, {6050, 1485}, {7378, 424}, {9017, 988}, {10886, 1349},
     {12014, 499}, {14225, 1308}, {12941, 1669}, {10251, 1911}, {484, -702}},
    {{816, 466}, {1704, 1613}, {2933, 593}, {3852, 634}, {5164, 2142}, {7005, 517}, {8451, 1526}, {9669, 1646},
     {10653, 529}, {13009, 371}, {13796, 1079}, {13118, 2068}, {4322, -357}},
};
// clang-format on

constexpr float kFirstGlideSeconds = 10;
// Local y runs upwards, so the finger sits 50 below the bubble's own position.
constexpr Vec3 kFingerOffset{0, -50, 0};
constexpr float kFirstFlightFromStart = 210; ///< Between the back button and the right edge of a slender screen.
constexpr int kArrivalPlot = 2, kEndOfBookPlot = 6;

} // namespace

COMPONENT(LevelScene);

void LevelScene::OnShown()
{
    // Kept for the whole visit, so that the exit event names the same book as the enter event even
    // if another book has become current.
    mBookIndex = Books().GetGameBookIndex();
    EventTracker::SendEvent(fmt::format("detective_level_book{}_enter", mBookIndex));
}

void LevelScene::OnHidden()
{
    EventTracker::SendEvent(fmt::format("detective_level_book{}_exit", mBookIndex));
}

void LevelScene::SetUp()
{
    // The last character of a piece's name selects its picture: in book 2, a piece whose name ends
    // in 3 gets Image_bg_5_23. The name must therefore not be empty.
    for (const Ref<Image>& piece : Get(kLandscape)->Get("BG")->AllInTree<Image>())
        piece->sprite = LoadSprite(fmt::format("App/Sprites/Image_bg_5_{}{}", mBookIndex, piece->object().name.back()));
    for (int index = 0; index < std::ssize(mButtons); ++index)
        SetUpBubble(index);
    SetUpMuseum();
    // Needs the first bubble in its final place, so it follows the loop. Only x is taken from the
    // bubble; the flight keeps its own height.
    const Ref<Object> flight = Get(kLandscape)->Get("Flight0");
    flight->SetLocalPosition(
        {mButtons[0]->object().LocalPosition().x + kFirstFlightFromStart, flight->LocalPosition().y, 0});
    if (Books().GetGameSaveBook().startPlotPlayed)
        mScroller->SetNormalisedX(GetLevelPosition(*mButtons[0]));
    else
        HoldAtFarEnd();
    PlotHeartController::Uncover({this, &LevelScene::Appear});
}

void LevelScene::SetUpBubble(int index)
{
    Button& bubble = *mButtons[index];
    const TOLV::GameSave::Book& book = Books().GetGameSaveBook();
    // A button beyond the twelve levels is a prize. It has no page number and keeps its place from
    // the scene, as the table's thirteenth entry belongs to the museum.
    if (index >= kLevelsInBook) {
        bubble.Get("BgLevel/page")->SetActive(false);
        return DressPrize(bubble, book.IsComplished());
    }
    DressLevel(bubble, index, book.IsLevelUnlocked(index));
    bubble.Get<Text>("BgLevel/page")->text = std::to_string(GameDataManager::FirstPageOf(mBookIndex, index));
    bubble.SetActive(false);
    // Turns an upper left corner, measured from the landscape's corner, into a centre measured
    // from the landscape's middle; y is flipped afterwards. With a content of 15000 by 2000 and a
    // bubble of 200 by 200, {1882, 1220} becomes 1882 - 7400 = -5518 and 1220 - 900 = 320, so the
    // local position is {-5518, -320}.
    const Vec2 fromMiddle =
        mBtnPositions[mBookIndex - 1][index] + (bubble.object().Size() - mScroller->content->Size()) / 2;
    bubble.object().SetLocalPosition({fromMiddle.x, -fromMiddle.y, 0});
}

/// Its button is added only now, so that it was not taken for a bubble.
void LevelScene::SetUpMuseum()
{
    const auto enter = [this] {
        // Without a way to the page the action is empty, and then nothing is recorded either.
        // Otherwise the museum is entered under the index of the last level, 11.
        if (const Action openMuseum = WayToPage(GameDataManager::kMuseumPage)) {
            OnEntering(kLevelsInBook - 1);
            openMuseum();
        }
    };
    const Ref<Object> museum = Get(kLandscape)->Get("Museum");
    const Vec2 place = mBtnPositions[mBookIndex - 1][kLevelsInBook];
    // This entry is a local position already, so it gets neither the shift nor the flip that the
    // bubbles need.
    museum->SetLocalPosition({place.x, place.y, 0});
    mMuseum = museum->Add<Button>();
    ClickAction::Bind(mMuseum, {this, [this, enter] { GamePlayTimeManager::VerifyGameTime(object(), {this, enter}); }});
}

void LevelScene::Appear()
{
    if (!Books().GetGameSaveBook().startPlotPlayed)
        return PlayFirstShow();
    mNaviBack->Show();
    MemoryCache::RecentUnlockedLevelIndex = 0;
    ShowBubbles(true);
}

// The steps run in another order than they are written: the voice and the glide start together,
// the end of the glide calls arrive, and the end of the plot calls EndFirstShow.
void LevelScene::PlayFirstShow()
{
    const auto arrive = [this] {
        const Ref<PlotAnimations> plot = PlotAnimationController::Load(kArrivalPlot, object());
        PlotAnimationController::PlayAnimation(plot, 0, 0, {this, [this, plot] {
                                                                plot->SetActive(false);
                                                                EndFirstShow();
                                                            }});
    };
    HoldAtFarEnd();
    // Books count from 1 and the letters from an offset of 0, hence the subtraction.
    PlayDubAudioFromResource("Au_IP4_1" + StringHelper::GetIncreaseLetter('a', mBookIndex - 1));
    TweenScrollX(mScroller, GetLevelPosition(*mButtons[0]), kFirstGlideSeconds)
        .SetEase(Ease::InOutCubic)
        .OnComplete({this, arrive});
}

void LevelScene::EndFirstShow()
{
    mScroller->SetEnabled(true);
    mNaviBack->Show();
    // Set only when the plot is over, so a first show that is broken off starts again on the next
    // visit.
    Books().GetGameSaveBook().startPlotPlayed = true;
    ShowBubbles(true);
    mFingerAnim->SetLocalPosition(mButtons[0]->object().LocalPosition() + kFingerOffset);
    mFingerAnim->SetActive(true);
    PlayDubAudioFromResource("Au_IP1_59");
}

void LevelScene::PlayEndPlot()
{
    const bool isLastBook = mBookIndex == TOLV::kBooks;
    HoldAtFarEnd();
    mNaviBack->DismissImmediately();
    // This flag belongs to the whole save, whereas the one set in leave belongs to this book.
    if (isLastBook)
        Books().Save().endPlotPlayed = false;

    const Ref<PlotAnimations> plot = PlotAnimationController::Load(kEndOfBookPlot, object());
    plot->SetPlotAudioName("Au_IP1_21" + StringHelper::GetIncreaseLetter('a', mBookIndex - 1), 6.1f,
                           isLastBook ? "Au_IP1_22b" : "Au_IP1_22a", 3.5f);
    const auto leave = [this, plot] {
        MemoryCache::ShouldPlayEndPlot = false;
        Books().GetGameSaveBook().endPlotPlayed = true;
        plot->SetActive(false);
        GameSceneManager::LoadSceneAsync("Map");
    };
    PlotAnimationController::PlayAnimation(plot, 0, 0, {this, leave});
}

// Takes scrolling, bubbles and museum out of the player's hands while a show runs. Whoever calls
// it must undo it, as EndFirstShow does, or leave the scene.
void LevelScene::HoldAtFarEnd()
{
    mScroller->SetEnabled(false);
    mScroller->SetNormalisedX(1);
    ShowBubbles(false);
}

void LevelScene::ShowBubbles(bool shown)
{
    for (const Ref<Button>& bubble : mButtons)
        bubble->SetActive(shown);
    mMuseum->clickable = shown; // It can be seen from the first flight, and stays there.
}

void LevelScene::OnLevelTapped(int index)
{
    EventTracker::SendEvent(fmt::format("detective_level_click_bubble{}", index), {{"book", Books().GetGameBookId()}});
}

std::optional<int> LevelScene::PageOfLevel(int index) const
{
    if (index >= kLevelsInBook)
        return std::nullopt;
    // The bool counts as 0 or 1: a level that begins on page 20 opens page 20 at first, and page
    // 21 once its first part is done.
    return GameDataManager::FirstPageOf(mBookIndex, index) +
           Books().GetGameSaveBook().LevelAt(index).IsPart1Complished();
}

void LevelScene::OnEntering(int index)
{
    Books().GetGameSaveBook().recentPlayedLevelIndex = index;
    Books().GetGameSaveBook().SetLevelComplished(index);
}

} // namespace Zelto
