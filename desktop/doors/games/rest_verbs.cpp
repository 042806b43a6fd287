/*
 * Lets a playthrough check that a game has put back the global state it may change while running:
 * time, recognition, voice, viewport and camera.
 */
#include "desktop/play/verb.h"
#include "engine/device/screen.h"
#include "engine/time/clock.h"
#include "foundation/audio/audio_manager.h"
#include "recognition/core/ai_core.h"

namespace desk {
namespace {

void CheckAtRest(Words&)
{
    using namespace engine;
    // The conditions are evaluated once, when this table is built. The first that holds fails the
    // check with its sentence, so later ones go unreported.
    const std::pair<bool, const char*> leftovers[] = {
        {Clock::TimeScale() != 1, "Time does not run at its own pace"},
        {!Zelto::AiCore::IsRecognitionEnabled(), "Recognition is still paused"},
        {Zelto::AudioManager::GetInstance()->IsDubAudioPlaying(), "A voice is still speaking"},
        {ViewportOffset() != Vec2(), "The screen is still shaken aside"},
        {ScreenCameraPosition() != Vec2(), "The screen's camera has not come back"},
    };
    for (const auto& [isLeft, what] : leftovers)
        if (isLeft)
            Fail("{}", what);
}

const Verb kAtRest{"check at-rest", "", "no game has left time, recognition, a voice or the camera as it had them",
                   Verb::Look, CheckAtRest};

} // namespace
} // namespace desk
