#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Closes the hole in the mask texture of its object's image, around the object's own position. The image is 1200 high:
/// what is as high as the canvas would reach over a notch, with the hole off its place.
class ClosingCircle final : public Component
{
public:
    /// Takes 69 frames, whatever their length. The object then hides, and `onClosed` runs.
    void Close(Action onClosed);

private:
    void OnFrame() override;
    void SetTiling(float tiling);

    bool _isPlayMask = false;
    float _scale = 1; ///< The mask's tiling.
    Action mOnClosed;
};

} // namespace Zelto
