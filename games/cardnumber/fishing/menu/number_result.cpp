/*
 * Stores what a finished level has earned and plays the result page in timed steps. KeepWin can
 * store a win ahead of the page and leaves word in mOpensNext whether a further level opened.
 * ShowResult then starts ShowResultUI, which takes that word, saves at once, and saves again when
 * the score is complete. ClearResultPanel stops the page wherever it stands, so its remaining
 * steps, the second save among them, do not happen.
 */
#include "games/cardnumber/fishing/menu/number_result.h"

#include "games/cardnumber/fishing/data/game_save.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/number_score.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::Card::Number {
namespace {

/// By the stars.
constexpr std::array kResultVoices = {"Au_Card_IP1_8d", "Au_Card_IP1_8c", "Au_Card_IP1_8b", "Au_Card_IP1_8a"};
constexpr float kResultStepSeconds = 0.2f, kCountSeconds = 0.6f;

} // namespace

COMPONENT(NumberResult);

void NumberResult::KeepWin()
{
    const Ref<GameNumber> game = GameNumber::instance;
    const int type = game->curGameType, level = game->curLevel + 1;
    // The points are not final yet, so only the stars count here; ShowResultUI saves the real
    // score later.
    NumberSave::Save(type, level, kGoldFishToWin, 0);
    // The answer is kept for ShowResultUI, which does not unlock anything itself.
    mOpensNext = NumberSave::Unlock(type, level);
    PlayerSaveDataManager::GetInstance().WriteChanged();
}

void NumberResult::ShowResult()
{
    mIsSaved = false;
    GameNumber::instance->ReportLevel("fish_ingame_result");
    // The cap keeps the star count within the fish pictures and the voices, which it indexes, and
    // lets isWon compare for equality even if more gold fish were caught.
    Start(ShowResultUI(std::min(NumberScore::instance->allGoldfishNumber, kGoldFishToWin)));
}

void NumberResult::ClearResultPanel()
{
    StopTasks();
    ShowScore(0);
    ShowBest(0);
}

void NumberResult::ShowScore(int score)
{
    resultscoreText->text = fmt::format("本次得分：{}", score);
}

/// Beside the first score, a record of 0 would only puzzle.
void NumberResult::ShowBest(int score)
{
    resultHighestscoreText->SetActive(score > 0);
    resultHighestscoreText->text = fmt::format("最高纪录：{}", score);
}

Routine NumberResult::ShowResultUI(int stars)
{
    const Ref<GameNumber> game = GameNumber::instance;
    const Ref<Object> panel = resultUI->Get("Card/Bg"), confirm = resultUI->Get("Button_confirm");
    const bool isWon = stars == kGoldFishToWin;
    // The best score is read before the first save, or the page would show the new score as the
    // old record: with 80 on record and 100 just earned it shows 80.
    const int type = game->curGameType, level = game->curLevel + 1, best = NumberSave::GetBestScore(type, level);

    NumberSave::Save(type, level, stars, NumberScore::instance->score);
    // Taking the flag also clears it, so a later lost level cannot open another one.
    const bool opensNext = std::exchange(mOpensNext, false);
    PlayerSaveDataManager::GetInstance().WriteChanged(); // The tablet may be put away over this page.

    GamePlayTimeManager::SetGameEnded();
    if (const Ref<Object> portal = animationParent->Find("SpinPortal(Clone)"))
        portal->Destroy();
    for (int i = 0; i < kGoldFishToWin; ++i) {
        Show(At(resultFishFail, i));
        Hide(At(resultFish, i));
    }
    resultCat->SetLocalPosition({-1800, -455, 0});
    resultSkeletonGraphic->Clear();
    resultSkeletonGraphic->object().SetLocalPosition({15, isWon ? 11.f : 128.f, 0});
    Hide(resultSkeletonGraphic);
    title->sprite = At(titleSprites, isWon ? 0 : 1);
    co_await Seconds(1);

    NumberScore::instance->ClearAllBubbles();
    Show(resultUI);
    Hide(catObj, yugangObj);
    confirm->SetScale(0);
    ShowScore(0);
    ShowBest(best);
    Sequence()
        .AppendPause(0.4f)
        .Append(TweenLocalX(resultCat, 200, kResultStepSeconds))
        .Append(TweenLocalX(resultCat, 0, kResultStepSeconds));
    co_await BounceIn(panel, 0.4f); // By its end the last fish's points have arrived.

    TweenValue(0, NumberScore::instance->score, kCountSeconds, {this, [this](float value) { ShowScore(int(value)); }},
               resultUI);
    // Saved again because points may have come in during the waits above. Only from here on does
    // IsSaved answer true.
    NumberSave::Save(type, level, stars, NumberScore::instance->score);
    mIsSaved = true;
    if (opensNext) {
        // Moves curLevel on to the level just opened, before that is reported. The saves above are
        // not affected, as they use the local copy.
        ++game->curLevel;
        game->ReportLevel("fish_level_unlock");
    }
    Voice(kResultVoices[stars]);
    for (int i = 0; i < stars; ++i) {
        Show(resultFish[i]);
        BounceIn(resultFish[i], kResultStepSeconds);
        // The last fish is given twice the time: three stars take 0.2 + 0.2 + 0.4 seconds, and no
        // stars take none.
        co_await Seconds(i + 1 < stars ? kResultStepSeconds : 2 * kResultStepSeconds);
    }
    // The button was scaled to 0 at the start and grows only now, after the score has been saved.
    TweenScale(confirm, 1, kResultStepSeconds);
    ShowResultAnim(isWon);
}

void NumberResult::ShowResultAnim(bool isWon)
{
    Show(resultSkeletonGraphic);
    Plays(resultSkeletonGraphic, isWon ? "cg" : "shibai_tc");
    resultSkeletonGraphic->Queue(isWon ? "cg_xh" : "shibai_xh", isWon, isWon ? 3.5f : 0.6f);
}

} // namespace Zelto::Card::Number
