/*
 * Sets level bubbles to locked or open, scrolls their list and plays the unlocking. The lock image
 * is also the record of the state: ComeBackToOpen reads it to find the open bubbles, so the locks
 * must be set before.
 */
#include "games/kit/levels/level_bubble.h"

#include "engine/motion/tween.h"
#include "engine/ui/text.h"
#include "engine/widgets/button.h"
#include "foundation/audio/audio_manager.h"
#include "games/kit/pause/reminder.h"

namespace Zelto::LevelBubble {
namespace {

constexpr float kBurstSeconds = 0.3f, kRevealSeconds = 0.2f;

} // namespace

void SetOpen(const Ref<Object>& bubble, bool isOpen)
{
    bubble->Get("Text_number")->SetActive(isOpen);
    bubble->Get("Image_unlock")->SetActive(isOpen);
    bubble->Get("Image_lock")->SetActive(!isOpen);
}

void SnapTo(const Ref<Object>& content, const Ref<Object>& target)
{
    const Affine toView = content->Ancestor(2)->ToWorld().Inverse();
    // Both points are taken in the view's units, so the scroll so far cancels out: a target 300
    // below the content's own position gives y = 300 wherever the list stands.
    const Vec2 way = toView * content->WorldPosition().xy() - toView * target->WorldPosition().xy();
    content->SetAnchoredPosition({0, way.y});
}

void ComeBackToOpen(const Ref<Object>& content)
{
    std::vector<Ref<Object>> open;
    for (const Ref<Button>& bubble : content->AllInTree<Button>())
        if (!bubble->Get("Image_lock")->IsActive())
            open.push_back(bubble->object());
    Reminder::ComeBackTo(open);
}

Routine Pop(Ref<Object> bubble, Unlock unlock)
{
    const Ref<Object> lock = bubble->Get("Image_lock"), label = bubble->Get("Image_unlock");
    const Ref<Text> number = bubble->Get<Text>("Text_number");

    lock->SetActive(true);
    unlock.paopaoAni->SetWorldPosition(bubble->WorldPosition());
    // Added after the world position, which would overwrite it.
    unlock.paopaoAni->SetLocalPosition(unlock.paopaoAni->LocalPosition() + Vec3{0, unlock.lift, 0});
    unlock.paopaoAni->SetActive(true);
    co_await Seconds(kBurstSeconds);

    lock->SetActive(false);
    number->SetActive(true);
    number->SetAlpha(0);
    label->SetScale({0, 1, 1});
    label->SetLocalPosition({0, label->LocalPosition().y, 0});
    // Runs once the number has faded in, so the label is done 0.4 s after the effect starts. With
    // a shorter holdSeconds the routine ends first, hence the copy of labelX.
    const auto slideOut = [label, x = unlock.labelX] {
        label->SetActive(true);
        TweenScaleX(label, 1, kRevealSeconds);
        TweenLocalX(label, x, kRevealSeconds);
    };
    TweenAlpha(number, 1, kRevealSeconds).OnComplete({label.get(), slideOut});
    AudioManager::GetInstance()->PlayMinorEffectAudio(unlock.effect);
    co_await Seconds(unlock.holdSeconds);
    unlock.paopaoAni->SetActive(false);
}

} // namespace Zelto::LevelBubble
