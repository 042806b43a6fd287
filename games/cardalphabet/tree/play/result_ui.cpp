/*
 * Plays the end of a level. ShowResult fixes score and stars, saves them, and after an optional
 * big sapling starts CountUp, which rolls the score up and then starts AniListSapling. The
 * routines pass no arguments on but share scoreNum and starCount, which the button's handler reads
 * as well. Init has to come first, since it supplies the level and the list of saplings.
 */
#include "games/cardalphabet/tree/play/result_ui.h"

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "foundation/analytics/event_tracker.h"
#include "shell/kit/click_action.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto::Card::Alphabet {

COMPONENT(ResultUI);

void ResultUI::Init(const Level& level)
{
    data = level;
    iamgeSapling = Get("Bg/Sapling")->Children();
    Hide(Get("BigSapling"));
    SetActive(false);
    ClickAction::Bind(Get<Button>("Bg/SureBtn"), {this, &ResultUI::OnSure});
}

// clang-format off
Routine ResultUI::ShowResult(int curScore, int recordScore)
{
    GamePlayTimeManager::SetGameEnded();
    Report("tree_alphabet_result");
    const Ref<Text> record = Get<Text>("Bg/Score/RecordScoreText");
    record->text = std::to_string(recordScore);
    record->SetActive(recordScore > 0); // Beside the first score, a record of 0 would only puzzle.
    // Set before the first co_await: from there on other code runs in between, and the later
    // routines and OnSure take their numbers from here.
    scoreNum = curScore;
    starCount = data.StarsOf(curScore);
    Data().SaveLevel(starCount, curScore, -1); // The tablet may be put away over this page.
    // A full score in a review level holds back everything below until the big sapling has gone,
    // after about 8.8 seconds (0.4 + 8 + 0.4).
    if (data.IsReview() && curScore >= data.scoreMax) {                     co_await ShowBigSapling(); }

    const Ref<Image> imageBasket = Get<Image>("IP/Basket/Basket1");
    imageBasket->SetActive(starCount > 0);
    // One star takes basket 0 and three take basket 2. With no star the index would be -1, so the
    // basket stays hidden and a finished last level is not reported.
    if (starCount > 0) {
        imageBasket->sprite = At(spriteBaskets, starCount - 1);
        if (Data().GetCurLevel() + 1 == std::ssize(Data().GetCurTypeData())) {
            EventTracker::SendEvent("tree_alphabet_pass_all");
            EventTracker::SendEvent("tree_pass_all");
        }
    }
    // The pictures are exchanged before anything grows, as AniListSapling changes only the scale.
    for (int star = 0; star < starCount; ++star)
        At(iamgeSapling, star)->Get<Image>()->sprite = spriteSapling;

    // CountUp is started, not awaited, so the 4.5 seconds before the button grows count from its
    // beginning and not from its end.
    Start(CountUp());                                                       co_await Seconds(4.5);
    TweenScale(Get("Bg/SureBtn"), 1, 0.8f);
}

Routine ResultUI::ShowBigSapling()
{
    const Ref<Object> big = Get("BigSapling");
    const auto spin = [](Ref<Object> part, Vec3 to) {
        TweenAngles(part, to, 3, Turn::AsGiven).SetEase(Ease::Linear).SetLoops(kEndless);
    };
    // The scale is set anew because the previous showing left it at 0.
    MinorEffect("Au#_card_46");  big->SetScale(1);  Show(big);              co_await Seconds(0.4);
    // Both spins loop without end, so the 8 seconds decide how long the scene lasts.
    Voice("Au_Card_IP2_8e");  spin(big->Get("bg"), {0, 0, 180});
        spin(big->Get("Image"), {0, 180, 0});                               co_await Seconds(8);
    TweenScale(big, 0, 0.4f);                                               co_await Seconds(0.4);
    Hide(big);  Report("tree_alphabet_get_big_sapling");
}

Routine ResultUI::CountUp()
{
    const Ref<Text> curScoreText = Get<Text>("Bg/Score/CurScoreText");
    // The fraction is cut off, so 37.8 shows as 37.
    const Callback<float> show{this, [curScoreText](float score) { curScoreText->text = std::to_string(int(score)); }};
                                                                            co_await TweenScale(Get("Bg"), 1.2f, 0.4f);
    // The slide is not awaited and goes on while the page shrinks back and the count begins.
    TweenWorldX(Get("IP"), 0, 0.4f).SetEase(Ease::InOutElastic);            co_await TweenScale(Get("Bg"), 1, 0.2f);
                                                                            co_await TweenValue(0, float(scoreNum), 0.6f, show);
    // Indexed by the star count itself, so the list needs an entry for no stars too.
    Start(AniListSapling());  Voice(ConfigAudio::clipResult[starCount]);
}

// Goes from left to right through the list. An earned sapling swells to 1.2, and its way back to 1
// is not awaited, so it overlaps with the next one's turn; the others grow straight to 1 without a
// sound.
Routine ResultUI::AniListSapling()
{
    for (int index = 0; index < std::ssize(iamgeSapling); ++index) {
        const Ref<Object> sapling = iamgeSapling[index];
        if (index < starCount) {
            MinorEffect("Au#_card_41");                                     co_await TweenScale(sapling, 1.2f, 0.2f);
            TweenScale(sapling, 1, 0.2f);
        } else {                                                            co_await TweenScale(sapling, 1, 0.4f); }
    }
}
// clang-format on

} // namespace Zelto::Card::Alphabet
