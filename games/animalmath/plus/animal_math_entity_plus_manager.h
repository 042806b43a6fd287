#pragma once

#include "engine/scene/component.h"
#include "games/animalmath/data/prelude.h"

namespace AnimalMath {

/// The state of the scene "AnimalMathPlus", which is loaded anew for each question.
class AnimalMathEntityPlusManager final : public Component
{
public:
    enum class State
    {
        None,
        Tips,
        Playing,
        Pause, ///< The machine plays an answer.
        Result ///< Leads back to the feeding scene.
    };

    static inline Ref<AnimalMathEntityPlusManager> instance;

    void SetState(State state);
    State GetGameState() const { return gameState; }

private:
    void OnCreated() override { instance = this; }
    void OnStarted() override { SetState(State::Playing); }

    State gameState = State::None;
};

} // namespace AnimalMath
