/*
 * Decides which animals wear a sleep, hunger or play badge, draws random slots and forwards
 * analytics events. The three rules rest on WasFedWithin, which searches all slots of a species in
 * the current progress. PickBadges filters candidates by a rule and by the lists already drawn, so
 * sleepers have to be picked first, then the hungry, then the playful.
 */
#include "games/animalmath/data/commons.h"

#include "engine/base/random.h"
#include "foundation/analytics/event_tracker.h"
#include "games/animalmath/data/animal_save.h"

namespace AnimalMath::Commons {
namespace {

constexpr int kSecondsUntilPlayful = 300, kSecondsUntilHungry = 600;
constexpr int kVisitsUntilAsleep = 2;
constexpr int kMostBadgesOfAKind = 3;

/// Whether any slot of the species was fed within the last `seconds`, and had that many visits.
bool WasFedWithin(int seconds, int levelID, int visits = std::numeric_limits<int>::min())
{
    const SaveLevelData& progress = AnimalSave::Progress();
    // The whole species counts, whichever slot is asked about: slot 22 belongs to species 5, so
    // slots 20 to 23 are searched.
    const int first = SpeciesOf(levelID) * kSlotsPerSpecies;
    for (int slot = first; slot < first + kSlotsPerSpecies; ++slot)
        if (progress.IsStampedWithin(slot, seconds) && progress.animalFeedFullCounts[slot] >= visits)
            return true;
    return false;
}

Slots PickBadges(std::span<const int> slots, bool (*rule)(int), const Slots& taken, const Slots& alsoTaken)
{
    Slots candidates;
    for (const int slot : slots)
        if (rule(slot) && !std::ranges::count(taken, slot) && !std::ranges::count(alsoTaken, slot))
            candidates.push_back(slot);
    return GetRandomChooseNumber(candidates, kMostBadgesOfAKind);
}

} // namespace

bool isHungerState(int levelID)
{
    return !WasFedWithin(kSecondsUntilHungry, levelID);
}

bool isPlayState(int levelID)
{
    // Whoever is hungry passes this rule too: fed 700 seconds ago means both, 400 seconds ago only
    // playful. GetPlayAnimal therefore needs the hungry list to keep the badges apart.
    return !WasFedWithin(kSecondsUntilPlayful, levelID);
}

bool isSleepState(int levelID)
{
    // One and the same slot must have both the recent feeding and the two visits.
    return WasFedWithin(kSecondsUntilPlayful, levelID, kVisitsUntilAsleep);
}

Slots GetSleepAnimal(std::span<const int> levelID)
{
    return PickBadges(levelID, isSleepState, {}, {});
}

Slots GetHungerAnimal(std::span<const int> levelID, const Slots& sleepList)
{
    return PickBadges(levelID, isHungerState, sleepList, {});
}

Slots GetPlayAnimal(std::span<const int> levelID, const Slots& hungryList, const Slots& sleepList)
{
    return PickBadges(levelID, isPlayState, hungryList, sleepList);
}

std::vector<int> GetRandomChooseNumber(std::vector<int>& numberList, int n)
{
    std::vector<int> chosen;
    while (std::ssize(chosen) < n && !numberList.empty()) {
        const auto drawn = numberList.begin() + RandomInt(0, int(numberList.size()) - 1);
        chosen.push_back(*drawn);
        // Taking the number out keeps it from being drawn twice, and also shortens the caller's
        // list.
        numberList.erase(drawn);
    }
    return chosen;
}

std::array<bool, kSlotsPerArea> GetRandomAnimalId(int oldAnimalId)
{
    std::array<bool, kSlotsPerArea> isDrawn{};
    for (int first = 0; first < kSlotsPerArea; first += kSlotsPerSpecies) {
        std::vector<int> slots = {first, first + 1, first + 2, first + 3};
        // The old slot counts as one of its species' two. For 6 it is taken out of 4 to 7 and
        // marked, and one of 4, 5 and 7 joins it.
        const bool holdsOld = std::erase(slots, oldAnimalId) > 0;
        if (holdsOld)
            isDrawn[oldAnimalId] = true;
        for (const int slot : GetRandomChooseNumber(slots, holdsOld ? 1 : 2))
            isDrawn[slot] = true;
    }
    return isDrawn;
}

void SendGameEvent(std::string_view eventId)
{
    EventTracker::SendEvent(eventId);
}

void SendGameEvent(std::string_view eventId, const std::string& animalName)
{
    EventTracker::SendEvent(eventId, {{"animal_name", animalName}});
}

void SendGameEvent(std::string_view eventId, std::int64_t duration)
{
    EventTracker::SendEvent(eventId, {{EventConstants::KEY_DURATION, std::to_string(duration)}});
}

} // namespace AnimalMath::Commons
