/*
 * Stamps copies of the target's current sprite where the target stands and lets them fade out.
 * Tick draws before it fades, so a new copy loses some alpha in the same call. While the target is
 * switched off neither step runs, and copies already made keep the alpha they had.
 */
#include "games/kit/effects/ghost_effect.h"

#include "engine/time/clock.h"

namespace Zelto {
namespace {

constexpr float durationTime = 0.2f;  // in which a copy fades
constexpr float spawnTimeval = 0.05f; // between two copies
constexpr Color ghostColor{1, 1, 1, 1};
constexpr Vec2 kGhostSize{401, 401};
constexpr int kGhostLayer = 5;

} // namespace

void GhostEffect::Init(Ref<Object> targetTrans, Ref<Object> ghostTrans)
{
    sr = targetTrans->Get<Image>();
    _ghostTrans = ghostTrans;
    openGhostEffect = openFade = true;
}

void GhostEffect::Tick()
{
    if (!openGhostEffect || !sr->object().OwnActiveFlag())
        return;
    DrawGhost();
    if (openFade)
        Fade();
}

void GhostEffect::DrawGhost()
{
    // With frames of 0.02 s the timer reads 0.06 after three calls and the fourth draws, so copies
    // come 0.08 s apart.
    if (spawnTimer < spawnTimeval) {
        spawnTimer += Clock::FrameTime();
        return;
    }
    spawnTimer = 0;

    const Ref<Object> ghost = Object::Make("ghost", _ghostTrans);
    ghost->SetSize(kGhostSize);
    ghost->SetWorldPosition(sr->object().WorldPosition());
    ghost->SetScale(sr->object().Scale());
    ghost->MakeFirst();
    ghost->layer = kGhostLayer;

    const Ref<Image> image = ghostList.emplace_back(ghost->Add<Image>());
    image->takesTouches = false;
    image->sprite = sr->sprite;
    image->color = ghostColor;
}

void GhostEffect::Fade()
{
    for (const Ref<Image>& ghost : ghostList) {
        if (ghost->color.a <= 0)
            ghost->object().Destroy();
        else
            ghost->SetAlpha(std::max(0.f, ghost->color.a - ghostColor.a / durationTime * Clock::FrameTime()));
    }
    // Drops the references that Destroy has emptied, or the next call would use them.
    std::erase_if(ghostList, [](const Ref<Image>& ghost) { return !ghost; });
}

} // namespace Zelto
