#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "foundation/prelude.h"

namespace Zelto::PictureBook {

constexpr float MASKFADE_Time = 0.5f;

inline Tween FadeIn(const Ref<Graphic>& graphic, float seconds, float to = 1)
{
    graphic->SetAlpha(0);
    return TweenAlpha(graphic, to, seconds);
}

/// Half darkens what lies behind a dialog.
inline void Dim(const Ref<Graphic>& mask, float seconds)
{
    FadeIn(mask, seconds, 0.5f);
}

} // namespace Zelto::PictureBook
