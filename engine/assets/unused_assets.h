#pragma once

#include <functional>

namespace engine {

/// Lets go of the built-in sheets and puppets that nobody holds any more, and so of their pictures. Single pictures go
/// with their last holder anyway. Templates stay: they are only text, and games refer to them across scenes.
void FreeUnusedAssets();

/// For loaders. `freeIfUnused` is called at every such request until it says that its asset is gone.
void OfferForFreeing(std::function<bool()> freeIfUnused);

} // namespace engine
