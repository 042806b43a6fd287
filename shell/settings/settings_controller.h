#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// The root of the settings. Made at their first opening, it is only hidden and shown until the scene ends.
class SettingsController final : public Component
{
public:
    /// `owner` is any object on the canvas where the settings belong.
    static void Show(const Ref<Object>& owner, const Ref<Object>& parent);

    // The main page sends these upwards by name.
    void ShowPlayingMethodPage() { mPlayingMethod->SetActive(true); }
    void ShowMoreInformation() { morelnformation->SetActive(true); }
    void CloseSettings() { SetActive(false); }

private:
    void OnStarted() override;
    bool Perform(std::string_view operation) override;

    Ref<Object> mPlayingMethod, morelnformation;
};

} // namespace Zelto
