#pragma once

#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/cardnumber/fishing/data/rules.h"
#include "games/kit/story/story_words.h"

namespace Zelto::Card::Number {

inline constexpr StorySounds kFishingSounds{};

/// What the fishing game's components can say beyond the story words.
struct FishingWords : StoryWords<kFishingSounds>
{
    // Of the play field.
    static constexpr char kStagePath[] = "/Canvas/Scene2_2/Game/GameScene/Animation";
    static constexpr char kFishParentPath[] = "/Canvas/Scene2_2/FishParent";

    /// By at most this many world units.
    static void MoveTowards(Prop prop, Prop target, float distance);
};

/// The one of its kind in the scene. It can be reached from the start, also while its object has never been shown.
template <class T>
class FishingPart : public Component, protected FishingWords
{
public:
    static inline Ref<T> instance;

protected:
    void OnBuilt() override
    {
        if (!instance)
            instance = static_cast<T*>(this);
    }
};

} // namespace Zelto::Card::Number
