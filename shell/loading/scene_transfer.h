#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// The curtain of three panels that lives for the whole run: a leaving scene closes it, the arriving one opens it.
/// (The scene called "SceneTransfer" is another cover; its behaviour is SceneTransferUtil.)
class SceneTransfer final : public Component
{
public:
    enum class TransferState
    {
        Idle,
        SwitchingToShow,
        Show,
        SwitchingToHide,
        Hide
    };

    static inline Ref<SceneTransfer> instance;

    // Activate the curtain's object before either.

    /// Closes the curtain and then calls back; at once unless it stands open.
    void Show(Action showCallback = {});
    /// Opens the curtain, calls back and deactivates it; at once unless it stands closed.
    void Hide(Action hideCallback = {});

    // Both activate the curtain first, and call back at once where there is none.
    /// Also for a scene that can't know whether the one before it closed the curtain.
    static void OpenIfPresent(Action then = {});
    static void CloseIfPresent(Action then);

    bool IsOpen() const { return _state == TransferState::Idle || _state == TransferState::Hide; }

    Ref<Object> left1, left2, right;
    FIELDS(left1, left2, right)

private:
    void OnCreated() override;
    void OnHidden() override;
    void OnLoadFailed();
    Routine ShowPanels(Action showCallback);
    Routine HidePanels(Action hideCallback);
    Routine Slide(std::string from, std::string to);

    TransferState _state = TransferState::Hide;
};

} // namespace Zelto
