#pragma once

#include <string>

#include "engine/base/ref.h"

namespace engine {
class Component;
}

namespace Zelto {

/// What the host tells the app at start; empty until it has.
struct HostValues
{
    static inline bool DEBUG = false;
    static inline std::string VERSION;
    static inline std::string CHANNEL;
    static inline std::string PHASE;
    static inline std::string BUILD_TIME;
    static inline std::string DEVICE_ID;
    static inline int DEVICE_NOTCH_HEIGHT = 0; ///< In screen pixels.
    static inline std::string DEVICE_MODEL;
    static inline std::string SYSTEM_NETWORK;
    static inline std::string SYSTEM_VERSION;
    static inline std::string SYSTEM_PLATFORM;

    /// The app object, as the owner of work that outlives scenes.
    static inline engine::Ref<engine::Component> sApp;
};

} // namespace Zelto
