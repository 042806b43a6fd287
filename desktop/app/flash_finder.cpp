#include "desktop/app/flash_finder.h"

#include <cstdlib>

namespace desk {

using namespace engine;

namespace {

constexpr int kVisibleStep = 40;         ///< Of the 255 of a colour channel.
constexpr float kSmallestFlash = 0.002f; ///< Of the picture's pixels.
constexpr float kMotionBesideIt = 0.25f; ///< Of the flash's pixels may also differ between its neighbours.

/// The share of pixels whose colours differ visibly.
float Difference(const Bitmap& one, const Bitmap& other)
{
    size_t count = 0;
    for (size_t place = 0; place < one.pixels.size(); ++place) {
        const Pixel a = one.pixels[place], b = other.pixels[place];
        count += std::abs(a.r - b.r) > kVisibleStep || std::abs(a.g - b.g) > kVisibleStep ||
                 std::abs(a.b - b.b) > kVisibleStep;
    }
    return float(count) / float(one.pixels.size());
}

} // namespace

bool FlashFinder::Look(Bitmap picture)
{
    const bool isComparable =
        mBeforeLast.pixels.size() == picture.pixels.size() && mLast.pixels.size() == picture.pixels.size();
    bool isFlash = false;
    if (isComparable) {
        const float change = std::min(Difference(mLast, picture), Difference(mLast, mBeforeLast));
        isFlash = change >= kSmallestFlash && Difference(picture, mBeforeLast) <= change * kMotionBesideIt;
    }
    mBeforeLast = std::exchange(mLast, std::move(picture));
    return isFlash;
}

} // namespace desk
