#pragma once

#include "engine/ui/image.h"
#include "games/animalmath/data/prelude.h"

namespace AnimalMath {

/// Shows the home of the animal that is being fed, from the pack: one picture in the middle, and one of the land to
/// both sides of it, which fills any screen. Without the pack the scene's plain colour stays.
class FeedingGround final : public Component
{
public:
    Ref<Image> middle;
    std::vector<Ref<Image>> sides;
    Ref<Image> stump;
    FIELDS(middle, sides, stump)

private:
    void OnCreated() override;
    void LoadImageFromBook(const std::string& name, std::vector<Ref<Image>> targets);
};

} // namespace AnimalMath
