/*
 * Passes the vision library's mirror verdicts on to the handlers of OnReflectorStateCallback. The
 * constructor registers OnDetection as the native callback, so nothing arrives before a
 * ReflectorService has been built.
 */
#include "recognition/services/reflector_service.h"

#include "foundation/log/log.h"
#include "recognition/core/ai_core.h"
#include "recognition/core/marshal_helper.h"
#include "recognition/native/zelto_lib_bridge.h"

namespace Zelto {

ReflectorService::ReflectorService()
{
    ZeltoLibBridge::zeltoopt_reflector_service_set_callback(
        MarshalHelper::ConvertObjToPtr(Native::ReflectorServiceCallback{OnDetection}));
}

void ReflectorService::OnDetection(int32_t state)
{
    MarshalHelper::Take("mirror state", [&] {
        Log::D("Reflection state : {}", state);
        // The states are the whole numbers 0 to 3, so the first and the last serve as bounds.
        MarshalHelper::CheckMember(state, MIRROR_SUCCESS, MIRROR_LOCATION_RIGHT_ERROR);
        AttachToMainThread([] { AiCore::NotePicture(ServiceBits::SERVICE_REFLECTOR); });
        Post(sOnReflectorStateCallback, state);
    });
}

} // namespace Zelto
