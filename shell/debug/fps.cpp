/*
 * Shows how many frames fell within the past second, in debug mode only. OnFrame writes each
 * frame's time into a ring and counts the recent ones.
 */
#include "shell/debug/fps.h"

#include <limits>

#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "foundation/app/host_values.h"
#include "foundation/behaviour/scene_object_generator.h"

namespace Zelto {
namespace {

constexpr Vec2 kOverlaySize{200, 150};

} // namespace

COMPONENT(FPS);

void FPS::Show(Canvas& canvas)
{
    if (!HostValues::DEBUG)
        return;
    if (const Ref<Object> overlay = SceneObjectGenerator::Create(&canvas, "App/Prefabs/Debug/FPS"))
        overlay->SetOffsets(-kOverlaySize, {});
}

void FPS::HideOn(Object& canvas)
{
    if (const Ref<Object> overlay = canvas.Find("FPS(Clone)"))
        overlay->SetActive(false);
}

void FPS::OnCreated()
{
    mText = Get<Text>("Badge/Text");
    // Zeros would count as frames during the app's first second.
    mFrameTimes.fill(std::numeric_limits<double>::lowest());
}

void FPS::OnFrame()
{
    const double now = Clock::RealTime();
    // Wraps to 0 after the last slot, so the oldest time is overwritten; the count can't exceed
    // the ring's size.
    mCursor = (mCursor + 1) % MAX_FRAME_SECONDS;
    mFrameTimes[mCursor] = now;
    // Leaves out a frame exactly one second old: a steady 30 frames a second gives 30, not 31.
    const auto isRecent = [now](double time) { return time > now - 1 + Clock::kSlack; };
    mText->text = fmt::format("FPS: {}", std::ranges::count_if(mFrameTimes, isRecent));
}

} // namespace Zelto
