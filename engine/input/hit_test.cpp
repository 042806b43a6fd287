/*
 * Finds what lies under a point by walking the canvases and their object trees against the drawing
 * order, so that the first hit is the topmost. The point is carried into each object's own space
 * by the inverse of its matrix, and there it is compared with the object's touch rectangle. A
 * second group of functions starts from a found object and climbs its parents to the handlers that
 * will serve the touch.
 */
#include "engine/input/hit_test.h"

#include "engine/device/screen.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace engine {
namespace {

/// A page may leave out the notch, and its corners may be round.
constexpr float kCornerInset = 0.1f;

std::vector<Ref<TouchHandler>> EnabledHandlersOn(const Object& object)
{
    std::vector<Ref<TouchHandler>> handlers;
    for (const auto& component : object.ComponentList())
        if (auto* handler = dynamic_cast<TouchHandler*>(component.get()); handler && handler->IsEnabled())
            handlers.push_back(handler);
    return handlers;
}

// An enabled graphic decides alone: with its takesTouches off, a tap area on a handler does not
// help. Only without one does a handler's tap area make the object touchable.
bool TakesTouches(const Object& object)
{
    if (const Graphic* graphic = object.graphic(); graphic && graphic->IsEnabled())
        return graphic->takesTouches;
    return std::ranges::any_of(EnabledHandlersOn(object),
                               [](const auto& handler) { return handler->tapArea != Vec2{}; });
}

/// The drawing order backwards: later children first, then the object itself.
void CollectAt(Object& object, const Affine& toWorld, Vec2 point, size_t most, std::vector<Ref<Object>>& found)
{
    // A matrix of determinant 0, as from a scale of 0, has no inverse to carry the point back.
    if (toWorld.Determinant() == 0 || found.size() == most)
        return;
    const Vec2 local = toWorld.Inverse() * point;

    // A clip that shuts the point out hides only the children. The object itself is still tested
    // below.
    if (const Clip* clip = object.clip(); !clip || !clip->IsEnabled() || clip->Lets(local)) {
        const Rect rect = object.LocalRect();
        for (auto next = object.ChildList().rbegin(); next != object.ChildList().rend(); ++next) {
            Object& child = **next;
            if (child.IsActive() && !(child.canvas() && child.canvas()->IsSortedByItself()))
                CollectAt(child, toWorld * child.ToParent(rect), point, most, found);
        }
    }
    if (found.size() < most && TakesTouches(object) && TouchRect(object).Contains(local))
        found.push_back(object);
}

std::vector<Ref<Object>> TopmostAt(Vec2 point, size_t most)
{
    std::vector<Ref<Object>> found;
    const std::vector<Ref<Canvas>> canvases = CanvasesInDrawOrder();
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas)
        CollectAt((*canvas)->object(), (*canvas)->object().ToWorld(), point, most, found);
    return found;
}

} // namespace

Ref<Object> ObjectTouchedAt(Vec2 point)
{
    return FirstOrNone(TopmostAt(point, 1));
}

std::vector<Ref<Object>> AllObjectsAt(Vec2 point)
{
    return TopmostAt(point, size_t(-1));
}

Ref<Object> ObjectOverWholeScreen()
{
    static Ref<Object> sFound;
    static unsigned sChanges = 0;
    // The exchange stores the new count while it compares the old one, so the search runs once per
    // change however often this is called.
    if (std::exchange(sChanges, World::Get().changes) == World::Get().changes)
        return sFound;

    const Vec2 screen{float(Screen().width), float(Screen().height)};
    // On a screen of 1000 by 2000 pixels these are the points at 100,200 and 900,1800.
    const Vec2 corner = ScreenToWorld(screen * kCornerInset), opposite = ScreenToWorld(screen * (1 - kCornerInset));
    std::vector<Ref<Object>> objects = AllObjectsAt(corner);
    // The objects left cover both corners. Erasing keeps their order, so the first is still the
    // topmost.
    std::erase_if(objects, [&](const Ref<Object>& object) {
        return !TouchRect(*object).Contains(object->ToWorld().Inverse() * opposite);
    });
    return sFound = FirstOrNone(objects);
}

Rect TouchRect(const Object& object)
{
    const Rect rect = object.LocalRect();
    // The size may be negative. A rectangle of 40 by 20 with a tap area of 30 by 60 grows to 40 by
    // 60 around the same middle.
    Vec2 size{std::abs(rect.Size().x), std::abs(rect.Size().y)};
    for (const Ref<TouchHandler>& handler : EnabledHandlersOn(object))
        size = {std::max(size.x, handler->tapArea.x), std::max(size.y, handler->tapArea.y)};
    return {rect.Center() - size / 2, rect.Center() + size / 2};
}

std::vector<Ref<TouchHandler>> HandlersFor(Ref<Object> touched, Wish wish)
{
    // The climb stops at the first object with a fitting handler, so its ancestors get nothing.
    for (Ref<Object> object = touched; object; object = object->Parent()) {
        std::vector<Ref<TouchHandler>> handlers = EnabledHandlersOn(*object);
        std::erase_if(handlers, [wish](const Ref<TouchHandler>& handler) {
            return !(wish == Wish::Presses ? handler->WantsPresses() : handler->WantsDrags());
        });
        if (!handlers.empty())
            return handlers;
    }
    return {};
}

Ref<Object> ReceiverOfTouchesOn(Ref<Object> touched)
{
    for (Ref<Object> object = touched; object; object = object->Parent())
        if (!EnabledHandlersOn(*object).empty())
            return object;
    return touched;
}

} // namespace engine
