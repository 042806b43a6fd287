/*
 * Asks again and again for the state of the mirror, and shows each answer in its own colour. The
 * loop lives as long as the panel is shown: OnShown starts it and OnHidden stops it. Answers come
 * by callback, apart from the loop.
 */
#include "recognition/core/ai_core.h"
#include "recognition/services/reflector_service.h"
#include "shell/debug/recognition/service_panel.h"

namespace Test {

/// Says once a second how the mirror sits.
class ReflectorServiceTest final : public ServicePanel
{
    static constexpr double kCheckSeconds = 1;

    void OnCreated() override
    {
        Listen(ReflectorService::AddOnReflectorStateCallback, ReflectorService::RemoveOnReflectorStateCallback,
               {this, &ReflectorServiceTest::OnReflectorState});
    }

    void OnShown() override
    {
        ShowPreview();
        Start(KeepChecking());
    }

    void OnHidden() override
    {
        HidePreview();
        // KeepChecking has no end of its own, so without this it would go on behind a hidden
        // panel, and each new showing would add another loop.
        StopTasks();
    }

    Routine KeepChecking()
    {
        for (;;) {
            // Set before the wait, so the first check comes at once.
            AiCore::SetMode(AiCore::MODE_REFLECTOR_SERVICE);
            co_await Seconds(kCheckSeconds);
        }
    }

    void OnReflectorState(int state)
    {
        switch (state) {
        case ReflectorService::MIRROR_SUCCESS: return Say("0表示反光镜位置正常", kYellow);
        case ReflectorService::MIRROR_MISSING_ERROR: return Say("1表示没有反光镜", kGreen);
        case ReflectorService::MIRROR_LOCATION_LEFT_ERROR: return Say("2表示反光镜位置需要左移", kRed);
        case ReflectorService::MIRROR_LOCATION_RIGHT_ERROR: return Say("3表示反光镜位置需要右移", kBlue);
        }
    }
};

COMPONENT(ReflectorServiceTest);

} // namespace Test
