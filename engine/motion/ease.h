#pragma once

namespace engine {

enum class Ease
{
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InOutSine,
    OutBack,
    OutElastic,
    InOutElastic,
};

/// The ease of every tween that names none.
constexpr Ease kDefaultEase = Ease::OutQuad;

/// Takes 0 to 0 and 1 to 1.
float Eased(Ease ease, float t);

} // namespace engine
