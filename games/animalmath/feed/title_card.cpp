#include "games/animalmath/feed/title_card.h"

#include "engine/ui/image.h"
#include "games/animalmath/data/game_data_manager.h"

namespace AnimalMath {
namespace {

struct Title
{
    int sprite;
    const char* animation;
};
// By area.
constexpr Title kFeedingTitles[] = {{0, "2"}, {1, "1"}, {1, "1"}};
constexpr Title kAdditionTitles[] = {{0, "3"}, {2, "4"}, {3, "5"}};

} // namespace

COMPONENT(TitleCard);

// clang-format off
Routine TitleCard::PlayGameTips()
{
    const GameDataManager& game = GameDataManager::instance;
    const Title title = (game.IsAddition() ? kAdditionTitles : kFeedingTitles)[int(AreaOf(game.curLevel))];
    const Ref<Puppet> lesson = Get<Puppet>("Animation");
    Get<Image>("Title")->sprite = At(titleSprites, title.sprite);

    Plays(lesson, title.animation);                                 co_await Seconds(1.5);
    Effect("effect_tipstar");                                       co_await Seconds(lesson->CurrentLength() - 1.5);
                                                                    co_await Seconds(1);
    for (const Ref<Graphic>& part : object().AllInTree<Graphic>())
        TweenAlpha(part, 0, 0.5f);
                                                                    co_await Seconds(0.6);
}
// clang-format on

} // namespace AnimalMath
