#include "engine/input/hit_test.h"

#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace engine {
namespace {

std::vector<Ref<TouchHandler>> EnabledHandlersOn(const Object& object)
{
    std::vector<Ref<TouchHandler>> handlers;
    for (const auto& component : object.ComponentList())
        if (auto* handler = dynamic_cast<TouchHandler*>(component.get()); handler && handler->IsEnabled())
            handlers.push_back(handler);
    return handlers;
}

bool TakesTouches(const Object& object)
{
    if (const Graphic* graphic = object.graphic(); graphic && graphic->IsEnabled())
        return graphic->takesTouches;
    return std::ranges::any_of(EnabledHandlersOn(object),
                               [](const auto& handler) { return handler->tapArea != Vec2{}; });
}

/// The drawing order backwards: later children first, then the object itself.
Object* TopmostIn(Object& object, const Affine& toWorld, Vec2 point)
{
    if (toWorld.Determinant() == 0)
        return nullptr;
    const Vec2 local = toWorld.Inverse() * point;

    if (const Clip* clip = object.clip(); !clip || !clip->IsEnabled() || clip->Lets(local)) {
        const Rect rect = object.LocalRect();
        for (auto next = object.ChildList().rbegin(); next != object.ChildList().rend(); ++next) {
            Object& child = **next;
            if (child.IsActive() && !(child.canvas() && child.canvas()->IsSortedByItself()))
                if (Object* found = TopmostIn(child, toWorld * child.ToParent(rect), point))
                    return found;
        }
    }
    return TakesTouches(object) && TouchRect(object).Contains(local) ? &object : nullptr;
}

} // namespace

Ref<Object> ObjectTouchedAt(Vec2 point)
{
    const std::vector<Ref<Canvas>> canvases = CanvasesInDrawOrder();
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas)
        if (Object* found = TopmostIn((*canvas)->object(), (*canvas)->object().ToWorld(), point))
            return found;
    return nullptr;
}

Rect TouchRect(const Object& object)
{
    const Rect rect = object.LocalRect();
    Vec2 size{std::abs(rect.Size().x), std::abs(rect.Size().y)};
    for (const Ref<TouchHandler>& handler : EnabledHandlersOn(object))
        size = {std::max(size.x, handler->tapArea.x), std::max(size.y, handler->tapArea.y)};
    return {rect.Center() - size / 2, rect.Center() + size / 2};
}

std::vector<Ref<TouchHandler>> HandlersFor(Ref<Object> touched, Wish wish)
{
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
