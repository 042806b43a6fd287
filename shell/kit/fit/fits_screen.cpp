#include "shell/kit/fit/fits_screen.h"

#include "engine/device/screen.h"

namespace Zelto {
namespace {

constexpr float kArtWidth = 1500;

} // namespace

COMPONENT(FitsScreen);

void FitsScreen::OnCopied(const Component& original)
{
    const auto& twin = static_cast<const FitsScreen&>(original);
    mShift = twin.mShift;
    mScale = twin.mScale;
}

void FitsScreen::OnFrame()
{
    const Vec2 canvas = CanvasSize();
    const bool isLying = canvas.x > canvas.y;
    const Vec2 shift = isLying ? lyingShift : Vec2{};
    const float scale = isLying ? lyingScale : shrinks ? std::min(1.f, canvas.x / kArtWidth) : 1;
    if (shift == mShift && scale == mScale)
        return;
    object().SetAnchoredPosition(object().AnchoredPosition() + shift - std::exchange(mShift, shift));
    object().SetScale(object().Scale() * (scale / std::exchange(mScale, scale)));
}

} // namespace Zelto
