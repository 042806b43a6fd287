#include "games/animalmath/feed/feed_voices.h"

#include "games/animalmath/data/animal_data_manager.h"
#include "games/animalmath/data/foods.h"

namespace AnimalMath {
namespace {

/// 一 rises before a falling tone, 个 or 块, and the numbers of a third tone rise before another, 把.
std::string NumberVoice(int count, std::string_view measure)
{
    const bool isFalling = measure == "zuri_58" || measure == "zuri_63", isLow = measure == "zuri_62";
    const bool isRising = count == 1 ? isFalling : isLow && (count == 2 || count == 5 || count == 9);
    return (isRising ? "rising/" : "") + std::to_string(count);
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
        const Food& food = At(kFoods, portion.food);
        if (&portion != &order.front()) {
            Voice("zuri_77");                                   co_await Seconds(0.6);
        }
        if (withCounts) {
            Voice(NumberVoice(portion.count, food.measure));    co_await Seconds(0.6);
            Voice(food.measure);                                co_await Seconds(0.6);
        }
        Voice(food.voice);                                      co_await Seconds(food.voiceSeconds);
    }
}
// clang-format on

FeedVoices::Name FeedVoices::VoiceOf(ErrorReason reason)
{
    return reason.oldCards      ? "old_cards"
           : reason.wrongCard   ? "wrong_card"
           : reason.wrongFood   ? "zuri_153"
           : reason.besideField ? "zuri_104"
           : reason.tooFew      ? "zuri_78"
           : reason.tooMany     ? "zuri_79"
                                : "zuri_80";
}

} // namespace AnimalMath
