/*
 * Runs the nature book's connect-the-dots game: the task lines, the celebration, and a sequence in
 * which the companion poses questions. In that sequence FollowCompanion sends the companion off
 * and hands over to ShowQuestion, which draws one polyline per call and offers the photo button
 * when none is left. The photo goes to the scene, which answers through a success or a failure
 * callback. StartEvaluation turns scores into hearts, and RedHeartFly adds their points before it
 * calls ShowQuestion again. All these steps share mQuestionIndex and mLinePayload.
 */
#include "games/books/nature/drawing/game_line.h"

#include "foundation/behaviour/scene_object_generator.h"
#include "games/frame/packs/list_entry.h"
#include "shell/kit/click_action.h"
#include "shell/kit/hints/line_drawer.h"

namespace Zelto::Nature {
namespace {

constexpr Vec2 kCompanionPlace{286.5f, -349.5f};
constexpr float kCompanionRise = 921;

} // namespace

COMPONENT(GameLine);
COMPONENT(GameLineUIController);

void GameLine::ShowIpTaskGuide(Action done) const
{
    const std::vector<Chat> again{{"将图中的点按顺序连起来，复原证据照片！", "Au_2_g"}};
    const std::vector<Chat> first{{"我找到了怪盗为了炫耀而拍的照片！", "Au_2_f1"},
                                  {"但是......好像有些重要痕迹消失了？！", "Au_2_f2"},
                                  {"连接图中数字可以复原照片，交给你了！", "Au_2_f3"}};
    LineGame::ShowIpTaskGuide(IsGameTypePlayed() ? again : first, std::move(done));
}

GameLineUIController::GameLineUIController()
    : WithStory(Manner{
          .walk = "idle", .stand = "idle", .puzzled = "speak2_2", .afterPuzzled = "idle", .taskVoice = "Au_IP1_18a_1"})
{
}

void GameLineUIController::AttachGameScene(Ref<PictureBook::DrawingGame> scene, Action doneCallback)
{
    LinePanel::AttachGameScene(std::move(scene), std::move(doneCallback));
    const Difficulty difficulty = mGameScene->GetGameDifficulty();
    // Harder levels draw faster: 0.5 for a difficult one, 0.7 for a medium one and 1 for the rest.
    mTimePerLine = difficulty == Difficulty::Difficult ? 0.5f : difficulty == Difficulty::Medium ? 0.7f : 1;
    // A page without questions for this difficulty leaves mQuestions empty, which is why
    // DrawPolylines reads it through EntryOrEmpty.
    if (const auto* questions = Page().GetQuestions(difficulty))
        mQuestions = *questions;
}

// clang-format off
Routine GameLineUIController::Celebrate()
{
    // Sound and animation are started without waiting for their end; the pauses alone set the
    // pace, 7.5 seconds in all.
    Show(mMainContent->Get("Joy"));  co_await Seconds(2);
    AwardStars();                    co_await Seconds(1);
    CatPlays("idle");                co_await Seconds(1.5);
    Voice("Au_IP1_64");              co_await Seconds(3);
}

Routine GameLineUIController::DrawTipLines()
{
    mPathDrawer->ClearAllLines();                                    co_await EndOfFrame();
    Show(StoryMaskObj);  TweenAlpha(StoryMaskObj, 0.6f, 1);
        Effect("Au#_HL_68");                                         co_await Seconds(2);

    // Runs beside the loop below, so its handle is kept to stop it after the last line.
    const TaskHandle taunts = Start(RepeatThiefAudio());
    for (int line = 0; line < LineCount(); ++line) {
        // Line n joins dots n and n + 1. The wait follows from its length: 300 units at a speed of
        // 100 take 3.05 seconds, plus the rest of the frame.
        const float way = Length(Dot(line + 1) - Dot(line));         co_await Seconds(way / thiefMoveSpeed + 0.05);
                                                                     co_await EndOfFrame();
    }
    StopMinorEffect();  taunts.Stop();                               co_await Seconds(1.5 + 1 + 1);
    TweenAlpha(StoryMaskObj, 0, 1);                                  co_await Seconds(1);
                                                                     co_await ShowDetective(true);
}
// clang-format on

Routine GameLineUIController::SetIPState(IPState state)
{
    switch (state) {
    case IPState::LeftToRight:
        mCompanion->Loop("Ani_IP_Idle");
        co_await mCompanion->WalkIn(kCompanionPlace, 2);
        break;
    case IPState::ShowSpeak:
        TweenAlpha(mImage_52, 1, 1);
        co_await mCompanion->OpenBubble();
        break;
    case IPState::Speak: co_await mCompanion->Speak(EntryOrEmpty(mChats, mCurrentChats)); break;
    case IPState::ShowSupport:
        co_await mCompanion->CloseBubble();
        mCompanion->Loop("Ani_IP_Smile");
        // The rise is relative to where the companion stands: from y = -349.5 it ends at 571.5,
        // and a second call would lift it by 921 more.
        co_await TweenLocalY(mIP, mIP->LocalPosition().y + kCompanionRise, 1).SetEase(Ease::Linear);
        break;
    default: break;
    }
}

Routine GameLineUIController::FollowCompanion()
{
    co_await SetIPState(IPState::ShowSupport);
    // The question is started, not awaited, so the menu comes up while the lines are still being
    // drawn.
    const auto ask = [this] {
        Start(ShowQuestion());
        ShowMenu();
    };
    SetBookState(BookState::ShowSupport, {this, ask});
}

Routine GameLineUIController::ShowQuestion()
{
    mMainContent->Get<LineDrawer>("LineDrawer")->Clear();
    Hide(mMainContent->Get("LineDrawer")); // An empty line would show as a dot in the page's corner.
    // The index starts at -1, so the first call asks question 0. With two questions the calls see
    // 0, 1 and then 2, and the third one brings the photo button. Without questions the first call
    // does.
    if (++mQuestionIndex < std::ssize(mLinePayload.questions))
        co_await DrawPolylines(mQuestionIndex);
    else
        ShowTakePictureButton();
}

Routine GameLineUIController::DrawPolylines(int question)
{
    // Expects a valid index into mLinePayload.questions, which ShowQuestion has checked.
    std::vector<Vec2> points;
    for (const Point2f& point : mLinePayload.questions[question].points)
        points.push_back(OnPage(point));
    // Not awaited, so the question is heard while its lines appear.
    BehaviourExtension::PlayDubAudioFromBook(this, EntryOrEmpty(mQuestions, question).questionAudio);
    // ShowQuestion has hidden the drawer, so it has to be shown again before it draws.
    Show(mMainContent->Get("LineDrawer"));
    co_await mMainContent->Get<LineDrawer>("LineDrawer")->Draw(points, mTimePerLine, {});
    Voice("Au_IP1_47");
    RaiseNextButton(1);
}

void GameLineUIController::ShowTakePictureButton()
{
    SetNextButtonPicture("Button_20");
    RaiseNextButton(1);
    // From here on the next button takes the photo.
    ClickAction::Bind(mNextButton, {this, [this] { Start(OnTakePictureButtonClick()); }});
}

Routine GameLineUIController::OnTakePictureButtonClick()
{
    mGameScene->SendOwnEvent("click_photo");
    // Switched off before the pause, so that a second tap cannot start another photo. A failure
    // switches it on again for a new try; success leaves it off.
    mNextButton->clickable = false;
    co_await Seconds(0.5);

    // The cast is unchecked and relies on the scene of a line game delivering a LinePayload.
    const auto onSuccess = [this](const DrawPayload& payload) {
        mGameScene->SendOwnEvent("recognize_success");
        Voice("Au_#20");
        ShowResult(static_cast<const PictureBook::LinePayload&>(payload).img);
    };
    const auto onFailure = [this](ExceptionType, ExceptionCode) {
        mGameScene->SendOwnEvent("recognize_fail");
        mNextButton->clickable = true;
    };
    mGameScene->ShowPostureAndTakePicture({this, onSuccess}, {this, onFailure});
}

Routine GameLineUIController::StartEvaluation(std::vector<float> scores)
{
    // `scores` holds one value per stretch, in the order of the questions and their points. It
    // needs an entry for each stretch judged good, as scores[line] is read without a range check.
    const int stretches = mLinePayload.GetAllLineCount();
    const Verdicts lines = Judge(scores, stretches);
    std::vector<std::pair<Ref<Object>, int>> heartsAndPoints;
    int line = 0;
    for (const auto& [points] : mLinePayload.questions) {
        for (size_t end = 1; end < points.size() && line < stretches; ++end, ++line) {
            const bool isGood = lines[line];
            const Ref<Object> heart = SceneObjectGenerator::CreateOnTransform(mBook, "TOLV/Prefabs/RedHeart");
            const Vec2 middle = (OnPage(points[end - 1]) + OnPage(points[end])) / 2;
            // Taking off the page's centre makes the offset relative to it: a stretch whose middle
            // is the centre gets its heart exactly at the content's own position.
            heart->SetAnchoredPosition(mMainContent->AnchoredPosition() + middle - OnPage({0.5f, 0.5f}));
            heart->Get<Image>()->SetLoaded(LoadSprite(isGood ? "App/Sprites/Image_25" : "App/Sprites/Image_34"));
            Effect(isGood ? "Au_#21" : "Au_#23");
            co_await TweenScale(heart, 1.2f, 0.3f);
            co_await TweenScale(heart, 1, 0.5f);
            // Each good stretch earns its share of SCORE_MAX times its score, cut to a whole
            // number. With a maximum of 100, three stretches and a score of 1, that is 33. Other
            // hearts shrink to nothing and don't fly.
            if (isGood)
                heartsAndPoints.emplace_back(heart, int(float(SCORE_MAX) / stretches * scores[line]));
            else
                heart->SetScale(0);
        }
    }
    co_await RedHeartFly(std::move(heartsAndPoints));
}

Routine GameLineUIController::RedHeartFly(std::vector<std::pair<Ref<Object>, int>> heartsAndPoints)
{
    // The routine owns the list, as it is suspended between hearts. They set off 0.15 seconds
    // apart without waiting for one another; the two seconds afterwards leave the last one time to
    // arrive.
    for (const auto& [heart, points] : heartsAndPoints) {
        mScore += points;
        FlyToCounter(heart, points);
        co_await Seconds(0.15);
    }
    co_await Seconds(2);
    co_await ShowQuestion();
}

} // namespace Zelto::Nature
