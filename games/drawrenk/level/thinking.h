#pragma once

#include "games/drawrenk/level/cartoon_words.h"

namespace Zelto::DrawRENK {

/// The hero racks his brains: `use=DrawRENK/Stage/Thinking`.
class Thinking final : public Component
{
public:
    /// Appears, and has three ideas. It ends a while after the last one, and stays shown.
    Routine Think();
};

} // namespace Zelto::DrawRENK
