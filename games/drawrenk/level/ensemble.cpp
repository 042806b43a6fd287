/*
 * Passes each order on to every puppet in turn, so that several puppets act as one figure. They
 * share one position, scale and direction, and differ only in what they wear. An empty group does
 * nothing. The tweens of Glide and GlideX are not handed back, so a caller that must wait for the
 * end has to time it by the seconds it gave.
 */
#include "games/drawrenk/level/ensemble.h"

namespace Zelto::DrawRENK {

void Ensemble::Appear(bool isShown) const
{
    for (const Ref<Puppet>& puppet : puppets)
        puppet->SetActive(isShown);
}

void Ensemble::Enter(float x, float y, float scale, bool isTurned) const
{
    for (const Ref<Puppet>& puppet : puppets) {
        // Placed and turned while still hidden, if they were, so that no puppet is seen at its old
        // place.
        CartoonWords::Put(puppet, x, y, scale);
        CartoonWords::Turned(puppet, isTurned);
    }
    Appear();
}

void Ensemble::Act(Name animation, bool loop) const
{
    for (const Ref<Puppet>& puppet : puppets)
        puppet->Play(animation, loop);
}

void Ensemble::ActThen(Name animation, Name thenLooping) const
{
    // Each puppet has its own follow-up, which starts when its own first animation is over.
    for (const Ref<Puppet>& puppet : puppets)
        StageWords::Plays(puppet, animation).Then(thenLooping);
}

void Ensemble::Glide(float x, float y, float seconds) const
{
    for (const Ref<Puppet>& puppet : puppets)
        CartoonWords::Glide(puppet, x, y, seconds);
}

void Ensemble::GlideX(float x, float seconds, Ease ease) const
{
    // Only x is changed, so a height set by Enter or by a tween on y is kept.
    for (const Ref<Puppet>& puppet : puppets)
        CartoonWords::GlideX(puppet, x, seconds).SetEase(ease);
}

} // namespace Zelto::DrawRENK
