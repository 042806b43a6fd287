/*
 * Turns the feeding counts in the save into three decisions: whether a closed area opens, whether
 * a visit to a slot still counts, and which album cards are new. They share AnimalSave::Progress()
 * and one slot numbering, by area, then species, then place within the species. EarnCards marks
 * what it hands out, so a card is given once.
 */
#include "games/animalmath/zoo/zoo_rules.h"

#include <numeric>

#include "games/animalmath/data/animal_data_manager.h"

namespace AnimalMath {
namespace {

constexpr int kFullFeedCoolDownSeconds = 1800, kVisitsUntilFull = 2;
constexpr int kFeedingsForWellFedCard = 10;

int FirstSlotOf(Area area, int species)
{
    return int(area) * kSlotsPerArea + species * kSlotsPerSpecies;
}

std::int64_t SumOfSpecies(const std::array<int, kSlotCount>& counts, Area area, int species)
{
    const auto first = counts.begin() + FirstSlotOf(area, species);
    return std::accumulate(first, first + kSlotsPerSpecies, std::int64_t());
}

} // namespace

void CheckUnlockMap()
{
    // Areas open in order, at most one for a call: Desert is considered only when Grassland is
    // already open.
    const Area closed = UnlockFlag(Area::Grassland).IsSet() ? Area::Desert : Area::Grassland;
    if (UnlockFlag(closed).IsSet())
        return;
    // Stepping the enum back by one gives the area before, so the order of the Area values
    // matters. A single unfed species keeps the next area closed.
    for (int species = 0; species < kSpeciesPerArea; ++species)
        if (SumOfSpecies(AnimalSave::Progress().animalFeedCount, Area(int(closed) - 1), species) < 1)
            return;
    UnlockFlag(closed).Store();
}

bool CheckFullFeed(int id)
{
    SaveLevelData& progress = AnimalSave::Progress();
    // The count is reset here, on the check, and not by a timer. Counts 0 and 1 then still let a
    // visit count, and 2 does not.
    if (!progress.IsStampedWithin(id, kFullFeedCoolDownSeconds + 1))
        progress.animalFeedFullCounts[id] = 0;
    return progress.animalFeedFullCounts[id] < kVisitsUntilFull;
}

std::vector<AlbumCard> EarnCards(Area area)
{
    SaveLevelData& progress = AnimalSave::Progress();
    std::vector<AlbumCard> cards;
    const auto earn = [&](AlbumCard card) {
        // The kind serves as the offset within the species, so Adult and WellFed take the first
        // two places of its slots.
        int& isEarned = progress.animalCollect[FirstSlotOf(area, card.species) + card.kind];
        if (isEarned != 0)
            return;
        isEarned = 1;
        ++progress.collectGetTimes[int(area)];
        cards.push_back(card);
    };

    for (int place = 0; place < kSlotsPerArea; ++place) {
        const int slot = FirstSlotOf(area, 0) + place;
        const Growth growth = AnimalDataManager::GetAnimalGrowthValue(GameDataManager::GetAnimalName(slot));
        // Several slots belong to one species. A second grown animal asks for the same card again,
        // and the mark set by earn makes that harmless.
        if (!growth.IsChild(progress.animalFeedCount[slot]))
            earn({SpeciesOf(place), AlbumCard::Adult});
    }
    for (int species = 0; species < kSpeciesPerArea; ++species)
        if (SumOfSpecies(progress.animalFeedTimes, area, species) >= kFeedingsForWellFedCard)
            earn({species, AlbumCard::WellFed});
    return cards;
}

} // namespace AnimalMath
