#pragma once

#include <functional>
#include <string>

namespace engine {
class Canvas;
}

namespace Zelto {

/// What the app object calls on the floors around and above it, listed in the order of the calls.
/// shell/start/wiring.cpp fills them in; one that is left empty is skipped.
struct AppHooks
{
    // When the app object is created.
    std::function<void()> startMonitors;
    std::function<int()> performanceLevel; ///< 0 low, 1 medium, 2 high; high when empty.

    // When the boot scene starts.
    std::function<void()> initAccount;
    std::function<void()> initRecognition;
    std::function<void()> registerGlobalSave;
    std::function<void()> hideCurtain;
    std::function<void()> uploadCachedExceptions;
    std::function<void()> uploadOldLogs; ///< A second later.

    // Every frame, after the posted actions.
    std::function<void(bool atOnce)> flushSaves; ///< With true when a scene has loaded and at a pause.
    std::function<void()> recordPlayTime;

    // As things happen.
    std::function<void(bool paused)> pausePlayTime;     ///< Before the saves are flushed.
    std::function<void(engine::Canvas&)> showFrameRate; ///< For the root canvases of each loaded scene.
    std::function<void()> resetCards;                   ///< At the return from a pause.
    std::function<void(bool isPad)> setEquipmentType;
    std::function<void()> enableDebugger;
    std::function<void(const std::string& condition, const std::string& stackTrace)> showException;
};

} // namespace Zelto
