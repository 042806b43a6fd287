#include "engine/assets/unused_assets.h"

#include <vector>

namespace engine {
namespace {

std::vector<std::function<bool()>> sOfferedForFreeing;

} // namespace

void FreeUnusedAssets()
{
    std::erase_if(sOfferedForFreeing, [](const auto& freeIfUnused) { return freeIfUnused(); });
}

void OfferForFreeing(std::function<bool()> freeIfUnused)
{
    sOfferedForFreeing.push_back(std::move(freeIfUnused));
}

} // namespace engine
