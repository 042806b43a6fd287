#pragma once

#include "games/drawrenk/level/cartoon_words.h"

namespace Zelto::DrawRENK {

/// Puppets that do everything together. Each wears a drawing of its own, so they cannot be one.
struct Ensemble
{
    using Name = StageWords::Name;

    std::vector<Ref<Puppet>> puppets;

    void Appear(bool isShown = true) const;
    void Enter(float x, float y, float scale, bool isTurned = false) const;
    void Leave() const { Appear(false); }

    void Act(Name animation, bool loop = StageWords::Once) const;
    void ActThen(Name animation, Name thenLooping) const;

    void Glide(float x, float y, float seconds) const;
    void GlideX(float x, float seconds, Ease ease = kDefaultEase) const;
};

} // namespace Zelto::DrawRENK
