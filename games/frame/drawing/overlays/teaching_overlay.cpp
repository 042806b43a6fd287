/*
 * Teaches with a card that grows in the middle, speaks its narration, plays a video and then
 * shrinks into the corner, where a tap replays it. OnShow prepares the card and starts Introduce;
 * PlayVideo follows, and leads to Close. Steps replace each other through Halt, which stops the
 * tasks and the card's motion and switches off the player and the buttons, so each step has to
 * switch on again what it needs. Close tells the main view that the teaching is over, and at its
 * end sends the event for awaiting the photo.
 */
#include "games/frame/drawing/overlays/teaching_overlay.h"

#include "engine/base/random.h"
#include "engine/input/input.h"
#include "games/frame/drawing/audio_path.h"
#include "games/frame/drawing/base_draw_game_ctrl.h"
#include "games/frame/drawing/base_draw_game_view.h"
#include "games/frame/drawing/game_events.h"
#include "games/frame/packs/pack_picture.h"
#include "games/kit/story/story_words.h"

namespace Zelto::Draw {
namespace {

constexpr Vec3 kCardInMiddle{0, 60, 0}, kCardInCorner{328, 740, 0};
constexpr float kCornerScale = 0.6f, kPulseScale = 0.72f;

// Seconds.
constexpr float kCardWay = 0.5f;
constexpr float kMostToPrepare = 5;
constexpr float kShadowOverVideo = 0.3f;
constexpr float kLastLook = 1;
constexpr float kBeforeClosingLine = 0.5f;
constexpr float kPulseOut = 0.3f, kPulseBack = 0.5f;

Sequence MoveCard(const Ref<Object>& card, Vec3 place, float scale)
{
    return Sequence().Append(TweenLocalPosition(card, place, kCardWay)).Join(TweenScale(card, scale, kCardWay));
}

} // namespace

void TeachingOverlay::OnCreated()
{
    _videoMask = Get("Video/VideoMask");
    _videoBgTrans = Get("Video/VideoBg");
    _videoBgBtn = _videoBgTrans->Get<Button>();
    _showImage = _videoBgTrans->Get<Image>("ShowImage");
    _videoPlayer = Get<VideoPlayer>("Video/VideoPlay");
    _videoShadowTrans = _videoPlayer->Get("VideoShadow");
    _closeBtn = Get("Video/CloseBtn");
    mPageTipsTrans = Get("Video/PageTips");
    mPageTipsTxt = mPageTipsTrans->Get<Text>("PageImg/Text");

    _videoBgBtn->onClick.Add({this, [this] { Begin(Replay()); }});
    _closeBtn->Get<Button>()->onClick.Add({this, &TeachingOverlay::OnSkip});
}

void TeachingOverlay::OnStarted()
{
    EventManager::AddListener(InternalEvt::CMD_VEDIO_SHOW, {this, &TeachingOverlay::OnShow});
    EventManager::AddListener(InternalEvt::CMD_VEDIO_HIDE, {this, &TeachingOverlay::OnHide});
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
    DrawingPack& pack = PackOfLevel(*this);
    const std::shared_ptr<PagePayload> page = pack.GetPagePayload();
    // Without a page the teaching is an empty record, so the lines below need no further check.
    const PagePayload::AniRealImg teaching = page ? page->Teaching() : PagePayload::AniRealImg();

    Halt();
    _videoBgTrans->SetActive(true);
    _videoBgTrans->SetScale(0);
    mPageTipsTxt->text = "第" + pack.GetGamePageId() + "页";
    // The last question's picture and video frame are removed now, as the new ones may arrive
    // later. A picture that fails to load stays hidden.
    _showImage->SetActive(false);
    _videoPlayer->ReleaseTexture();
    _videoMask->SetActive(true);

    const auto showPicture = [this](SpritePtr picture) {
        _showImage->sprite = picture;
        _showImage->SetActive(picture != nullptr);
    };
    LoadPackPicture<SpritePtr>(pack.GetResource(pack.OfVariant(teaching.questionImage, question.questionId)),
                               {this, showPicture});
    _videoPlayer->url = pack.GetResource(pack.OfVariant(teaching.video, question.questionId)).value_or("");

    if (const Story::Page* storyPage = pack.facts.stories.FindPage(question.gameType))
        Start(Introduce(storyPage, question.questionId));
}

void TeachingOverlay::OnHide(const EventArgument&)
{
    Halt();
    _videoMask->SetActive(false);
    _videoBgTrans->SetActive(false);
    // OnShow resets the scale but not the place, so the card is brought back from the corner here.
    _videoBgTrans->SetLocalPosition(kCardInMiddle);
    _videoBgTrans->SetScale(0);
}

void TeachingOverlay::Rest()
{
    Halt();
    // Halt may have stopped a pulse halfway, between 0.6 and 0.72, so the corner size is set
    // outright.
    _videoBgTrans->SetScale(kCornerScale);
}

void TeachingOverlay::OnSkip()
{
    Begin(Close());
    Common::SendGameEvent("draw_click_close_teaching", PackOfLevel(*this).GetGameId());
}

void TeachingOverlay::Begin(Routine step)
{
    // Halting comes first, or the new step would be stopped along with the old ones. A running
    // step may call this to hand over to its successor.
    Halt();
    Start(std::move(step));
}

void TeachingOverlay::Halt()
{
    StopTasks();
    mCardMotion.Kill();
    _videoBgBtn->clickable = false;
    _videoPlayer->SetActive(false);
    _closeBtn->SetActive(false);
    mPageTipsTrans->SetActive(false);
}

Routine TeachingOverlay::Introduce(const Story::Page* page, int variant)
{
    mCardMotion = TweenScale(_videoBgTrans, 1, page->popSeconds);
    co_await mCardMotion;
    const DrawingPack& pack = PackOfLevel(*this);
    // A line with a single clip serves all variants; otherwise the clip for this variant is
    // chosen. An empty name is skipped without a pause.
    for (const NarrationLine& line : page->narration)
        if (const std::string clip = line.size() == 1 ? line.front() : pack.OfVariant(line, variant); !clip.empty())
            co_await StageWords::VoiceFrom(pack.facts.voiceFolder, clip);
    co_await PlayVideo();
}

Routine TeachingOverlay::Replay()
{
    Get<BaseDrawGameView>("../Main")->OnTeachingAgain();
    _videoMask->SetActive(true);
    mCardMotion = MoveCard(_videoBgTrans, kCardInMiddle, 1);
    co_await mCardMotion;
    co_await PlayVideo();
}

/// A video that is missing, broken or slow to open counts as ended.
Routine TeachingOverlay::PlayVideo()
{
    _videoPlayer->SetActive(true);
    _videoShadowTrans->SetActive(true);
    _videoPlayer->SetVolume(AudioManager::GetInstance()->GetDubAudioVolume()); // It speaks.
    _videoPlayer->Play();
    // The limit of 5 seconds covers only the preparation. It is stopped as soon as the video is
    // ready, so a long video is not cut off.
    const TaskHandle timeLimit = After(kMostToPrepare, [this] { Begin(Close()); });
    while (!_videoPlayer->IsPrepared())
        co_await NextFrame();
    timeLimit.Stop();

    // The shadow covers the player for the first 0.3 seconds, and only then can the video be
    // skipped. Halt stops this task too, so the close button cannot appear after the step has
    // ended.
    After(kShadowOverVideo, [this] {
        _videoShadowTrans->SetActive(false);
        _closeBtn->SetActive(true);
    });
    while (_videoPlayer->IsPlaying())
        co_await NextFrame();
    Begin(Close());
}

Routine TeachingOverlay::Close()
{
    // The card stays at full size for a second, or grows to it if it was smaller. The main view is
    // told before the card sets off for the corner, which takes another half second.
    mCardMotion = Sequence()
                      .Append(TweenScale(_videoBgTrans, 1, kLastLook))
                      .AppendCall({this, [this] { Get<BaseDrawGameView>("../Main")->OnTaught(); }})
                      .Append(MoveCard(_videoBgTrans, kCardInCorner, kCornerScale));
    co_await mCardMotion;
    _videoMask->SetActive(false);
    co_await Seconds(kBeforeClosingLine);

    const Sequence pulses;
    // Two pulses of 0.8 seconds each run beside the closing line. Only the voice is awaited, so
    // the length of the pulses does not delay what follows.
    for (int pulse = 0; pulse < 2; ++pulse)
        pulses.Append(TweenScale(_videoBgTrans, kPulseScale, kPulseOut))
            .Append(TweenScale(_videoBgTrans, kCornerScale, kPulseBack));
    mCardMotion = pulses;
    co_await StageWords::VoiceFrom(_audioPath, "os_food01_08");
    // A replay becomes possible only now; a tap during the closing line would have cut it off
    // before the event below was sent.
    _videoBgBtn->clickable = true;
    EventManager::SendMessage(InternalEvt::CMD_GAME_VIEW_WAIT_FOR_TAKE_PHOTO);
}

} // namespace Zelto::Draw
