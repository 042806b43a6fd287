#pragma once

#include "engine/ui/image.h"
#include "games/animalmath/data/prelude.h"

namespace AnimalMath {

/// Shows the home of the animal that is being fed, from the pack: on a row of images, every other one mirrored, that
/// fills any screen. Without the pack the scene's plain colour stays.
class FeedingGround final : public Component
{
public:
    std::vector<Ref<Image>> images;
    Ref<Image> stump;
    FIELDS(images, stump)

private:
    void OnCreated() override;
    void LoadImageFromBook(const std::string& name, std::vector<Ref<Image>> targets);
};

} // namespace AnimalMath
