/*
 * Animates UI images: one component fades by a tween on request, the other fills a little each
 * frame.
 */
#include "foundation/motion/image_effects.h"

#include "engine/motion/tween.h"
#include "engine/time/clock.h"

namespace Zelto {
namespace {

constexpr float kLightningFillSeconds = 0.3f;

} // namespace

COMPONENT(ImageAlpha);
COMPONENT(Lightning);

void ImageAlpha::Play(float fromValue, float toValue, float duration)
{
    const Ref<Image> image = Get<Image>();
    // Both colours are built from the image's colour at the time of the call, so changes to it
    // during the fade are overwritten.
    TweenColorValue(image->color.WithAlpha(fromValue), image->color.WithAlpha(toValue), duration,
                    Unowned([image](Color color) { image->color = color; }), object());
}

void Lightning::OnFrame()
{
    // From empty to full takes 0.3 seconds: a frame of 0.03 seconds adds 0.1. The clamp ends it at
    // exactly 1.
    if (img && img->fillAmount < 1)
        img->fillAmount = Clamp01(img->fillAmount + Clock::FrameTime() / kLightningFillSeconds);
}

} // namespace Zelto
