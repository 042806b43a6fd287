#include "shell/kit/click_action.h"

namespace Zelto {

/// A how-to-play page, closed by its button "NaviBack".
class PlayingMethodPage final : public Component
{
    void OnStarted() override { Get<Button>("NaviBack")->onClick.Add(ClickAction::Close(object())); }
};

COMPONENT(PlayingMethodPage);

} // namespace Zelto
