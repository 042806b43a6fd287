/*
 * Settles three small matters of the find game without touching the screen: where the fingertip
 * counts as being, which grid cell a tip lights and after what wait, and how many stars remain.
 */
#include "games/books/frame/find/find_rules.h"

#include <algorithm>

namespace Zelto::PictureBook {

void FingerQueue::InsertFingerPosition(Sample sample)
{
    if (mSamples.size() == kCapacity)
        mSamples.pop_front();
    mSamples.push_back(sample);
}

FingerQueue::Sample FingerQueue::GetFingerPosition() const
{
    const Sample newest = mSamples.empty() ? Sample() : mSamples.back();
    if (mSamples.size() < kCapacity)
        return newest;
    const auto hasFinger = [](const Sample& sample) { return sample.has_value(); };
    // After a single miss the next four sightings still yield nothing; the fifth pushes the gap
    // out of the queue and is returned.
    if (newest)
        return std::ranges::all_of(mSamples, hasFinger) ? newest : Sample();
    const auto lastSeen = std::find_if(mSamples.rbegin(), mSamples.rend(), hasFinger);
    return lastSeen == mSamples.rend() ? Sample() : *lastSeen;
}

TipRules TipRules::For(Difficulty difficulty)
{
    switch (difficulty) {
    case Difficulty::Medium: return {.coolDownSeconds = 20, .rows = 2, .columns = 2};
    case Difficulty::Difficult: return {.coolDownSeconds = 30, .rows = 2, .columns = 1};
    default: return {.coolDownSeconds = 10, .rows = 4, .columns = 2};
    }
}

TipRules::Cell TipRules::CellOf(Point2f point) const
{
    const auto stripe = [](float share, int count) {
        // In four rows 0.6 gives 2.4, so row 2; a share of 1 would give row 4 and is held at 3.
        return share > 0 ? int(std::min(share * count, count - 1.f)) : 0;
    };
    return {stripe(point.x, columns), stripe(point.y, rows)};
}

int StarsForTips(int tipClickCount)
{
    return tipClickCount <= 2 ? 3 : tipClickCount <= 4 ? 2 : tipClickCount <= 6 ? 1 : 0;
}

} // namespace Zelto::PictureBook
