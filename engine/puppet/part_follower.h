#pragma once

#include "engine/puppet/puppet.h"

namespace engine {

/// Pins its object, a child of a puppet's, to one of the figure's parts. Lay it out where it belongs on the figure at
/// rest: it then moves, turns and grows with that part.
class PartFollower final : public Component
{
public:
    std::string part;
    /// Off, only the position follows: for a text that stays upright.
    bool turns = true;
    FIELDS(part, turns)

private:
    friend void FollowParts();
    void OnCopied(const Component& original) override;
    void OnShown() override;
    void OnHidden() override;
    void Follow();

    struct Rest
    {
        Vec3 position, scale, angles;
    };
    std::optional<Rest> mRest;
};

} // namespace engine
