/*
 * Runs registered work phase by phase: a FrameWork keeps its address in its phase's list while it
 * lives, and RunFrame moves the clock on before it walks the lists.
 */
#include "engine/time/frame.h"

#include "engine/base/failure.h"
#include "engine/time/clock.h"

#include <array>
#include <vector>

namespace engine {
namespace {

auto& WorkByPhase()
{
    // Made on first use, because constants in other files may register before this one is set up.
    static std::array<std::vector<const FrameWork*>, size_t(Phase::Sweep) + 1> work;
    return work;
}

} // namespace

FrameWork::FrameWork(Phase phase, std::function<void()> work) : mPhase(phase), mWork(std::move(work))
{
    WorkByPhase()[size_t(phase)].push_back(this);
}

FrameWork::~FrameWork()
{
    std::erase(WorkByPhase()[size_t(mPhase)], this);
}

void RunFrame(double seconds)
{
    Clock::Advance(seconds);
    for (const auto& phase : WorkByPhase())
        for (size_t i = 0; i < phase.size(); ++i)
            Guarded(phase[i]->mWork);
}

} // namespace engine
