#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Belongs on a dialog that asks something in the middle of a game, and holds that game for as long as the dialog is
/// shown: time stands still, the line that is being said is cut, and no cards are read. When it is hidden the line of
/// the present step is said again, and what lies on the table then is read. The dialog itself may speak, and moves by
/// tweens in real time, also as it leaves.
///
/// A dialog that fades out calls GoOn as it begins to. Who leaves the game by it, or begins the cut sentence anew,
/// calls Leave, and nothing is said again; nor is it if the dialog is destroyed while it shows.
class GamePause final : public Component
{
public:
    /// True if a line had been cut. Else a game that has a better one than that of before may say it now.
    bool GoOn() { return EndPause(true); }
    void Leave() { EndPause(false); }

private:
    void OnShown() override;
    void OnHidden() override;
    bool EndPause(bool speaks);

    bool mIsOn = false;
};

} // namespace Zelto
