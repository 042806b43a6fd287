#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto::PictureBook {

/// A score that counts up amid sparkles (Books/Marks).
class AwaededMarksController final : public Component
{
public:
    /// Adds to the total.
    void Show(int score);

private:
    void OnStarted() override;

    int mScore = 0;
};

} // namespace Zelto::PictureBook
