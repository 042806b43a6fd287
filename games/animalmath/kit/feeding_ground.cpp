#include "games/animalmath/kit/feeding_ground.h"

#include "games/animalmath/data/animal_data_manager.h"
#include "games/animalmath/data/game_data_manager.h"
#include "games/animalmath/data/game_resource_manager.h"
#include "games/frame/packs/list_entry.h"
#include "games/frame/packs/pack_picture.h"

namespace AnimalMath {

COMPONENT(FeedingGround);

void FeedingGround::OnCreated()
{
    const std::shared_ptr<PagePayload> page = GameResourceManager::GetInstance().GetPagePayload();
    if (!page)
        return;
    const int species = AnimalDataManager::IndexOf(GameDataManager::instance.curAnimalName);
    const std::string home = EntryOrEmpty(page->feedBgImage, species);
    LoadImageFromBook(home, {middle});
    LoadImageFromBook("sides_" + home, sides);
    LoadImageFromBook(EntryOrEmpty(page->feedBgImage, kSpeciesCount), {stump});
}

void FeedingGround::LoadImageFromBook(const std::string& name, std::vector<Ref<Image>> targets)
{
    const auto show = [targets](SpritePtr sprite) {
        if (!sprite)
            return;
        for (const Ref<Image>& image : targets) {
            image->sprite = sprite;
            image->color = {};
        }
    };
    LoadPackPicture<SpritePtr>(GameResourceManager::GetInstance().GetResource(name), {this, show});
}

} // namespace AnimalMath
