#pragma once

#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "games/animalmath/data/species.h"
#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// The album of an area: a ring of pages, one for each species, with its cards and something worth knowing.
/// It is laid out shown, and hides itself until the area shows it.
class CollectView final : public Component, private ZooWords
{
public:
    static constexpr int kPages = kSpeciesPerArea, kCardsPerPage = kSlotsPerSpecies;

    /// Child and adult of each species of the area.
    using Figures = std::array<std::array<Ref<Template>, 2>, kPages>;
    /// Puts the young animals into the window of the present scene's album.
    static void InitAnimals(const Figures& templates);

private:
    void OnCreated() override;
    void OnShown() override;
    void OnFrame() override;

    void PlacePages();
    void ShowSpecies();
    Routine SelectInitExc();
    void OnSelect(int step);
    Routine SelectMoveExc(int selectLast, int step);
    Routine RevealNewCards(std::string sound);
    void OnSound();
    void OnBack();

    const Species& Shown() const { return kSpecies[int(mArea) * kPages + select]; }
    int SlotOf(int page, int card) const { return int(mArea) * kSlotsPerArea + page * kCardsPerPage + card; }
    Ref<Image> CardOf(int page, int card) const;

    static inline Ref<Object> shadow;
    static inline std::array<Ref<Object>, kPages> animals;

    Area mArea = Area::Rainforest;
    std::array<Ref<Object>, kPages> content;
    std::array<SpritePtr, kSlotsPerArea> graySprites, lightSprites;
    int select = 0;
    bool lockMove = false; ///< A page is being turned, or its cards revealed.
    TaskHandle mOpening, mSpeakerRest;
    std::int64_t startTime = 0;
};

} // namespace AnimalMath
