#pragma once

#include "engine/ui/text.h"
#include "engine/widgets/button.h"
#include "games/cardnumber/dinosaur/data/events.h"
#include "games/cardnumber/dinosaur/data/game_data_manager.h"
#include "games/kit/story/story_words.h"

namespace Zelto::CardNumber {

inline constexpr StorySounds kSounds{.category = AssetCategory::CardNumber, .voiceFolder = "CardNumber/Audios"};

/// The base of the game's components: story words, the bus, and the state that all of them share.
class Actor : public Component, protected StoryWords<kSounds>
{
protected:
    using enum InternalEvt;

    static GameDataManager& Data() { return GameDataManager::GetInstance(); }
    static std::shared_ptr<GameSave> Save() { return GameSave::Read(); }

    static void Send(InternalEvt event, const EventArgument& argument = {})
    {
        EventManager::SendMessage(event, argument);
    }
    /// For as long as this component lives. The handler takes the event's argument, by its type or as it is, or
    /// nothing.
    template <class Self, class... Argument>
    void Listen(InternalEvt event, void (Self::*handler)(Argument...))
    {
        Self* self = static_cast<Self*>(this);
        EventManager::AddListener(event, {this, [self, handler]([[maybe_unused]] const EventArgument& argument) {
                                              (self->*handler)(Unpack<std::decay_t<Argument>>(argument)...);
                                          }});
    }
    /// After the click sound.
    void OnClick(std::string_view button, Action action);

    /// A number, a word of an equation, or praise.
    static Speaking Say(Name clip, Action then = {});
    /// Leaves a level.
    static void ReturnToMap();
    /// Fills a copy of "CardNumber/DinosaurCard". Without the pack nobody stands on its pedestal.
    static void Introduce(Object& card, int dragonId);
    static Speaking Describe(int dragonId) { return Voice(fmt::format("dinosaur_{}", dragonId + 29)); }

private:
    template <class T>
    static T Unpack(const EventArgument& argument)
    {
        if constexpr (std::same_as<T, EventArgument>)
            return argument;
        else
            return ArgumentAs<T>(argument);
    }

public:
    // Nothing calls what follows.
    /// The curtain of three panels. Both call back, once it has closed or opened again.
    static void ShowTransferScene(Action action);
    static void HideTransferScene(Action action);
};

} // namespace Zelto::CardNumber
