/*
 * Holds which foods each level's animal likes, and stores which animals have grown and which tips
 * are finished. The record is read into memory when AnimalSave is created, and SaveAnimalState
 * writes each change out at once. AnimalIdOf and CreateAnimal ask that record for the age, so they
 * need AnimalSave's instance to be set.
 */
#include "games/animalmath/puzzle/puzzle_data.h"

#include "engine/scene/template.h"
#include "engine/storage/json.h"
#include "engine/storage/preferences.h"
#include "foundation/log/log.h"
#include "shell/debug/pages/test_enter_btn.h"

namespace Zelto::AnimalPuzzle {
namespace {

constexpr char kRecordKey[] = "AnimalSaveData";
constexpr char kPuzzleTipsKey[] = "SkipAnimalPuzzleTips", kFeedTipsKey[] = "SkipAnimalFeedTips";

// The value itself is of no use: its initialiser registers the callback when the program starts.
[[maybe_unused]] const bool kHearsOfTestEntry = [] {
    TestEnterBtn::sOnLeavingScene.Add([](const std::string& scene) { GameDataManager::instance.preSceneName = scene; });
    return true;
}();

} // namespace

const std::array<Level, kLevels>& GameDataManager::GetLevels()
{
    // Indexed by level. The first right food is the one wished for, so that list may not be empty,
    // and names must match kFoods to have a picture. Feeding refuses whatever is neither right nor
    // neutral, such as bamboo for the bear cub.
    static const std::array<Level, kLevels> mLevelPayloads = {{
        {.animalId = 0,
         .childRightFood = {"honey"},
         .childNeutralFood = {"watermelon", "grass", "berry", "meat", "fish"},
         .childErrorFood = {"bamboo", "twigs", "nut"},
         .oldRightFood = {"fish"},
         .oldNeutralFood = {"watermelon", "honey", "grass", "berry", "meat", "nut"},
         .oldErrorFood = {"bamboo", "twigs"}},
        {.animalId = 1,
         .childRightFood = {"grass"},
         .childNeutralFood = {"watermelon", "twigs", "berry", "honey", "nut", "bamboo"},
         .childErrorFood = {"fish", "meat"},
         .oldRightFood = {"watermelon"},
         .oldNeutralFood = {"grass", "twigs", "berry", "honey", "nut", "bamboo"},
         .oldErrorFood = {"fish", "meat"}},
    }};
    return mLevelPayloads;
}

COMPONENT(AnimalSave);

void AnimalSave::OnCreated()
{
    if (!instance)
        instance = this;
    LoadSave();
}

void AnimalSave::LoadSave()
{
    if (const auto stored = TryFromJson<AnimalSaveLevelData>(Preferences::GetString(kRecordKey))) {
        animalSaveLevelData = *stored;
        return;
    }
    // Nothing stored yet is the normal first start; only a record that exists and cannot be read
    // deserves the warning. In both cases the defaults are written next.
    if (Preferences::HasKey(kRecordKey))
        Log::W("{} cannot be read: the animals start as children", kRecordKey);
    Write();
}

void AnimalSave::Write() const
{
    Preferences::SetString(kRecordKey, ToJson(animalSaveLevelData));
    Preferences::Save();
}

bool AnimalSave::IsAdult(int levelId) const
{
    // Every value but CHILD_ANIMAL counts as grown.
    return At(animalSaveLevelData.animalStateArray, levelId) != GameDataManager::CHILD_ANIMAL;
}

void AnimalSave::SaveAnimalState(int levelId, int state)
{
    At(animalSaveLevelData.animalStateArray, levelId) = state;
    Write();
}

void AnimalSave::DeleteAll()
{
    // Removes what is stored; data already loaded stays as it is until LoadSave reads again.
    for (const char* key : {kRecordKey, kPuzzleTipsKey, kFeedTipsKey})
        Preferences::DeleteKey(key);
}

bool AnimalSave::GetSkipPuzzleTips()
{
    // The key's presence is what counts, not the number stored under it.
    return Preferences::HasKey(kPuzzleTipsKey);
}

void AnimalSave::FinishAnimalPuzzleTips()
{
    Preferences::SetInt(kPuzzleTipsKey, 1);
}

bool AnimalSave::GetSkipFeedTips()
{
    return Preferences::HasKey(kFeedTipsKey);
}

void AnimalSave::FinishAnimalFeedTips()
{
    Preferences::SetInt(kFeedTipsKey, 1);
}

int AnimalIdOf(int levelId)
{
    // Level 1 gives 2 for the young animal and 3 for the grown one. It follows the saved age, so
    // it changes as soon as SaveAnimalState has run.
    return levelId * 2 + AnimalSave::instance->IsAdult(levelId);
}

Ref<Puppet> CreateAnimal(int levelId, const Ref<Object>& parent)
{
    const char* age = AnimalSave::instance->IsAdult(levelId) ? "Old" : "Child";
    // A grown animal of level 0 is loaded from "Old_0", so each level needs a prefab for both
    // ages.
    return Template::Load(fmt::format("AnimalPuzzle/Prefabs/Animals/{}_{}", age, levelId))->Copy(parent)->Get<Puppet>();
}

} // namespace Zelto::AnimalPuzzle
