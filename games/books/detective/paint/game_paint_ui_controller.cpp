/*
 * Leads the child from two sample pictures through a video lesson to a photo of the drawing and
 * its result. ShowSupport starts the introduction, a click on a sample goes on to BringVideo and
 * Teach, and the next button takes the photo, from which ShowResult cuts the drawing for the
 * result page. The handles `mPresentation`, `mPulse` and `mLesson` let a click stop what still
 * runs before something else moves the same objects.
 */
#include "games/books/detective/paint/game_paint_ui_controller.h"

#include "engine/time/clock.h"
#include "games/books/detective/paint/take_picture_result2_ui_controller.h"
#include "games/books/frame/dialogs/debug_helper.h"
#include "games/frame/packs/pack_picture.h"
#include "recognition/services/paint_service.h"
#include "shell/kit/click_action.h"

namespace Zelto::TOLV {
namespace {

constexpr int kChoices = 2, kPaintStars = 3;
constexpr Vec2 kMascotPlace{286.5f, -349.5f};
constexpr float kMascotReach = 1230; // To each side, or the screen's edge. Beyond it the mascot is hidden.
constexpr int kFramesLeftOut = 4;    // At the video's end.
constexpr double kVideoPatience = 5; // A video that is not ready by then counts as ended.

SpritePtr PartOf(const TexturePtr& page, const Rect2f& part)
{
    if (!page)
        return nullptr;
    const auto column = [&](float x) { return int(std::lround(Clamp01(x) * page->Width())); };
    // Parts are measured from the top, pixels from the bottom. On a page 1000 pixels high, top 0.2
    // and bottom 0.7 become rows 800 and 300, so the area starts at 300 and is 500 high. Clamping
    // keeps it within the page.
    const auto row = [&](float y) { return int(std::lround(Clamp01(1 - y) * page->Height())); };
    const PixelRect area{column(part.left), row(part.bottom), column(part.right) - column(part.left),
                         row(part.top) - row(part.bottom)};
    return area.width > 0 && area.height > 0 ? std::make_shared<Sprite>(Sprite{"", page, area}) : nullptr;
}

} // namespace

COMPONENT(GamePaintUIController);

void GamePaintUIController::AttachGameScene(Ref<PictureBook::DrawingGame> scene, Action doneCallback)
{
    DrawingPanel::AttachGameScene(std::move(scene), std::move(doneCallback));
    mPaintPayload = PictureBook::PaintQuestionPayload::Of(Page().question, Page());
}

void GamePaintUIController::OnCreated()
{
    DrawingPanel::OnCreated();
    PaintService::AddOnPaintRecolorCallback({this, &GamePaintUIController::OnRecolorCallback});
    mainDetective = mIP->Get<Puppet>("mainDetective");
    mChoices = Get("Menu/Choice");
    mVideoPanel = Get("Menu/VideoParent");
    mVideo = mVideoPanel->Get<VideoPlayer>("Video Player");
    mReplayButton = mVideoPanel->Get<Button>("btnReplay");

    ClickAction::Bind(mReplayButton, {this, &GamePaintUIController::OnReplayClick});
    for (int choice = 0; choice < kChoices; ++choice)
        ClickAction::Bind(Choice(choice)->Get<Button>(), {this, [this, choice] { OnChoiceClick(choice); }});
}

void GamePaintUIController::OnDestroyed()
{
    PaintService::RemoveOnPaintRecolorCallback({this, &GamePaintUIController::OnRecolorCallback});
}

void GamePaintUIController::OnFrame()
{
    // On a screen 1000 wide the mascot shows up to an x of 1230 either way, on one 2000 wide up to
    // 2000.
    mIP->SetActive(std::abs(mIP->LocalPosition().x) <= std::max(kMascotReach, object().Size().x));
}

Ref<Object> GamePaintUIController::Choice(int choice, std::string_view suffix) const
{
    return mChoices->Get(fmt::format("{}{}", choice, suffix));
}

Tween GamePaintUIController::CatGoesTo(std::string_view marker, float seconds) const
{
    return TweenAnchoredPosition(mainDetective->object(), mIP->Get(marker)->AnchoredPosition(), seconds);
}

void GamePaintUIController::ShowSupport()
{
    Show(mBook);
    for (int choice = 0; choice < kChoices; ++choice)
        mGameScene->LoadQuestionImageAtIndex(choice, Into(Choice(choice)->Get<Image>("qImage")));
    mPresentation = Start(Introduce());
}

Routine GamePaintUIController::SetIPState(IPState state)
{
    if (state == IPState::LeftToRight) {
        co_await mCompanion->WalkIn(kMascotPlace, 2);
    } else if (state == IPState::ShowSpeak) {
        Plays(mainDetective, "guancha", Looping);
        co_await Voice("Au_IP1_48");
    }
}

Routine GamePaintUIController::Introduce()
{
    co_await SetIPState(IPState::LeftToRight);
    co_await Seconds(1);
    co_await SetIPState(IPState::ShowSpeak);
    co_await MakeRoom();
}

Routine GamePaintUIController::FollowCompanion()
{
    // Goes straight to the last part of Introduce and skips the speech. It runs under
    // `mPresentation` and is not awaited, so that a click on a sample can still stop it.
    mPresentation.Stop();
    mPresentation = Start(MakeRoom());
    co_return;
}

// clang-format off
Routine GamePaintUIController::MakeRoom()
{
                                                                         co_await mCompanion->CloseBubble();
    CatGoesTo("choicePos", 1);  Plays(mainDetective, "daiji", Looping);  co_await Seconds(1.5);
                                                                         co_await PresentChoices();
}
// clang-format on

Routine GamePaintUIController::PresentChoices()
{
    Effect("Au#_HL_71");
    Show(mChoices);
    const Sequence pulse;
    pulse.AppendPause(1);
    for (int choice = 0; choice < kChoices; ++choice) {
        const Ref<Object> card = Choice(choice), start = Choice(choice, "Start");
        // The card's place in the layout is the goal, so it is read before the card is moved to
        // its start.
        const Vec2 place = card->AnchoredPosition();
        const Vec3 angles = card->Angles();
        card->SetAnchoredPosition(start->AnchoredPosition());
        card->SetAngles(start->Angles());
        TweenAnchoredPosition(card, place, 1);
        TweenAngles(card, angles, 1);
        // After the pause of 1 s, in which the cards arrive, card 0 swells from 1 to 1.4 s and
        // shrinks until 1.8 s; card 1 follows until 2.6 s.
        pulse.Append(TweenScale(card, 1.3f, 0.4f))
            .AppendCall({this, [] { MinorEffect("Au#_HL_03"); }})
            .Append(TweenScale(card, 1, 0.4f));
    }
    mPulse = pulse;
    co_await Seconds(1);
    co_await Voice("Au_IP1_27");
    mBackButton->Show();
}

void GamePaintUIController::OnChoiceClick(int choice)
{
    mGameScene->SendOwnEvent(fmt::format("click_sample{}", choice + 1));
    // Counted from 0 here but from 1 in the event: the first sample is image "0" and
    // click_sample1.
    PaintService::SetImageId(std::to_string(choice));

    // A quick child cuts the presentation short.
    if (mPresentation.IsRunning())
        mBackButton->Show();
    // Stopped only after the test above, which would otherwise find nothing running.
    // PresentChoices shows the back button as its last step, so a cut leaves that to this method.
    mPresentation.Stop();
    // Else the pulse would go on scaling the card that grows to 1.5 below.
    mPulse.Kill();

    // Gives 1 for 0 and 0 for 1, which holds for two choices only. Both stop taking clicks, as
    // another would start a second BringVideo.
    const int other = (choice + 1) % kChoices;
    for (const int card : {choice, other})
        Choice(card)->Get<Button>()->clickable = false;
    TweenAnchoredPosition(Choice(other), Choice(other, "Start")->AnchoredPosition(), 1);
    TweenAngles(Choice(other), Choice(other, "Start")->Angles(), 1);
    TweenAnchoredPosition(Choice(choice), {}, 1);
    TweenScale(Choice(choice), 1.5f, 1);
    Voice("Au_IP1_18c");
    Plays(mainDetective, "guancha", Looping);
    Start(BringVideo(choice));
}

Routine GamePaintUIController::BringVideo(int choice)
{
    // It gets ready beside the screen.
    mVideoPanel->SetAnchoredPosition(mVideoPanel->AnchoredPosition() + Vec2{2 * object().Size().x, 0});
    Show(mVideoPanel);
    mVideo->url = mGameScene->GetQuestionVideoURLAtIndex(choice).value_or("");
    mVideo->Prepare();
    co_await Seconds(4);

    Plays(mainDetective, "daiji", Looping);
    co_await TweenScale(Choice(choice), 0, 1);

    Hide(mChoices);
    Show(mVideoPanel->Get("MovieRender"));
    TweenAnchoredX(mVideoPanel, 0, 1);
    CatGoesTo("paintPos", 1);
    mLesson = Start(Teach());
}

Routine GamePaintUIController::Teach()
{
    mVideo->SetVolume(AudioManager::GetInstance()->GetDubAudioVolume()); // It speaks.
    mVideo->Rewind();
    mVideo->Play();
    const Clock::Deadline patience(kVideoPatience);
    co_await Until([&] { return mVideo->IsPrepared() || patience.HasCome(); });
    // Of 250 frames the lesson ends at 246. A video that no longer plays ends the wait too.
    co_await Until(
        [this] { return !mVideo->IsPlaying() || mVideo->CurrentFrame() >= mVideo->FrameCount() - kFramesLeftOut; });
    mVideo->Stop();

    // The button is still hidden only the first time. A replay finds it active, skips the
    // explanation and the turning of the page, and goes straight to the next button.
    if (!mReplayButton->IsActive()) {
        co_await Voice("Au_IP1_54");
        const Ref<Object> replay = mReplayButton->object();
        Show(replay);
        replay->SetScale(0);
        Sequence()
            .Append(TweenScale(replay, 1.2f, 0.4f).SetEase(Ease::Linear))
            .Append(TweenScale(replay, 1, 0.2f).SetEase(Ease::Linear));
        co_await Voice("Au_IP1_49");
        co_await mGameScene->AskForTurnedPage(3);
        co_await Voice("Au_IP1_47_1");
    }
    ShowNextButton();
}

void GamePaintUIController::OnReplayClick()
{
    mGameScene->SendOwnEvent("click_replay");
    // The old lesson ends before the new one starts, or both would wait on one video and each
    // raise the next button.
    mLesson.Stop();
    StopVoice();
    HideNextButton();
    mLesson = Start(Teach());
}

void GamePaintUIController::ShowNextButton(bool hasFailed)
{
    // The tip is asked for first, so that it gets its chance after a failure as well; with the two
    // tests the other way round it would be skipped.
    const auto hint = [=, this] {
        if (ShowFingerTipIfNew() || hasFailed)
            Voice("Au_IP1_47_2");
        RemindOfCamera();
    };
    RaiseNextButton(0.4f, {this, hint});
}

void GamePaintUIController::OnNextButtonClick()
{
    mGameScene->SendOwnEvent("click_photo");
    HideFingerTip();
    HideNextButton();
    mReplayButton->clickable = false; // The video's end would offer a second photo beside this one.

    const auto onSuccess = [this](const DrawPayload& payload) {
        mGameScene->SendOwnEvent("recognize_success");
        // The cast holds because GamePaint gives OnDraw nothing but a PaintPayload. The payload is
        // kept for ShowResult and for later recolouring.
        resultPayload = static_cast<const PaintPayload&>(payload);
        // Before ShowResult, which reads the new stars.
        mGameScene->OnStarUpdate(kPaintStars);
        Start(ShowResult());
    };
    const auto onFailure = [this](ExceptionType, ExceptionCode code) {
        mGameScene->SendOwnEvent("recognize_fail");
        const auto offer = [this] {
            ShowNextButton(true);
            mReplayButton->clickable = true; // Earlier, a replay would get the camera in the midst of its video.
        };
        OfferAgain(code, {this, offer});
    };
    mGameScene->ShowPostureAndTakePicture({this, onSuccess}, {this, onFailure});
}

Routine GamePaintUIController::ShowResult()
{
    // Taken out of the panel, so that hiding it leaves them on screen.
    for (const Ref<Object>& staying : {mIP, mVideoPanel})
        staying->SetParent(object());
    Hide(mReplayButton);
    HideGamePanel();
    TweenScale(mVideoPanel, 0, 1);

    const Pending<SpritePtr> plain, coloured, page;
    // Both are asked for before either is awaited, so that the two loads overlap.
    Cut(resultPayload.img1, plain.Setter());
    Cut(resultPayload.img2, coloured.Setter());
    const SpritePtr sprite1 = co_await plain;
    const SpritePtr sprite2 = co_await coloured;
    Show(Result());
    co_await CatGoesTo("pullStartPos", 1);

    Voice("Au_IP1_33");
    Plays(mainDetective, "lahua1").ThenAfter(1.9f, "lahua2");
    co_await Seconds(0.5);

    CatGoesTo("resultPos", 0.6f);
    mGameScene->LoadSupportImage(page.Setter());
    const SpritePtr support = co_await page;
    const Rect2f rect = resultPayload.rect;
    const Vec2 size = Result()->Get("support")->Size();
    const auto end = [this] {
        Hide(mainDetective);
        TellEnding();
    };
    DebugHelper::instance->ShowDebug(rect.ToString());
    // Fractions of the page become units of the picture, with y turned round. On 800 by 600, a
    // centre at 0.5 and 0.25 becomes 400 and -150.
    Result()->Show(sprite1, sprite2, support, mGameScene->newStars, size * Vec2{rect.CenterX(), -rect.CenterY()},
                   size * Vec2{rect.Width(), rect.Height()}, {this, end});
}

void GamePaintUIController::Cut(const std::string& imgUrl, Callback<SpritePtr> callback)
{
    // Past the cache, as every recolouring has the same file name.
    const auto cut = [this, callback](TexturePtr page) { callback(PartOf(page, resultPayload.rect)); };
    // The area is read when the picture arrives, so a recoloured page is cut just like the first.
    LoadPackPicture(imgUrl.empty() ? std::nullopt : std::optional(imgUrl), Callback<TexturePtr>(this, cut));
}

Ref<TakePictureResult2UIController> GamePaintUIController::Result() const
{
    return object().Parent()->FindInTree<TakePictureResult2UIController>(Hidden::Include);
}

void GamePaintUIController::OnRecolorClick() const
{
    mGameScene->SendOwnEvent("click_recolor");
    mGameScene->Books().Save().recolorButtonClicked = true;
    PaintService::Recolor();
}

void GamePaintUIController::OnRecolorCallback(const std::string& imgUrl)
{
    if (!Result()->IsActive()) // Asked for in an earlier game, which was left before it came.
        return;
    Cut(imgUrl, {this, [this](SpritePtr drawing) { Result()->UpdateRecolor(std::move(drawing)); }});
}

void GamePaintUIController::ShowIPAtEnd() const
{
    // The goal is its own place, so it lands where it stood.
    TweenLocalJump(mainDetective->object(), mainDetective->object().LocalPosition(), 400, 1, 0.8f);
    Effect("Au#_HL_37");
    Voice("Au_IP1_51");
}

} // namespace Zelto::TOLV
