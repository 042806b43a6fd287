#include "games/cardnumber/dinosaur/play/function.h"

#include "games/cardnumber/dinosaur/data/math_utils.h"

namespace Zelto::CardNumber::Function {
namespace {

constexpr float kBlastRadius = 650;

Obstacles TakeNumbered(Obstacles blocks, int number)
{
    std::erase_if(blocks, [number](const Ref<Obstacle>& block) { return block->number != number; });
    for (const Ref<Obstacle>& block : blocks)
        Obstacle::ClearOneObstacle(block);
    return blocks;
}

} // namespace

Obstacles EliminateNormal(int targetNumber)
{
    return TakeNumbered(GameDataManager::GetInstance().eliminateList, targetNumber);
}

Obstacles EliminateLightning(int targetNumber)
{
    const Obstacles struck = TakeNumbered(GameDataManager::GetInstance().visibleList, targetNumber);
    for (size_t i = 0; i < struck.size(); ++i)
        Log::I("light");
    return struck;
}

Obstacles EliminateBomb(Obstacle& bomb)
{
    Obstacles blast = GameDataManager::GetInstance().visibleList;
    std::erase_if(blast, [&](const Ref<Obstacle>& block) {
        return !MathUtils::IsInScope(bomb.object().LocalPosition().xy(), kBlastRadius,
                                     block->object().LocalPosition().xy());
    });
    for (const Ref<Obstacle>& block : blast)
        if (block.get() == &bomb || block->obstacleType == ObstacleType::Normal)
            Obstacle::ClearOneObstacle(block);
    return blast;
}

} // namespace Zelto::CardNumber::Function
