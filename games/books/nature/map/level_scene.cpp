/*
 * Dresses the level map from the book's save and plays the opening or closing picture over it.
 * SetUp prepares the buttons and the scroller, then leaves the rest to Appear, which is handed to
 * the uncovering of the scene. Appear chooses the picture by the save's two flags, and ShowPicture
 * sets the matching flag only in the voice's callback, so a picture whose callback has not run
 * stays due.
 */
#include "games/books/nature/map/level_scene.h"

#include "engine/motion/tween.h"
#include "foundation/analytics/event_tracker.h"
#include "games/kit/plots/plot_heart_controller.h"

namespace Zelto::Nature {
namespace {

// The closing text rises into its window, and then moves through it at the pace of its voice.
constexpr float kTextRestY = -60, kTextRiseSeconds = 11.743714f;
constexpr float kTextEndY = 1602, kTextScrollSeconds = 43.060284f;

} // namespace

COMPONENT(LevelScene);

void LevelScene::OnCreated()
{
    LevelSelect::OnCreated();
    plotImg = Get<Image>("Background/Image");
    textScrollView = plotImg->Get("TextScrollView");
    textScrollView->SetActive(false);
    plotImg->SetActive(false);
    ip->SetActive(false);
}

void LevelScene::SetUp()
{
    const NatureBook& book = Books().GetGameSaveBook();
    // One page id has no button of its own: with six ids, buttons 0 to 4 show and the rest are
    // hidden.
    const int levelPages = std::ssize(*Books().GetPageIds()) - 1;
    for (int index = 0; index < std::ssize(mButtons); ++index) {
        if (index < kLevelsInBook)
            DressLevel(*mButtons[index], index, book.IsLevelUnlocked(index));
        else
            DressPrize(*mButtons[index], book.IsComplished());
        mButtons[index]->SetActive(index < levelPages);
    }
    Log::I("unlocked:{}", MemoryCache::RecentUnlockedLevelIndex);
    mScroller->SetNormalisedX(GetLevelPosition(*mButtons[0]));
    PlotHeartController::Uncover({this, &LevelScene::Appear});
}

void LevelScene::Appear()
{
    // Index 0 counts as nothing unlocked, so the first level gets no effect and the back button
    // shows at once.
    if (MemoryCache::RecentUnlockedLevelIndex > 0)
        PlayUnlockEffect(At(mButtons, MemoryCache::RecentUnlockedLevelIndex));
    else
        mNaviBack->Show();

    const NatureBook& book = Books().GetGameSaveBook();
    // The opening goes first. If the book is complete but its opening was not played, the closing
    // picture waits for a later Appear.
    if (!book.startPlotPlayed) {
        ShowPicture(startSprite, "IP_plot_begin_1", &NatureBook::startPlotPlayed);
    } else if (book.IsComplished() && !book.endPlotPlayed) {
        friends->SetActive(false);
        ip->SetActive(true);
        EventTracker::SendEvent("nature_finish_book1");
        textScrollView->SetActive(true);
        // Started just before the picture and its voice, so that text and voice run side by side.
        // The text lies inside the picture and disappears with it.
        TextScroll();
        ShowPicture(endSprite, "IP_plot_end_2", &NatureBook::endPlotPlayed);
    }
}

// The member pointer says which flag of the save to set, so one method serves both pictures. The
// callback fetches the save afresh instead of keeping a reference to it.
void LevelScene::ShowPicture(SpritePtr picture, const std::string& voice, bool NatureBook::*wasPlayed)
{
    plotImg->sprite = std::move(picture);
    plotImg->SetActive(true);
    PlayDubAudioFromResource(voice, [this, wasPlayed] {
        Books().GetGameSaveBook().*wasPlayed = true;
        ip->SetActive(false);
        plotImg->SetActive(false);
    });
}

void LevelScene::TextScroll()
{
    // Two different objects move in turn: first the text within its parent for about 11.7 seconds,
    // then the parent for about 43.1, some 54.8 in all.
    const Ref<Object> text = textScrollView->Get("Viewport/Content/Text");
    Sequence()
        .Append(TweenAnchoredY(text, kTextRestY, kTextRiseSeconds).SetEase(Ease::Linear))
        .Append(TweenAnchoredY(text->Parent(), kTextEndY, kTextScrollSeconds).SetEase(Ease::Linear));
}

std::optional<int> LevelScene::PageOfLevel(int index) const
{
    // Buttons from kLevelsInBook on are prizes and have no page to enter.
    return index < kLevelsInBook ? std::optional(GameDataManager::LevelPages[0][index]) : std::nullopt;
}

void LevelScene::OnEntering(int index)
{
    Books().GetGameSaveBook().recentPlayedLevelIndex = index;
    StopDubAudio();
}

} // namespace Zelto::Nature
