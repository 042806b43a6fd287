/*
 * Finds how near each pixel is to pixels of a chosen kind, by exact distances in two passes, and
 * gives the paper's colour at an opacity.
 */
#pragma once

#include <algorithm>
#include <cmath>

#include "desktop/table/picture.h"

namespace desk::vision {

/// For every pixel, how much of it (0 to 255) lies within `reach` of a pixel for which `isSource` holds.
template <class IsSource>
std::vector<uint8_t> Nearness(const Picture& picture, int reach, IsSource isSource)
{
    const int width = picture.width, height = picture.height, far = reach + 1;
    // Distance to the nearest source in the same column, capped at `far`: downwards first, then
    // upwards.
    std::vector<int> inColumn(picture.pixels.size());
    for (size_t i = 0; i < inColumn.size(); ++i)
        inColumn[i] = isSource(picture.pixels[i]) ? 0
                      : i < size_t(width)         ? far
                                                  : std::min(far, inColumn[i - width] + 1);
    for (size_t i = inColumn.size() - width; i-- > 0;)
        inColumn[i] = std::min(inColumn[i], inColumn[i + width] + 1);

    std::vector<uint8_t> nearness(inColumn.size());
    for (int y = 0; y < height; ++y) {
        const int* const row = &inColumn[size_t(y) * width];
        for (int x = 0; x < width; ++x) {
            int squared = row[x] * row[x];
            // Columns further away than the best distance so far can't improve it.
            for (int dx = 1; dx * dx < squared; ++dx) {
                const int dy = std::min(row[std::max(x - dx, 0)], row[std::min(x + dx, width - 1)]);
                squared = std::min(squared, dx * dx + dy * dy);
            }
            // Fades out over one pixel: with a reach of 2, distance 2 gives 255, the root of 5
            // gives 194 and 3 gives 0.
            nearness[size_t(y) * width + x] = uint8_t(255 * engine::Clamp01(float(far) - std::sqrt(float(squared))));
        }
    }
    return nearness;
}

constexpr uint32_t Cream(uint32_t alpha)
{
    // Premultiplied: a channel of 200 at alpha 128 becomes 100.
    const auto channel = [&](int shift) { return (kCream >> shift & 255) * alpha / 255 << shift; };
    return alpha << 24 | channel(16) | channel(8) | channel(0);
}

} // namespace desk::vision
