#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// From its first frame on, its object and all below it have a drawing order of their own. An object that has a canvas
/// already is left as it is.
class UIDepth final : public Component
{
public:
    int order = 0;
    std::string layer; ///< "Default" when unset.
    FIELDS(order, layer)

private:
    void OnStarted() override;
};

} // namespace Zelto
