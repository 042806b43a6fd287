#include "desktop/app/flash_finder.h"

#include <cstdlib>

namespace desk {

using namespace engine;

namespace {

constexpr int kVisibleStep = 40;         ///< Of the 255 of a colour channel.
constexpr float kSmallestFlash = 0.002f; ///< Of the picture's pixels.
constexpr float kMotionBesideIt = 0.25f; ///< Of the flash's pixels may also change elsewhere.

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
    if (!mFrames.empty() && mFrames.back().pixels.size() != picture.pixels.size())
        mFrames.clear(); // the screen has turned
    mFrames.push_back(std::move(picture));
    if (mFrames.size() <= 2 * kFramesLate)
        return false;

    const Bitmap &before = mFrames[1], &frame = mFrames[2], &after = mFrames[3];
    const float change = std::min(Difference(frame, before), Difference(frame, after));
    const float motion = change * kMotionBesideIt;
    const bool isFlash = change >= kSmallestFlash && Difference(before, after) <= motion &&
                         std::min(Difference(mFrames[0], before), Difference(after, mFrames[4])) <= motion;
    mFrames.pop_front();
    return isFlash;
}

} // namespace desk
