#pragma once

#include <random>

#include "desktop/table/table.h"

namespace desk {

#pragma GCC visibility push(default)
/// How well the library sees. A camera over a mirror, in a kitchen's evening light, misses a card now and then, or
/// takes it for another one. Each look errs anew, and equal seeds err alike.
class Eyesight
{
public:
    /// `missed` is the share of all cards that a look misses; half as many are taken for others. Of fingertips that
    /// share is missed, and of pages taken for the next one. With 0 all is seen just as it lies there.
    explicit Eyesight(double missed = 0, unsigned seed = 1) : mMissed(missed), mRandom(seed) {}

    /// What one look finds in a frame.
    Layout See(Layout frame);
    /// What is read on a card; none if it is missed.
    std::optional<std::string> Read(Deck deck, const std::string& face);

private:
    bool Happens(double share) { return mMissed > 0 && Between(0, 1) < share; }
    double Between(double least, double most) { return std::uniform_real_distribution(least, most)(mRandom); }
    Vec2 Shaken(Vec2 place, Vec2 most);

    double mMissed;
    std::mt19937 mRandom;
};
#pragma GCC visibility pop

} // namespace desk
