/*
 * Compares the shift and scale the object should have with those already applied, and changes it
 * only by the difference. Because mShift and mScale hold just this component's part, moves and
 * scales made by other code survive a turn of the screen.
 */
#include "shell/kit/fit/fits_screen.h"

#include "engine/device/screen.h"

namespace Zelto {
namespace {

constexpr float kWidestThing = 1400; ///< On an upright screen.
constexpr float kLyingWidth = 4268;  ///< Of the canvas, on a screen of 16 to 10.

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
    // The copy already stands shifted and scaled; without these values it would be adjusted a
    // second time.
    const auto& twin = static_cast<const FitsScreen&>(original);
    mIsLying = twin.mIsLying;
    mShift = twin.mShift;
    mScale = twin.mScale;
}

float FitsScreen::ShareOfLyingLayout() const
{
    // A lying canvas 3201 wide gives 3201 / 4268 = 0.75.
    const float share = IsLying() && lyingScale > 1 ? std::min(1.f, CanvasSize().x / kLyingWidth) : 1;
    if (share == 1 || !object().Parent())
        return 1;
    const Ref<FitsScreen> around = object().Parent()->FindInAncestors<FitsScreen>();
    return around && around->lyingScale > 1 ? 1 : share; // It has drawn this together already.
}

void FitsScreen::OnFrame()
{
    const float share = ShareOfLyingLayout();
    const float scale = ScaleOnScreen(lyingScale, shrinks) * share;
    if (IsLying() == mIsLying && scale == mScale)
        return;
    mIsLying = IsLying();
    const Vec2 upright = object().AnchoredPosition() - mShift, lying = upright + lyingShift;
    const bool waitsOutside = std::abs(lying.y) > kCanvasHeight / 2; // It must not be drawn into sight.
    mShift = mIsLying ? Vec2{lying.x * share, waitsOutside ? lying.y : lying.y * share} - upright : Vec2();
    object().SetAnchoredPosition(upright + mShift);
    // Dividing by the old factor leaves the object's own scale intact: 2 becomes 3 at a factor of
    // 1.5, and 2 again at 1.
    object().SetScale(object().Scale() * (scale / std::exchange(mScale, scale)));
}

} // namespace Zelto
