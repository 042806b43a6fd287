#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// Gives the voice channel a mouth: whenever a line sounds, its object's puppet plays "talk" over what it is doing.
class Narrator final : public Behaviour
{
    void OnFrame() override;

    bool mIsTalking = false;
};

} // namespace Zelto
