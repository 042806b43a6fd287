#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Whether the screen is wider than high.
bool IsLying();

/// The scale of what is laid out for an upright tablet. With `shrinks` it is smaller where the canvas is narrower than
/// the widest things, in that measure.
float ScaleOnScreen(float lyingScale, bool shrinks);

/// Its object is laid out for an upright tablet. On a lying one it stands elsewhere and is larger, as there is room
/// beside things and a canvas unit is smaller. That is laid out for 16 to 10: on a screen less wide, what grows draws
/// together towards its anchor, and what only moves stands where it is told. On a long phone the object can shrink.
/// Where code moves an object by places that it remembers, this belongs on the object's parent.
class FitsScreen final : public Component
{
public:
    Vec2 lyingShift;
    float lyingScale = 1;
    bool shrinks = false;
    FIELDS(lyingShift, lyingScale, shrinks)

private:
    void OnBuilt() override { OnFrame(); }
    void OnCopied(const Component& original) override;
    void OnShown() override { OnFrame(); }
    void OnFrame() override;
    float ShareOfLyingLayout() const;

    // What the object has now.
    bool mIsLying = false;
    Vec2 mShift;
    float mScale = 1;
};

} // namespace Zelto
