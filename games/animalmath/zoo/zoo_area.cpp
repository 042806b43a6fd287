/*
 * Brings an area up, runs it frame by frame and leads back to the map. OnCreated finds the objects
 * and connects the buttons, then Load fetches bundles, landscape and figures and hands over to
 * Init, which places the animals, starts the guide and adds the badges. Until Init has set isInit,
 * OnFrame does nothing. After that it drives the first visit's guide and lets the keeper walk. The
 * position of the scroll view's content is shared by guide, arrows and keeper.
 */
#include "games/animalmath/zoo/zoo_area.h"

#include "engine/scene/scene.h"
#include "engine/widgets/button.h"
#include "foundation/log/log.h"
#include "foundation/navigation/game_scene_manager.h"
#include "foundation/navigation/game_tmp_data_manager.h"
#include "games/animalmath/data/animal_data_manager.h"
#include "games/kit/pause/reminder.h"
#include "shell/kit/fit/fits_screen.h"

namespace AnimalMath {
namespace {

// With kStandingDistance this sets the slowest walk: more than 10 units in 0.1 seconds, or about
// 100 a second.
constexpr float kWalkCheckSeconds = 0.1f;
/// The keeper stands while the zoo moves no further than this from one check to the next.
constexpr float kStandingDistance = 10;

} // namespace

void ZooArea::OnCreated()
{
    transferPage = Get(GameTmpDataManager::instance.mPreSceneName == kMapScene ? "Bg/Loading" : "Bg/Transfer");
    Show(transferPage);

    scrollRect = Get<ScrollView>("Bg/Scroll View");
    scrollRect->Get<Reminder>()->SetEnabled(false); // There is no animal to tap yet.
    scrollRect->onChanged.Add({this, [this](Vec2) { RefreshLeftRightAnimal(); }});
    animals = scrollRect->content->Get("AnimalsTrans")->Children();
    guider = Get("Bg/Guider");
    _ghostEffect.Init(guider->Get("HandImage"), guider->Get("GhostTrans"));
    time = kWalkCheckSeconds;

    OnClick("Bg/ReturnBtn", {this, &ZooArea::OnClickReturn});
    OnClick("Bg/CollectBtn", {this, &ZooArea::OnClickCollectBtn});
    Get<Button>("Bg/Guider/Dialog/NextBtn")->onClick.Add({this, &ZooArea::OnClickNext});
    Commons::SendGameEvent(mFacts.enteredEvent);
}

Routine ZooArea::Load()
{
    const std::shared_ptr<PagePayload> payload = OpenPack();
    if (!payload)
        co_return GoToMap();

    // Counted over all areas, as kSpecies and animalsAni are. The indices of animalGameObjResource
    // start at 0 in each area.
    const int firstSpecies = SpeciesOf(FirstSlot());
    std::vector<AnimalResource> resources = {(*payload).*mFacts.bundles};
    for (int species = firstSpecies; species < firstSpecies + kSpeciesPerArea; ++species)
        if (species < std::ssize(payload->animalsAni))
            resources.push_back(payload->animalsAni[species]);
    for (const AnimalResource& resource : resources) {
        const Pending<bool> bundles = LoadBundles(resource);
        co_await bundles;
    }
    if (mFacts.logs)
        Log::I("LoadBundlesFinish");

    const Pending<Ref<Template>> landscape = LoadTemplate(mFacts.landscape);
    PutBehind(co_await landscape, scrollRect->content);
    for (int species = 0; species < kSpeciesPerArea; ++species) {
        const Pending<Ref<Template>> child = LoadTemplate(kSpecies[firstSpecies + species].FigureName(true));
        const Pending<Ref<Template>> adult = LoadTemplate(kSpecies[firstSpecies + species].FigureName(false));
        animalGameObjResource[species][GameDataManager::CHILD_ANIMAL] = co_await child;
        animalGameObjResource[species][GameDataManager::OLD_ANIMAL] = co_await adult;
    }

    Music(MusicOf(mFacts.area));
    if (transferPage == Get("Bg/Transfer"))
        co_await transferPage->Get<Puppet>("Skele")->Play(IsLying() ? "zc4" : "zc3");
    Hide(transferPage);
    Init();
}

// The order matters: the guide measures slots that InitAnimalData has placed, and InitBadges reads
// the _isGuided that PlayGuide sets.
void ZooArea::Init()
{
    scrollRect->Get<Reminder>()->SetEnabled(true); // Below those of the album's new cards and of the guide.
    InitAnimalData();
    PlayGuide(); // It looks for an animal in sight, and the badges wait for it to be done.
    InitBadges();
    CollectView::InitAnimals(animalGameObjResource);
    isInit = true;
    Get<Button>("Bg/CollectBtn")->clickable = true;
}

// oldPos moves along, so that the keeper doesn't take the jump for a walk.
void ZooArea::SetPosition(float x)
{
    scrollRect->content->SetLocalPosition({x, scrollRect->content->LocalPosition().y});
    oldPos = x;
}

void ZooArea::OnFrame()
{
    if (!isInit)
        return;
    // The arrival is checked after the hand's step: it hides the hand, which StepGuideHand might
    // otherwise show again. It also sets _isArrive, which ends this branch.
    if (IsWaitingForSwipe() && !IsAlbumOpen()) {
        StepGuideHand();
        CheckIsArrive();
    }
    if (_isArrive)
        KeepGuideTargetInSight();
    if ((time -= Clock::FrameTime()) <= 0) {
        time = kWalkCheckSeconds;
        OnClickScrollRect();
    }
}

/// The keeper walks along while the zoo moves.
void ZooArea::OnClickScrollRect()
{
    // From -300 to -340 gives -40: more than 10, so she walks, turned by 180 degrees. While
    // scrolling is locked she stands, even if a tween moves the zoo.
    const float moved = Position() - std::exchange(oldPos, Position());
    const bool walks = std::abs(moved) > kStandingDistance && scrollRect->horizontal;
    if (walks)
        ipWalk->object().SetAngles({0, moved > 0 ? 0.f : 180.f, 0});
    bipo->SetActive(!walks);
    ipWalk->SetActive(walks);
}

void ZooArea::OnClickCollectBtn()
{
    StopVoice();
    Show(Get("Collect"));
    // SayLine compares this count before and after a line, and repeats the line if the album was
    // opened meanwhile.
    ++mAlbumOpenings;
    Hide(Get("Bg/mask"), Get("Bg/CollectBtn/ClickAnimation"));
    if (mFacts.albumEvent)
        Commons::SendGameEvent(mFacts.albumEvent);
}

void ZooArea::OnClickReturn()
{
    StopVoice();
    GoToMap();
}

void ZooArea::GoToMap()
{
    GameDataManager::instance.preSceneName = Scene::Name();
    GameDataManager::instance.isBack2Map = true;
    GameSceneManager::TransferTo(kMapScene, "LoadSceneWithLeave");
}

} // namespace AnimalMath
