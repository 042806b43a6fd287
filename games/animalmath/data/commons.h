#pragma once

#include <algorithm>
#include <array>
#include <span>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "games/animalmath/data/slots.h"

/// The fixed vocabulary of the series. The animals are in species.cpp, what they eat in foods.h.
namespace AnimalMath::Commons {

/// Holds the series' voices and most of its effects.
inline constexpr char kAudioPath[] = "AnimalMath/Aduios";

// What the keeper says.

struct KeeperLine
{
    const char* text;
    const char* voice;
    float seconds;
};
/// The map's welcome.
inline constexpr std::array<KeeperLine, 5> dialog1 = {{
    {"欢迎来到荆溪谷。我是管理员柯小朵。", "zuri_5", 3.5f},
    {"荆溪谷上有三个动物园。动物园里有好多动物。", "zuri_6", 4.64f},
    {"你来和我一起来照顾这些可爱的动物吧。", "zuri_7", 2.5f},
    {"哇，森林动物园的地图点亮啦。", "zuri_8", 3.1f},
    {"点点地图，一起去森林动物园看看有哪些动物吧。", "zuri_9", 4},
}};
/// The grassland opens.
inline constexpr std::array<KeeperLine, 2> dialog2 = {{
    {"哇，你已经获得了30颗爱心啦。", "zuri_10", 3.1f},
    {"现在你可以去草原动物园去认识更多的小动物咯。", "zuri_11", 4},
}};
/// The desert opens.
inline constexpr std::array<KeeperLine, 2> dialog3 = {{
    {"哇，你已经获得了30颗爱心啦。", "zuri_10", 3.1f},
    {"沙漠动物园的入口已经打开啦，快去沙漠动物园和新动物做朋友吧~", "zuri_12", 5.3f},
}};

// The fields of the printed boards: left, top, right and bottom, from 0 to 1 of the camera's view.

using Region = std::array<double, 4>;
inline constexpr Region numberBoardRegion = {306. / 1440, 215. / 960, 1146. / 1440, 798. / 960};
inline constexpr Region plusBoardRegionLeft = {172. / 1440, 203. / 960, 664. / 1440, 562. / 960};
inline constexpr Region plusBoardRegionRight = {786. / 1440, 203. / 960, 1290. / 1440, 562. / 960};
inline constexpr Region plusBoardRegionBottom = {214. / 1440, 693. / 960, 1224. / 1440, 879. / 960};

// Where the animals stand.

/// The slots that an area shows: two of each species.
inline constexpr std::array RainforestScene = {1, 3, 5, 7, 8, 11, 14, 15, 17, 19};
inline constexpr std::array GrasslandScene = {20, 22, 25, 26, 29, 30, 34, 35, 36, 39};
inline constexpr std::array DesertScene = {40, 42, 44, 46, 48, 51, 53, 54, 56, 59};

struct AnimalBox
{
    Vec2 size, position;
    Vec2 baseSize; ///< Of the figure's template.

    /// Fits the figure into the box.
    float BaseScale() const { return baseSize == Vec2() ? 0 : std::min(size.x / baseSize.x, size.y / baseSize.y); }
};
// All zeros for an unknown slot or key.
AnimalBox GetSceneAnimalSizeDelta(bool isChild, int levelId);
AnimalBox GetFeedAnimalSizeDelta(bool isChild, std::string_view animalName);

// Badges. The rules look at all four slots of the species, in the difficulty in force.

using Slots = std::vector<int>;
bool isHungerState(int levelID);
bool isPlayState(int levelID);
bool isSleepState(int levelID);
// Each picks up to three of `levelID` that pass its rule and stand in none of the other lists.
Slots GetHungerAnimal(std::span<const int> levelID, const Slots& sleepList);
Slots GetPlayAnimal(std::span<const int> levelID, const Slots& hungryList, const Slots& sleepList);

/// Takes up to n numbers out of the list. The last one is drawn only when no other is left.
std::vector<int> GetRandomChooseNumber(std::vector<int>& numberList, int n);

// Analytics.

void SendGameEvent(std::string_view eventId);
void SendGameEvent(std::string_view eventId, const std::string& animalName);
void SendGameEvent(std::string_view eventId, std::int64_t duration);
/// As analytics wants a duration: in whole seconds below one step, else as the end of its step.
constexpr std::int64_t RoundedDuration(std::int64_t milliseconds, int stepSeconds, int mostSeconds)
{
    const std::int64_t seconds = milliseconds / 1000;
    return std::min<std::int64_t>(seconds < stepSeconds ? seconds : (seconds / stepSeconds + 1) * stepSeconds,
                                  mostSeconds);
}

// Nothing calls what follows.
/// Like GetHungerAnimal.
Slots GetSleepAnimal(std::span<const int> levelID);
/// For each slot of an area, whether it is among two drawn for its species. `oldAnimalId`, counted within the area, is.
std::array<bool, kSlotsPerArea> GetRandomAnimalId(int oldAnimalId);

} // namespace AnimalMath::Commons
