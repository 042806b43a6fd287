#include "shell/kit/fit/fits_screen.h"

#include "engine/device/screen.h"

namespace Zelto {
namespace {

constexpr float kWidestThing = 1400; ///< On an upright screen.

} // namespace

COMPONENT(FitsScreen);

bool IsLying()
{
    return Screen().width > Screen().height;
}

float ScaleOnScreen(float lyingScale, bool shrinks)
{
    return IsLying() ? lyingScale : shrinks ? std::min(1.f, CanvasSize().x / kWidestThing) : 1;
}

void FitsScreen::OnCopied(const Component& original)
{
    const auto& twin = static_cast<const FitsScreen&>(original);
    mShift = twin.mShift;
    mScale = twin.mScale;
}

void FitsScreen::OnFrame()
{
    const Vec2 shift = IsLying() ? lyingShift : Vec2{};
    const float scale = ScaleOnScreen(lyingScale, shrinks);
    if (shift == mShift && scale == mScale)
        return;
    object().SetAnchoredPosition(object().AnchoredPosition() + shift - std::exchange(mShift, shift));
    object().SetScale(object().Scale() * (scale / std::exchange(mScale, scale)));
}

} // namespace Zelto
