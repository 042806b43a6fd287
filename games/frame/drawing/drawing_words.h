#pragma once

#include "games/frame/drawing/audio_path.h"
#include "games/frame/drawing/draw_events.h"
#include "games/kit/story/story_words.h"

namespace Zelto::Draw {

inline constexpr StorySounds kDrawingSounds{.category = AssetCategory::DRAW, .voiceFolder = _audioPath};

/// What the stories of the drawing packs can say beyond the story words: events, the mascot, and framings.
struct DrawingWords : StoryWords<kDrawingSounds>
{
    using enum InternalEvt;

    /// Makes a framing glide.
    struct Over
    {
        explicit Over(float seconds) : seconds(seconds) {}
        float seconds;
    };

    static void Send(InternalEvt event, const EventArgument& argument = {});
    /// IPView knows what each code plays.
    static void Mascot(int code, bool loop = Once);

    static void Framing(Prop layer, float x, float y, float scale);
    static void Framing(Prop layer, float x, float y, float scale, Over time);
    static void Framing(Prop layer, float left, float bottom, float right, float top, float scale);
    static void Framing(Prop layer, float left, float bottom, float right, float top, float scale, Over time);
    static void RestFraming(Prop layer);
    /// For each frame: goes a tenth of the remaining way. Without a framing, toward the rest framing.
    static void EaseToward(Prop layer, float left = 0, float bottom = 0, float right = 0, float top = 0,
                           float scale = 1);
};

} // namespace Zelto::Draw
