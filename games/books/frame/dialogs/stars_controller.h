#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// The stars that were won appear and fly into a bottle (Books/StarAward).
class StarsController final : public Behaviour
{
public:
    Ref<Object> starParent; ///< Holds "0", "1" and "2".
    Ref<Object> bottle;     ///< Its cork, "Image", moves to "TargetPos".
    FIELDS(starParent, bottle)

    /// Show the object first. Hiding it ends the award without the action.
    void Show(int starCount, Action showDoneAction) { Start(Award(starCount, std::move(showDoneAction))); }

private:
    Routine Award(int starCount, Action showDoneAction);
};

} // namespace Zelto
