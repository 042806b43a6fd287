#pragma once

#include "recognition/core/ai_service.h"

namespace Zelto {

/// Whether the mirror sits right over the camera. Each AiCore::SetMode(MODE_REFLECTOR_SERVICE) is one check.
class ReflectorService : public AiService
{
public:
    static constexpr int MIRROR_SUCCESS = 0;
    static constexpr int MIRROR_MISSING_ERROR = 1;
    static constexpr int MIRROR_LOCATION_LEFT_ERROR = 2;  ///< It must move left.
    static constexpr int MIRROR_LOCATION_RIGHT_ERROR = 3; ///< It must move right.

    HANDLER_LIST(OnReflectorStateCallback, int /*state*/)

    ReflectorService();
    int64_t GetMode() const override { return ServiceBits::SERVICE_REFLECTOR; }
    bool IsOneshot() const override { return true; }

private:
    static void OnDetection(int32_t state);
};

} // namespace Zelto
