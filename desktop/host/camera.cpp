/*
 * Keeps one correction for each camera mode and applies it to pictures: Configure checks and
 * stores it, and Correct later makes the quarter turns first and the mirroring last.
 */
#include "desktop/host/camera.h"

#include <algorithm>

#include "desktop/host/payload.h"

namespace desk {
namespace {

engine::Bitmap TurnedClockwise(const engine::Bitmap& picture)
{
    engine::Bitmap turned(picture.height, picture.width);
    // Each row becomes a column, the top row the rightmost one. A picture 3 wide and 2 high
    // becomes 2 wide and 3 high, and its pixel (0, 0) moves to (1, 0).
    for (int row = 0; row < picture.height; ++row)
        for (int x = 0; x < picture.width; ++x)
            turned(picture.height - 1 - row, x) = picture(x, row);
    return turned;
}

} // namespace

void Camera::Configure(std::string_view text)
{
    const auto [degrees, flip, camera, portrait, mode] = NumbersOf<5>(text);
    const auto isFlag = [](double value) { return value == 0 || value == 1; };
    // All checks come before the assignment, so a refused text leaves the old correction standing.
    // The check of the mode also keeps the index below within the two corrections.
    if ((degrees != 0 && degrees != 90 && degrees != 180 && degrees != 270) || !isFlag(flip) || !isFlag(mode))
        engine::Fail("\"{}\" is no camera configuration", text);
    // Degrees become quarter turns, 270 for example 3.
    mCorrections[int(mode)] = {int(degrees) / 90, flip == 1};
}

engine::Bitmap Camera::Correct(engine::Bitmap picture, Mode mode) const
{
    for (int turn = 0; turn < mCorrections[mode].quarterTurns; ++turn)
        picture = TurnedClockwise(picture);
    if (mCorrections[mode].mirrored)
        for (int row = 0; row < picture.height; ++row)
            std::reverse(&picture(0, row), &picture(0, row) + picture.width);
    return picture;
}

} // namespace desk
