#pragma once

#include "engine/input/touch_handler.h"

namespace engine {

/// A value that rises from left to right. The handle travels over the whole width of its parent.
class Slider final : public TouchHandler
{
public:
    /// Also for changes by code, and only when the value really changes.
    Event<float> onChanged;

    float minValue = 0, maxValue = 1, startValue = 0;
    /// Unless given, the children "Track/Fill" and "Track/Handle". The fill's right anchor follows the handle.
    Ref<Object> fill, handle;
    FIELDS_AFTER(TouchHandler, minValue, maxValue, startValue, fill, handle)

    float Value() const { return mValue; }
    /// Clamps to the range.
    void SetValue(float value);

    bool WantsDrags() const override { return true; }
    void Enter(std::string_view value) override { SetValue(EnteredNumber(value, minValue, maxValue)); }

private:
    void OnBuilt() override;
    void OnPressed(const Pointer& pointer) override { OnDragged(pointer); }
    void OnDragged(const Pointer& pointer) override;
    void Show(float value);

    float mValue = 0;
};

} // namespace engine
