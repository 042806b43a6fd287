// The animals of an area: their figures and badges, the cards that they earn, and what a tap does.

#include "engine/device/screen.h"
#include "engine/scene/scene.h"
#include "engine/ui/text.h"
#include "engine/widgets/button.h"
#include "foundation/log/log.h"
#include "games/animalmath/data/animal_data_manager.h"
#include "games/animalmath/zoo/zoo_area.h"
#include "shell/kit/click_action.h"
#include "shell/parents/game_play_time_manager.h"

namespace AnimalMath {
namespace {

using AnimalState = Animal::AnimalState;

constexpr char kBadgeTemplate[] = "AnimalMath/Prefabs/AnimalStateImage";
constexpr float kShadowHeight = 40;
constexpr Vec2 kMirroredBadgePlace{-200, 0}, kNamePlace{300, 285}, kMirroredNamePlace{0, 285};
constexpr Color kNameColor = Color::Hex(0x7B4C1D);
constexpr float kBadgeLeaveSeconds = 0.3f;
constexpr std::string_view kOwnersOfBalls[] = {"animal_bear", "animal_tiger"};
constexpr float kBallHeight = 260, kBallSeconds = 0.4f;
constexpr float kHeightOfButtons = 330; ///< With the heart counter, at the upper edge.
constexpr float kArrowOverhang = 45, kArrowScrollSeconds = 1.5f;

void AppEffect(std::string_view name)
{
    AudioManager::GetInstance()->PlayMinorEffectAudio(name);
}

/// Beside an animal at the screen's edge it would be cut off. Above a tall one it would lie under the buttons, so it
/// comes down, and aside from the face.
void KeepInSight(Object& bubble)
{
    // The origin lies in the middle of the canvas, and toCorner leads from the bubble's lower left
    // corner to its pivot. A bubble that stands 100 too high goes 100 down and 50 to the right.
    // The clamp comes after that step, so the step can't push it over the right edge.
    const Vec2 size = bubble.Size(), toCorner = size * bubble.Pivot();
    const float half = CanvasSize().x / 2, top = kCanvasHeight / 2 - kHeightOfButtons;
    Vec3 place = bubble.WorldPosition() * kCanvasUnitsPerWorldUnit;
    const float lowered = std::max(0.f, place.y + size.y - toCorner.y - top);
    place.x = std::clamp(place.x + lowered / 2, toCorner.x - half, half - (size.x - toCorner.x));
    place.y -= lowered;
    bubble.SetWorldPosition(place * (1 / kCanvasUnitsPerWorldUnit));
}

} // namespace

void ZooArea::InitAnimalData()
{
    Get<Text>("Bg/HeartObj/HeartCounts")->text =
        std::to_string(AnimalSave::Progress().sceneHeartCounts[int(mFacts.area)]);
    for (int id = FirstSlot(); id < FirstSlot() + kSlotsPerArea; ++id) {
        CheckFullFeed(id);
        PlaceAnimal(id);
    }

    // A copy is sorted, since SlotOf finds a slot by its index in animals. PlaceAnimal must have
    // set the positions: the lowest slot is moved last and so ends up in front.
    std::vector<Ref<Object>> backToFront = animals;
    std::ranges::stable_sort(backToFront, std::greater(), [](Ref<Object> slot) { return slot->AnchoredPosition().y; });
    for (const Ref<Object>& slot : backToFront)
        slot->MakeLast();

    Start(collectGetAni(EarnCards(mFacts.area)));
    Get("Bg/CollectBtn/reddot")->SetActive(AnimalSave::Progress().collectGetTimes[int(mFacts.area)] > 0);
}

// Hangs the figure under the slot's first child, where FigureOf looks for it. Without a loaded
// figure the slot is hidden and gets no tap handler.
void ZooArea::PlaceAnimal(int id)
{
    const Growth growth = AnimalDataManager::GetAnimalGrowthValue(GameDataManager::GetAnimalName(id));
    const int count = AnimalSave::Progress().animalFeedCount[id];
    const bool isChild = growth.IsChild(count);
    const Commons::AnimalBox box = Commons::GetSceneAnimalSizeDelta(isChild, id);

    const Ref<Object> slot = SlotOf(id);
    slot->SetAnchoredPosition(box.position);
    slot->SetSize(box.size);
    slot->Child(0)->SetSize({box.size.x, kShadowHeight});

    // Figures are kept by species within the area, so the area's first slot is taken off before
    // the lookup.
    const auto& forms = animalGameObjResource[SpeciesOf(id - FirstSlot())];
    const Ref<Template> form = forms[isChild ? GameDataManager::CHILD_ANIMAL : GameDataManager::OLD_ANIMAL];
    if (!form)
        return Hide(slot);
    const Ref<Object> figure = form->Copy(slot->Child(0));
    figure->SetLocalPosition({});
    figure->SetScale(box.BaseScale() * growth.ScaleAt(count));
    // Or all twenty would breathe and blink as one.
    const Ref<Puppet> puppet = figure->Get<Puppet>();
    // The whole part is dropped: id 1 gives 0.37, id 2 gives 0.74, and id 3 gives 0.11 from 1.11.
    puppet->phase = std::fmod(float(id) * 0.37f, 1.f);
    puppet->Restart();

    // Badge and name stand upright and at their own size, whatever the figure does.
    const Ref<Object> anchor = figure->Get("StateTrans");
    // From here on StateTrans is found under the slot. Scale and angles are set after the move, so
    // that they count from the slot and not from the figure.
    anchor->SetParent(slot);
    anchor->SetScale(1);
    anchor->SetAngles({});
    ClickAction::Bind(slot->Get<Button>(), {this, [this, id] { OnClickAnimal(id); }});
}

// None if PlaceAnimal had no figure to copy; InitBadges leaves such slots out.
Ref<Object> ZooArea::FigureOf(int id) const
{
    return FirstOrNone(SlotOf(id)->Child(0)->Children());
}

// The right axis of the slot's first child points left when it is turned or flipped. StateTrans no
// longer turns with the figure, so badge, name and ball choose their side by this.
bool ZooArea::IsMirrored(int id) const
{
    return SlotOf(id)->Child(0)->ToWorld().right.x < 0;
}

/// Shows each new card, and lets it fly into the album.
Routine ZooArea::collectGetAni(std::vector<AlbumCard> cards)
{
    if (cards.empty())
        co_return;
    const Ref<Object> mask = Get("Bg/mask"), album = Get("Bg/CollectBtn"), finger = album->Get("ClickAnimation/Finger");
    Show(mask);
    Hide(finger); // There is nothing to tap yet.
    if (AnimalSave::IsFristCollect()) {
        Show(album->Get("ClickAnimation"));
        AnimalSave::SetFristCollected();
    }

    for (const AlbumCard& card : cards) {
        const Ref<Object> effect = Template::Load("AnimalMath/Prefabs/collectGet2")->Copy(mask->Parent());
        const Ref<Puppet> rays = effect->Get<Puppet>("collectEffect2");
        // Kinds count from 0 but the sprites from 1, so the name for species 4 and kind 0 ends in
        // 41.
        rays->Get<Image>("Image")->SetLoaded(LoadSprite(fmt::format("AnimalMath/Sprites/Collect/light_get/{}{}{}",
                                                                    mFacts.cardSprites, card.species, card.kind + 1)));
        // clang-format off
        Plays(rays, "tanchu");  AppEffect("effect_collectappear");  PopIn(effect, 1);     co_await Seconds(1.7);
        Plays(rays, "xh");                                                                co_await Seconds(2);
        // clang-format on
        TweenWorldPosition(effect, album->WorldPosition(), 1);
        // The flight is not awaited, so the next card comes up while this one is still on its way.
        TweenScale(effect, 0, 1).OnComplete({this, [effect] {
                                                 AppEffect("effect_collectdisappear");
                                                 Scene::DestroyAfter(effect, 1);
                                             }});
    }
    co_await Seconds(1);
    Hide(mask);

    // The keeper's praise is about the animals.
    co_await Until([this] {
        return !GameDataManager::instance.isNeedPlayGuideEnd && !mDialog.IsRunning() &&
               !AudioManager::GetInstance()->IsDubAudioPlaying();
    });
    Show(finger);
    // Just shown, the finger can only be inactive because of its parent, which OnClickCollectBtn
    // hides. Whoever has opened the album needs no hint.
    if (finger->IsActive())
        Voice("zuri_album");
}

// Relies on PlayGuide for _isGuided and on PlaceAnimal for the figures. On a first visit
// hungryLists stays empty, so no arrows come up either.
void ZooArea::InitBadges()
{
    if (!_isGuided)
        return;
    Commons::Slots present;
    std::ranges::copy_if(mFacts.badgeSlots, std::back_inserter(present), [&](int id) { return bool(FigureOf(id)); });

    hungryLists = Commons::GetHungerAnimal(present, {});
    for (const int id : hungryLists)
        AddBadge(id, AnimalState::Hungry);
    for (const int id : Commons::GetPlayAnimal(present, hungryLists, {}))
        AddBadge(id, AnimalState::Play);
    RefreshLeftRightAnimal();
}

// The badge is expected to be the first child of StateTrans: GoFeeding and ShowPlayState shrink it
// as Child(0).
void ZooArea::AddBadge(int id, AnimalState state)
{
    animal.AddAnimalState(id, state);
    const Ref<Object> badge = Template::Load(kBadgeTemplate)->Copy(SlotOf(id)->Get("StateTrans"));
    badge->SetPivot({0, 0});
    badge->SetAnchoredPosition(IsMirrored(id) ? kMirroredBadgePlace : Vec2());
    Show(badge->Get(state == AnimalState::Hungry ? "Hungry" : "Play"));
}

// Only the Play state keeps the child in the area. With any other, badge or none, the tap leads to
// the feeding.
void ZooArea::OnClickAnimal(int id)
{
    GameDataManager& data = GameDataManager::instance;
    const auto& forms = animalGameObjResource[SpeciesOf(id - FirstSlot())];
    data.preLevel = id;
    data.childAnimalObj = forms[GameDataManager::CHILD_ANIMAL];
    data.oldAnimalObj = forms[GameDataManager::OLD_ANIMAL];
    // The facts hold a pointer to this area's own member of GameDataManager. SetGuideData scrolls
    // back to the value on a later entry.
    data.*mFacts.position = Position();
    if (mFacts.logs)
        Log::I("OnClickAnimal{}", id);
    // A second tap would start a second routine on the same badge. ShowPlayState turns the button
    // on again when the animal has played.
    SlotOf(id)->Get<Button>()->clickable = false;

    const AnimalState state = animal.GetAnimalState(id);
    if (state == AnimalState::Play) {
        Log::I("----play");
        Start(ShowPlayState(id));
        return;
    }
    if (state == AnimalState::Hungry)
        Log::I("----hungry");
    const auto leave = [this, id, state] {
        // Only now, as the area is left: a keeper who was stopped in mid-sentence would never go away.
        StopTasks();
        Start(GoFeeding(id, state == AnimalState::Hungry));
    };
    // The map has asked before, but here one animal can be fed after the other.
    GamePlayTimeManager::PassToNextGame(object(), {this, leave});
}

Routine ZooArea::GoFeeding(int id, bool isHungry)
{
    const std::string key = GameDataManager::GetAnimalName(id);
    Show(Get("Bg/AnimalMask"));
    ipSpeakOver = false; // An animal can be tapped before the hand has led to it.
    // With ipSpeakOver false, OnFrame no longer calls StepGuideHand, which would bring the hand
    // and its ghost back in the next frame.
    Hide(guider->Get("ClickAnimation"), guider->Get("HandImage"), guider->Get("GhostTrans"));
    Commons::SendGameEvent("animalmath_click_any_animal_feed");
    Commons::SendGameEvent("animalmath_click_animal_feed", key);

    const Ref<Object> anchor = SlotOf(id)->Get("StateTrans");
    const Ref<Object> bubble = Template::Load("AnimalMath/Prefabs/AnimalNamePop")->Copy(anchor);
    bubble->SetLocalPosition(IsMirrored(id) ? kMirroredNamePlace : kNamePlace);
    KeepInSight(*bubble);
    bubble->SetScale(0);
    const Ref<Text> name = bubble->Get<Text>("AnimalName");
    name->text = AnimalDataManager::GetAnimalName(key);
    name->color = kNameColor.WithAlpha(0);

    if (isHungry) {
        // The badge was there before the bubble, so it is child 0. Without a badge that would be
        // the bubble itself, hence the condition.
        co_await TweenScale(anchor->Child(0), 0, kBadgeLeaveSeconds);
        co_await Seconds(0.2);
    }
    co_await TweenScale(bubble, 1, 0.5f);
    co_await TweenAlpha(name, 1, 0.5f);
    Voice(AnimalDataManager::GetAnimalVoice(key));
    co_await Seconds(2);

    // Taken again, as the zoo may have moved since the tap.
    GameDataManager::instance.*mFacts.position = Position();
    GameDataManager::instance.BeginVisit(id);
    GoThroughLoadingTo("AnimalMathFeed");
}

// The badge is shrunk to nothing but not removed. As the state ends up as Hungry, the next tap
// goes to GoFeeding, which still finds it as Child(0).
Routine ZooArea::ShowPlayState(int id)
{
    Commons::SendGameEvent("animalmath_click_any_animal_play");
    Commons::SendGameEvent("animalmath_click_animal_play", GameDataManager::GetAnimalName(id));
    co_await TweenScale(SlotOf(id)->Get("StateTrans")->Child(0), 0, kBadgeLeaveSeconds);
    const Ref<Puppet> figure = FigureOf(id)->Get<Puppet>();
    const Ref<Object> ball = GiveBall(id);
    co_await figure->Play("play");
    if (ball)
        ball->Destroy();
    figure->Loop("idle");
    animal.SetAnimalState(id, AnimalState::Hungry);
    SlotOf(id)->Get<Button>()->clickable = true;
}

/// It bounces before the animal's feet. None for those who bring their own.
Ref<Object> ZooArea::GiveBall(int id) const
{
    if (std::ranges::count(kOwnersOfBalls, GameDataManager::GetAnimalName(id)))
        return {};
    const Ref<Object> slot = SlotOf(id), ball = Template::Load("AnimalMath/Prefabs/Ball")->Copy(slot);
    // Half a slot's width from the middle, on the side the animal faces: a slot 400 wide gives
    // -200, or 200 if mirrored.
    const Vec2 ground{slot->Size().x / 2 * (IsMirrored(id) ? 1 : -1),
                      slot->Child(0)->LocalPosition().y + ball->Size().y / 2};
    ball->SetLocalPosition(ground + Vec2{0, kBallHeight});
    // One way takes 0.4 seconds, so a whole bounce takes 0.8. The ease makes the ball gain speed
    // as it falls.
    TweenLocalY(ball, ground.y, kBallSeconds).SetEase(Ease::InQuad).SetLoops(kEndless, Loop::BackAndForth);
    TweenAngles(ball, {0, 0, 180}, kBallSeconds).SetLoops(kEndless);
    return ball;
}

/// Puts a badge at either edge of the screen beyond which a hungry animal waits.
void ZooArea::RefreshLeftRightAnimal()
{
    // While scrolling is locked the arrows stay as they are. ScrollTo and PlayGuideEnd call this
    // again once they have unlocked it.
    if (!scrollRect->horizontal)
        return;
    int left = kNobody, right = kNobody;
    for (const int id : hungryLists) {
        // Counted from the left edge of the screen. On the right an animal must be further out by
        // its slot's width: with a slot of 300 and a canvas of 2000, beyond 2300.
        const float x = SlotOf(id)->LocalPosition().x + Position();
        // Slot numbers are taken to rise from left to right, so the nearest is the highest on the
        // left and the lowest on the right. kNobody is -1: it loses to any id in max but would win
        // in min, so the right side asks for it.
        if (x < 0)
            left = std::max(left, id);
        else if (x > SlotOf(id)->Size().x + CanvasSize().x)
            right = right == kNobody ? id : std::min(right, id);
    }
    ShowArrow(true, left);
    ShowArrow(false, right);
}

// Called on each scroll change, so it stops early if the id is still the same. Otherwise the old
// arrow is found by its name and destroyed, and kNobody puts none in its place.
void ZooArea::ShowArrow(bool isLeft, int id)
{
    if (std::exchange(isLeft ? mLeftHungry : mRightHungry, id) == id)
        return;
    const std::string name = isLeft ? "LeftHungryImage" : "RightHungryImage";
    if (const Ref<Object> old = Find("Bg/" + name))
        old->Destroy();
    if (id == kNobody)
        return;

    const Ref<Object> arrow =
        Template::Load(isLeft ? "AnimalMath/Prefabs/AnimalStateLeftImage" : kBadgeTemplate)->Copy(Get("Bg"));
    arrow->name = name;
    arrow->SetPlace(scrollRect->object().Place() + 1); // Below all covers.
    arrow->SetAnchoredPosition(
        {isLeft ? -kArrowOverhang : kArrowOverhang, arrow->Size().y / 2 - std::floor(kCanvasHeight / 3)});
    arrow->Get("Hungry")->SetAngles({0, isLeft ? 0.f : 180.f, 0});
    Show(arrow->Get("Hungry"));
    arrow->Add<Button>()->onClick.Add({this, [this, isLeft, id] {
                                           ShowArrow(isLeft, kNobody);
                                           ScrollTo(id);
                                       }});
}

// The lock keeps a swipe from pulling against the tween, and the keeper from walking. An earlier
// tween is killed first, or both would move the content.
void ZooArea::ScrollTo(int id)
{
    const Ref<Object> content = scrollRect->content;
    scrollRect->horizontal = false;
    KillTweens(content);
    TweenAnchoredPosition(content, content->AnchoredPosition() + scrollRect->WayTo(*SlotOf(id)), kArrowScrollSeconds)
        .OnComplete({this, [this] {
                         // Unlocked first, because RefreshLeftRightAnimal does nothing while
                         // horizontal is false.
                         scrollRect->horizontal = true;
                         RefreshLeftRightAnimal();
                     }});
}

} // namespace AnimalMath
