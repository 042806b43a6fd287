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

    /// The track that a figure's thought bubble is put out on once the teaching card shows the task.
    static constexpr int kTaughtTrack = 2; // Above the body and the question.

    /// Who goes on with the story may dream again.
    static Playing Plays(const Ref<Puppet>& puppet, Name animation, bool loop = Once);

    static void Send(InternalEvt event, const EventArgument& argument = {});
    /// IPView knows what each code plays.
    static void Mascot(int code, bool loop = Once);

    static void Framing(Prop layer, float x, float y, float scale);
    static void Framing(Prop layer, float x, float y, float scale, Over time);
    static void Framing(Prop layer, float left, float bottom, float right, float top, float scale);
    static void Framing(Prop layer, float left, float bottom, float right, float top, float scale, Over time);
    /// A part of the stage: its middle, and how much has to be seen.
    struct Shot
    {
        float x, y, width, height;
    };
    /// Comes as close as the screen's shape allows, and shows nothing above or below the stage. `Over(0)` jumps.
    static void Framing(Prop stage, const Shot& shot, Over time);
    static void RestFraming(Prop layer);
    /// Where a place of the stage is on the screen, however it is framed.
    static Vec3 SeenIn(Prop stage, Vec3 place) { return stage->LocalPosition() + place * stage->Scale().x; }
    /// For each frame: goes a tenth of the remaining way. Without a framing, toward the rest framing.
    static void EaseToward(Prop layer, float left = 0, float bottom = 0, float right = 0, float top = 0,
                           float scale = 1);
};

} // namespace Zelto::Draw
