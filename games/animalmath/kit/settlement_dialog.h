#pragma once

#include "engine/gfx/sprite.h"
#include "games/animalmath/kit/zoo_words.h"

namespace AnimalMath {

/// The end of a visit: shows the animal, and the hearts that were earned join those of the area.
class SettlementDialog final : public Component, private ZooWords
{
public:
    SpritePtr badBg;        ///< Behind an animal that got nothing.
    float countSeconds = 0; ///< For each step of the area's counter.
    FIELDS(badBg, countSeconds)

    Action onConfirmed; ///< At the first press of its button.
    Action onDone;      ///< When the button has come to rest.

    void Open(int hearts);

private:
    Routine ShowSettlementDialog(int before, int hearts);
    void ShowAnimal(bool isHappy);
    Routine PlayHeartCountsAni(int startCount, int targetCount);
    void OnClickConfirm();
};

} // namespace AnimalMath
