/*
 * Plays the game of joining dots as a chase. Introduce first shows the thief walking the whole
 * path and sinking into the well, then gives the child the tutorial or the ordinary start. The
 * child's lines come back through OnJudged, which may repeat the tutorial instead of passing them
 * to the frame. Celebrate brings the thief out of the well, so it relies on HideThief having run
 * before.
 */
#include "games/books/detective/drawing/game_line.h"

#include "engine/base/random.h"
#include "foundation/behaviour/scene_object_generator.h"
#include "foundation/utils/string_helper.h"
#include "games/kit/plots/plot_animations.h"

namespace Zelto::TOLV {
namespace {

constexpr char kThiefTemplates[] = "TOLV/Prefabs/Thieves/Line/thiefObj";
constexpr float kWellDepth = 300;
// Measured from where HideThief leaves him, 300 down, so he lands 100 to the side and 30 above the
// place where he sank.
constexpr Vec3 kLeapFromWell{100, 330};
// The tutorial counts as understood once this many lines from the start are right.
constexpr int kTutorialLines = 2;

} // namespace

COMPONENT(GameLine);
COMPONENT(GameLineUIController);

GameLineUIController::GameLineUIController()
    : WithStory(Manner{
          .walk = "guancha", .stand = "daiji", .puzzled = "yihuo", .afterPuzzled = "yihuo2", .taskVoice = "Au_IP1_18a"})
{
}

void GameLineUIController::OnCreated()
{
    LinePanel::OnCreated();
    const Ref<Object> stage = DetectivObj->Parent();
    // Levels take the thieves in turn and start again from 0 after the last one. The template's
    // name ends in that number.
    const int thief = mGameScene->Books().GetLevelIndex() % PlotAnimations::kThieves;
    ThiefObj = SceneObjectGenerator::CreateOnTransform(stage, kThiefTemplates + std::to_string(thief));
    ThiefObj->SetLocalPosition(stage->Get("thiefStartPos")->LocalPosition());
    ThiefObj->name = "thiefObj";
    mThief = ThiefObj->Get<Puppet>("mask/thiefCharactor");
}

// clang-format off
Routine GameLineUIController::DrawTipLineThread()
{
    mPathDrawer->ClearAllLines();                                                   co_await EndOfFrame();
    Show(StoryMaskObj);  TweenAlpha(StoryMaskObj, 0.6f, 1);  ShowEndPos(Dot(LineCount()));  Voice("Au_IP2_1");
    ScrollToDot(0);  TweenAnchoredPosition(ThiefObj, Dot(0), 2);
        Effect("Au#_HL_68");  Voice("Au_IP2_9");                                    co_await Seconds(2);

    // The taunts go on beside the walk, so the handle is kept to stop them when he reaches the
    // well.
    const TaskHandle taunts = Start(RepeatThiefAudio());
    // A path of n lines has n + 1 dots, which makes Dot(line + 1) valid on the last round.
    for (int line = 0; line < LineCount(); ++line) {
        // Time follows length, so he keeps one pace: dots 600 apart at a speed of 300 take 2
        // seconds.
        const float seconds = Length(Dot(line + 1) - Dot(line)) / thiefMoveSpeed;
        ScrollToDot(line);  Start(mPathDrawer->DrawFootPrint(Dot(line), Dot(line + 1), seconds));
        TweenAnchoredPosition(ThiefObj, Dot(line + 1), seconds).SetEase(Ease::Linear);
            // The extra 0.05 seconds and the frame after it let the tween reach the dot before the
            // next one takes hold of the same object.
            MinorEffect("Au#_HL_13");                                               co_await Seconds(seconds + 0.05);
                                                                                    co_await EndOfFrame();
    }
    // The well opens, he drops in and it closes behind him; the pauses hold each step back until
    // the one before has been seen.
    StopMinorEffect();  taunts.Stop();  OpenWell();                                 co_await Seconds(1.5);
    HideThief();                                                                    co_await Seconds(1);
    CloseWell();                                                                    co_await Seconds(1);
    TweenAlpha(StoryMaskObj, 0, 1);                                                 co_await Seconds(1);
}

Routine GameLineUIController::Celebrate()
{
    OpenWell();                                                                     co_await Seconds(1);
    Voice("Au_IP1_41" + StringHelper::GetIncreaseLetter('a', RandomInt(0, 2)));     co_await Seconds(1);
    // The well has been open for two seconds by now, and it closes a second after he starts to
    // leap.
    ShowThief();                                                                    co_await Seconds(1);
    CloseWell();  AwardStars();                                                     co_await Seconds(1);
    Voice("Au_IP2_2");                                                              co_await Seconds(1);
    CatPlays("jiayou");  Voice("Au_IP1_12");                                        co_await Seconds(1.5);
    Voice("Au_IP1_64");                                                             co_await Seconds(3);
}
// clang-format on

Routine GameLineUIController::Introduce()
{
    co_await DrawTipLineThread();
    // With the tutorial due, this routine ends at once and the menu waits for the tutorial's
    // callback.
    if (CheckTutorialShouldShow())
        ShowTutorial({this, [this] { Start(ShowMenuAfter(0.5)); }});
    else
        co_await ShowDetective(true);
}

void GameLineUIController::HideThief() const
{
    Effect("Au#_HL_66");
    // Relative to where he stands, so a second call would sink him further.
    TweenAnchoredY(mThief->object(), mThief->object().AnchoredPosition().y - kWellDepth, 1);
}

void GameLineUIController::ShowThief() const
{
    Effect("Au#_HL_66");
    Plays(mThief, "KQ", Looping);
    TweenLocalJump(mThief->object(), mThief->object().LocalPosition() + kLeapFromWell, 300, 1, 1);
}

void GameLineUIController::OnJudged(Verdicts lines)
{
    if (CheckTutorialShouldShow()) {
        // Looks for the first wrong line. Verdicts right, wrong, right give index 1, below 2, and
        // the tutorial comes again without the frame judging anything. Right, right, wrong give 2
        // and go on to the frame. The minimum covers a picture with a single line.
        if (std::ranges::find(lines, false) - lines.begin() < std::min(kTutorialLines, LineCount()))
            return ShowTutorial({this, [this] { Start(ShowNextButtonAgain()); }});
        // Noted before the frame judges, so from now on mistakes are handled in the ordinary way.
        mGameScene->SetGameTypeTutorialPlayed();
    }
    LinePanel::OnJudged(std::move(lines));
}

bool GameLineUIController::CheckTutorialShouldShow() const
{
    const PictureBook::Series& books = mGameScene->Books();
    // The book counts from 1 and the level from 0, so this is the very first level.
    return !mGameScene->IsGameTypeTutorialPlayed() && books.GetGameBookIndex() == 1 && books.GetLevelIndex() == 0;
}

void GameLineUIController::ShowTutorial(Action showCallback)
{
    Voice("Au#_HL_11_1");
    Hide(mBook);
    // Shrunk before it is shown, so that it does not flash up at full size.
    tutorialObj->SetScale(0);
    Show(tutorialObj);
    TweenScale(tutorialObj, 1, 0.5f);
    // Being shown may already have started the lesson. Setting the callback now is still in time,
    // because Explain calls it after its last pause.
    tutorialObj->FindInTree<GameLineTutorialController>()->SetPlayEndCallback(std::move(showCallback));
}

} // namespace Zelto::TOLV
