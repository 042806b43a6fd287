/*
 * Counts a wait down by the frame time and, once it is used up, draws the next wait and starts a
 * random animation of the object's Puppet.
 */
#include "engine/base/random.h"
#include "engine/puppet/puppet.h"
#include "engine/time/clock.h"
#include "foundation/prelude.h"

namespace Zelto::CardNumber {

/// Lets a bystander play any of its animations now and then.
class RandomPlaySkele final : public Component
{
    static constexpr int kLeastSeconds = 5, kMostSeconds = 9;

    void OnFrame() override
    {
        mWaitPlayTime -= Clock::FrameTime();
        if (mWaitPlayTime > 0)
            return;
        // Both bounds can come up: the remainder of 5 is 0 to 4, so the wait is 5 to 9 seconds.
        mWaitPlayTime = float(kLeastSeconds + mChance.Bits() % (kMostSeconds - kLeastSeconds + 1));
        if (const std::vector<std::string> names = Get<Puppet>()->Names(); !names.empty())
            Get<Puppet>()->Play(names[mChance.Bits() % names.size()]);
    }

    float mWaitPlayTime = 0;
    RandomStream mChance{RandomBits()};
};

COMPONENT(RandomPlaySkele);

} // namespace Zelto::CardNumber
