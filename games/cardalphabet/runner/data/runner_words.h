#pragma once

#include "engine/ui/image.h"
#include "games/cardalphabet/runner/data/game_data_manager.h"
#include "games/kit/events/event_bus.h"
#include "games/kit/story/story_words.h"

namespace Zelto::CardAlphabet {

/// The events of the play scene, with the argument of each that has one.
enum class InternalEvt
{
    CMD_OPEN_CARD_SERVICE = 1,
    CMD_CLOSE_CARD_SERVICE = 2,
    CMD_ONCARD = 3, ///< std::string: the letters that are meant for the word
    CND_CLEAR_CARDPRE = 4,
    CMD_SHOW_PAUSE = 5,
    CMD_START_QUESTION = 11,
    CMD_REFRESH_ROAD = 12, ///< Ref<Template>
    CMD_GET_OBSTACLE = 13, ///< ObstacleType
    CMD_PASS_OBSTACLE = 14,
    CMD_GET_QUESTION = 15,
    CMD_WRONG_ANSWER = 21,
    CMD_END_ANSWER = 22,      ///< bool: the word was right
    CMD_END_ANSWER_SHOW = 23, ///< bool: the same
    CMD_CHANGE_SKIN_END = 24,
    CMD_END_OPEN_BOX = 29,
    CMD_END_OPEN_BOX_IP = 30,
    CMD_SETTLEMENT_SHOW = 31, ///< Vec3: where the character stands
    CMD_COUNDDOWN_START = 34,
    CMD_COUNTDOWN_END = 35,
};

enum class ObstacleType
{
    STONE,
    TREE,
    WATER
};

struct EventManager : EventBus<EventManager>
{
};

inline constexpr StorySounds kRunnerSounds{.category = AssetCategory::CardAlphabet};
/// Of the clips that the card games share.
inline constexpr StorySounds kSharedSounds{};
using SharedWords = StoryWords<kSharedSounds>;

/// What the runner's components can say beyond the story words.
struct RunnerWords : StoryWords<kRunnerSounds>
{
    using enum InternalEvt;
    using enum GameState;

    /// One of SharedWords: that some cards must go. It ends as soon as they have gone.
    static constexpr char kTooMany[] = "Au_Card_IP2_10d";

    static GameDataManager& Data() { return GameDataManager::GetInstance(); }
    static GameSave& Save() { return *GameSave::Read(); }

    /// The handler leaves the bus with its owner.
    static void Listen(InternalEvt event, EventHandler handler) { EventManager::AddListener(event, handler); }
    static void Send(InternalEvt event, const EventArgument& argument = {});

    /// Whether the word begins with these small letters.
    static bool BeginsWord(std::string_view laid);
    /// The clip that says a letter's name.
    static std::string NameOf(char letter) { return fmt::format("word_{}", Small(letter)); }
    /// The clip that makes its sound.
    static std::string SoundOf(char letter);
    static char Small(char letter) { return char(std::tolower(static_cast<unsigned char>(letter))); }
    static char Capital(char letter) { return char(std::toupper(static_cast<unsigned char>(letter))); }
    // What the letter puppet plays.
    static std::string Idle(char letter) { return fmt::format("idle_{}", Small(letter)); }
    static std::string Speak(char letter) { return fmt::format("speak_{}", Small(letter)); }

    /// A copy of a template under a name of its own.
    static Ref<Object> Make(const Ref<Template>& original, const Ref<Object>& parent, std::string name);
    /// Whether the road has brought it that far. Nothing is met while the road stands still.
    static bool HasRolledPast(const Object& object, float worldX);
    static constexpr float kDiamondFlightSeconds = 0.7f;

    /// Puts on the save's outfit. Whatever the puppet was playing ends.
    static void Dress(const Ref<Puppet>& character);
    /// The word's puppet on the first level, else its picture.
    static void Depict(const Word& word, const Ref<Puppet>& puppet, const Ref<Image>& picture);
    /// Grows to `most` and shrinks to `rest`, so many times in all these seconds.
    static void Swell(Prop prop, float most, float rest, float seconds, int times = 1);
};

} // namespace Zelto::CardAlphabet
