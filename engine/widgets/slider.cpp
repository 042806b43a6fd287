/*
 * Turns presses, drags and values set by code into a value within the range, and lays out fill and
 * handle by their anchors. All of these pass through SetValue, which sends onChanged; the start
 * value goes straight to Show and is silent.
 */
#include "engine/widgets/slider.h"

namespace engine {

COMPONENT(Slider);

void Slider::OnBuilt()
{
    if (!fill)
        fill = Find("Track/Fill");
    if (!handle)
        handle = Find("Track/Handle");
    Show(startValue);
}

void Slider::SetValue(float value)
{
    const float old = mValue;
    Show(value);
    // Compared after clamping: at 1 of 0 to 1, SetValue(5) sends nothing.
    if (mValue != old)
        onChanged.SendGuarded(mValue);
}

void Slider::Show(float value)
{
    mValue = std::max(minValue, std::min(value, maxValue));
    const float share = maxValue > minValue ? (mValue - minValue) / (maxValue - minValue) : 0;
    if (fill)
        fill->SetAnchors(fill->AnchorMin(), {share, fill->AnchorMax().y});
    if (handle)
        handle->SetAnchors({share, handle->AnchorMin().y}, {share, handle->AnchorMax().y});
}

void Slider::OnDragged(const Pointer& pointer)
{
    const Object& track = handle ? *handle->Parent() : object();
    if (const Rect rect = track.LocalRect(); rect.Size().x != 0)
        SetValue(Lerp(minValue, maxValue, Clamp01((pointer.PositionIn(track).x - rect.min.x) / rect.Size().x)));
}

} // namespace engine
