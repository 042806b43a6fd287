/*
 * Runs the physics of a frame in short steps and tells objects whom they meet. In each step the
 * handlers of Stepping come first, then the bodies move, and then the pairs that meet are worked
 * out afresh from the shapes. Comparing these with sMeetings, which outlives the step, shows what
 * is new, what goes on and what has ended. Rays are cast against the same shapes, without the
 * simulated world.
 */
#include "engine/physics/physics.h"

#include "engine/physics/simulation.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"

#include <box2d/b2_distance.h>

namespace engine {
namespace {

constexpr float kLongestPhysicsStep = 1.f / 40;
constexpr int kMostStepsInFrame = 8;  ///< In a longer frame the bodies lose time.
constexpr float kTouchingGap = 0.01f; ///< World units. Bodies that rest on each other never flicker apart.

const b2Transform kInWorld{{0, 0}, b2Rot(0)};

/// A shown collider where it now stands.
struct Standing
{
    explicit Standing(Ref<Collider> shown)
        : collider(shown), outline(shown->OutlineIn(shown->object().ToWorld())), bounds(outline.Bounds())
    {
        const Ref<Body> body = shown->Find<Body>();
        hasBody = body && body->IsEnabled();
    }

    bool IsWithin(float gap, const Standing& other) const
    {
        // Boxes further apart than the gap on one axis cannot meet, which spares most of the work
        // on distant pairs.
        for (const int axis : {0, 1})
            if (bounds.min[axis] > other.bounds.max[axis] + gap || other.bounds.min[axis] > bounds.max[axis] + gap)
                return false;
        const auto otherShapes = ShapesOf(other.outline);
        // Pieces that overlap have a distance of 0, so <= lets them meet even with a gap of 0. An
        // outline too thin for a shape meets nothing.
        for (const auto& shape : ShapesOf(outline))
            for (const auto& otherShape : otherShapes)
                if (DistanceBetween(*shape, *otherShape) <= gap)
                    return true;
        return false;
    }

    static float DistanceBetween(const b2Shape& a, const b2Shape& b)
    {
        // With the radii the distance runs from surface to surface; without them a circle would be
        // just its centre.
        b2DistanceInput input{.transformA = kInWorld, .transformB = kInWorld, .useRadii = true};
        input.proxyA.Set(&a, 0);
        input.proxyB.Set(&b, 0);
        // Box2D reads the cache before it fills it, so its count has to start at 0.
        b2SimplexCache cache{};
        b2DistanceOutput output;
        b2Distance(&output, &cache, &input);
        return output.distance;
    }

    Ref<Collider> collider;
    Outline outline;
    Rect bounds;
    bool hasBody;
};

/// Two objects that touch, or of which one lies in the other's trigger.
struct Meeting
{
    Ref<Object> one, other;
    bool isInTrigger;
    Ref<Collider> onesCollider, othersCollider;

    bool operator==(const Meeting& m) const
    {
        // The order of the two does not matter, nor which colliders they meet with: a meeting goes
        // on when another collider of the same object takes over. A solid touch and a stay in a
        // trigger are separate meetings of the same pair.
        return isInTrigger == m.isInTrigger &&
               ((one == m.one && other == m.other) || (one == m.other && other == m.one));
    }

    /// Handlers of the same step may have ended it.
    bool StillHolds() const
    {
        const auto isShown = [](const Ref<Collider>& it) { return it && it->IsEnabled() && it->IsActive(); };
        return isShown(onesCollider) && isShown(othersCollider);
    }

