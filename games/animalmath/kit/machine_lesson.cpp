#include "games/animalmath/kit/machine_lesson.h"

#include "engine/ui/text.h"
#include "games/animalmath/data/food_data_manager.h"
#include "games/animalmath/data/species.h"

namespace AnimalMath {
namespace {

const MachineLesson kWithCountingCards{
    .order = {{FoodDataManager::GetFoodId("food_grass"), 1}, {FoodDataManager::GetFoodId("food_leaf"), 2}},
    .hasNumberCards = false,
    .recipe = {"看，小{}的食谱是一个青草和两个树枝。", "zuri_122", 3.6f},
    .silhouettes = {"容器中的剪影就是{}需要的食物", "zuri_124", 4},
    .left = {"容器左侧有一个剪影，需要在喂食板的左侧区域放入一张计数卡片", "zuri_125", 5.5f},
    .right = {"容器右侧有两个剪影，需要在喂食板的右侧区域放入两张计数卡片", "zuri_127", 5.6f},
    .feed = {"点击按钮给小{}准备食物吧！", "zuri_134", 2.5f},
};

const MachineLesson kWithNumberCards{
    .order = {{FoodDataManager::GetFoodId("food_chicken"), 1}, {FoodDataManager::GetFoodId("food_locust"), 2}},
    .hasNumberCards = true,
    .recipe = {"看，{}的食谱是一个鸡腿和两只蝗虫。", "zuri_135", 3.6f},
    .silhouettes = {"容器中的剪影就是{}需要的食物", "zuri_136", 4},
    .left = {"容器左侧有一个剪影，需要在喂食板的左侧放入数字卡片1", "zuri_137", 5},
    .right = {"容器右侧有两个剪影，需要在喂食板的右侧放入数字卡片2", "zuri_139", 5},
    .feed = {"点击按钮给{}准备吧！", "zuri_142", 2},
};

} // namespace

Ref<SpeakerButton> MachineLesson::Line::WriteOn(Ref<Object> tip) const
{
    const char* animal = kSpecies[SpeciesOf(GameDataManager::instance.curLevel)].name;
    tip->FindInTree<Text>(Hidden::Include)->text = fmt::format(fmt::runtime(text), animal);
    const Ref<SpeakerButton> speaker = tip->FindInTree<SpeakerButton>(Hidden::Include);
    speaker->voice = voice;
    speaker->seconds = seconds;
    return speaker;
}

const MachineLesson& MachineLesson::OfVisit()
{
    return AreaOf(GameDataManager::instance.curLevel) == Area::Grassland ? kWithCountingCards : kWithNumberCards;
}

} // namespace AnimalMath
