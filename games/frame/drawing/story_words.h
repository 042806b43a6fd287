#pragma once

#include "engine/motion/tween.h"
#include "engine/puppet/puppet.h"
#include "foundation/audio/asset_category.h"
#include "games/frame/drawing/audio_path.h"
#include "games/kit/events/draw_events.h"

namespace Zelto::Draw {

/// The words in which a story is written: one line a row, first what happens and then the wait.
///
///     Mascot(10203);  Plays(food, "cooking");  Effect("effect_droppan");    co_await Seconds(1.733);
///     Mascot(18);                                                           co_await Voice("role_food01_01_1");
///
/// Whatever else moves is a plain call of the engine: SetLocalPosition, TweenLocalX and so on.
struct StoryWords
{
    using Name = std::string_view;
    using enum InternalEvt;
    using enum AssetCategory;
    static constexpr bool Once = false, Looping = true;

    /// An object, or the object of a puppet or picture.
    struct Prop : Ref<Object>
    {
        Prop(Object& object) : Ref(object) {}
        Prop(Ref<Object> object) : Ref(std::move(object)) {}
        template <std::derived_from<Component> T>
        Prop(const Ref<T>& component) : Ref(component->object())
        {
        }
    };

    /// An animation that has begun. Awaiting it waits for its end.
    struct Playing : TrackEntry
    {
        /// When it ends.
        void Then(Name next, bool loop = Looping) const;
        /// Looping, this long after its start.
        void ThenAfter(float seconds, Name next) const { puppet->Queue(next, Looping, seconds); }
        Ref<Puppet> puppet;
    };

    /// A voice that has begun. Awaiting it waits until it ends or is cut.
    using Speaking = Pending<bool>;

    /// Makes a framing glide.
    struct Over
    {
        explicit Over(float seconds) : seconds(seconds) {}
        float seconds;
    };

    static void Send(InternalEvt event, const EventArgument& argument = {});
    /// IPView knows what each code plays.
    static void Mascot(int code, bool loop = Once);
    static Playing Plays(const Ref<Puppet>& puppet, Name animation, bool loop = Once);

    /// Cuts the voice that is speaking. `then` runs when this one ends or is cut.
    static Speaking Voice(Name name, Action then = {});
    static void Effect(Name name, AssetCategory category = DRAW);
    static void MinorEffect(Name name, bool loop = Once);
    static void StopMinorEffect();
    static void Music(Name name);
    static void PauseMusic();

    static void Framing(Prop layer, float x, float y, float scale);
    static void Framing(Prop layer, float x, float y, float scale, Over time);
    static void Framing(Prop layer, float left, float bottom, float right, float top, float scale);
    static void Framing(Prop layer, float left, float bottom, float right, float top, float scale, Over time);
    static void RestFraming(Prop layer);
    /// For each frame: goes a tenth of the remaining way. Without a framing, toward the rest framing.
    static void EaseToward(Prop layer, float left = 0, float bottom = 0, float right = 0, float top = 0,
                           float scale = 1);

    static void Show(const auto&... props) { (Prop(props)->SetActive(true), ...); }
    static void Hide(const auto&... props) { (Prop(props)->SetActive(false), ...); }
};

} // namespace Zelto::Draw
