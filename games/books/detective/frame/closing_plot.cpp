/*
 * Loads the closing plot, fits its voice, scenery and figures to the current level, and plays it
 * with the caller's continuation hooked to its end.
 */
#include "games/books/detective/frame/closing_plot.h"

#include "engine/assets/pictures.h"
#include "engine/ui/image.h"
#include "foundation/utils/string_helper.h"
#include "games/kit/plots/plot_animation_controller.h"

namespace Zelto::TOLV {
namespace {

constexpr int kClosingPlot = 5;
constexpr float kCaughtVoiceSeconds = 3.66f;

} // namespace

void PlayClosingPlot(Object& screen, const PagePayload& page, Action then)
{
    const GameDataManager& books = GameDataManager::GetInstance();
    const int level = books.GetLevelIndex();
    const Ref<PlotAnimations> plot = PlotAnimationController::Load(kClosingPlot, screen);
    plot->SetPlotAudioName("Au_IP1_19" + StringHelper::GetIncreaseLetter('a', level), kCaughtVoiceSeconds,
                           page.gameEndAudio1, page.gameEndAudioDuration1);
    if (page.pageType == GameConfig::GAME_TYPE_PAINT) { // The harbour's wings are no orchard.
        plot->Get<Image>("Wings/Left")->sprite = LoadSprite("App/Plots/wing-harbour-left");
        plot->Get<Image>("Wings/Right")->sprite = LoadSprite("App/Plots/wing-harbour-right");
    }
    // Added before Play, so that the end of the plot cannot come before there is a listener.
    plot->playFinish.Add({plot.get(), [plot, then] {
                              plot->SetActive(false);
                              then();
                          }});
    // The remainders keep both figures in range when there are more levels than villagers or
    // thieves. They depend on the level alone, so a level replayed shows the same pair.
    plot->Play(level % PlotAnimations::kVillagers, level % PlotAnimations::kThieves, books.Save().plot5Played);
}

} // namespace Zelto::TOLV
