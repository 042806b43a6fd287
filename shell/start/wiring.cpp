#include "shell/start/wiring.h"

#include "engine/scene/scene.h"
#include "foundation/account/player_account_manager.h"
#include "foundation/app/app.h"
#include "foundation/diagnostics/log_uploader.h"
#include "foundation/diagnostics/upload_metrics.h"
#include "foundation/net/requests.h"
#include "foundation/saves/global_game_save.h"
#include "recognition/analysis/performance_analyser.h"
#include "recognition/core/ai_core.h"
#include "recognition/services/card_service.h"
#include "shell/account/deletion.h"
#include "shell/debug/debugger.h"
#include "shell/debug/exception_displayer.h"
#include "shell/debug/fps.h"
#include "shell/loading/scene_transfer.h"
#include "shell/parents/game_play_time_manager.h"

namespace Zelto {
namespace {

constexpr int kBootSceneIndex = 0;

AppHooks WireHooks()
{
    AppHooks hooks;
    hooks.startMonitors = PerformanceAnalyser::StartMonitors;
    hooks.performanceLevel = [] { return int(PerformanceAnalyser::GetLevel()); };
    hooks.initRecognition = AiCore::Init;
    hooks.setEquipmentType = AiCore::SetEquipmentType;
    hooks.resetCards = CardService::Reset;
    hooks.initAccount = [] {
        PlayerAccountManager::GetInstance().Init();
        Deletion::Resume();
    };
    hooks.uploadCachedExceptions = UploadMetrics::UploadCacheExceptions;
    hooks.uploadOldLogs = [] { LogUploader::Upload(kLogUploadPath, {}, false); };
    hooks.registerGlobalSave = [] { GlobalGameSave::Register(); };
    hooks.flushSaves = [](bool atOnce) { PlayerSaveDataManager::GetInstance().Flush(atOnce); };
    hooks.recordPlayTime = GamePlayTimeManager::RecordPlayTime;
    hooks.pausePlayTime = GamePlayTimeManager::OnPauseChanged;
    hooks.enableDebugger = Debugger::Enable;
    hooks.showException = ExceptionDisplayer::Show;
    hooks.showFrameRate = FPS::Show;
    hooks.hideCurtain = [] {
        if (SceneTransfer::instance)
            SceneTransfer::instance->SetActive(false);
    };
    return hooks;
}

} // namespace

void StartApp()
{
    App::sHooks = WireHooks();
    Scene::Load(kBootSceneIndex);
}

void EndApp()
{
    PlayerSaveDataManager::GetInstance().WriteChanged();
}

} // namespace Zelto
