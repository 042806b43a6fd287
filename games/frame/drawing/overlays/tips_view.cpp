/*
 * Puts a drawing on show and hands its path on when the show is over. CMD_TIPS_SHOW brings the
 * path, which travels inside one Action through loading and animation until Finish sends it out
 * again with CMD_GAME_VIEW_TAKE_PHOTO_COMPLETE. The mask goes up before loading starts, so the
 * screen is covered while the picture is still on its way.
 */
#include "games/frame/drawing/overlays/tips_view.h"

#include "engine/motion/tween.h"
#include "foundation/audio/audio_manager.h"
#include "games/frame/drawing/audio_path.h"
#include "games/frame/packs/pack_picture.h"

namespace Zelto::Draw {
namespace {

constexpr Vec2 kDrawingSize{700, 700};
constexpr float kDrawingOvershoot = 1.2f;
constexpr float kPopSeconds = 0.3f, kSettleSeconds = 0.2f, kAdmireSeconds = 5;

void PraiseDrawing()
{
    AudioManager::GetInstance()->PlayMajorEffectAudio(AssetCategory::DRAW, "effect_collectappear");
    AudioManager::GetInstance()->PlayAudioFromResource(_audioPath, "os_food01_16");
}

} // namespace

COMPONENT(TipsView);

void TipsView::OnCreated()
{
    mImage = Get("Image");
    mMask = Get("Mask");
    mEffect = Get("Effect");
}

void TipsView::OnStarted()
{
    EventManager::AddListener(InternalEvt::CMD_TIPS_SHOW, {this, &TipsView::OnShow});
    EventManager::AddListener(InternalEvt::CMD_TIPS_HIDE, {this, &TipsView::OnHide});
}

void TipsView::OnShow(const EventArgument& argument)
{
    const auto path = ArgumentAs<std::string>(argument);
    const Action finish{this, [this, path] { Finish(path); }};
    // Without a texture there is nothing to present, but the message of Finish must still go out,
    // or whoever waits for it would wait forever.
    const auto onLoaded = [this, finish](TexturePtr drawing) { drawing ? Present(drawing, finish) : finish(); };
    mMask->SetActive(true);
    LoadPackPicture<TexturePtr>(path.empty() ? std::nullopt : std::optional(path), {this, onLoaded});
}

void TipsView::OnHide(const EventArgument&)
{
    mMask->SetActive(false);
    mImage->SetActive(false);
}

void TipsView::Present(TexturePtr drawing, Action then)
{
    mImage->Get<RawImage>()->texture = std::move(drawing);
    mImage->SetSize(kDrawingSize);
    // Both start from nothing, whatever scale an earlier showing left them with, so no full-size
    // picture flashes up before the first tween.
    for (const Ref<Object>& part : {mImage, mEffect}) {
        part->SetActive(true);
        part->SetScale(0);
    }
    // A joined tween runs beside the one appended before it. The drawing swells to 1.2 in 0.3
    // seconds and settles in 0.2, so the praise sounds after 0.5 seconds and Finish runs after
    // 5.8.
    Sequence()
        .Append(TweenScale(mEffect, 1, kPopSeconds))
        .Join(TweenScale(mImage, kDrawingOvershoot, kPopSeconds))
        .Append(TweenScale(mImage, 1, kSettleSeconds))
        .AppendCall(PraiseDrawing)
        .AppendPause(kAdmireSeconds)
        .Append(TweenScale(mEffect, 0, kPopSeconds))
        .Join(TweenScale(mImage, 0, kPopSeconds))
        .OnComplete(then);
}

void TipsView::Finish(const std::string& path)
{
    for (const Ref<Object>& part : {mImage, mMask, mEffect})
        part->SetActive(false);
    EventManager::SendMessage(InternalEvt::CMD_GAME_VIEW_TAKE_PHOTO_COMPLETE, path);
}

} // namespace Zelto::Draw
