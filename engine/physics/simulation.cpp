/*
 * Mirrors the scene into a Box2D world, step by step. The scene has the last word: before a step,
 * twins take over place, shapes and speed from their objects, and after it the results go back to
 * the bodies that are not held. Twins and their fixtures are kept from step to step, because
 * contacts remember the forces between them. The lists of shown bodies and colliders decide who
 * has a twin.
 */
#include "engine/physics/simulation.h"

namespace engine {
namespace {

constexpr float kGravity = -9.81f;
constexpr int kVelocityIterations = 12, kPositionIterations = 6;

// In world units.
constexpr float kThinnestShape = 0.01f;
constexpr float kUnnoticedChange = 0.001f; ///< Of a shape. New fixtures forget the forces that hold a pile up.
// Keeps the inertia above 0 for a body with tiny colliders or none, which otherwise could not be
// turned.
constexpr float kLeastInertiaRadius = 0.1f;

bool IsHeld(const Body& body)
{
    return body.IsFrozen() || body.IsAsleep();
}

bool IsThick(const std::vector<Vec2>& convex)
{
    // Area divided by longest side gives a kind of thickness. A strip of 10 by 0.005 has a double
    // area of 0.1, below the 0.2 asked for here, and is left out; Box2D cannot build a polygon
    // that is almost a line. No corners give 0 > 0, so false.
    float doubleArea = 0, longestSide = 0;
    for (size_t i = 0; i < convex.size(); ++i) {
        // Measured from the first corner, since products of large coordinates would swallow small
        // areas.
        const Vec2 from = convex[i] - convex[0], to = convex[(i + 1) % convex.size()] - convex[0];
        doubleArea += Affine{from, to}.Determinant();
        longestSide = std::max(longestSide, Length(to - from));
    }
    return std::abs(doubleArea) > 2 * kThinnestShape * longestSide;
}

} // namespace

std::vector<std::unique_ptr<b2Shape>> ShapesOf(const Outline& outline)
{
    std::vector<std::unique_ptr<b2Shape>> shapes;
    // Pieces have at most four corners, well within what a Box2D polygon takes. A circle below the
    // least radius has no corners either and yields no shape.
    for (const Outline& piece : outline.ConvexPieces()) {
        if (piece.radius >= kThinnestShape) {
            auto circle = std::make_unique<b2CircleShape>();
            circle->m_p = {piece.center.x, piece.center.y};
            circle->m_radius = piece.radius;
            shapes.push_back(std::move(circle));
        } else if (IsThick(piece.corners)) {
            std::vector<b2Vec2> corners;
            for (const auto [x, y] : piece.corners)
                corners.emplace_back(x, y);
            auto polygon = std::make_unique<b2PolygonShape>();
            polygon->Set(corners.data(), int(corners.size()));
            shapes.push_back(std::move(polygon));
        }
    }
    return shapes;
}

Simulation& Simulation::Get()
{
    // Never deleted, so components that are hidden while the program shuts down still find the
    // lists.
    static auto& simulation = *new Simulation;
    return simulation;
}

Simulation::Simulation() : mWorld({0, kGravity})
{
    // It would not notice what code does to the things that a sleeping pile rests on.
    mWorld.SetAllowSleeping(false);
}

void Simulation::Step(float seconds)
{
    // Comes before the early return, so that twins of things that are gone are cleared away even
    // when no body is left.
    Gather();
    if (bodies.empty())
        return;
    for (Mirror& mirror : mMirrors) {
        // Placement goes first: a new type or new fixtures can reset the twin's mass, and
        // TakeMotion reads the outlines found here.
        TakePlacement(mirror);
        if (mirror.body)
            TakeMotion(mirror);
    }
    mWorld.Step(seconds, kVelocityIterations, kPositionIterations);
    // Held bodies are left untouched, so not even rounding moves them.
    for (const Mirror& mirror : mMirrors)
        if (mirror.body && !IsHeld(*mirror.body))
            GiveBack(mirror);
}

Simulation::Mirror& Simulation::MirrorOf(Object& object)
{
    const auto known = std::ranges::find(mMirrors, &object, [](const Mirror& mirror) { return mirror.object.get(); });
    if (known != mMirrors.end())
        return *known;
    // By default a static body at the origin; TakePlacement sets its type and place before the
    // world steps.
    const b2BodyDef standing;
    return mMirrors.emplace_back(object, mWorld.CreateBody(&standing));
}

void Simulation::Gather()
{
    // The plain pointers are renewed in each step and so never outlast what they point to. Twin
    // and outlines stay.
    for (Mirror& mirror : mMirrors)
        mirror.body = nullptr, mirror.solids.clear();
    for (const Ref<Body>& body : bodies)
        MirrorOf(body->object()).body = body.get();
    for (const Ref<Collider>& collider : colliders)
        if (!collider->isTrigger)
            MirrorOf(collider->object()).solids.push_back(collider.get());

    // Last, once it is known who takes part. The object itself may be destroyed by now, so only
    // the twin is touched.
    std::erase_if(mMirrors, [this](const Mirror& mirror) {
        const bool isIdle = !mirror.body && mirror.solids.empty();
        if (isIdle)
            mWorld.DestroyBody(mirror.twin);
        return isIdle;
    });
}

// The twin takes the object's position and turn; its scale and mirroring go into the shapes.
void Simulation::TakePlacement(Mirror& mirror)
{
    b2Body& twin = *mirror.twin;
    const Affine toWorld = mirror.object->ToWorld();
    // At a quarter turn to the left, up is {-1, 0}, and atan2(1, 0) gives 90 degrees. It is kept
    // because GiveBack needs the change, not the angle.
    const float angle = mirror.angleBefore = std::atan2(-toWorld.up.x, toWorld.up.y);
    twin.SetType(mirror.body ? b2_dynamicBody : b2_staticBody);
    twin.SetTransform({toWorld.origin.x, toWorld.origin.y}, angle);

    // Takes the turn out of the axes, as the twin has it already. An object at twice its size and
    // turned by 30 degrees leaves just the factor 2. The origin is left out for the same reason.
    const Affine turnedBack{{std::cos(angle), -std::sin(angle)}, {std::sin(angle), std::cos(angle)}};
    std::vector<Outline> outlines;
    for (const Collider* collider : mirror.solids)
        outlines.push_back(collider->OutlineIn(turnedBack * Affine{toWorld.right, toWorld.up}));
    const auto isLike = [](const Outline& a, const Outline& b) { return a.IsLike(b, kUnnoticedChange); };
    // The old fixtures stay, and with them the contacts that hold a pile steady.
    if (std::ranges::equal(outlines, mirror.outlines, isLike))
        return;

    // Destroying the first fixture makes the next one the first, until none is left.
    while (b2Fixture* old = twin.GetFixtureList())
        twin.DestroyFixture(old);
    for (size_t i = 0; i < outlines.size(); ++i) {
        for (const auto& shape : ShapesOf(outlines[i])) {
            // Density 0, since the weight comes from the Body and not from the area of its
            // colliders.
            b2Fixture& fixture = *twin.CreateFixture(shape.get(), 0);
            fixture.SetFriction(mirror.solids[i]->friction);
            fixture.SetRestitution(mirror.solids[i]->bounce);
        }
    }
    mirror.outlines = std::move(outlines);
}

void Simulation::TakeMotion(const Mirror& mirror)
{
    b2Body& twin = *mirror.twin;
    const Body& body = *mirror.body;
    const bool isHeld = IsHeld(body);
    if (isHeld) {
        twin.ResetMassData(); // the fixtures weigh nothing, and nothing moves what has no mass
    } else {
        // Turns like a disc that reaches as far as the widest collider: for a box of 2 by 4 and a
        // mass of 1 the radius is 2 and the inertia 2.
        float radius = kLeastInertiaRadius;
        for (const Outline& outline : mirror.outlines)
            radius = std::max({radius, outline.Bounds().Size().x / 2, outline.Bounds().Size().y / 2});
        // The centre of mass is the object's origin, even where colliders are offset. To Box2D an
        // inertia of 0 means that no push can turn it.
        const b2MassData disc{body.mass, {0, 0}, body.turns ? body.mass * radius * radius / 2 : 0};
        twin.SetMassData(&disc);
    }
    twin.SetGravityScale(body.gravityScale);
    twin.SetLinearDamping(body.damping);
    twin.SetAngularDamping(body.turnDamping);
    // A speed that code has set on a held body is not passed on.
    twin.SetLinearVelocity(isHeld ? b2Vec2_zero : b2Vec2{body.velocity.x, body.velocity.y});
    twin.SetAngularVelocity(isHeld ? 0 : body.turnSpeed * kRadiansPerDegree);
}

void Simulation::GiveBack(const Mirror& mirror)
{
    const b2Body& twin = *mirror.twin;
    // The next step starts from this speed, with whatever code changes in between.
    mirror.body->velocity = {twin.GetLinearVelocity().x, twin.GetLinearVelocity().y};
    mirror.body->turnSpeed = twin.GetAngularVelocity() / kRadiansPerDegree;

    Object& object = *mirror.object;
    // Only the change is added, because atan2 knows no full turns: an object at 370 degrees whose
    // twin went from 10 to 12 ends at 372.
    const float turned = (twin.GetAngle() - mirror.angleBefore) / kRadiansPerDegree;
    object.SetAngles(object.Angles() + Vec3{0, 0, object.ToWorld().Determinant() < 0 ? -turned : turned});
    // The simulation knows just x and y, so z is handed back as it was.
    object.SetWorldPosition({twin.GetPosition().x, twin.GetPosition().y, object.WorldPosition().z});
}

} // namespace engine
