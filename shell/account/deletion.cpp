#include "shell/account/deletion.h"

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "foundation/account/account_deletions.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/app/host_values.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/saves/player_save_data_manager.h"
#include "recognition/core/ai_service.h"
#include "shell/kit/toast.h"

namespace Zelto::Deletion {
namespace {

constexpr double kSecondsUntilLoginScene = 3; ///< Ample. What is said before goes with its scene.

/// The app object has no canvas, so the notice goes to the scene that is up.
void Notify(const char* text)
{
    Toast::Show(HostValues::sApp->object(), text);
}

void TellOfFailure(bool isStillTried)
{
    Notify("注销失败，请检查网络");
    if (isStillTried)
        HostValues::sApp->After(Toast::DURATION_LONG / 1000., [] { Notify("稍后会自动重试注销"); });
}

void TellOfEarlierFailure(bool)
{
    HostValues::sApp->After(kSecondsUntilLoginScene, [] { TellOfFailure(false); });
}

void ForgetPlayer()
{
    const std::string player = AccountDeletions::PlayerToForget();
    if (player.empty())
        return;
    PlayerAccountManager::GetInstance().SetAccount(std::nullopt);
    Guarded([&] { PlayerSaveDataManager::GetInstance().DeletePlayer(player); });
    BaseDrawService::DeleteImages();
    for (const std::string& log : ListFiles(DataFolder() + "/logs")) // They hold the child's profile and saves.
        Guarded([&] { DeletePath(log); });
    AccountDeletions::SetForgotten();
}

} // namespace

void Begin()
{
    const Account* account = PlayerAccountManager::GetInstance().GetAccount();
    if (!account)
        return;
    AccountDeletions::Ask(*account, TellOfFailure);
    ForgetPlayer();
    GameSceneManager::LoadLogin(true);
}

void Resume()
{
    ForgetPlayer();
    AccountDeletions::Resume(TellOfEarlierFailure);
}

} // namespace Zelto::Deletion
