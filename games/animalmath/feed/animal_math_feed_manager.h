#pragma once

#include "engine/scene/component.h"
#include "games/animalmath/data/prelude.h"

namespace AnimalMath {

/// For a scene that runs the feeding controller with the puzzle's bear or elephant, and has their FeedController.
/// No shipped scene has it: in "AnimalMathFeed" the controller keeps its own state.
class AnimalMathFeedManager final : public Component
{
public:
    enum class State
    {
        None,
        Show,
        Tips,
        Playing,
        Result ///< Leads to the puzzle's map.
    };

    static inline Ref<AnimalMathFeedManager> instance;

    void SetState(State state);
    State GetState() const { return gameState; }

    static void BackLevelMap();
    /// To the home screen.
    static void Back();
    static void ShowTransferScene(Action showCallback);

private:
    void OnCreated() override;
    void OnStarted() override;

    State gameState = State::None;
};

} // namespace AnimalMath
