#pragma once

#include "foundation/behaviour/behaviour.h"
#include "shell/debug/debug_switches.h"

namespace engine {
class Dropdown;
}

namespace Zelto {

/// The home screen's page for developers (App/Pages/DebugPage): backend, a jump into a detective book, two switches,
/// and wiping what is stored. The options of its menus are settings of the build.
class DebugPage final : public Behaviour, public DebugSwitches
{
public:
    /// In debug mode, opens the detective book's page that was chosen here. False if nothing was chosen.
    static bool Run();

private:
    void OnStarted() override;
    void OnClickClose();

    void SetUpPhaseMenu();
    void SetUpHostMenu();
    void SetUpBookMenus();
    void SetUpSwitch(std::string_view path, const char* key, bool isOn);
    void OnBookChosen(int index);
    void OnPageChosen(int index);
    std::string ChosenPackPath() const;

    void CleanDownloadData();
    void CleanPlayerData();

    Ref<Dropdown> mBookMenu, mPageMenu;
    bool mIsDataWiped = false;
};

} // namespace Zelto
