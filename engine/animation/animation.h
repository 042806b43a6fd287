#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/motion/ease.h"

namespace engine {

/// How one part differs from the way it was drawn or laid out.
struct PartPose
{
    enum Aspect : unsigned char
    {
        Move = 1,
        Turn = 2,
        Scale = 4,
        Alpha = 8,
        Sight = 16
    };
    /// Of two steps that disagree, the later one wins, but Waiting never does.
    enum class Visibility : unsigned char
    {
        AsDrawn,
        Waiting,
        Hidden,
        Shown
    };

    Vec2 move;
    float turn = 0; ///< Degrees, clockwise.
    Vec2 scale{1, 1};
    float alpha = 1;
    Visibility visibility = Visibility::AsDrawn;
    unsigned char touched = 0; ///< The aspects that some step has spoken of.

    bool Visible(bool asDrawn) const
    {
        return visibility == Visibility::AsDrawn ? asDrawn : visibility == Visibility::Shown;
    }

    /// Takes over what `above` has touched; a weight below 1 goes only that part of the way.
    void Overlay(const PartPose& above, float weight);
};

/// One thing that happens in an animation. All its times are fractions of the step around it, so it fits any length.
struct AnimationStep
{
    enum class Kind
    {
        Once,
        Loop,
        Move,
        Turn,
        Scale,
        Alpha,
        Show,
        Hide
    };
    struct Key
    {
        float time;
        Vec2 value;
        Ease ease; ///< Of the way that leads to this key.
    };

    Kind kind = Kind::Once;
    float start = 0, end = 1;
    float rounds = 1;
    float phase = 0; ///< How far into its first round it begins.
    bool reversed = false;
    int part = 0;
    std::vector<Key> keys;            ///< Of Move, Turn, Scale and Alpha.
    std::vector<AnimationStep> steps; ///< Of Once and Loop.
};

/// A named animation.
struct Animation
{
    std::string name;
    float length = 0;
    std::vector<AnimationStep> steps;

    /// Adds the pose at that moment to `poses`, which has an element for each part. Beyond the end the last one holds.
    void Sample(float seconds, std::span<PartPose> poses) const;

    /// Sets the flag of each part that the animation ever touches.
    void MarkParts(std::vector<bool>& touched) const;
};

} // namespace engine
