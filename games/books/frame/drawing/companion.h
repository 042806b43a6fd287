#pragma once

#include "engine/ui/text.h"
#include "foundation/utils/chat.h"
#include "games/kit/story/story_words.h"

namespace Zelto::PictureBook {

inline constexpr StorySounds kPanelSounds{};

/// The cat beside the page, with its speech bubble (Books/Drawing/Companion).
class Companion final : public Component, private StoryWords<kPanelSounds>
{
public:
    void Loop(std::string_view animation) const;
    /// From just beyond its parent's right edge.
    Tween WalkIn(Vec2 place, float seconds);
    /// The bubble's three pieces come from the smallest to the largest, and go in the same order.
    Routine OpenBubble();
    Routine CloseBubble();
    /// Ends a second after the voice.
    Routine Speak(Chat chat);

private:
    Ref<Text> Words() const { return Get<Text>("Image_24_1a/Text"); }
};

} // namespace Zelto::PictureBook
