#pragma once

#include "engine/ui/text.h"
#include "foundation/prelude.h"

namespace Zelto {

/// A line of text on a game's screen, for whoever switches it on in the scene.
class DebugHelper final : public Component
{
public:
    static inline Ref<DebugHelper> instance;

    bool DebugOn = false;
    Ref<Text> debugText;
    FIELDS(DebugOn, debugText)

    void ShowDebug(std::string textContent) const;
    /// Each is followed by a blank.
    void ShowDebug(const std::vector<std::string>& items) const;

private:
    void OnCreated() override;
};

} // namespace Zelto
