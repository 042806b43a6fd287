#pragma once

#include "games/animalmath/data/game_resource_manager.h"
#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// What the map and the areas have in common: each fills itself from the pack, and leads on behind the loading page.
class ZooScene : public Component, protected ZooWords
{
protected:
    static constexpr char kMapScene[] = "AnimalMathMap";

    /// Drops the bundles of the scene before. None, and logged, if the pack is missing or broken.
    static std::shared_ptr<PagePayload> OpenPack();
    Pending<bool> LoadBundles(const AnimalResource& resource);
    /// From the loaded bundle of the same name; none, and logged, if either is missing.
    static Pending<Ref<Template>> LoadTemplate(const std::string& name);
    /// Puts a copy, if there is a template, behind the parent's other children.
    static void PutBehind(const Ref<Template>& scenery, const Ref<Object>& parent);

    static void GoThroughLoadingTo(std::string_view scene);
    void OnClick(std::string_view button, Action action) const;
};

} // namespace AnimalMath
