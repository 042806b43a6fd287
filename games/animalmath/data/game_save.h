#pragma once

#include <array>

#include "engine/time/clock.h"
#include "foundation/saves/saveable.h"
#include "games/animalmath/data/slots.h"

namespace AnimalMathTools {

/// Now, to the nearest second since 1970, UTC.
inline std::int64_t GetTimeStamp()
{
    return std::llrint(double(engine::Clock::UtcMilliseconds()) / 1000);
}

} // namespace AnimalMathTools

namespace AnimalMath {

/// The progress in one difficulty. What a stored list lacks keeps the value of a new block.
struct SaveLevelData
{
    /// A new zoo counts as fed just now.
    SaveLevelData() { animalFeedTimeStamp.fill(AnimalMathTools::GetTimeStamp()); }

    // By slot.
    std::array<int, kSlotCount> animalFeedCount{};              ///< Right answers; the animal grows by them.
    std::array<int, kSlotCount> animalFeedTimes{};              ///< Single feedings.
    std::array<int, kSlotCount> animalFeedFullCounts{};         ///< Visits that earned a heart since the time stamp.
    std::array<std::int64_t, kSlotCount> animalFeedTimeStamp{}; ///< Of the first of those visits.

    // By album card: 4 × species for the adult, and the one after it.
    std::array<int, kSlotCount> animalCollect{};     ///< 1 once it is earned.
    std::array<int, kSlotCount> animalCollectLast{}; ///< 1 once the album has shown it.

    // By area.
    std::array<int, kAreaCount> selectCollect{};   ///< The album page shown last.
    std::array<int, kAreaCount> collectGetTimes{}; ///< Earned cards that have not been looked at.
    std::array<int, kAreaCount> sceneHeartCounts{};

    /// Whether the slot's time stamp is less than so old. One from the future, noted while a clock was ahead, is not.
    bool IsStampedWithin(int slot, int seconds) const
    {
        const std::int64_t now = AnimalMathTools::GetTimeStamp(), stamp = At(animalFeedTimeStamp, slot);
        return now - seconds < stamp && stamp <= now;
    }

    /// The album's new cards are known only from the cards of both tablets.
    void CountNewCards();

    FIELDS(animalFeedCount, animalFeedTimes, animalFeedFullCounts, animalFeedTimeStamp, animalCollect,
           animalCollectLast, selectCollect, collectGetTimes, sceneHeartCounts)
    void Join(Zelto::SaveRules& rules)
    {
        rules.Count(animalFeedCount, animalFeedTimes, sceneHeartCounts);
        rules.Place(nullptr, animalFeedTimeStamp, animalFeedFullCounts);
        rules.Choice(selectCollect);
        rules.Own(collectGetTimes);
    }
};

/// All of a child's progress in the zoo. A flag is set only while it is 1; AnimalSave reads and sets them.
struct GameSave : Saveable<GameSave>
{
    static constexpr char NAME[] = "animalmath.save";

    GameLevel AnimalGameLevel = GameLevel::Feeding; ///< Unchosen in records of older versions.
    int SkipAnimalPlusFeedTips = 0;
    int SkipPlusFirstGuide = 0, SkipFeedFirstGuide = 0;
    int SkipRainforestGuide = 0, SkipGrasslandGuide = 0, SkipDesertGuide = 0;
    int SkipRainforestFeedGuide = 0, SkipGrasslandFeedGuide = 0, SkipDesertFeedGuide = 0;
    int PlusUnlockGrassland = 0, PlusUnlockDesert = 0, PlusPlayGrasslandAni = 0, PlusPlayDesertAni = 0;
    int UnlockGrassland = 0, UnlockDesert = 0, PlayGrasslandAni = 0, PlayDesertAni = 0;
    std::optional<SaveLevelData> animalFeedSaveLevelData, animalPlusSaveLevelData;
    /// The foods of the last questions, which the next ones avoid.
    std::string preSingleFoodName, prePlusFoodAName, prePlusFoodBName;
    int isFristCollect = 0;

    FIELDS(AnimalGameLevel, SkipAnimalPlusFeedTips, SkipPlusFirstGuide, SkipFeedFirstGuide, SkipRainforestGuide,
           SkipGrasslandGuide, SkipDesertGuide, SkipRainforestFeedGuide, SkipGrasslandFeedGuide, SkipDesertFeedGuide,
           PlusUnlockGrassland, PlusUnlockDesert, PlusPlayGrasslandAni, PlusPlayDesertAni, UnlockGrassland,
           UnlockDesert, PlayGrasslandAni, PlayDesertAni, animalFeedSaveLevelData, animalPlusSaveLevelData,
           preSingleFoodName, prePlusFoodAName, prePlusFoodBName, isFristCollect)

    struct GameSaveFactory final : FreshSaveableFactory<GameSave>
    {
        std::shared_ptr<ISaveable> Create(const std::string& file) override;
    };
    static void Register() { Saveable::Register<GameSaveFactory>(); }
};

} // namespace AnimalMath
