#pragma once

#include <string>

namespace Zelto {

/// What a leaving scene wants the next one to do. Each field keeps its value until somebody writes it again.
struct GameTmpDataManager
{
    static GameTmpDataManager instance;

    /// Where the next pass through "SceneTransfer", or a "LoadingSence" pass through "SceneLoading", leads.
    std::string mTransferSceneName;
    /// What "SceneLoading" does: "SyncPlayerGameData", "LoadingSence", "EnterPlanet" or "AutoLogin".
    std::string mCurLoadType;
    /// "PhonePage" opens the login scene on that page, without an automatic login.
    std::string mLoginSubSceneName;
    /// Tells the parent why the phone page has opened; the login scene shows it once.
    std::string mLoginNotice;
    /// The series chosen on the home screen.
    int mSeriesId = 0;
    /// The scene to go back to.
    std::string mPreSceneName;
    /// "LoadSceneNoLeave" makes transfers skip their closing animation; all else counts as "LoadSceneWithLeave".
    std::string mCurTransferType;
    /// How a drawing pack's collection was entered: "clickCollectBtn" or "selectMove".
    std::string mCurChangeSkinCollectAction;

    // Pages to open again; the scene that opens one clears its flag.
    bool mIsOpenSettings = false;
    bool mIsOpenUserInfo = false;
    bool mIsOpenSexAndAgePage = false;
};

inline GameTmpDataManager GameTmpDataManager::instance;

} // namespace Zelto
