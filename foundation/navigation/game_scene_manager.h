#pragma once

#include <string_view>

#include "foundation/navigation/game_tmp_data_manager.h"

namespace Zelto {

/// Opens scenes. Every call only asks: the switch comes before the next frame, and nobody is called back.
struct GameSceneManager
{
    static void LoadLogin(bool loadFromHome);
    static void LoadHome();
    /// Despite its name not in the background; that is what the scenes "SceneLoading" and "SceneTransfer" are for.
    static void LoadSceneAsync(std::string_view scene);

    /// Behind the cover "SceneTransfer", in the way that the navigation holder already names.
    static void TransferTo(std::string_view scene);
    /// The same with this `mCurTransferType`; the present scene becomes the one to go back to.
    static void TransferTo(std::string_view scene, std::string_view transferType);

    /// Behind "SceneLoading", which first does the work that this `mCurLoadType` names.
    static void GoThroughLoading(std::string_view loadType);
    /// From the home screen to the map of the holder's `mSeriesId`.
    static void EnterPlanet();

    /// The scene that plays this game type of a picture book's page.
    static void LoadScene(std::string_view type);
    /// Only while one of those scenes is up.
    static void ReloadGameScene();
};

} // namespace Zelto
