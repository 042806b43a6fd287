/*
 * Gives the game's components short ways to the shared services for curtain, clicks, speech and
 * scene changes, and fills in a dinosaur's card. It keeps no state of its own: what must outlast a
 * scene goes into GameDataManager.
 */
#include "games/cardnumber/dinosaur/data/actor.h"

#include "foundation/navigation/game_scene_manager.h"
#include "shell/kit/click_action.h"
#include "shell/loading/scene_transfer.h"

namespace Zelto::CardNumber {
namespace {

// The greatest width and height of a figure; Introduce fits it into both.
constexpr Vec2 kRoomOnPedestal{756, 708};

} // namespace

void Actor::ShowTransferScene(Action action)
{
    // To show the curtain is to close it, to hide it is to open it.
    SceneTransfer::CloseIfPresent(std::move(action));
}

void Actor::HideTransferScene(Action action)
{
    SceneTransfer::OpenIfPresent(std::move(action));
}

void Actor::OnClick(std::string_view button, Action action)
{
    ClickAction::Bind(Get<Button>(button), std::move(action));
}

StageWords::Speaking Actor::Say(Name clip, Action then)
{
    // Numbers and praise lie in a folder of their own, not in the voice folder of kSounds that the
    // story words use.
    return VoiceFrom("CardNumber/Audios/effect/number", clip, std::move(then));
}

void Actor::ReturnToMap()
{
    // Set before the transfer starts, so that the map finds it on entry.
    Data().isGameingReturn = true;
    GameSceneManager::TransferTo("CardNumberMap", "LoadSceneWithLeave");
}

void Actor::Introduce(Object& card, int dragonId)
{
    const Common::Dinosaur& dinosaur = At(Common::kDinosaurs, dragonId);
    card.Get<Text>("pedestal/titleBaseboard/animalName")->text = dinosaur.dragonName;
    card.Get<Text>("introduce/title1/title1Text")->text = dinosaur.dragonPeriod;
    card.Get<Text>("introduce/title2/title2Text")->text = dinosaur.dragonType;
    card.Get<Text>("introduce/describeText")->text = dinosaur.dragonDesc;

    const Ref<Object> animalTrans = card.Get("animalTrans");
    // A card may be filled again. The old figure goes even if no new one follows, or it would
    // stand beside another dinosaur's text.
    DestroyChildren(animalTrans);
    if (const Ref<Template> free = Data().realDragon[dragonId]) {
        const Ref<Object> figure = free->Copy(animalTrans);
        // The smaller ratio keeps the proportions and fits both sides: 1512 by 708 gives 0.5 and
        // 1, so the figure becomes 756 by 354. Small figures are enlarged in the same way.
        const float scale = std::min(kRoomOnPedestal.x / figure->Size().x, kRoomOnPedestal.y / figure->Size().y);
        figure->SetLocalPosition({});
        figure->SetScale({scale, scale, 1});
        figure->Get<Puppet>()->Loop("idle");
    }
}

} // namespace Zelto::CardNumber
