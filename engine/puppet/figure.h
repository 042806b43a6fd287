#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/animation.h"
#include "engine/animation/script.h"

namespace engine {

/// What a built .puppet file holds. All places are canvas units from the figure's origin, y upwards.
struct Figure
{
    struct Part
    {
        std::string name;
        int parent = -1;
        Vec2 joint;
        float tilt = 0; ///< Of its own axes, along which it is scaled; degrees, clockwise.
        bool visible = true;
    };

    /// A rectangle of an atlas picture that moves with a part.
    struct Piece
    {
        int part = 0;
        int picture = 0;
        Rect place;
        Rect source; ///< Fractions of the picture from its lower left, so that a skin of any size fits.
    };

    /// Where a pose has taken a part's pieces.
    struct Placement
    {
        Affine transform;
        float alpha = 1; ///< 0 for what is hidden.
    };

    Rect frame;
    std::vector<std::string> pictures; ///< Names of assets in the file's own folder.
    std::vector<Part> parts;           ///< The first is the whole figure; parents come before their children.
    std::vector<Piece> pieces;         ///< In drawing order.
    std::vector<Animation> animations;

    /// Fails, naming file and line, unless the text is sound in every way.
    static Figure Read(std::string_view file, std::string_view text);

    /// All but the animations, as lines that go in front of the script they were made from.
    std::string Lines() const;

    std::vector<ScriptPart> ScriptParts() const;
    const Animation* FindAnimation(std::string_view name) const;
    std::vector<Placement> Place(std::span<const PartPose> poses) const;
};

} // namespace engine
