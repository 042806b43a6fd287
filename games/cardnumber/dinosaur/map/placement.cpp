/*
 * Draws a random set of map spots and gives each a dinosaur id. A candidate list is built from the
 * current row of dragonsMap, and the drawing marks or removes its entries to limit repeats.
 */
#include "games/cardnumber/dinosaur/map/placement.h"

#include "engine/base/random.h"
#include "foundation/log/log.h"
#include "games/cardnumber/dinosaur/data/common.h"
#include "games/cardnumber/dinosaur/data/math_utils.h"

namespace Zelto::CardNumber {
namespace {

constexpr int kFewestPlaced = 4, kMostPlaced = 6;
constexpr int kKindsFromTheStart = 9;

} // namespace

std::vector<PlacedDinosaur> DrawPlacement(const GameSave& save, int freeSpot)
{
    const int count = RandomInt(kFewestPlaced, kMostPlaced + 1);
    Log::I("carPos:{}", freeSpot);
    const std::vector<int> spots = MathUtils::RandowSelectInRange(kMapSpots, count, freeSpot);

    struct Candidate
    {
        int id;
        bool isPicked;
    };
    std::vector<Candidate> candidates;
    std::optional<int> next;
    for (const int id : Common::dragonsMap[Common::mapIndex]) {
        // With the first nine rescued and the tenth locked, next is still unset after nine, so the
        // tenth joins as next and the loop stops at ten candidates.
        if (std::ssize(candidates) >= kKindsFromTheStart && next)
            break;
        if (!next && !save.mapAnimals[id].isUnlocked)
            next = id;
        // The next one counts as picked from the start because the first spot is reserved for it;
        // being drawn once more then removes it.
        candidates.push_back({id, next == id});
    }

    std::vector<PlacedDinosaur> placed;
    for (const int spot : spots) {
        const int r = RandomInt(0, int(candidates.size()));
        Log::I("refresh1:{}, {}", r, candidates.size());
        if (placed.empty() && next) {
            placed.push_back({spot, *next});
            continue;
        }
        placed.push_back({spot, candidates[r].id});
        if (std::exchange(candidates[r].isPicked, true)) {
            Log::I("refresh2:{}, {}", r, candidates.size());
            candidates.erase(candidates.begin() + r);
        }
    }
    return placed;
}

} // namespace Zelto::CardNumber
