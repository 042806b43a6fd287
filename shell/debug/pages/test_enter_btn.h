#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

/// Takes a tester straight to a series' map. A button on or below it names the entry: `[Button sends=EnterNature]`.
class TestEnterBtn final : public engine::Component
{
public:
    /// Tells the name of the scene that is being left. The animal puzzle keeps it as its preSceneName.
    static inline constinit engine::Event<const std::string&> sOnLeavingScene;

private:
    bool Perform(std::string_view operation) override;
    void RefreshCatalogue(engine::Action then);
};
