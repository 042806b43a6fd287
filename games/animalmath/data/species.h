#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "games/animalmath/data/slots.h"

namespace AnimalMath {

template <class T>
struct ByForm
{
    T child, adult;
    const T& Of(bool isChild) const { return isChild ? child : adult; }
};

/// How many pieces of food are asked for. Both ends of a range can come.
struct Amount
{
    struct Range
    {
        int fewest = 0, most = 0;
    };
    Range usually;
    int usualPercent = 100;
    Range otherwise{};
};

struct Appetite
{
    Amount single, sum;
};

struct Dish
{
    std::string_view food;
    int weight = 0;
};

/// At least three dishes, or no new pair would be left. Their weights add up to 100.
using Menu = std::array<Dish, 5>;

/// All that the code knows of a kind of animal.
struct Species
{
    struct Album
    {
        const char *title, *fact;
        const char* voice; ///< Says the fact.
    };
    struct Growing
    {
        int fewestSelectTimes, mostSelectTimes;
        int bodyScalePercent, adjustPercent;
    };
    struct ZooPlace
    {
        Vec2 size, position; ///< From the lower right corner of the area's landscape.
    };

    const char* key;
    const char* name;
    const char* voice; ///< Says the name.
    Album album;
    Growing growth;
    Appetite appetite;
    Menu menu;
    ByForm<Vec2> baseSize; ///< Of the figures' templates.
    ByForm<Vec2> fedSize;
    std::array<ByForm<ZooPlace>, kSlotsPerSpecies> places;
    float fedChildWidth = 0; ///< While it is fed, in place of the child's base width.

    /// "Child_tiger" or "Old_tiger": the name of a bundle, and of the figure's template in it.
    std::string FigureName(bool isChild) const;
};

/// In the order of the slots, and of the pack's lists.
extern const std::array<Species, kSpeciesCount> kSpecies;

} // namespace AnimalMath
