/*
 * Leads from the end of a story to the offer of another play, passing control between callbacks
 * and coroutines. CMD_RESULT_SHOW records the level as completed and closes the circle, whose
 * callback turns the UI on and calls the pack's ShowResultSkele. Nothing goes on until that
 * override calls ShowResultUI, which starts PrintPhoto. This ends by sliding in the button that
 * opens the play-again page. Save data, story title and page ids all come from PackOfLevel.
 */
#include "games/frame/drawing/result/base_result_view.h"

#include "engine/motion/tween.h"
#include "engine/puppet/puppet.h"
#include "foundation/audio/audio_manager.h"
#include "games/frame/drawing/audio_path.h"
#include "games/frame/drawing/base_draw_game_ctrl.h"
#include "games/frame/drawing/game_events.h"
#include "games/frame/packs/pack_picture.h"
#include "games/kit/effects/closing_circle.h"
#include "games/kit/story/story_words.h"
#include "shell/kit/click_action.h"

namespace Zelto::Draw {
namespace {

// Where the parts wait off the screen, and where they come to.
constexpr Vec2 kCameraAway{0, 1788}, kPhotoAway{0, 1646}, kCatAway{-488, -1733}, kReturnBtnAway{-60, -300};
// Camera, photo and cat travel in y alone, so the x of their waiting places is also their final
// one: the cat rises from -1733 to -1030 and stays at x -488.
constexpr float kCameraY = 960, kPhotoY = 40, kCatY = -1030;
constexpr Vec2 kReturnBtnPlace{-60, 100};

constexpr float kSlideSeconds = 0.5f, kPrintSeconds = 1.5f;

} // namespace

void BaseResultView::OnCreated()
{
    _resultViewTrans = Get("Result");
    _maskShaderTrans = _resultViewTrans->Get("MaskShader");
    _resultUITrans = _resultViewTrans->Get("ResultUI");
    cameraImgTrans = _resultUITrans->Get("img_camera");
    resultTitleTxt = cameraImgTrans->Get<Text>("result_title");
    skeleBgTrans = _resultUITrans->Get("skeleMask/skeleBg");
    catImgTrans = _resultUITrans->Get("img_cat");
    starSkele = _resultUITrans->Get("StarSkele");
    _returnBtn = _resultUITrans->Get("ReturnBtn");
    playAgainUITrans = _resultUITrans->Get("PlayAgainUI");
    clickAniTrans = playAgainUITrans->Get("playAgainBtn/ClickAnimation");

    cameraImgTrans->SetLocalPosition(kCameraAway);
    skeleBgTrans->SetLocalPosition(kPhotoAway);
    catImgTrans->SetLocalPosition(kCatAway);
    _returnBtn->SetAnchoredPosition(kReturnBtnAway);

    ClickAction::Bind(_resultUITrans->Get<Button>("ReplayBtn"),
                      Unowned([] { EventManager::SendMessage(InternalEvt::CMD_GAME_VIEW_PLAY_AGAIN); }));
    // Despite its name this button does not leave the level: it opens the play-again page.
    // ReplayBtn above skips that page and asks for the next play directly.
    ClickAction::Bind(_returnBtn->Get<Button>(), {this, [this] { Start(ShowPlayAgainUI()); }});
    ClickAction::Bind(playAgainUITrans->Get<Button>("playAgainBtn"), {this, &BaseResultView::PlayAgain});
}

void BaseResultView::OnStarted()
{
    EventManager::AddListener(InternalEvt::CMD_RESULT_SHOW, {this, &BaseResultView::ShowResultView});
}

void BaseResultView::ShowResultView(const EventArgument& centre)
{
    // Without a centre the circle closes wherever the mask stood before.
    if (centre.has_value())
        _maskShaderTrans->SetLocalPosition(ArgumentAs<Vec3>(centre));
    OnStoryEnded();
    AudioManager::GetInstance()->PlayMinorEffectAudio("Draw/Aduios", "draw_gameover");
    // Off while the circle closes, or the result would cover the story that is still visible
    // inside it. OnCircleClosed turns it on.
    _resultUITrans->SetActive(false);
    _resultViewTrans->SetActive(true);
    _maskShaderTrans->Get<ClosingCircle>()->Close({this, &BaseResultView::OnCircleClosed});
    const DrawingPack& pack = PackOfLevel(*this);
    // Recorded and written before the photo is printed, so a player who leaves during the show
    // keeps the completed level.
    pack.Save().BookAt(pack.GetCurrentGameChapterID()).SetLevelComplished(pack.GetCurrentGameLevelID());
    PlayerSaveDataManager::GetInstance().WriteChanged();
}

void BaseResultView::OnCircleClosed()
{
    _resultUITrans->SetActive(true);
    resultTitleTxt->text = PackOfLevel(*this).CurrentStory().storyTitle;
    ShowResultSkele();
}

Routine BaseResultView::PrintPhoto()
{
    const Ref<AudioManager> audio = AudioManager::GetInstance();

    co_await Seconds(0.5);
    co_await TweenLocalY(cameraImgTrans, kCameraY, kSlideSeconds);
    skeleBgTrans->Parent()->SetActive(true);
    co_await Seconds(0.3);
    audio->PlayMajorEffectAudio(AssetCategory::DRAW, "effect_photo");
    // The photo glides from y 1646 down to 40 inside skeleMask, as if the camera pushed it out.
    // With the waits before it, the star appears about 2.8 seconds after the start.
    co_await TweenLocalY(skeleBgTrans, kPhotoY, kPrintSeconds);

    starSkele->SetActive(true);
    audio->PlayMajorEffectAudio(AssetCategory::DRAW, "effect_zan");
    const Ref<Puppet> star = starSkele->Get<Puppet>(), handSkele = starSkele->Get<Puppet>("HandSkele");
    star->Play("star_in");
    // Queued behind "star_in", so the star goes over to its loop by itself while the routine waits
    // for the hand.
    star->Queue("star_xh", true);
    co_await handSkele->Play("good_in");
    handSkele->Loop("good_xh");

    co_await Seconds(0.5);
    // Neither tween is awaited: cat and button come in together, and the routine ends while they
    // are still moving.
    TweenLocalY(catImgTrans, kCatY, kSlideSeconds);
    TweenAnchoredPosition(_returnBtn, kReturnBtnPlace, kSlideSeconds);
}

Routine BaseResultView::ShowPlayAgainUI()
{
    // The page takes a second to come; more taps would each start it again.
    _returnBtn->Get<Button>()->clickable = false;
    TweenLocalY(catImgTrans, kCatAway.y, kSlideSeconds);
    // Called before the pause, so the pictures have a second to load before the page opens.
    ShowQuestionPictures();
    // The parent of ClickAnimation is playAgainBtn, so it is the button that keeps bouncing,
    // whether or not the click hint is shown.
    StageWords::Bounce(clickAniTrans->Parent(), 1, 0.5f).SetLoops(kEndless);

    co_await Seconds(1);
    playAgainUITrans->SetActive(true);
    AudioManager::GetInstance()->PlayAudioFromResource(_audioPath, "role_main_11");
    // The flag is read and set in one step, so the hint appears only while the save does not yet
    // know of an earlier showing.
    if (!std::exchange(PackOfLevel(*this).Save().isPlayedPlayAgainTips, true))
        clickAniTrans->SetActive(true);
}

void BaseResultView::ShowQuestion(const Ref<Image>& image, int pagesBack)
{
    // Hidden first, and shown again only by a sprite that has arrived. A missing page, a variant
    // without a picture or a failed load thus leaves a gap, not an old picture.
    image->SetActive(false);

    DrawingPack& pack = PackOfLevel(*this);
    const std::string& lastId = pack.GetGamePageId();
    // Pages are numbered in sequence: if the last is "12", pagesBack 1 gives "11". For 0 the id is
    // taken as it stands, without passing through a number.
    const std::string pageId = pagesBack == 0 ? lastId : std::to_string(std::atoi(lastId.c_str()) - pagesBack);
    const std::shared_ptr<PagePayload> page = pack.GetPagePayload(pageId);
    if (!page)
        return;
    // This play has been counted, so the question is that of the next one.
    const int variant =
        pack.GetQuestion(std::max(pack.facts.repeatsVariants ? 0 : 1, int(page->Teaching().realImage.size())));
    const auto show = [image](SpritePtr sprite) {
        image->sprite = sprite;
        // Must follow the sprite, as the native size is taken from it.
        image->SetNativeSize();
        image->SetActive(sprite != nullptr);
    };
    if (const std::string file = pack.OfVariant(page->Teaching().questionImage, variant); !file.empty())
        LoadPackPicture<SpritePtr>(pack.GetResource(pageId, file), {this, show});
}

void BaseResultView::PlayAgain()
{
    EventManager::SendMessage(InternalEvt::CMD_GAME_VIEW_PLAY_AGAIN);
    clickAniTrans->SetActive(false);
    Common::SendGameEvent("draw_click_play_again", PackOfLevel(*this).GetGameId());
}

void BaseResultView::LeaveToLevels()
{
    EventManager::SendMessage(InternalEvt::CMD_GAME_VIEW_EXIT);
    clickAniTrans->SetActive(false);
}

void BaseResultView::LeaveToChapters()
{
    StopTasks();
    PackOfLevel(*this).LeaveToChapters();
    clickAniTrans->SetActive(false);
}

} // namespace Zelto::Draw
