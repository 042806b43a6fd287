#pragma once

#include "engine/motion/tween.h"
#include "engine/puppet/puppet.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/audio/dub_audio_player.h"

namespace Zelto {

/// The story words that are the same in every series.
struct StageWords
{
    using Name = std::string_view;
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

    /// A voice that has begun. Awaiting it waits until it ends, is cut, or turns out to be missing.
    using Speaking = Pending<bool>;

    static Playing Plays(const Ref<Puppet>& puppet, Name animation, bool loop = Once);

    // Each cuts the voice that is speaking. `then` runs when this one ends or is cut.
    static Speaking VoiceFrom(Name folder, Name name, Action then = {});
    /// From CATEGORY/Audios/Dub.
    static Speaking VoiceFrom(AssetCategory category, Name name, Action then = {});
    /// A pack's clip. Without a path it has ended at once.
    static Speaking VoiceFromFile(const std::optional<std::string>& path, Action then = {});
    /// What a voice that is played in any other way has to run at its end.
    static Action EndOf(const Speaking& speaking, Action then);

    static void StopVoice() { AudioManager::GetInstance()->StopDubAudio(); }
    static void StopMinorEffect() { AudioManager::GetInstance()->StopMinorEffectAudio(); }
    /// The voice and both effects, as a scene ends. The music plays on.
    static void StopSounds();
    static void Music(Name name) { AudioManager::GetInstance()->PlayBackgroundMusic(name); }
    static void PauseMusic() { AudioManager::GetInstance()->PauseBackgroundMusic(); }

    static void Show(const auto&... props) { (Prop(props)->SetActive(true), ...); }
    static void Hide(const auto&... props) { (Prop(props)->SetActive(false), ...); }
    static void DestroyChildren(Prop parent);

    /// To the scale `most`, and then to `rest`.
    static Sequence Bounce(Prop prop, float growSeconds, float settleSeconds, float most = 1.2f, float rest = 1);
    /// From nothing, past its size.
    static Sequence BounceIn(Prop prop, float growSeconds = 0.4f, float most = 1.2f);
    /// Swells, and shrinks to nothing.
    static Sequence BounceOut(Prop prop, float shrinkSeconds = 0.4f);
};

/// Where a series keeps its sounds.
struct StorySounds
{
    AssetCategory category = AssetCategory::App; ///< Of its effects.
    std::string_view voiceFolder;                ///< If empty: the category's own, CATEGORY/Audios/Dub.
};

/// The words in which a timed sequence is written: one line a row, first what happens and then the wait.
///
///     Plays(food, "cooking");  Effect("effect_droppan");      co_await Seconds(1.733);
///     Show(plate);                                            co_await Voice("role_food01_01_1");
///
/// A series says once where its sounds are, and its components derive from the result:
///
///     inline constexpr StorySounds kSounds{.category = AssetCategory::DRAW, .voiceFolder = "Draw/Audios"};
///     class Kitchen : public Component, private StoryWords<kSounds>
///
/// Whatever else moves is a plain call of the engine: SetLocalPosition, TweenLocalX and so on.
template <const StorySounds& sounds>
struct StoryWords : StageWords
{
    static Speaking Voice(Name name, Action then = {})
    {
        return sounds.voiceFolder.empty() ? VoiceFrom(sounds.category, name, std::move(then))
                                          : VoiceFrom(sounds.voiceFolder, name, std::move(then));
    }
    /// A voice's clip, as a Reminder takes it.
    static std::string PathOf(Name voice)
    {
        return sounds.voiceFolder.empty() ? fmt::format("{}/Audios/Dub/{}", NameOf(sounds.category), voice)
                                          : fmt::format("{}/{}", sounds.voiceFolder, voice);
    }
    static bool IsSaying(Name voice) { return DubAudioPlayer::IsSaying(PathOf(voice)); }
    /// Cuts this voice, which says what is no longer so, but no other.
    static void Retract(Name voice) { DubAudioPlayer::Retract(PathOf(voice)); }

    static void Effect(Name name, AssetCategory category = sounds.category)
    {
        AudioManager::GetInstance()->PlayMajorEffectAudio(category, name);
    }

    static void MinorEffect(Name name, bool loop = Once)
    {
        // Only a loop, which goes on under the voices, takes the overload that sets the channel's volume.
        if (loop)
            AudioManager::GetInstance()->PlayMinorEffectAudio(sounds.category, name, Action(), Looping);
        else
            AudioManager::GetInstance()->PlayMinorEffectAudio(sounds.category, name);
    }
};

} // namespace Zelto
