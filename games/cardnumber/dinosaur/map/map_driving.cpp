#include <charconv>
#include <ranges>

#include "engine/device/screen.h"
#include "engine/input/hit_test.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "foundation/navigation/game_scene_manager.h"
#include "games/cardnumber/dinosaur/map/map_scene.h"
#include "games/kit/effects/closing_circle.h"

namespace Zelto::CardNumber {
namespace {

constexpr int kMapLayer = 8, kDragonLayer = 9; // Touches count only on these.
constexpr float kSecondsBetweenTaps = 0.15f;
constexpr float kFollowSpeed = 1000;  // Canvas units a second.
constexpr Vec2 kHandMargin{220, 400}; // The buttons hang above it.
// In world units.
constexpr float kReachOfTap = 1;
constexpr float kLongWay = 6, kFastSpeed = 3, kSlowSpeed = 1.5f;

constexpr int kMostCountedEntries = 3;

bool CheckClickForMap(Vec2 point)
{
    const Ref<Object> touched = ObjectTouchedAt(point);
    const int layer = touched ? ReceiverOfTouchesOn(touched)->layer : 0;
    return layer == kMapLayer || layer == kDragonLayer;
}

float DistanceBetween(const Object& a, const Object& b)
{
    return Length(a.WorldPosition().xy() - b.WorldPosition().xy());
}

/// The children of a closed area are the points at which the car may stop before it.
Ref<Object> FindNearPos(const Object& area, const Object& car)
{
    return std::ranges::min(area.Children(), {},
                            [&](const Ref<Object>& point) { return DistanceBetween(*point, car); });
}

/// "pos7" is spot 6; a name without a number gives −1.
int SpotIndexOf(std::string_view name)
{
    name.remove_prefix(std::min<size_t>(name.size(), 3));
    int number = 0;
    std::from_chars(name.data(), name.data() + name.size(), number);
    return number - 1;
}

} // namespace

// Scrolling

void MapScene::FollowFinger(const Touch& touch)
{
    const Vec2 point = ScreenToWorld(touch.position);
    if (touch.phase == TouchPhase::Began) {
        isTouchMap = CheckClickForMap(point);
        startFingerPos = point;
        startMapPos = map->AnchoredPosition();
    } else if (touch.phase == TouchPhase::Moved) {
        if (isTouchMap && CheckClickForMap(point) && !touch.isTap) {
            const Vec2 dragged = point - ScreenToWorld(touch.pressedAt);
            map->SetAnchoredPosition(startMapPos + dragged * kCanvasUnitsPerWorldUnit);
            isFollow = false;
            CheckMove();
        }
    } else if (touch.phase == TouchPhase::Ended) {
        Log::I("TouchPhase.Ended");
        if (std::exchange(isTouchMap, false) && touch.isTap)
            ClickObj(startFingerPos); // The map may have moved on under the finger, after the car.
    }
}

void MapScene::FollowCar()
{
    if (isCarRun && xRunOffSet != 0)
        car->SetAngles({0, xRunOffSet > 0 ? 180.f : 0, 0});
    if (!isFollow)
        return;
    const Vec2 carAt = car->AnchoredPosition(), limit = LimitVec();
    if (std::abs(carAt.x) < limit.x && std::abs(carAt.y) < limit.y)
        isBoundary = false;
    if (isBoundary)
        return;
    const Vec2 way = -carAt - map->AnchoredPosition();
    const float reach = kFollowSpeed * Clock::FrameTime();
    map->SetAnchoredPosition(Length(way) <= reach ? -carAt : map->AnchoredPosition() + way * (reach / Length(way)));
    CheckMove();
    startMapPos = map->AnchoredPosition();
}

Vec2 MapScene::LimitVec() const
{
    return (map->Size() - CanvasSize()) / 2;
}

void MapScene::CheckMove()
{
    const Vec2 limit = LimitVec();
    Vec2 position = map->AnchoredPosition();
    for (const int axis : {0, 1}) {
        if (std::abs(position[axis]) >= limit[axis]) {
            position[axis] = std::copysign(std::max(limit[axis], 0.f), position[axis]);
            isBoundary = true;
        }
    }
    map->SetAnchoredPosition(position);
    MoveCamera();
}

/// The canvas hangs on the camera, so this keeps the map at its place in the world while it scrolls.
void MapScene::MoveCamera() const
{
    SetScreenCameraPosition(-map->AnchoredPosition() / kCanvasUnitsPerWorldUnit);
}

/// The car may have taken the child away from where the hand points. It then waits at the screen's edge on that side.
void MapScene::KeepHandInSight() const
{
    if (!clickAnimation->IsActive())
        return;
    const Vec2 room = CanvasSize() / 2 - kHandMargin;
    const Vec2 camera = ScreenCameraPosition();
    const Vec2 target = (clickAnimation->Parent()->WorldPosition().xy() - camera) * kCanvasUnitsPerWorldUnit;
    const Vec2 hand{std::clamp(target.x, -room.x, room.x), std::clamp(target.y, -room.y, room.y)};
    clickAnimation->SetWorldPosition(Vec3(camera + hand / kCanvasUnitsPerWorldUnit));
}

/// The reminder asks for a tap on a dinosaur. To who has dragged the map away from all of them, it shows the nearest.
void MapScene::SeekDinosaur()
{
    if (!IsWaitingForTap())
        return;
    const std::vector<Ref<Dragon>> dinosaurs = map->AllInTree<Dragon>();
    const auto wayTo = [](const Ref<Dragon>& dinosaur) {
        return (dinosaur->object().WorldPosition().xy() - ScreenCameraPosition()) * kCanvasUnitsPerWorldUnit;
    };
    const auto isInSight = [&](const Ref<Dragon>& dinosaur) {
        const Vec2 way = wayTo(dinosaur), reach = CanvasSize() / 2;
        return std::abs(way.x) < reach.x && std::abs(way.y) < reach.y;
    };
    if (!dinosaurs.empty() && std::ranges::none_of(dinosaurs, isInSight))
        Start(LookAlong(
            std::ranges::min(std::views::transform(dinosaurs, wayTo), {}, [](Vec2 way) { return Length(way); })));
}

Routine MapScene::LookAlong(Vec2 way)
{
    const Vec2 limit = LimitVec();
    Vec2 place = map->AnchoredPosition() - way;
    for (const int axis : {0, 1})
        place[axis] = std::clamp(place[axis], std::min(-limit[axis], 0.f), std::max(limit[axis], 0.f));
    isFollow = false; // Or the map would go straight back to the car.
    isRefreshTips1 = true;
    co_await TweenAnchoredPosition(map, place, 1);
    isRefreshTips1 = false;
}

// Driving

void MapScene::ClickObj(Vec2 point)
{
    Log::I("ClickObj");
    if (!isClickCD)
        return;
    const Ref<Collider> hit = Physics::CastRay(point - Vec2{0, kReachOfTap / 2}, {0, 1}, kReachOfTap);
    const std::string tag = hit ? hit->object().tag : "map_bg";
    if (tag != "dragon" && tag != "non_walk" && tag != "map_bg")
        return;
    Log::I("click {}", tag);
    clickTargetObj = hit ? Ref<Object>(hit->object()) : nullptr;

    if (tag == "non_walk") {
        targetPos->SetWorldPosition(FindNearPos(*clickTargetObj, *car)->WorldPosition());
    } else {
        targetPos->SetWorldPosition(hit ? clickTargetObj->WorldPosition() : Vec3(point));
        const Ref<Puppet> marker = targetPos->Get<Puppet>("clickAni");
        Show(marker);
        Plays(marker, "point");
        StopMinorEffect();
        MinorEffect(hit ? "effect_clickmap_1" : "effect_clickmap");
    }
    ClickObjEnd();
}

void MapScene::ClickObjEnd()
{
    isClickCD = isBoundary = false;
    isCarRun = isFollow = true;
    follower->SetEnabled(true);
    car->Get<BoxCollider>()->SetEnabled(true);
    After(kSecondsBetweenTaps, [this] {
        isClickCD = true;
        if (!isCarRun)
            return;
        const bool isFar = DistanceBetween(*targetPos, *car) > kLongWay;
        follower->topSpeed = isFar ? kFastSpeed : kSlowSpeed;
        Plays(carSkele, isFar ? "run2" : "run", Looping);
        StopMinorEffect();
        MinorEffect("effect_dinosaurcar_run", Looping);
    });
}

void MapScene::OnPathComplete(const std::vector<Vec2>& way)
{
    if (!isCarRun || way.size() < 2)
        return;
    xRunOffSet = way[1].x - way[0].x;
    if (!follower->HasArrived())
        return;
    Log::I("OnPathComplete");
    if (clickTargetObj && clickTargetObj->tag == "dragon")
        LoadLevel(clickTargetObj);
    else
        StopCar();
}

void MapScene::StopCar()
{
    isCarRun = isFollow = false;
    // A dinosaur that turns up where the car is parked must not start a level, least of all behind the album.
    car->Get<BoxCollider>()->SetEnabled(false);
    Plays(carSkele, "idle", Looping);
    StopMinorEffect();
}

void MapScene::StopPath()
{
    follower->SetEnabled(false);
    targetPos->SetWorldPosition(car->WorldPosition());
    Hide(targetPos->Get("clickAni"));
    if (!isEnter)
        StopCar();
}

// Entering a level

void MapScene::LoadLevel(Ref<Object> dinosaur)
{
    if (isEnter)
        return;
    Data().dragonId = dinosaur->Get<Dragon>()->id;
    StopPath();
    isEnter = true;
    // Read now: a dinosaur that is melting away will be gone by the end.
    Start(EnterLevel(SpotIndexOf(dinosaur->Parent()->name)));
}

// clang-format off
Routine MapScene::EnterLevel(int spot)
{
    const Ref<ClosingCircle> iris = Get<ClosingCircle>("MaskShader");
    const Pending<bool> closed;
    Plays(carSkele, "in");  Hide(clickAnimation);                                         co_await Seconds(0.5);
    MinorEffect("effect_dinosaurcar_in");                                                 co_await Seconds(carSkele->Length("in"));
    StopMinorEffect();  Effect("effect_dinosaur_gamein");
        iris->Close(Unowned([iris, closed] { Show(iris, iris->Get("black")); closed.Set(true); }));
                                                                                          co_await closed;
                                                                                          co_await Seconds(0);
    const std::shared_ptr<GameSave> save = Save();
    GameSceneManager::LoadSceneAsync("CardNumberGame");
    if (save->playIndex < kMostCountedEntries)
        ++save->playIndex;
    save->isFirstPlaySettingGuide = false; // Whoever drives off has understood.
    Data().carPos = spot;
    Data().mCurrentLevelId = save->levelIndexList[int(save->Mode())];
}
// clang-format on

} // namespace Zelto::CardNumber
