#pragma once

#include <functional>

namespace engine {

constexpr double kSteppedFrameSeconds = 1.0 / 60;

/// The order inside a frame.
enum class Phase
{
    SceneSwitch, ///< What the last frame asked for. It stands first so that a finished frame is always fit to be seen.
    Starts,      ///< Started steps that are due.
    Outside,     ///< The other side of the doors takes its turn.
    Input,
    Physics,
    Answers, ///< What workers, loads and requests have brought.
    Steps,   ///< Per-frame steps, in the order in which the components started.
    Tweens,
    Tasks, ///< Timed tasks and routines.
    Sound, ///< Completions of voices, and videos.
    Puppets,
    LateStarts, ///< Started steps of components that were made in this frame.
    Layout,
    Draw,
    EndOfFrame, ///< Routines that wait for it.
    Sweep,      ///< Frees what was destroyed.
};

/// Advances the clock and runs all phases.
void RunFrame(double seconds = kSteppedFrameSeconds);

/// While this lives, its work runs in that phase of every frame. Usually a constant at file level.
class FrameWork
{
public:
    FrameWork(Phase phase, std::function<void()> work);
    FrameWork(const FrameWork&) = delete;
    ~FrameWork();

private:
    friend void RunFrame(double);
    Phase mPhase;
    std::function<void()> mWork;
};

} // namespace engine
