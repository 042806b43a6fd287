#pragma once

#include "engine/base/log.h"
#include "engine/scene/component.h"
#include "foundation/app/app_hooks.h"
#include "foundation/app/host_values.h"
#include "foundation/host/message_bridge.h"

namespace Zelto {

/// The one object that lives from the boot scene to the end of the process. It starts the app, drives the dispatcher
/// and the save store each frame, and hosts the routines that must outlive a scene.
class App : public Component, public HostValues
{
public:
    static inline AppHooks sHooks;

    static bool IsPad();
    /// In canvas units.
    static float GetNotchHeight();
    /// The first shown root canvas of each top-level object, without those that outlive the scene.
    static std::vector<Ref<Canvas>> CanvasesOfScene();

    /// Takes the engine's log lines to the app's log, and its exceptions also to the debug panel.
    static void RuntimeExceptionPrinter(const LogEntry& entry);

private:
    struct GlobalMessageReceiver : MessageObserver
    {
        void OnMessage(const Message& message) override;
    };

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnSceneLoaded();
    void OnPauseChanged(bool paused);

    GlobalMessageReceiver mReceiver;
};

} // namespace Zelto
