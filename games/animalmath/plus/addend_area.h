#pragma once

#include "engine/ui/image.h"
#include "games/animalmath/kit/order.h"
#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// One of the machine's two tanks: the shadows of the pieces that are asked for, and on them those that were laid.
class AddendArea final : public Component, private ZooWords
{
public:
    /// The children of an item, in their order.
    enum Layer
    {
        Shadow,
        Picture,
        Surplus,
        Frame,
        Landing
    };

    Ref<Image> foodIcon, countFrame;
    Ref<Object> outPos; ///< Where the machine sucks the pieces in.
    std::string itemName;
    FIELDS(foodIcon, countFrame, outPos, itemName)

    /// Shows all that is asked for, for a moment.
    Routine ShowQuestion(Portion portion);

    /// Shows so many laid pieces, one after the other; none, at once.
    Routine Rebuild(int count);
    void LogRebuild(int count) const;
    void Clear();
    /// Blinks the pieces that are too many, or the places that are still empty.
    Routine TwinkleFoodAnimation(int count);
    void SetFoodShadowLight(bool active) const;

    const std::vector<Ref<Object>>& Items() const { return mItems; }
    int Asked() const { return mPortion.count; }
    int shownCount = 0; ///< By the last rebuild.

private:
    void MakeRoomFor(int items);
    Ref<Object> AddItem();
    void ShowCount(int count) const;

    Portion mPortion;
    Ref<Object> mGrid;
    std::vector<Ref<Object>> mItems;
};

} // namespace AnimalMath
