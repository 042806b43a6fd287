#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

/// For the maps on which levels are bubbles in a tall list. A bubble has the children "Text_number", "Image_lock" and
/// its label "Image_unlock".
namespace Zelto::LevelBubble {

void SetOpen(const Ref<Object>& bubble, bool isOpen);

/// Scrolls the target to the origin of the scroll view, which is the content's grandparent.
void SnapTo(const Ref<Object>& content, const Ref<Object>& target);

/// Who has scrolled to where all bubbles are locked is brought back to the nearest open one.
void ComeBackToOpen(const Ref<Object>& content);

struct Unlock
{
    Ref<Object> paopaoAni; ///< The burst, which plays when it is shown.
    float lift = 0;        ///< Of the burst above the bubble.
    float labelX = 0;      ///< Where the label slides to.
    std::string effect;
    float holdSeconds = 0; ///< From the effect until the burst is hidden.
};

/// The lock bursts, and number and label come out.
Routine Pop(Ref<Object> bubble, Unlock unlock);

} // namespace Zelto::LevelBubble
