#include "games/frame/drawing/drawing_words.h"

#include "engine/device/screen.h"
#include "games/kit/camera/camera_switch_util.h"

namespace Zelto::Draw {
namespace {

/// Of the way that is left, in each frame: the stories are tuned for 60 a second.
constexpr float kEasedShare = 0.1f;

} // namespace

StageWords::Playing DrawingWords::Plays(const Ref<Puppet>& puppet, Name animation, bool loop)
{
    puppet->Clear(kTaughtTrack);
    return StageWords::Plays(puppet, animation, loop);
}

void DrawingWords::Send(InternalEvt event, const EventArgument& argument)
{
    EventManager::SendMessage(event, argument);
}

void DrawingWords::Mascot(int code, bool loop)
{
    Send(CMD_IP_CHANGE_STATE, std::array<int, 2>{code, loop});
}

void DrawingWords::Framing(Prop layer, float x, float y, float scale)
{
    CameraSwitchUtil::CameraSwitch(*layer, x, y, scale, false, 0);
}

void DrawingWords::Framing(Prop layer, float x, float y, float scale, Over time)
{
    CameraSwitchUtil::CameraSwitch(*layer, x, y, scale, true, time.seconds);
}

void DrawingWords::Framing(Prop layer, float left, float bottom, float right, float top, float scale)
{
    CameraSwitchUtil::CameraSwitch(*layer, left, bottom, right, top, scale, false, 0);
}

void DrawingWords::Framing(Prop layer, float left, float bottom, float right, float top, float scale, Over time)
{
    CameraSwitchUtil::CameraSwitch(*layer, left, bottom, right, top, scale, true, time.seconds);
}

void DrawingWords::Framing(Prop stage, const Shot& shot, Over time)
{
    const Vec2 canvas = CanvasSize();
    const float scale = std::max(1.f, std::min(canvas.x / shot.width, canvas.y / shot.height));
    const float reach = canvas.y * (scale - 1) / 2;
    const float x = -shot.x * scale, y = std::clamp(-shot.y * scale, -reach, reach);
    if (time.seconds > 0)
        Framing(stage, x, y, scale, time);
    else
        Framing(stage, x, y, x, y, scale);
}

void DrawingWords::RestFraming(Prop layer)
{
    CameraSwitchUtil::ResetCameraSwitch(*layer);
}

void DrawingWords::EaseToward(Prop layer, float left, float bottom, float right, float top, float scale)
{
    CameraSwitchUtil::UpdateRectCameraSwitch(*layer, left, bottom, right, top, scale, 1, kEasedShare);
}

} // namespace Zelto::Draw
