/*
 * Connects the buttons of the scene to their panels by name. Opening a panel makes it active, and
 * the panel then drives its service through its own shown and hidden callbacks.
 */
#include "engine/widgets/button.h"
#include "foundation/behaviour/behaviour.h"
#include "shell/loading/scene_transfer.h"

namespace Test {

using namespace Zelto;

/// The scene "SDKTest": a button and a panel for each recognition service.
class SDKTest final : public Behaviour
{
    // Each name stands for two objects: "Book" needs a "PanelBookService" and a
    // "ButtonBookService" in the scene.
    static constexpr const char* kServices[] = {"Reflector", "Book", "Card", "Finger", "Animal", "AnimalMath"};

    void OnStarted() override
    {
        mClose = Get("Close");
        Get<Button>("Close")->onClick.Add({this, &SDKTest::ClosePanel});
        for (const char* service : kServices) {
            const Ref<Object> panel = Get(fmt::format("Panel{}Service", service));
            // Captures the panel by value, as the loop's variable is gone by the time of a click.
            Get<Button>(fmt::format("Button{}Service", service))->onClick.Add({this, [this, panel] {
                                                                                   OpenPanel(panel);
                                                                               }});
        }
        SceneTransfer::OpenIfPresent();
    }

    void OpenPanel(Ref<Object> panel)
    {
        mActivePanel = panel;
        mActivePanel->SetActive(true);
        mClose->SetActive(true);
    }

    void ClosePanel()
    {
        // Needs an earlier OpenPanel, which sets the panel.
        mActivePanel->SetActive(false);
        mClose->SetActive(false);
    }

    Ref<Object> mActivePanel, mClose;
};

COMPONENT(SDKTest);

} // namespace Test
