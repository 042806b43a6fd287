#include "engine/assets/unused_assets.h"

#include <vector>

#include <malloc.h>

namespace engine {
namespace {

std::vector<std::function<bool()>> sOfferedForFreeing;

} // namespace

void FreeUnusedAssets()
{
    std::erase_if(sOfferedForFreeing, [](const auto& freeIfUnused) { return freeIfUnused(); });
    malloc_trim(0); // or every thread's heap would keep the room of the largest scene so far
}

void OfferForFreeing(std::function<bool()> freeIfUnused)
{
    sOfferedForFreeing.push_back(std::move(freeIfUnused));
}

} // namespace engine
