/*
 * Shows a question on a card: the card pops up, spoken clips play, a video runs, and the card
 * shrinks into a corner, where a tap replays the video. A CMD_VEDIO_SHOW message starts the chain
 * in OnShow, and the stages Introduce, PlayVideo and Close follow one another as routines that
 * share the card, the mask and the player. A stage that replaces another goes in through Begin,
 * which halts the old one first. Close ends by asking for the photo with a message.
 */
#include "games/draw/overlays/teaching_overlay.h"

#include "engine/base/random.h"
#include "engine/input/input.h"
#include "engine/ui/text.h"
#include "foundation/audio/audio_manager.h"
#include "games/draw/data/common.h"
#include "games/draw/data/page_payload.h"
#include "games/frame/packs/list_entry.h"
#include "games/frame/packs/pack_picture.h"

namespace Zelto::Draw {
namespace {

constexpr Vec3 kCardInMiddle{0, 60, 0}, kCardInCorner{328, 740, 0};
// A pulse swells the card from its corner size by a fifth, 0.6 to 0.72, and back.
constexpr float kCornerScale = 0.6f, kPulseScale = 0.72f;

// Seconds.
constexpr float kCardWay = 0.5f;
constexpr float kMostToPrepare = 5;
constexpr float kShadowOverVideo = 0.3f;
constexpr float kLastLook = 1;
constexpr float kBeforeClosingLine = 0.5f;
constexpr float kPulseOut = 0.3f, kPulseBack = 0.5f;

/// To be awaited. A voice that is cut or missing has ended too.
Pending<bool> Speak(const std::string& folder, const std::string& clip)
{
    const Pending<bool> ended;
    // The callback holds its own copy of `ended`, since it may run after this function has
    // returned.
    AudioManager::GetInstance()->PlayAudioFromResource(folder, clip, Unowned([ended] { ended.Set(true); }));
    return ended;
}

Sequence MoveCard(const Ref<Object>& card, Vec3 place, float scale)
{
    return Sequence().Append(TweenLocalPosition(card, place, kCardWay)).Join(TweenScale(card, scale, kCardWay));
}

} // namespace

void TeachingOverlay::OnCreated()
{
    mMask = Get("Video/VideoMask");
    mCard = Get("Video/VideoBg");
    mCardButton = mCard->Get<Button>();
    mPicture = mCard->Get<Image>("ShowImage");
    mPlayer = Get<VideoPlayer>("Video/VideoPlay");
    mShadow = mPlayer->Get("VideoShadow");
    mCloseButton = Get("Video/CloseBtn");
    mPageTips = Get("Video/PageTips");

    mCardButton->onClick.Add({this, [this] { Begin(Replay()); }});
    mCloseButton->Get<Button>()->onClick.Add({this, &TeachingOverlay::OnSkip});
}

void TeachingOverlay::OnStarted()
{
    EventManager::AddListener(InternalEvt::CMD_VEDIO_SHOW, {this, &TeachingOverlay::OnShow});
    EventManager::AddListener(InternalEvt::CMD_VEDIO_HIDE, {this, &TeachingOverlay::OnHide});
}

void TeachingOverlay::OnDestroyed()
{
    EventManager::RemoveListener(InternalEvt::CMD_VEDIO_SHOW, {this, &TeachingOverlay::OnShow});
    EventManager::RemoveListener(InternalEvt::CMD_VEDIO_HIDE, {this, &TeachingOverlay::OnHide});
}

/// Keys for developers.
void TeachingOverlay::OnFrame()
{
    for (const auto& [key, story] : {std::pair(Key::Q, GameType::CLOSESTOOL), {Key::W, GameType::SHOWER}})
        if (Input::WasKeyPressed(key))
            EventManager::SendMessage(InternalEvt::CMD_VEDIO_SHOW, GameQuestion{story, RandomInt(0, 3)});
    if (Input::WasKeyPressed(Key::A))
        Begin(Close());
}

void TeachingOverlay::OnShow(const EventArgument& argument)
{
    const auto question = ArgumentAs<GameQuestion>(argument);
    const auto page = std::static_pointer_cast<PagePayload>(Books().GetPage(Books().GetGamePageId()));
    const PagePayload::AniRealImg teaching = page ? page->Teaching() : PagePayload::AniRealImg();

    Halt();
    mCard->SetActive(true);
    mCard->SetScale(0);
    mPageTips->Get<Text>("PageImg/Text")->text = "第" + Books().GetGamePageId() + "页";
    mPicture->SetActive(false);
    mPlayer->ReleaseTexture();
    mMask->SetActive(true);

    const auto showPicture = [this](SpritePtr picture) {
        mPicture->sprite = picture;
        mPicture->SetActive(picture != nullptr);
    };
    LoadPackPicture<SpritePtr>(Books().GetResource(EntryOrEmpty(teaching.questionImage, question.questionId)),
                               {this, showPicture});
    // Without a video the url is empty, and PlayVideo falls back on its time limit if the player
    // never gets ready.
    mPlayer->url = Books().GetResource(EntryOrEmpty(teaching.video, question.questionId)).value_or("");

    if (std::optional<Introduction> introduction = IntroductionOf(question))
        Start(Introduce(std::move(*introduction)));
}

void TeachingOverlay::OnHide(const EventArgument&)
{
    Halt();
    mMask->SetActive(false);
    mCard->SetActive(false);
    // Close leaves the card in the corner, and OnShow sets its scale but not its place, so the
    // next show relies on this reset.
    mCard->SetLocalPosition(kCardInMiddle);
    mCard->SetScale(0);
}

void TeachingOverlay::OnSkip()
{
    Begin(Close());
    Common::SendGameEvent("draw_click_close_teaching", GameId());
}

void TeachingOverlay::Begin(Routine step)
{
    // PlayVideo calls this from inside a running task, which Halt stops too, so the call has to be
    // its last act.
    Halt();
    Start(std::move(step));
}

void TeachingOverlay::Halt()
{
    // The mask and the card itself stay as they are, because Close still needs the card in view;
    // OnHide clears them.
    StopTasks();
    mCardMotion.Kill();
    mCardButton->clickable = false;
    mPlayer->SetActive(false);
    mCloseButton->SetActive(false);
    mPageTips->SetActive(false);
}

// Takes the introduction by value: the routine is suspended between clips, when the local in
// OnShow has long gone.
Routine TeachingOverlay::Introduce(Introduction introduction)
{
    mCardMotion = TweenScale(mCard, 1, introduction.popSeconds);
    co_await mCardMotion;
    for (const std::string& clip : introduction.clips)
        co_await Speak(introduction.folder, clip);
    co_await PlayVideo();
}

Routine TeachingOverlay::Replay()
{
    mMask->SetActive(true);
    mCardMotion = MoveCard(mCard, kCardInMiddle, 1);
    co_await mCardMotion;
    co_await PlayVideo();
}

/// A video that is missing, broken or slow to open counts as ended.
Routine TeachingOverlay::PlayVideo()
{
    mPlayer->SetActive(true);
    mShadow->SetActive(true);
    mPlayer->SetMuted(false);
    mPlayer->Play();
    // If the player is not prepared within 5 seconds, the card closes without a video. The limit
    // is stopped once it is prepared, or it would cut off a video longer than that.
    const TaskHandle timeLimit = After(kMostToPrepare, [this] { Begin(Close()); });
    while (!mPlayer->IsPrepared())
        co_await NextFrame();
    timeLimit.Stop();

    After(kShadowOverVideo, [this] {
        mShadow->SetActive(false);
        mCloseButton->SetActive(true);
    });
    while (mPlayer->IsPlaying())
        co_await NextFrame();
    Begin(Close());
}

Routine TeachingOverlay::Close()
{
    // At full size the first tween changes nothing and serves as a last look of one second; after
    // an early skip it lets the card finish growing.
    mCardMotion =
        Sequence().Append(TweenScale(mCard, 1, kLastLook)).Append(MoveCard(mCard, kCardInCorner, kCornerScale));
    co_await mCardMotion;
    mMask->SetActive(false);
    co_await Seconds(kBeforeClosingLine);

    const Sequence pulses;
    for (int pulse = 0; pulse < 2; ++pulse)
        pulses.Append(TweenScale(mCard, kPulseScale, kPulseOut)).Append(TweenScale(mCard, kCornerScale, kPulseBack));
    // The two pulses of 0.8 seconds run under the spoken line and are not waited for.
    mCardMotion = pulses;
    co_await Speak("Draw/Audios", "os_food01_08");
    // The card takes taps from here until the next Halt. A replay comes through Close again and so
    // sends the message again.
    mCardButton->clickable = true;
    EventManager::SendMessage(InternalEvt::CMD_GAME_VIEW_WAIT_FOR_TAKE_PHOTO);
}

} // namespace Zelto::Draw
