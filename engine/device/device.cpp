/*
 * Keeps what the app and the program around it tell each other about pausing, quitting and web
 * addresses. Quit() only sets a flag, which that program has to ask for through HasQuit().
 * SetPaused() goes the other way and passes changes on to listeners.
 */
#include "engine/device/device.h"

#include "engine/base/log.h"
#include "engine/base/names.h"

namespace engine::Device {
namespace {

bool sIsPaused = false, sHasQuit = false;
std::function<void(const std::string&)> sBrowser;

bool IsWebAddress(std::string_view address)
{
    const std::string url = LowerCase(address);
    return (url.starts_with("http://") || url.starts_with("https://")) &&
           std::ranges::none_of(url, [](unsigned char letter) { return letter <= ' ' || letter == 0x7f; });
}

} // namespace

Vec3 Gravity()
{
    return hardware.hasGyroscope && settings.isGyroscopeEnabled ? hardware.gravity : Vec3();
}

Event<bool>& PauseChanged()
{
    static Event<bool> changed;
    return changed;
}

void OpenUrl(const std::string& url)
{
    if (!IsWebAddress(url))
        return LogError("\"{}\" is no web address and is not opened", url);
    Trace("browser", url);
    if (sBrowser)
        sBrowser(url);
}

void Quit()
{
    if (!std::exchange(sHasQuit, true))
        Trace("app", "quit");
}

void SetPaused(bool paused)
{
    // The state changes before the event is sent, so a listener that asks IsPaused() gets the new
    // one.
    if (std::exchange(sIsPaused, paused) == paused)
        return;
    Trace("app", paused ? "paused" : "returned");
    PauseChanged().SendGuarded(paused);
}

bool IsPaused()
{
    return sIsPaused;
}

bool HasQuit()
{
    return sHasQuit;
}

void SetBrowser(std::function<void(const std::string&)> open)
{
    sBrowser = std::move(open);
}

} // namespace engine::Device
