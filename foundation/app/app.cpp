/*
 * Starts the app, drives it frame by frame and passes on what the device and the host report.
 * OnCreated sets up logging, the performance level and the listeners; OnStarted then runs the
 * start hooks, loads the consent scene and tells the host. Much of the work lies behind sHooks,
 * where CallHook skips an empty hook and contains a failing one. Host messages fill static values,
 * which IsPad and GetNotchHeight read later.
 */
#include "foundation/app/app.h"

#include "engine/base/parse_number.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"
#include "foundation/app/app_config.h"
#include "foundation/app/memory_cache.h"
#include "foundation/app/presence.h"
#include "foundation/download/discard.h"
#include "foundation/log/log.h"
#include "foundation/settings.h"
#include "foundation/threads/multi_thread_manager.h"

namespace Zelto {
namespace {

constexpr int kConsentSceneIndex = 1;
constexpr double kLogUploadDelaySeconds = 1;
constexpr float kPadHeightInches = 6.5f;

constexpr struct
{
    const char* name;
    int frameRate;
} kPerformanceLevels[] = {{"LOW", 45}, {"MEDIUM", 60}, {"HIGH", 60}};
constexpr int kHighestLevel = 2;

constexpr std::pair<std::string_view, std::string*> kHostTexts[] = {
    {MessageSchemas::APP_VERSION, &HostValues::VERSION},
    {MessageSchemas::APP_CHANNEL, &HostValues::CHANNEL},
    {MessageSchemas::APP_PHASE, &HostValues::PHASE},
    {MessageSchemas::APP_BUILD_TIME, &HostValues::BUILD_TIME},
    {MessageSchemas::DEVICE_ID, &HostValues::DEVICE_ID},
    {MessageSchemas::DEVICE_MODEL, &HostValues::DEVICE_MODEL},
    {MessageSchemas::SYSTEM_NETWORK, &HostValues::SYSTEM_NETWORK},
    {MessageSchemas::SYSTEM_VERSION, &HostValues::SYSTEM_VERSION},
    {MessageSchemas::SYSTEM_PLATFORM, &HostValues::SYSTEM_PLATFORM},
};

/// Guarded, so that one part that fails does not keep the whole app from starting.
template <class Hook, class... Args>
void CallHook(const Hook& hook, Args&&... args)
{
    if (hook)
        Guarded([&] { hook(args...); });
}

int ParseNotchHeight(const std::string& text)
{
    const auto height = ParseNumber<int>(text);
    if (!height)
        Fail("The notch height \"{}\" is not a whole number", text);
    return *height;
}

} // namespace

COMPONENT(App);

bool App::IsPad()
{
    // Until the host has sent its model, the one that the engine found has to do.
    const std::string model = LowerCase(DEVICE_MODEL.empty() ? Device::hardware.model : DEVICE_MODEL);
    // An empty marker has to be ruled out, since an empty string is found in every model and would
    // make each device a pad.
    const std::string& marker = GetBuildSettings().tabletMakerMarker;
    if (model.find("ipad") != model.npos || (!marker.empty() && model.find(marker) != model.npos))
        return true;
    // A screen 1200 high at 160 dpi measures 7.5 inches and counts as a pad; at 240 dpi it is 5
    // inches and does not. A dpi of 0 means that the size can't be told.
    return Screen().dpi != 0 && float(Screen().height) / Screen().dpi > kPadHeightInches;
}

float App::GetNotchHeight()
{
    // Carries the notch over from the screen's height to UI_HEIGHT, then to the canvas's real
    // height. A notch of 80 on a screen 1600 high is a twentieth of UI_HEIGHT, before the canvas
    // factor. A screen without height gives 0 instead of a division by zero.
    const int height = Screen().height;
    return height == 0 ? 0
                       : float(std::int64_t(DEVICE_NOTCH_HEIGHT) * AppConfig::UI_HEIGHT / height) *
                             (CanvasSize().y / kCanvasHeight);
}

// Gives at most one canvas for each top-level object, the first root among its canvases. Objects
// kept across loads, such as the app's own, don't belong to the scene and are passed over.
std::vector<Ref<Canvas>> App::CanvasesOfScene()
{
    std::vector<Ref<Canvas>> found;
    for (const Ref<Object>& top : Scene::TopLevelObjects()) {
        if (Scene::IsKept(*top))
            continue;
        const auto canvases = top->AllInTree<Canvas>();
        if (const auto root = std::ranges::find_if(canvases, &Canvas::IsRoot); root != canvases.end())
            found.push_back(*root);
    }
    return found;
}

void App::RuntimeExceptionPrinter(const LogEntry& entry)
{
    if (entry.level == LogLevel::Warning)
        return Log::W(entry.text);
    if (entry.level == LogLevel::Error)
        return Log::E(entry.text);

    Log::E("{}\n{}", entry.text, entry.stackTrace);
    // The entry is captured by value, because the task may run after this call has returned and
    // its reference is gone.
    MultiThreadManager::RunOnMainThread([entry] {
        // A panel that fails would otherwise be asked to show its own failure, without end.
        static bool isShowing = false;
        if (std::exchange(isShowing, true))
            return;
        CallHook(sHooks.showException, entry.text, entry.stackTrace);
        isShowing = false;
    });
}

void App::OnCreated()
{
    MultiThreadManager::GetInstance(); // the first use makes this the main thread
    sApp = this;
    Scene::KeepAcrossLoads(object());
    SetLogHook(RuntimeExceptionPrinter);
    CallHook(sHooks.startMonitors);

    // Without the hook the level is 2, "HIGH", at 60 frames a second.
    const int level = sHooks.performanceLevel ? sHooks.performanceLevel() : kHighestLevel;
    Device::settings.qualityLevel = level;
    Device::settings.targetFrameRate = At(kPerformanceLevels, level).frameRate;
    Log::I("Device width: {}", Screen().width);
    Log::I("Device height: {}", Screen().height);
    Log::I("Device dpi: {}", Screen().dpi);
    Log::I("Device processor count: {}", Device::hardware.processorCount);
    Log::I("Device system memory size: {}", Device::hardware.systemMemoryMb);
    Log::I("Device graphics memory size: {}", Device::hardware.graphicsMemoryMb);
    Log::I("Device performance level: {}", kPerformanceLevels[level].name);

    if (Device::hardware.hasGyroscope)
        Device::settings.isGyroscopeEnabled = true;
    else
        Log::W("This device doesn't support gyroscope!");

    // Registered before OnStarted tells the host that the app has loaded, so that answers to it
    // find their receiver.
    MessageBridge::GetInstance().AddMessageObserver(&mReceiver);
    Device::PauseChanged().Add({this, &App::OnPauseChanged});
}

void App::OnStarted()
{
    const bool isUpright = Screen().width < Screen().height;
    Device::settings.allowedOrientations = {
        .portrait = isUpright, .portraitUpsideDown = false, .landscapeLeft = !isUpright, .landscapeRight = false};

    CallHook(sHooks.initAccount);
    CallHook(sHooks.initRecognition);
    CallHook(sHooks.registerGlobalSave);
    CallHook(sHooks.hideCurtain);
    // Added before the load below, so that the consent scene is heard of too.
    Scene::Loaded().Add({this, &App::OnSceneLoaded});
    Scene::Load(kConsentSceneIndex);
    MessageBridge::SendMessage(MessageSchemas::UNITY_LOADED);
    After(kLogUploadDelaySeconds, [] { CallHook(sHooks.uploadOldLogs); });
    Varnoki::DeleteDiscarded();
    CallHook(sHooks.uploadCachedExceptions);
}

void App::OnFrame()
{
    // Work handed over by other threads runs first, so the hooks below already see its results in
    // this frame.
    MultiThreadManager::GetInstance().Update();
    Presence::Watch();
    CallHook(sHooks.flushSaves, false);
    CallHook(sHooks.recordPlayTime);
}

void App::OnSceneLoaded()
{
    CallHook(sHooks.flushSaves, true);
    for (const Ref<Canvas>& canvas : CanvasesOfScene())
        CallHook(sHooks.showFrameRate, *canvas);
}

void App::OnPauseChanged(bool paused)
{
    CallHook(sHooks.pausePlayTime, paused);
    if (paused) // It may never come back.
        return CallHook(sHooks.flushSaves, true);
    // Reached only on coming back, as the branch above returns when the app pauses.
    Presence::NoteChange();
    MemoryCache::CleanCacheWhenOnPause();
    CallHook(sHooks.resetCards);
}

void App::GlobalMessageReceiver::OnMessage(const Message& message)
{
    // Stores the text before the branches below: when the model arrives, IsPad already judges by
    // the new one.
    for (const auto& [schema, value] : kHostTexts)
        if (message.schema == schema)
            *value = message.GetMessage();

    if (message.schema == MessageSchemas::DEVICE_MODEL) {
        CallHook(sHooks.setEquipmentType, IsPad());
    } else if (message.schema == MessageSchemas::DEVICE_NOTCH_HEIGHT) {
        // Text that is no whole number fails inside the parser, before the assignment, so the
        // earlier height stays.
        DEVICE_NOTCH_HEIGHT = ParseNotchHeight(message.GetMessage());
        SetNotch(DEVICE_NOTCH_HEIGHT);
    } else if (message.schema == MessageSchemas::UNITY_DEBUG) {
        DEBUG = true;
        CallHook(sHooks.enableDebugger);
    }
}

} // namespace Zelto
