#include "games/animalmath/feed/feed_voices.h"

#include "games/animalmath/data/animal_data_manager.h"

namespace AnimalMath {
namespace {

struct FoodWords
{
    const char *measure, *name;
    float nameSeconds;
};
/// By food id.
constexpr FoodWords kFoodWords[] = {
    {"zuri_58", "zuri_68", 0.7f},  // banana
    {"zuri_63", "zuri_75", 0.7f},  // beef
    {"zuri_58", "zuri_66", 0.72f}, // leaf
    {"zuri_58", "zuri_69", 0.76f}, // carrot
    {"zuri_64", "zuri_76", 0.87f}, // greens
    {"zuri_59", "zuri_71", 0.7f},  // cherry
    {"zuri_58", "zuri_70", 0.7f},  // chicken
    {"zuri_58", "zuri_67", 0.7f},  // egg
    {"zuri_60", "zuri_72", 0.5f},  // fish
    {"zuri_62", "zuri_74", 0.8f},  // grass
    {"zuri_61", "zuri_73", 0.62f}, // locust
    {"zuri_58", "zuri_65", 0.65f}, // peanut
};

/// 一 rises before 个 alone.
std::string NumberVoice(int count, std::string_view measure)
{
    return (count == 1 && measure == "zuri_58" ? "rising/" : "") + std::to_string(count);
}

} // namespace

// clang-format off
Routine FeedVoices::PlayRequest(std::string animalName, Order order, bool withCounts)
{
    Voice(AnimalDataManager::GetAnimalVoice(animalName));       co_await Seconds(1);
    Voice("zuri_47");                                           co_await Seconds(1.45);
    co_await PlayFoodVoice(order, withCounts);
}

Routine FeedVoices::PlayFoodVoice(Order order, bool withCounts)
{
    for (const Portion& portion : order) {
        const FoodWords& words = At(kFoodWords, portion.food);
        if (&portion != &order.front()) {
            Voice("zuri_77");                                   co_await Seconds(0.6);
        }
        if (withCounts) {
            Voice(NumberVoice(portion.count, words.measure));   co_await Seconds(0.6);
            Voice(words.measure);                               co_await Seconds(0.6);
        }
        Voice(words.name);                                      co_await Seconds(words.nameSeconds);
    }
}
// clang-format on

FeedVoices::Name FeedVoices::VoiceOf(ErrorReason reason)
{
    return reason.wrongFood ? "zuri_153" : reason.tooFew ? "zuri_78" : reason.tooMany ? "zuri_79" : "zuri_80";
}

} // namespace AnimalMath
