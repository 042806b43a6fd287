/*
 * Turns the scores of a photo into one verdict per line and plays them out along the dots. Two
 * coroutines do so side by side: DrawPlayerResultLines lays the roads, and ShowResultLineThread
 * walks the cat behind them. Each keeps its index in a member, so both halt at the first missing
 * line and go on from there after the next photo. A walk past the last line leads to Celebrate and
 * the result dialog.
 */
#include "games/books/frame/dots/line_panel.h"

#include "games/books/frame/data/draw_payloads.h"
#include "games/books/frame/dialogs/dimming.h"
#include "games/books/frame/dialogs/result_dialog.h"
#include "games/kit/plots/plot_animation_controller.h"

namespace Zelto::PictureBook {
namespace {

constexpr float kGoodLineAbove = 0.6666667f;
constexpr std::string_view kTaunts[] = {"Au_IP2_10", "Au_IP2_14", "Au_IP2_7"};
constexpr float kLidWay = 130;
constexpr float kSecondsPerLine = 1, kPuzzledSeconds = 1.333f;

} // namespace

// The result has one entry per line, so the loops below can index it up to LineCount(). Scores
// {0.9, 0.5} for three lines give {true, false, false}. A score equal to the bar does not pass.
LinePanel::Verdicts LinePanel::Judge(const std::vector<float>& scores, int lineCount)
{
    Verdicts lines;
    for (int line = 0; line < lineCount; ++line)
        lines.push_back(EntryOrEmpty(scores, line) > kGoodLineAbove);
    return lines;
}

void LinePanel::SetBookState(BookState state, Action callback) const
{
    if (state == BookState::LeftToRight) {
        callback();
    } else if (state == BookState::ShowSupport) {
        Show(mBook);
        TweenAlpha(mMainContent->Get<Image>("Support"), 1, 0.4f).OnComplete(std::move(callback));
    }
}

void LinePanel::ShowSupport()
{
    SetBookState(BookState::ShowSupport, {this, [this] { Start(Introduce()); }});
}

void LinePanel::CatPlays(std::string_view animation) const
{
    PlotAnimationController::ChangeAnimationState(DetectivObj->FindInTree<Puppet>(), animation, Looping);
}

// With false it lasts just as long as the walk to the first dot, so ShowResultLineThread can wait
// for it before the roads begin. With true the task and the menu follow.
Routine LinePanel::ShowDetective(bool playGameGuideAudio)
{
    const auto arrive = [this] {
        mPathDrawer->DrawPathPoint(Dot(0), Dot(1));
        CatPlays(mManner.stand);
    };
    // Set before the first wait, so a result that arrives during the walk does not bring the cat
    // on again.
    isDetectiveShowed = true;
    Show(DetectivObj);
    Effect("Au#_HL_68");
    TweenAnchoredPosition(DetectivObj, Dot(0), 2).OnComplete({this, arrive});
    CatPlays(mManner.walk);
    if (!playGameGuideAudio) {
        co_await Seconds(2);
        co_return;
    }
    co_await mGameScene->AskForTurnedPage(2); // The thief took his time.
    Voice(TaskVoice());
    co_await ShowMenuAfter(5.5);
}

// This has no end of its own, so whoever starts it must also stop it.
Routine LinePanel::RepeatThiefAudio()
{
    for (size_t taunt = 0;; ++taunt) {
        const Speaking speaking = Voice(kTaunts[taunt % std::size(kTaunts)]);
        co_await NextFrame(); // A missing clip has ended at once.
        co_await speaking;
    }
}

void LinePanel::ShowEndPos(Vec2 endPos) const
{
    for (const Ref<Image>& piece : {endImg, endImgTop}) {
        Show(piece);
        piece->object().SetAnchoredPosition(endPos);
        FadeIn(piece, 1);
    }
}

void LinePanel::OpenWell() const
{
    Effect("Au#_HL_65");
    TweenAnchoredX(endImgTop->object(), endImgTop->object().AnchoredPosition().x + kLidWay, 1);
}

// The goal is reckoned from where the lid stands now, as in OpenWell. The two must therefore
// alternate, each after the other's second is over; a call halfway through would leave the lid off
// its place.
void LinePanel::CloseWell() const
{
    Effect("Au#_HL_65");
    TweenAnchoredX(endImgTop->object(), endImgTop->object().AnchoredPosition().x - kLidWay, 1);
}

void LinePanel::HideTutorial()
{
    Show(mBook);
    TweenScale(tutorialObj, 0, 0.5f).OnComplete({this, [this] { Hide(tutorialObj); }});
}

Routine LinePanel::ShowMenuAfter(float seconds)
{
    co_await mGameScene->AskForTurnedPage(seconds);
    ShowMenu();
}

void LinePanel::ShowMenu()
{
    mBackButton->Show();
    ShowNextButton({this, [this] { ShowFingerTipIfNew(); }});
}

void LinePanel::ShowNextButton(Action callback)
{
    Voice(CameraVoice());
    OfferPhoto(std::move(callback));
}

Routine LinePanel::ShowNextButtonAgain()
{
    co_await mGameScene->AskForTurnedPage();
    ShowNextButton();
}

void LinePanel::OnNextButtonClick()
{
    HideFingerTip();
    // The button goes before the photo is taken, so a second tap cannot start another one. It
    // comes back through ShowNextButton.
    HideNextButton();
    if (tutorialObj && tutorialObj->IsActive())
        HideTutorial();
    // The cast needs a LinePayload, which is what LineGame makes of each result.
    const auto onSuccess = [this](const DrawPayload& payload) {
        OnJudged(Judge(static_cast<const LinePayload&>(payload).scores, LineCount()));
    };
    const auto onFailure = [this](ExceptionType, ExceptionCode code) {
        OfferAgain(code, {this, [this] { ShowNextButton(); }});
    };
    mGameScene->ShowPostureAndTakePicture({this, onSuccess}, {this, onFailure});
}

// With verdicts {true, true, false} and a delay of 1, the roads start at 0 and 1 seconds and the
// sign appears at 2. The cat sets off at 1 and 2 and stumbles at 3. Both indices then stand at 2,
// so the next photo is read from the third line on.
Routine LinePanel::ShowResultLineThread(Verdicts lines)
{
    mPathDrawer->ClearAllBadRoads();
    if (!isDetectiveShowed)
        co_await ShowDetective(false);
    // Started and not awaited, as the roads have to grow while the cat walks.
    Start(DrawPlayerResultLines(lines));
    co_await Seconds(detectiveMoveDelay);

    // A reference, so the member itself counts and keeps its place when a missing line ends the
    // coroutine. Verdicts for lines already walked are not looked at again.
    for (int& line = currenDetectivetIndex; line < LineCount(); ++line) {
        ScrollToDot(line);
        if (!lines[line]) {
            co_await StumbleAt(line);
            ShowNextButton();
            co_return;
        }
        WalkLine(line);
        co_await Seconds(kSecondsPerLine);
    }
    ColourPage();
    co_await Celebrate();
    const auto picture = mGameScene->Books().GetResource(EntryOrEmpty(Page().question, 0).questionImage);
    // The dialog takes the path of the picture; the loaded sprite is ignored, and its callback
    // just sets the moment.
    mGameScene->LoadQuestionImage({this, [this, picture](SpritePtr) { ShowResult(picture.value_or("")); }});
}

void LinePanel::ColourPage() const
{
    const auto show = [solved = mMainContent->Get<Image>("Solved")](SpritePtr page) {
        // Without a picture the page stays as it is, and the celebration goes on regardless.
        if (!page)
            return;
        solved->SetLoaded(std::move(page));
        FadeIn(solved, 1);
    };
    mGameScene->LoadAnswerImage(0, {this, show});
}

Routine LinePanel::DrawPlayerResultLines(Verdicts lines)
{
    for (int& line = currentResultLineIndex; line < LineCount(); ++line) {
        if (!lines[line]) {
            MinorEffect("Au#_HL_26");
            mPathDrawer->DrawSignInRoadCenter(Dot(line), Dot(line + 1));
            co_return;
        }
        mPathDrawer->DrawSinglePath(Dot(line), Dot(line + 1), kSecondsPerLine, true);
        MinorEffect("Au#_HL_34");
        co_await Seconds(kSecondsPerLine);
    }
}

void LinePanel::WalkLine(int line)
{
    // At the last two dots the mark faces back.
    const Vec2 goal = Dot(line + 1), faced = Dot(line < LineCount() - 2 ? line + 2 : line);
    CatPlays(mManner.walk);
    Voice(fmt::format("Au_Number_{}", line + 2));
    TweenAnchoredPosition(DetectivObj, goal, kSecondsPerLine).OnComplete({this, [=, this] {
                                                                              mPathDrawer->DrawPathPoint(goal, faced);
                                                                          }});
}

/// Both voices are waited for, as that of the button would cut them. The page may have been turned during the walk.
Routine LinePanel::StumbleAt(int line)
{
    PlotAnimationController::instance->ChangeAnimationState(DetectivObj->FindInTree<Puppet>(),
                                                            std::string(mManner.afterPuzzled), Looping, mManner.puzzled,
                                                            kPuzzledSeconds);
    const Speaking surprise = Voice("Au_IP1_2");
    co_await mGameScene->AskForTurnedPage(kPuzzledSeconds);
    co_await surprise;
    // The number is that of the dot where the cat stands, counted from 1.
    co_await SayOverPage(fmt::format("Au_IP1_26_{}", line + 1));
}

void LinePanel::ShowResult(const std::string& picture)
{
    HideGamePanel();
    const BookPage::Answer answer = EntryOrEmpty(Page().answer, 0);
    object()
        .FindInTree<PictureResultDialog>(Hidden::Include)
        ->Show(picture, answer.answerCNText, answer.answerCNAudio, answer.answerENText, answer.answerENAudio,
               answer.answerDescAudio, mGameScene->newStars, mGameScene->oldStars, {this, [this] { TellEnding(); }});
}

} // namespace Zelto::PictureBook
