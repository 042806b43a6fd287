#pragma once

#include "engine/scene/object.h"
#include "foundation/prelude.h"

namespace Zelto::DrawRENK {

/// Layers that pass by without end: one that has gone far enough is put back behind the others.
struct MovingBackground
{
    static constexpr Vec2 kLeft{-1, 0}, kRight{1, 0}, kUp{0, 1};

    Vec2 direction;
    float threshold; ///< From the parent's origin, along the direction.
    float span;      ///< How far a layer is put back.
    float bgSpeed = 1000;
    bool IsBgMove = false;
    std::vector<Ref<Object>> bgs;

    /// For every frame.
    void BGMove() const;
};

} // namespace Zelto::DrawRENK
