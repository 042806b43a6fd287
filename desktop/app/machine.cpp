/*
 * Replaces the stepped, repeatable surroundings with those of the real machine; Program's
 * constructor calls it for unstepped runs, before any door opens.
 */
#include "desktop/app/machine.h"

#include <random>

#include <SDL.h>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/device/device.h"
#include "engine/storage/secure_store.h"
#include "engine/time/clock.h"

namespace desk {

void UseThisMachine()
{
    using namespace engine;
    Clock::FollowWall();
    SeedRandom(std::random_device()());
    if (!SecureStore::UseSystemKeyring())
        fmt::print(stderr, "No keyring is open here, so a login lasts only for this run. All progress is kept.\n");
    Device::hardware.processorCount = SDL_GetCPUCount();
    Device::hardware.systemMemoryMb = SDL_GetSystemRAM();
    // SDL_OpenURL gives 0 on success. A failure is only logged, so the app goes on.
    Device::SetBrowser([](const std::string& url) {
        if (SDL_OpenURL(url.c_str()) != 0)
            LogWarning("No browser opens {}: {}", url, SDL_GetError());
    });
}

} // namespace desk
