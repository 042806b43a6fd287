#include "games/books/frame/drawing/drawing_panel.h"

#include "foundation/utils/time_utils.h"
#include "shell/kit/click_action.h"
#include "shell/loading/scene_transfer.h"

namespace Zelto::PictureBook {

void DrawingPanel::AttachGameScene(Ref<DrawingGame> scene, Action doneCallback)
{
    mGameStartTime = TimeUtils::TimeInMillseconds();
    mGameScene = std::move(scene);
    mDoneCallback = std::move(doneCallback);
}

void DrawingPanel::OnCreated()
{
    mBook = Get("Book");
    mMainContent = Get("Book/BG");
    mBackButton = Get<GameNaviBackButton>("Menu/Button_13");
    mNextButton = Get<Button>("Menu/Button_21");
    mFingerTips = mNextButton->Get<TOLV::FingerClickController>("FingerAnim");
    mNextButtonPlace = mNextButton->object().AnchoredPosition();

    mNextButton->onClick.Add({this, &DrawingPanel::OnNextButtonClick});
    mBackButton->Get<Button>()->onClick.Add({this, &DrawingPanel::OnBackClick});
    ClickAction::AddTriggerListener(object(), {this, &DrawingPanel::OnBGClick});
    HideNextButton();
    Hide(mBook);
}

void DrawingPanel::OnStarted()
{
    mGameScene->LoadBookImage(Into(Get<Image>("BG")));
    mGameScene->LoadSupportImage(Into(mMainContent->Get<Image>("Support")));
    SceneTransfer::OpenIfPresent({this, [this] { Start(Open()); }});
}

Routine DrawingPanel::Open()
{
    co_await TellOpening();
    mGameScene->ShowGamePageVerifyDialog({this, &DrawingPanel::ShowSupport});
}

void DrawingPanel::OnBackClick()
{
    AudioManager::GetInstance()->PlayButtonClickEffect();
    mGameScene->Books().LoadLevelScene();
}

void DrawingPanel::FinishGame()
{
    mGameScene->Books().Save().plot5Played = true;
    mGameScene->SendOwnEvent("game_duration", (TimeUtils::TimeInMillseconds() - mGameStartTime) / 1000);
    mDoneCallback();
}

void DrawingPanel::HideGamePanel()
{
    Hide(mBook, Get("Game"), Get("Menu"));
}

void DrawingPanel::HideNextButton()
{
    mNextButtonMove.Kill();
    mNextButton->clickable = false;
    mNextButton->object().SetAnchoredPosition(mNextButtonPlace - Vec2{0, OFFSET});
}

void DrawingPanel::RaiseNextButton(float seconds, Action arrived)
{
    const auto onArrival = [this, arrived] {
        mNextButton->clickable = true;
        arrived();
    };
    mNextButtonMove.Kill();
    mNextButtonMove =
        TweenAnchoredPosition(mNextButton->object(), mNextButtonPlace, seconds).OnComplete({this, onArrival});
}

void DrawingPanel::SetNextButtonPicture(std::string_view name) const
{
    mNextButton->Get<Image>("Image")->SetLoaded(LoadSprite(fmt::format("App/Sprites/{}", name)));
}

bool DrawingPanel::ShowFingerTipIfNew()
{
    if (mGameScene->IsGameTypePlayed() || std::exchange(mFingerTipShown, true))
        return false;
    mFingerTips->SetFingerActive(true);
    return true;
}

Vec2 DrawingPanel::OnPage(Point2f point) const
{
    return mMainContent->Size() * Vec2{point.x, -point.y};
}

float DrawingPanel::ComputeScrollX(float x, float contentWidth, float windowWidth)
{
    const float reach = std::max(0.f, contentWidth - windowWidth) / 2;
    return std::clamp(contentWidth * (0.5f - x), -reach, reach);
}

Tween DrawingPanel::ScrollTo(float pageX, float seconds)
{
    mScroll.Kill();
    return mScroll = TweenAnchoredX(mBook, ComputeScrollX(pageX, mMainContent->Size().x, object().Size().x), seconds);
}

Callback<SpritePtr> DrawingPanel::Into(Ref<Image> image)
{
    return {this, [image](SpritePtr loaded) { image->SetLoaded(std::move(loaded)); }};
}

} // namespace Zelto::PictureBook
