#pragma once

#include <array>
#include <string_view>

#include "engine/gfx/bitmap.h"

namespace desk {

/// The tablet's camera, which looks at the table, and the corrections that a parent has chosen for its picture.
class Camera
{
public:
    enum Mode
    {
        Preview,
        Picture
    };

    /// From "rotation,flip,camera,portrait,mode"; any other text fails and changes nothing. The desk has one lens,
    /// whichever camera is named.
    void Configure(std::string_view text);
    void Reset() { mCorrections = {}; }

    /// What the lens sees, turned clockwise and then mirrored as chosen for the mode.
    engine::Bitmap Correct(engine::Bitmap picture, Mode mode) const;

private:
    struct Correction
    {
        int quarterTurns = 0;
        bool mirrored = false;
    };

    std::array<Correction, 2> mCorrections;
};

} // namespace desk
