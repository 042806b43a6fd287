#pragma once

#include "games/kit/story/story_words.h"

namespace Zelto::DrawRENK {

/// What the cartoon stories can say beyond the drawing words. Places are local ones.
///
/// An animation begins from the figure as it is drawn, so nothing has to be reset before Plays.
struct CartoonWords
{
    using Thing = StageWords::Prop;
    static constexpr Ease Steadily = Ease::Linear;

    static void Put(Thing thing, float x, float y) { thing->SetLocalPosition({x, y, 0}); }
    static void Put(Thing thing, float x, float y, float scale) { Put(thing, x, y), Scale(thing, scale); }
    static void Scale(Thing thing, float scale) { thing->SetScale(scale); }
    /// Mirrored, or as drawn again.
    static void Turned(Thing thing, bool isTurned = true) { thing->SetAngles({0, isTurned ? 180.f : 0.f, 0}); }
    /// For each frame.
    static void Spin(Thing thing);

    static Tween Glide(Thing thing, float x, float y, float seconds);
    static Tween GlideX(Thing thing, float x, float seconds) { return TweenLocalX(thing, x, seconds); }
    static Tween GlideY(Thing thing, float y, float seconds) { return TweenLocalY(thing, y, seconds); }
    static Tween Grow(Thing thing, float scale, float seconds) { return TweenScale(thing, scale, seconds); }

    /// On the voice channel, from another story's folder or from "effect".
    static StageWords::Speaking VoiceOf(std::string_view folder, std::string_view name, Action then = {});
    static void Effect(std::string_view name);
    static void MinorEffect(std::string_view name, bool loop = false);
    /// One of the first pack's.
    static void KitEffect(std::string_view name);
    static void StopMusic() { AudioManager::GetInstance()->StopBackgroundMusic(); }
};

} // namespace Zelto::DrawRENK
