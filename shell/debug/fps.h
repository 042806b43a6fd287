#pragma once

#include <array>

#include "engine/ui/text.h"
#include "foundation/prelude.h"

namespace Zelto {

/// Shows in the upper right corner how many frames the last second had (App/Prefabs/Debug/FPS).
class FPS final : public Component
{
public:
    /// The highest rate that it can tell.
    static constexpr int MAX_FRAME_SECONDS = 120;

    /// Only in debug mode.
    static void Show(Canvas& canvas);
    /// For a canvas that has no room for it.
    static void HideOn(Object& canvas);

private:
    void OnCreated() override;
    void OnFrame() override;

    std::array<double, MAX_FRAME_SECONDS> mFrameTimes{};
    int mCursor = -1;
    Ref<Text> mText;
};

} // namespace Zelto
