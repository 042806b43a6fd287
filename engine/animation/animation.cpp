/*
 * Turns a tree of timed steps into one pose for each part at a given moment. Sample makes the
 * moment a fraction of the animation and walks the steps in order; Once and Loop steps turn it
 * into a fraction of their own round and hand that to the steps inside. Moves and turns add up,
 * scales and alphas multiply, and for visibility the order of steps counts. Overlay blends two
 * such poses, guided by what each has touched.
 */
#include "engine/animation/animation.h"

#include <algorithm>

namespace engine {
namespace {

/// A loop that begins or ends while its animation goes on bends the parts into its pose, and back.
constexpr float kBendSeconds = 0.15f;

// Needs at least one key, in order of time. Beyond the first and last keys their values hold. Of
// keys at the same time the last wins, which makes a jump and keeps the division from a zero gap.
Vec2 ValueBetweenKeys(const std::vector<AnimationStep::Key>& keys, float time)
{
    const auto next = std::ranges::upper_bound(keys, time, {}, &AnimationStep::Key::time);
    if (next == keys.begin())
        return next->value;
    const auto& last = next[-1];
    if (next == keys.end())
        return last.value;
    return Lerp(last.value, next->value, Eased(next->ease, (time - last.time) / (next->time - last.time)));
}

float TimeInRound(const AnimationStep& step, float time)
{
    const float along =
        step.end > step.start ? Clamp01((time - step.start) / (step.end - step.start)) : time >= step.end;
    const float rounds = along * step.rounds + step.phase;
    // A step of whole rounds ends at 1 and does not fall back to 0. With 2 rounds from 0 to 1,
    // time 0.75 gives 1.5 rounds and so 0.5, while time 1 gives 1.
    const float inRound = along == 1 && step.phase == 0 ? 1 : rounds - std::floor(rounds);
    return step.reversed ? 1 - inRound : inRound;
}

/// How far the loop has bent the parts. Both times are fractions of so many seconds.
float BendOf(const AnimationStep& loop, float time, float seconds)
{
    // No bending is needed where the loop starts or ends together with what is around it. A loop
    // of 0.4 s bends for 0.1 s, so 0.05 s after a later start the share is 0.5.
    const float bend = std::min(kBendSeconds, (loop.end - loop.start) * seconds / 4);
    const float since = loop.start > 0 ? (time - loop.start) * seconds : bend;
    const float until = loop.end < 1 ? (loop.end - time) * seconds : bend;
    return bend > 0 ? Clamp01(std::min(since, until) / bend) : 1;
}

/// `waiting` says that a step further out has not begun: keys then give their first values, and nothing else acts.
/// `seconds` is the length of what the step's times are fractions of, and `bend` the share of the turns that counts.
void SampleStep(const AnimationStep& step, float time, float seconds, bool waiting, float bend,
                std::span<PartPose> poses)
{
    using Kind = AnimationStep::Kind;
    using Visibility = PartPose::Visibility;

    waiting = waiting || time < step.start;
    // The end counts as running only if it is also the end of the round around it, so a Show up to
    // 1 holds in the last moment.
    const bool running = !waiting && (time < step.end || step.end >= 1);
    const float inner = TimeInRound(step, time);
    PartPose& pose = poses[step.part];

    switch (step.kind) {
    case Kind::Loop:
        if (!running)
            break;
        bend *= BendOf(step, time, seconds);
        [[fallthrough]];
    case Kind::Once:
        for (const AnimationStep& innerStep : step.steps)
            SampleStep(innerStep, inner, (step.end - step.start) * seconds / step.rounds, waiting, bend, poses);
        break;
    case Kind::Move:
        pose.move += ValueBetweenKeys(step.keys, inner);
        pose.touched |= PartPose::Move;
        break;
    case Kind::Turn:
        pose.turn += ValueBetweenKeys(step.keys, inner).x * bend;
        pose.touched |= PartPose::Turn;
        break;
    case Kind::Scale:
        pose.scale = pose.scale * ValueBetweenKeys(step.keys, inner);
        pose.touched |= PartPose::Scale;
        break;
    case Kind::Alpha:
        pose.alpha *= ValueBetweenKeys(step.keys, inner).x;
        pose.touched |= PartPose::Alpha;
        break;
    case Kind::Show:
        // Outside its time a Show keeps the part unseen, but only if no earlier step has decided,
        // so several Shows can share one part.
        if (running || pose.visibility == Visibility::AsDrawn)
            pose.visibility = running ? Visibility::Shown : Visibility::Waiting;
        pose.touched |= PartPose::Sight;
        break;
    case Kind::Hide:
        if (running)
            pose.visibility = Visibility::Hidden;
        pose.touched |= PartPose::Sight;
        break;
    }
}

void MarkStepParts(const std::vector<AnimationStep>& steps, std::vector<bool>& touched)
{
    for (const AnimationStep& step : steps) {
        if (step.kind == AnimationStep::Kind::Once || step.kind == AnimationStep::Kind::Loop)
            MarkStepParts(step.steps, touched);
        else
            touched[step.part] = true;
    }
}

} // namespace

void PartPose::Overlay(const PartPose& above, float weight)
{
    if (above.touched & Move)
        move = Lerp(move, above.move, weight);
    if (above.touched & Turn)
        turn = Lerp(turn, above.turn, weight);
    if (above.touched & Scale)
        scale = Lerp(scale, above.scale, weight);
    if (above.touched & Alpha)
        alpha = Lerp(alpha, above.alpha, weight);
    // Sight cannot be blended, so it changes over above half the weight.
    if (above.touched & Sight && weight > 0.5f)
        visibility = above.visibility;
    touched |= above.touched;
}

void Animation::Sample(float seconds, std::span<PartPose> poses) const
{
    for (const AnimationStep& step : steps)
        SampleStep(step, Clamp01(seconds / length), length, false, 1, poses);
}

void Animation::MarkParts(std::vector<bool>& touched) const
{
    MarkStepParts(steps, touched);
}

} // namespace engine