    void TellBoth(Event<Ref<Object>> Contacts::*event) const
    {
        // Either side may be gone by now, or go while the other is told, so it is looked at just
        // before its turn.
        for (const auto& [told, about] : {std::pair(one, other), std::pair(other, one)})
            if (const Ref<Contacts> contacts = told ? told->Find<Contacts>() : nullptr)
                (*contacts.*event).SendGuarded(about);
    }
};

std::vector<Meeting> sMeetings;

// From the shapes alone. Box2D's own list leaves out pairs of which neither can move, and lags a step behind.
std::vector<Meeting> FindMeetings()
{
    const std::vector<Standing> all(Simulation::Get().colliders.begin(), Simulation::Get().colliders.end());
    std::vector<Meeting> meetings;
    for (auto a = all.begin(); a != all.end(); ++a) {
        // Starting after a takes each pair once. 200 colliders make 19,900 pairs.
        for (auto b = a + 1; b != all.end(); ++b) {
            const bool isInTrigger = a->collider->isTrigger || b->collider->isTrigger;
            // Two solid colliders without a body are left out, however they overlap. A trigger
            // allows no gap.
            if (!(isInTrigger || a->hasBody || b->hasBody) || !a->IsWithin(isInTrigger ? 0 : kTouchingGap, *b))
                continue;
            const Meeting meeting{a->collider->object(), b->collider->object(), isInTrigger, a->collider, b->collider};
            // Colliders of one object do not meet each other, and several touching pairs between
            // two objects count once.
            if (meeting.one != meeting.other && !std::ranges::count(meetings, meeting))
                meetings.push_back(meeting);
        }
    }
    return meetings;
}

void ReportMeetings()
{
    // Both lists are local, so handlers cannot disturb the loops by what they show or hide.
    const std::vector<Meeting> now = FindMeetings(), before = std::exchange(sMeetings, {});
    // Ends are told before beginnings. A solid touch ends without a word.
    for (const Meeting& meeting : before)
        if (meeting.isInTrigger && !std::ranges::count(now, meeting))
            meeting.TellBoth(&Contacts::onLeft);

    for (const Meeting& meeting : now) {
        const bool isNew = !std::ranges::count(before, meeting);
        // Not recorded either, so nobody hears that something left which never entered.
        if (isNew && !meeting.StillHolds())
            continue;
        // An earlier meeting that a handler has just ended is still recorded, so that the next
        // step finds it missing and tells of its end.
        sMeetings.push_back(meeting);
        if (isNew)
            meeting.TellBoth(meeting.isInTrigger ? &Contacts::onEntered : &Contacts::onTouched);
        if (meeting.StillHolds())
            meeting.TellBoth(meeting.isInTrigger ? &Contacts::onInside : &Contacts::onTouching);
    }
}

void RunPhysics()
{
    // 0.06 seconds make 3 steps of 0.02. Half a second would need 20, but gets 8 of 0.025, and the
    // bodies move on by 0.2. Without frame time there is no step.
    const int steps = std::min<float>(std::ceil(Clock::FrameTime() / kLongestPhysicsStep), kMostStepsInFrame);
    for (int step = 0; step < steps; ++step) {
        const float seconds = std::min(Clock::FrameTime() / float(steps), kLongestPhysicsStep);
        // Sent before the move, so a speed set by a handler counts in this very step. Meetings
        // come last and see where the bodies ended up.
        Physics::Stepping().SendGuarded(seconds);
        Simulation::Get().Step(seconds);
        ReportMeetings();
    }
}

const FrameWork kPhysics{Phase::Physics, RunPhysics};

} // namespace

COMPONENT(Contacts);

Contacts& ContactsOf(Object& object)
{
    const Ref<Contacts> contacts = object.Find<Contacts>();
    return contacts ? *contacts : *object.Add<Contacts>();
}

Event<float>& Physics::Stepping()
{
    static Event<float> stepping;
    return stepping;
}

Ref<Collider> Physics::CastRay(Vec2 from, Vec2 direction, float length)
{
    // A ray without direction stays a point, which avoids dividing by 0, and finds only what lies
    // around it.
    const Vec2 to = direction == Vec2{} ? from : from + direction * (length / Length(direction));
    b2RayCastInput ray{{from.x, from.y}, {to.x, to.y}, 1};
    Ref<Collider> first;
    for (const Ref<Collider>& collider : Simulation::Get().colliders) {
        const Outline outline = collider->OutlineIn(collider->object().ToWorld());
        // Box2D reports no hit for a ray that starts inside a shape, so this case is settled here.
        if (outline.Contains(from))
            return collider;
        // A hit shortens the ray: one at 40 of 100 leaves a fraction of 0.4, and later shapes
        // count only up to there.
        for (const auto& shape : ShapesOf(outline))
            if (b2RayCastOutput hit; shape->RayCast(&hit, ray, kInWorld, 0))
                first = collider, ray.maxFraction = hit.fraction;
    }
    return first;
}

} // namespace engine
