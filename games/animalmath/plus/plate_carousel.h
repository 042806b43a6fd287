#pragma once

#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// The ring of small plates under the machine's spout, one for each unit of the sum card. Its children are the plates,
/// in the order in which they come under the spout.
class PlateCarousel final : public Component, private ZooWords
{
public:
    /// Shows so many plates, one after the other.
    Routine Rebuild(int count);
    /// Hides them all, and turns the ring back.
    void Clear();
    /// Brings the next plate under the spout.
    void RotatePlate();

    Ref<Object> Plate(int number) const { return object().Child(number); }
    int shownCount = 0; ///< By the last rebuild.

private:
    void OnBuilt() override;

    std::vector<Vec3> allSmallPlatePos;
    int rotatePlateCounts = 0;
};

} // namespace AnimalMath
