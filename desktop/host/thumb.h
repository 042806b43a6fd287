#pragma once

#include <optional>

#include "engine/base/math.h"

namespace desk {

/// The thumb of a hand that holds the tablet, and so rests on its screen. Works the app's input.
class Thumb
{
public:
    /// Comes down at this pixel; one that is down slides there.
    void Lay(engine::Vec2 pixel);
    void TakeAway();

    const std::optional<engine::Vec2>& Pixel() const { return mPixel; }

private:
    std::optional<engine::Vec2> mPixel;
};

Thumb& TheThumb();

} // namespace desk
