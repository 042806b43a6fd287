#pragma once

#include <deque>
#include <optional>

#include "games/frame/packs/book_page.h"

namespace Zelto::PictureBook {

/// The newest sightings of the fingertip. It smooths out single frames in which the camera lost or imagined it.
class FingerQueue
{
public:
    using Sample = std::optional<Point2f>;
    static constexpr size_t kCapacity = 5;

    void InsertFingerPosition(Sample sample);
    /// In a full queue a finger that has gone stays where it was last seen, and one that is back must fill the queue.
    Sample GetFingerPosition() const;
    void Clear() { mSamples.clear(); }

private:
    std::deque<Sample> mSamples;
};

/// A tip lights the cell of a grid in which the thing lies.
struct TipRules
{
    float coolDownSeconds;
    int rows, columns;

    struct Cell
    {
        int column, row; ///< From the upper left.
        bool operator==(const Cell&) const = default;
    };

    static TipRules For(Difficulty difficulty);
    Cell CellOf(Point2f pointInPage) const;
};

int StarsForTips(int tipClickCount);

/// On a layer of this size whose origin is its middle.
template <class Vector>
Vector PlaceOfPagePoint(Point2f point, Vector size)
{
    return {size.x * (point.x - 0.5f), size.y * (0.5f - point.y)};
}

} // namespace Zelto::PictureBook
