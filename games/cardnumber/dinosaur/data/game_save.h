#pragma once

#include "foundation/saves/saveable.h"
#include "games/cardnumber/dinosaur/data/level_data.h"

namespace Zelto::CardNumber {

struct Animal
{
    bool isUnfreeze = false;
    std::string name;               ///< Tells each rescue from all others; older versions have not given it any.
    std::string desc, period, type; ///< Only carried along, as is the flag above.
    bool isUnlocked = false;        ///< It has been rescued,
    bool isPlayLockEffect = false;  ///< and the album has revealed it.
    int id = 0;
    FIELDS(isUnfreeze, name, desc, period, type, isUnlocked, isPlayLockEffect, id)
};

struct GameSave : Saveable<GameSave>
{
    static constexpr char NAME[] = "cardnumber.save";
    static constexpr int kAnimalRecords = 30;

    std::vector<Animal> mapAnimals;       ///< By id.
    std::vector<Animal> collectedAnimals; ///< One for each rescue.
    std::vector<int> levelIndexList;      ///< The next level of each mode.
    int gameMode = 0;
    bool isFirstPlaySettingGuide = true;
    bool isFirstPlayADD_20 = true, isFirstPlayADD_SUB_100 = true;
    bool isFirstPlayMULTI_SINGLEDIGIT = true, isFirstPlayMULTI_MULTIDIGIT = true;
    int playIndex = 0; ///< Levels entered, counted up to 3.
    bool isFirstCollectToMap = true, isFirstGameToMap = true;
    bool isPlayedScreenMoveUpTip = false, isPlayedLightGuide = false, isPlayedBoomGuide = false;
    bool isSettlementPlayedLightTip = false, isSettlementPlayedBoomTip = false;
    FIELDS(mapAnimals, collectedAnimals, levelIndexList, gameMode, isFirstPlaySettingGuide, isFirstPlayADD_20,
           isFirstPlayADD_SUB_100, isFirstPlayMULTI_SINGLEDIGIT, isFirstPlayMULTI_MULTIDIGIT, playIndex,
           isFirstCollectToMap, isFirstGameToMap, isPlayedScreenMoveUpTip, isPlayedLightGuide, isPlayedBoomGuide,
           isSettlementPlayedLightTip, isSettlementPlayedBoomTip)
    void Join(SaveRules& rules)
    {
        rules.Deeds(collectedAnimals, &Animal::name);
        rules.Choice(gameMode);
    }

    GameSave() { Complete(); }
    static void Register();
    /// Fills up short lists and brings numbers into their range: a record may come from anywhere.
    void Complete();

    /// A stored number that is no mode counts as the last one.
    GameMode Mode() const;
    bool& IsFirstPlay(GameMode mode);
    void AddRescue(int dragonId, GameMode mode, int levelIndex);
};

} // namespace Zelto::CardNumber
