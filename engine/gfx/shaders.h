#pragma once

#include <array>

namespace engine {

/// Where a pixel's colour comes from.
enum class Shading
{
    Plain,
    Rgba,
    Yuv
};

/// The texture units, in the order in which the programs expect them.
enum TextureUnit
{
    kPictureUnit,
    kUUnit,
    kVUnit,
    kMaskUnit,
    kLayerUnit,
    kUnitCount
};

struct Program
{
    unsigned id = 0;
    int pixelSize = -1; ///< Places of uniforms.
    int maskPlacement = -1;
};

/// One program for each combination, compiled at its first use: drawing in software pays for every unused feature.
class Shaders
{
public:
    Shaders() = default;
    Shaders(const Shaders&) = delete;
    ~Shaders();

    /// With a layer, the colour comes from there and only the coverage from what is drawn.
    const Program& For(Shading shading, bool masked, bool layered);

private:
    std::array<Program, 3 * 2 * 2> mPrograms;
};

} // namespace engine
