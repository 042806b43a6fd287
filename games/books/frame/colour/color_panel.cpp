/*
 * Leads the child through colouring a page: show it in colour, fade the colours out, ask for a
 * photo, then reveal the fields that were done. A photo's scores go from TakePicture to
 * OnColoured, which picks the newly coloured fields, and on to DrawPolygons, which paints them and
 * records them in qualifiedPartIndex. That list lasts from photo to photo and decides through
 * isAllFinished whether the next button takes another photo or opens the result.
 */
#include "games/books/frame/colour/color_panel.h"

#include "games/books/frame/colour/color_result_dialog.h"
#include "games/books/frame/dialogs/debug_helper.h"
#include "games/frame/packs/list_entry.h"

namespace Zelto::PictureBook {
namespace {

constexpr int kScoreOfStars[] = {20, 60, 80};
constexpr int kStarsShown = 3;
constexpr float kBrushComesFrom = 1200, kBrushSeconds = 0.5f;
constexpr float kRevealSeconds = 5; // And one more for each field.

} // namespace

void ColorPanel::AttachGameScene(Ref<DrawingGame> scene, Action doneCallback)
{
    DrawingPanel::AttachGameScene(std::move(scene), std::move(doneCallback));
    if (const auto* questions = Page().GetQuestions(mGameScene->GetGameDifficulty()))
        mColorPayload = ColorQuestionPayload::Of(*questions, Page());
}

int ColorPanel::GetCurrentStars() const
{
    // Counts the thresholds reached, so 59 gives one star, 60 two and 80 three.
    return int(std::ranges::count_if(kScoreOfStars, [this](int least) { return mScore >= least; }));
}

void ColorPanel::OnCreated()
{
    DrawingPanel::OnCreated();
    // A panel that is already registered keeps its place. The result dialog reaches the game
    // through this one.
    if (!Instance)
        Instance = this;
    // Must follow the base class's OnCreated, or handlers added there would survive the clearing.
    mNextButton->onClick.Clear(); // The photo makes no click here, only the way to the result.
    mNextButton->onClick.Add({this, &ColorPanel::OnNextButtonClick});
    mPolygonDrawer = Get<Varnoki::PolygonDrawer>("Stage/RenderCamera/PolygonDrawer");
    mRedHeart = mMainContent->Get("Support/RedHeart");
}

void ColorPanel::OnStarted()
{
    DrawingPanel::OnStarted();
    // The one picture serves twice: whole, as the answer that fades in and out, and as the texture
    // of the drawn polygons, which is how a field gets its true colours.
    const auto keepAnswer = [this](SpritePtr coloured) {
        mMainContent->Get<Image>("AnswerImage")->SetLoaded(coloured);
        mPolygonDrawer->Get<MeshGraphic>()->texture = coloured ? coloured->texture : nullptr;
    };
    mGameScene->LoadAnswerImage(0, {this, keepAnswer});
}

Routine ColorPanel::Introduce()
{
    Show(mBook, mIP);
    mBackButton->Show();
    co_await Present();
    TweenAlpha(mMainContent->Get<Image>("AnswerImage"), 0, 0.5f);
    co_await mGameScene->AskForTurnedPage();
    co_await SetTask();
    co_await mGameScene->AskForTurnedPage(3);
    co_await ShowQuestion();
}

Routine ColorPanel::FollowCompanion()
{
    co_await SetIPState(IPState::ShowSupport);
    co_await SetBookState(BookState::ShowSupport);
    co_await ShowQuestion();
}

Routine ColorPanel::SetBookState(BookState state)
{
    if (state == BookState::ShowSupport) {
        Show(mBook);
        // Half the height of the screen plus half that of the scaled page puts the page just below
        // the screen: 1000 and 800 give -900. From there it rises to 0.
        mBook->SetLocalPosition({0, -(object().Size().y + mMainContent->Size().y * mMainContent->Scale().y) / 2});
        co_await TweenLocalY(mBook, 0, 1);
    } else if (state == BookState::ShowAnswer || state == BookState::RightToLeft) {
        // ShowAnswer goes to the left end and RightToLeft to the right one. The remaining states
        // end at once without moving anything.
        co_await ScrollTo(state == BookState::ShowAnswer ? 0 : 1, 1.5f);
    }
}

Routine ColorPanel::JumpIn(float rise, std::string_view animation)
{
    MinorEffect("Au#_HL_37");
    co_await TweenLocalJump(mIP, mIP->LocalPosition() + Vec3{0, rise}, 500, 1, 0.6f);
    mCompanion->Loop(animation);
    TweenAlpha(mMainContent->Get<Image>("AnswerImage"), 1, 0.5f);
    MinorEffect("Au#_HL_43");
}

Routine ColorPanel::ShowQuestion()
{
    co_await SayOverPage("Au_IP1_47_1");
    ShowTakePictureButton();
    if (ShowFingerTipIfNew())
        Voice("Au_3_k");
}

void ColorPanel::ShowTakePictureButton()
{
    SetNextButtonPicture("Button_20");
    OfferPhoto({this, [] { Voice("Au_IP1_47_2"); }});
}

Routine ColorPanel::Remind()
{
    // Once the page is complete there is no task left to repeat, and just the base class's
    // reminder runs.
    if (!isAllFinished)
        co_await SetTask();
    co_await DrawingPanel::Remind();
}

void ColorPanel::OnNextButtonClick()
{
    isAllFinished ? ShowResult() : TakePicture();
}

void ColorPanel::TakePicture()
{
    mGameScene->SendOwnEvent("click_photo");
    HideFingerTip();
    HideNextButton();
    const auto onSuccess = [this](const DrawPayload& payload) {
        mGameScene->SendOwnEvent("recognize_success");
        // The cast is unchecked, so the scene has to deliver a ColorPayload, as ColorGame does.
        // OnColoured takes it by value because the routine goes on after this reference has ended.
        Start(OnColoured(static_cast<const ColorPayload&>(payload)));
    };
    const auto onFailure = [this](ExceptionType, ExceptionCode code) {
        mGameScene->SendOwnEvent("recognize_fail");
        OfferAgain(code, {this, &ColorPanel::ShowTakePictureButton});
    };
    mGameScene->ShowPostureAndTakePicture({this, onSuccess}, {this, onFailure});
}

Routine ColorPanel::OnColoured(ColorPayload result)
{
    mPhoto = result.img;
    std::vector<int> areas;
    // Fields revealed by an earlier photo are left out, so that none is painted or counted twice.
    for (int area = 0; area < std::ssize(result.scores); ++area)
        if (result.scores[area] >= drawValue && !IsRevealed(area))
            areas.push_back(area);
    // The new fields are not in qualifiedPartIndex yet, since DrawPolygons adds them one by one.
    // With 6 fields, 4 revealed and 2 new ones complete the page, and the score is set before the
    // brush starts.
    if (qualifiedPartIndex.size() + areas.size() == Page().validArea.size()) {
        mScore = SCORE_MAX;
        mGameScene->OnStarUpdate(GetCurrentStars());
    }
    // The reveal runs beside a minimum wait. For 3 fields that complete the page it takes 0.5 + 3
    // + 1 + 3 = 7.5 seconds, and the wait is 8.
    const TaskHandle reveal = Start(DrawPolygons(areas));
    co_await Seconds(float(areas.size()) + kRevealSeconds);
    // With slow frames the reveal's many waits add up to more than this one.
    co_await reveal;

    // DrawPolygons sets this flag near its end, so it can be read only after the reveal has been
    // awaited.
    if (!isAllFinished) {
        ShowTakePictureButton();
        co_return;
    }
    SetNextButtonPicture("Button_1");
    RaiseNextButton(1);
    Voice(CameraVoice());
    RemindOfCamera(false);
}

Routine ColorPanel::DrawPolygons(std::vector<int> areas)
{
    const Ref<Object> canvas = mMainContent->Get("DrawCanvas"), brush = mMainContent->Get("Paint");
    Show(canvas);
    TweenAlpha(canvas->Get<Graphic>(), 1, 1);

    for (const int area : areas) {
        // A copy is swollen, since the page outlives the scene.
        ColorQuestionPayload::Polygon field{Page().validArea[area].convertedGeometry};
        const Point2f centre = field.Center();
        // The brush is hidden after each photo's fields, so the first field of a photo finds it
        // inactive. It then flies in from the right and is waited for; between later fields it
        // glides while the next one is already being drawn.
        const bool comesIn = !brush->OwnActiveFlag();
        if (comesIn) {
            Show(brush);
            brush->SetAnchoredPosition(OnPage(centre) + Vec2{kBrushComesFrom, 0});
        }
        TweenAnchoredPosition(brush, OnPage(centre), kBrushSeconds);
        if (comesIn)
            co_await Seconds(kBrushSeconds);

        MinorEffect("Au#_HL_45");
        qualifiedPartIndex.push_back(area);
        ScrollTo(centre.x, 1);
        field.Swell();
        mPolygonDrawer->Draw(field.points);
        co_await Seconds(1);
    }
    co_await Seconds(1);

    const Ref<Particles> sparkles = mMainContent->Get<Particles>("fxPainting");
    Hide(brush);
    Show(sparkles);
    sparkles->Play();
    MinorEffect("Au#_HL_56");

    // Comparing sizes is enough, because an index enters the list just once.
    isAllFinished = qualifiedPartIndex.size() == Page().validArea.size();
    if (isAllFinished) {
        co_await Seconds(3);
        // It covers the threads of outline that still show around the fields.
        TweenAlpha(mMainContent->Get<Image>("AnswerImage"), 1, 0.5f);
        co_return;
    }
    co_await mGameScene->AskForTurnedPage(3);
    int missing = 0;
    // Finds the first field still to be coloured: with 0, 1 and 3 revealed it stops at 2. It ends
    // within the page because at least one field is missing here.
    while (IsRevealed(missing))
        ++missing;
    ScrollTo(Page().validArea[missing].Center().x, 1);
    co_await Voice("Au_IP1_45");
    co_await mGameScene->AskForTurnedPage();
    co_await SetTask();
}

void ColorPanel::ShowRedHeart(float x, float y, int increaseScore, Action action)
{
    mRedHeart->SetParent(mMainContent->Get("Support"));
    mRedHeart->SetLocalPosition({x, y});
    Show(mRedHeart);

    const Vec3 scale = mRedHeart->Scale();
    const Tween shrinking = TweenScale(mRedHeart, scale * 0.25f, 0.7f);
    const auto arrived = [=, this] {
        // The heart is used again, so the shrinking must stop before the full size is restored, or
        // the tween could overwrite it.
        shrinking.Kill();
        mRedHeart->SetScale(scale);
        TweenWait(1, action);
    };
    FlyToCounter(mRedHeart, increaseScore, {this, arrived});
}

void ColorPanel::ShowResult()
{
    AudioManager::GetInstance()->PlayButtonClickEffect();
    // A second press would start the result again.
    mNextButton->clickable = false;
    HideGamePanel();
    Voice("Au_#20");

    // A page without an answer yields an empty one, for which the dialog takes the whole wall as
    // the photo's place.
    const BookPage::Answer answer = EntryOrEmpty(Page().answer, 0);
    std::vector<std::string> corners;
    for (const Point2f& corner : answer.answerPositionInBackground)
        corners.push_back(corner.ToString());
    DebugHelper::instance->ShowDebug(corners);
    object()
        .FindInTree<ColorResultDialog>(Hidden::Include)
        ->ShowColorResult(mPhoto, answer, kStarsShown, {this, [this] { TellEnding(); }});
}

} // namespace Zelto::PictureBook
