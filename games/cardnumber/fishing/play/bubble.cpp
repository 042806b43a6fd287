/*
 * Runs the falling bubbles from their first bounce to the fish they leave behind, and the warning
 * when they pile up too high. A bubble's contacts decide its fate: the end frame fails the level,
 * while the answer bubble, if heading for this one, bursts it. WarningLine collects resting
 * bubbles that touch it and shows Waring; the warning goes when the last of them leaves or the
 * line is hidden.
 */
#include "games/cardnumber/fishing/play/bubble.h"

#include "engine/scene/scene.h"
#include "foundation/motion/image_effects.h"
#include "games/cardnumber/fishing/menu/game_number.h"
#include "games/cardnumber/fishing/play/fish.h"
#include "games/cardnumber/fishing/play/number_score.h"
#include "games/kit/effects/ping_pong_alpha.h"

namespace Zelto::Card::Number {
namespace {

constexpr float kRestingTurnSpeed = 1, kRestingSpeed = 0.01f;
constexpr float kUnnoticedTilt = 0.5f; ///< Degrees.
constexpr float kBurstScale = 500, kBurstSeconds = 2;

} // namespace

COMPONENT(Bubble);
COMPONENT(BubbleEffect);
COMPONENT(WarningLine);
COMPONENT(Waring);

void Bubble::OnStarted()
{
    object().SetScale(0);
    Bounce(object(), 0.16f, 0.16f, 1.3f);
    ContactsOf(object()).onInside.Add({this, &Bubble::OnInside});
}

void Bubble::OnFrame()
{
    // DestroyBubble removes the body and the text while the bubble is still fading, so nothing
    // below may run after it.
    if (!rig)
        return;
    const float angle = object().Angles().z;
    // A bubble resting at 30 degrees has its text turned to -30, which stands upright on screen.
    // The angle is remembered, so the tween is not started afresh at each frame.
    if (std::abs(rig->turnSpeed) < kRestingTurnSpeed && std::abs(angle - mUprightFor) > kUnnoticedTilt) {
        mUprightFor = angle;
        TweenAngles(textTrans, {0, 0, -angle}, 1);
    }
    WarningLine::instance->isMoveEnd = rig->Speed() < kRestingSpeed;
}

void Bubble::OnInside(Ref<Object> area)
{
    const Ref<AniCalculate> striker = NumberScore::instance->aniCalculate;
    if (area->tag == "EndFrame") {
        GameNumber::instance->EndLevel("fish_ingame_fail");
    } else if (area->name == "BubbleAnswer" && striker->IsVerify(object())) {
        // Comes before the burst: it moves the striker on to its next target, so a repeated
        // contact no longer passes IsVerify and cannot burst this bubble twice.
        striker->StrikeBack();
        DestroyBubble();
    }
}

void Bubble::DestroyBubble()
{
    const Ref<Object> burst = bubbleEffectObj->Copy(Scene::Find(kStagePath));
    burst->SetScale(kBurstScale);
    burst->SetWorldPosition(object().WorldPosition());
    std::erase(WarningLine::instance->warningList, Ref<Object>(object()));
    textTrans->Destroy();
    MinorEffect("Au#_card_12");

    const Ref<Object> fish = fishObj->Copy(Scene::Find(kFishParentPath));
    // The test sees the count before it drops: at 1 this is the last fish and 0 remain, at 3 it is
    // not and 2 remain.
    const bool isLast = NumberScore::instance->restfishNumber-- == 1;
    fish->Get<Fish>()->SetGoldFish(isLast && GameNumber::instance->hasGoldFish);
    fish->SetScale(0);
    fish->SetWorldPosition(object().WorldPosition());

    // Body and collider go first, so that for the second it takes to fade the picture is neither
    // moved nor touched.
    rig->Remove();
    Get<Collider>()->Remove();
    Get<ImageAlpha>()->Play(1.5f, 0, 1);
    Sequence()
        .Append(TweenScale(object(), 0.8f, 0.4f))
        .Append(TweenScale(object(), 1.5f, 0.6f))
        .OnComplete({this, [this] { object().Destroy(); }});
}

void BubbleEffect::OnStarted()
{
    Scene::DestroyAfter(object(), kBurstSeconds);
}

void WarningLine::OnCreated()
{
    ContactsOf(object()).onInside.Add({this, &WarningLine::OnInside});
    ContactsOf(object()).onLeft.Add({this, &WarningLine::OnLeft});
}

void WarningLine::OnInside(Ref<Object> other)
{
    if (isInCreate || NumberScore::instance->isPlayingAni || !isMoveEnd || other->tag != "Bubble" ||
        std::ranges::count(warningList, other) > 0)
        return;
    warningList.push_back(other);
    Waring::instance->Show();
}

void WarningLine::OnLeft(Ref<Object> other)
{
    // Entries whose bubble no longer exists are dropped too, or the list might never become empty
    // and the warning would stay.
    std::erase_if(warningList, [&](const Ref<Object>& bubble) { return !bubble || bubble == other; });
    if (warningList.empty())
        Waring::instance->Hide();
}

/// The level has been left, and the next one must not begin with its warning.
void WarningLine::OnHidden()
{
    warningList.clear();
    if (Waring::instance && !IsLeaving())
        Waring::instance->Hide();
}

void Waring::Show()
{
    // A warning already on show is left alone, so a second resting bubble does not repeat the
    // voice.
    if (GameNumber::instance->gameState != GameNumber::GameState::Playing || IsActive())
        return;
    Get<PingPongAlpha>()->Pingpong(0, 1, 0.6f, 0);
    Voice("Au_Card_IP3_7");
    SetActive(true);
}

} // namespace Zelto::Card::Number
