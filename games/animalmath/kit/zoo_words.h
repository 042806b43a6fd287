#pragma once

#include "games/animalmath/data/commons.h"
#include "games/kit/story/story_words.h"

namespace AnimalMath {

inline constexpr StorySounds kZooSounds{.category = AssetCategory::ANIMALMATH, .voiceFolder = Commons::kAudioPath};

/// The story words of the animal series, and the few movements that all its screens make.
struct ZooWords : StoryWords<kZooSounds>
{
    /// From the voices' folder, on the minor channel.
    static void Effect(Name name, bool loop = Once);
    static void Click() { AudioManager::PlayButtonClickEffect(); }
    /// A pause may have had the last sentence said again.
    static Routine Silence();
    /// What the pause dialog says. In the frame in which that comes, the game may still begin a sentence.
    static Routine AskWhetherToLeave();

    /// Shows it, growing from nothing.
    static Tween PopIn(Prop prop, float seconds, float scale = 1);
    /// What a button does once it has been pressed: 0.6 s.
    static Tween Swell(Prop prop);
    /// Shows it, from fully transparent.
    static Tween FadeIn(Ref<Graphic> graphic, float seconds);
    /// Leaves it hidden, and opaque for the next time.
    static void FadeAway(Ref<Graphic> graphic, float seconds);

    /// The way of a panel from below the screen, in local y.
    struct Slide
    {
        float below, peak, rest;
        float riseSeconds = 0.8f, settleSeconds = 0.3f;
    };
    /// Shows it too.
    static Tween SlideIn(Prop panel, const Slide& slide);
    /// Hides `whole` at the end; that is the panel unless another is given.
    static Tween SlideAway(Prop panel, const Slide& slide, Ref<Object> whole = {});

    struct Move
    {
        Ref<Object> card;
        Vec2 to;
    };
    /// Shows how cards are laid: one after the other, again and again.
    static void Demonstrate(const std::vector<Move>& moves, float secondsEach = 1);
};

} // namespace AnimalMath
