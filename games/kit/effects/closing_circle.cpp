#include "games/kit/effects/closing_circle.h"

#include "engine/scene/cut.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"

namespace Zelto {
namespace {

// The tiling eases towards an aim that it never reaches: the circle counts as closed half way there.
constexpr float kAimedTiling = 100, kClosedTiling = 50;
constexpr float kCoverScale = 22;   ///< Of the object, while it closes.
constexpr float _lerpValue = 0.01f; // The share of the way that one frame goes.

} // namespace

COMPONENT(ClosingCircle);

void ClosingCircle::Close(Action onClosed)
{
    mOnClosed = std::move(onClosed);
    _isPlayMask = true;
    object().SetScale(kCoverScale);
    SetTiling(1);
    SetActive(true);
}

void ClosingCircle::OnFrame()
{
    if (!_isPlayMask)
        return;
    if (_scale <= kClosedTiling)
        return SetTiling(Lerp(_scale, kAimedTiling, _lerpValue));

    _isPlayMask = false;
    Scene::AboutToCut().SendGuarded(); // What follows emerges from the dark.
    SetTiling(1);
    SetActive(false);
    mOnClosed();
}

void ClosingCircle::SetTiling(float tiling)
{
    _scale = tiling;
    MaskTexture& mask = Get<Image>()->mask;
    mask.scale = {tiling, tiling};
    mask.offset = (Vec2{1, 1} - mask.scale) / 2;
}

} // namespace Zelto
