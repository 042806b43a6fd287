#include "shell/kit/fit/notch_compat.h"

#include "foundation/app/app.h"
#include "shell/kit/slide_component.h"

namespace Zelto {
namespace {

void MoveBelowNotch(Object& object, float notchHeight)
{
    // What hangs on the top, the middle or the bottom moves as that anchor would; the rest only loses height.
    const float anchor = object.AnchorMin().y;
    if (anchor == object.AnchorMax().y && (anchor == 0 || anchor == 0.5f || anchor == 1))
        object.SetLocalPosition(object.LocalPosition() - Vec3{0, notchHeight * anchor});
    else
        object.SetOffsetMax(object.OffsetMax() - Vec2{0, notchHeight});
}

} // namespace

COMPONENT(NotchCompat);
COMPONENT(AntiNotchCompat);

void NotchCompat::OnStarted()
{
    const float notchHeight = App::GetNotchHeight();
    if (notchHeight <= 0)
        return;
    if (Find<SlideComponent>())
        return; // It reckons with the notch in all its places.
    if (_ApplyToSelf)
        return MoveBelowNotch(object(), notchHeight);
    for (const Ref<Object>& child : object().Children())
        if (!child->Find<NotchCompat>() && !child->Find<AntiNotchCompat>())
            MoveBelowNotch(*child, notchHeight);
}

} // namespace Zelto
