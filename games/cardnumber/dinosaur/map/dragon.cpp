/*
 * Puts a frozen dinosaur at a random place and size within its parent and reports when the car
 * runs into it. Init has to come before the start, as Appear picks its animations by `isUnlock`.
 */
#include "games/cardnumber/dinosaur/map/dragon.h"

#include "engine/base/random.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"

namespace Zelto::CardNumber {
namespace {

constexpr float scaleArr[] = {1.3f, 1, 0.7f};
constexpr float kAppearSeconds = 2.333f;

} // namespace

COMPONENT(Dragon);

void Dragon::OnStarted()
{
    object().SetScale(scaleArr[RandomInt(0, std::size(scaleArr))]);
    const Vec2 half = object().Parent()->Size() / 2;
    object().SetAnchoredPosition({RandomFloat(-half.x, half.x), RandomFloat(-half.y, half.y)});
    Appear();
    ContactsOf(object()).onEntered.Add({this, &Dragon::OnEntered});
}

void Dragon::Appear()
{
    Plays(Skele(), isUnlock ? "in_ice" : "in_black").ThenAfter(kAppearSeconds, isUnlock ? "idle_ice_dt" : "idle_black");
}

void Dragon::Disappear()
{
    Plays(Skele(), isUnlock ? "disappear_ice" : "disappear_black");
    // Read after Plays, so that the wait is as long as the melting.
    After(Skele()->CurrentLength(), [this] { object().Destroy(); });
}

void Dragon::OnEntered(Ref<Object> other)
{
    if (other->name != "car")
        return;
    // One drive reports one dinosaur; the map turns the collider on again at the next tap.
    other->Get<BoxCollider>()->SetEnabled(false);
    Send(CMD_MAP_DRAGON_COLLIDER_CAR, Ref<Object>(object()));
}

} // namespace Zelto::CardNumber
