#include "shell/kit/fit/fits_screen.h"

#include "engine/device/screen.h"

namespace Zelto {
namespace {

constexpr float kWidestThing = 1400; ///< On an upright screen.

} // namespace

COMPONENT(FitsScreen);

float ScaleOnScreen(float lyingScale, bool shrinks)
{
    const Vec2 canvas = CanvasSize();
    return canvas.x > canvas.y ? lyingScale : shrinks ? std::min(1.f, canvas.x / kWidestThing) : 1;
}

void FitsScreen::OnCopied(const Component& original)
{
    const auto& twin = static_cast<const FitsScreen&>(original);
    mShift = twin.mShift;
    mScale = twin.mScale;
}

void FitsScreen::OnFrame()
{
    const Vec2 canvas = CanvasSize(), shift = canvas.x > canvas.y ? lyingShift : Vec2{};
    const float scale = ScaleOnScreen(lyingScale, shrinks);
    if (shift == mShift && scale == mScale)
        return;
    object().SetAnchoredPosition(object().AnchoredPosition() + shift - std::exchange(mShift, shift));
    object().SetScale(object().Scale() * (scale / std::exchange(mScale, scale)));
}

} // namespace Zelto
