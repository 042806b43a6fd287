/*
 * Looks for an existing page or marker through a type-erased search, and copies a template when
 * there is none to reuse. The templates in the header supply the search for their component type
 * and afterwards fetch that component from the object returned here. Pages are looked for under
 * canvases, markers under the object and its ancestors. The Create functions skip the search and
 * copy every time.
 */
#include "foundation/behaviour/scene_object_generator.h"

#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"

namespace Zelto::SceneObjectGenerator {
namespace {

/// None also when the copy has destroyed itself in its created step.
Ref<Object> CopyOf(std::string_view templatePath, const Ref<Object>& parent = {})
{
    const Ref<Template> original = Template::Load(templatePath);
    return original ? original->Copy(parent) : nullptr;
}

void StretchOver(Object& copy, const Ref<Object>& parent)
{
    // The parent comes first, because the offsets and scale that follow are relative to it and
    // replace what keeping the world placement left.
    copy.SetParent(parent, Keep::World);
    copy.SetOffsets({}, {});
    copy.SetScale(1);
}

Ref<Object> SearchCanvases(Untyped::Search search, const std::vector<Ref<Canvas>>& canvases)
{
    // The first hit wins, so the order of the canvases decides between several.
    for (const Ref<Canvas>& canvas : canvases)
        if (const Ref<Object> hit = search(canvas->object()))
            return hit;
    return {};
}

std::vector<Ref<Canvas>> CanvasesFor(const Ref<Object>& object)
{
    // An object outside any canvas gets the first active one of the scene, as a list of one. The
    // list is empty if there is none either.
    if (auto above = object->AllInAncestors<Canvas>(); !above.empty())
        return above;
    for (const Ref<Canvas>& canvas : Scene::All<Canvas>())
        if (canvas->IsActive())
            return {canvas};
    return {};
}

} // namespace

Ref<Object> Untyped::FindInHierarchy(Search search, const Ref<Object>& object)
{
    // Without a canvas above the object this finds nothing; the fallback of CanvasesFor is not
    // used here.
    return SearchCanvases(search, object->AllInAncestors<Canvas>());
}

Ref<Object> Untyped::FindOrCreatePage(Search search, const Ref<Object>& object, std::string_view templatePath,
                                      bool duplicate)
{
    const std::vector<Ref<Canvas>> canvases = CanvasesFor(object);
    if (canvases.empty())
        return {};
    // A hit is reused unless `duplicate` is set and the hit is showing. A hidden one is thus taken
    // again even with `duplicate`, and copies do not pile up.
    if (const Ref<Object> hit = SearchCanvases(search, canvases); hit && !(duplicate && hit->IsActive())) {
        hit->MakeLast();
        return hit;
    }

    const Ref<Object> copy = CopyOf(templatePath);
    // The last canvas in the list counts as the outermost. If it still has a parent, the copy is
    // returned where it was made, without being stretched.
    if (const Ref<Object> outermost = canvases.back()->object(); copy && !outermost->Parent()) {
        StretchOver(*copy, outermost);
        // Keeps x and y but clears the depth that the move may have left.
        copy->SetLocalPosition({copy->LocalPosition().xy(), 0});
    }
    return copy;
}

Ref<Object> Untyped::FindOrCreateMarker(Search search, const Ref<Object>& object, Vec2 position,
                                        std::string_view templatePath, bool duplicate)
{
    Ref<Object> marker;
    // Begins with the object's own tree and widens it by one ancestor at a time, so the nearest
    // marker is found first.
    for (Ref<Object> tree = object; tree && !marker; tree = tree->Parent())
        marker = search(*tree);

    // The marker's own flag counts here, so one that is switched on but sits under a hidden
    // ancestor still leads to a second copy.
    const bool isNew = !marker || (duplicate && marker->OwnActiveFlag());
    if (isNew)
        marker = CopyOf(templatePath);
    if (!marker)
        return {};
    // A marker that was found is moved too, as it may hang under another object. It keeps its
    // scale; a new one is set to 1.
    marker->SetParent(object, Keep::World);
    if (isNew)
        marker->SetScale(1);
    marker->SetLocalPosition(position);
    return marker;
}

Ref<Object> Create(const Ref<Canvas>& canvas, std::string_view templatePath)
{
    const Ref<Object> copy = CopyOf(templatePath);
    if (copy)
        StretchOver(*copy, canvas->object());
    return copy;
}

Ref<Object> CreateOnTransform(const Ref<Object>& parent, std::string_view templatePath)
{
    const Ref<Object> copy = CopyOf(templatePath, parent);
    if (copy) {
        copy->SetOffsets({}, {});
        copy->SetScale(1);
    }
    return copy;
}

Ref<Object> CreateByParent(const Ref<Object>& parent, const Ref<Template>& original, Vec3 localPosition,
                           Vec3 localEulerAngles, Vec3 localScale)
{
    const Ref<Object> copy = original->Copy();
    copy->SetParent(parent, Keep::World);
    // Scale, angles and position are local values, so they are set after the parent.
    copy->SetScale(localScale);
    copy->SetAngles(localEulerAngles);
    copy->SetLocalPosition(localPosition);
    return copy;
}

} // namespace Zelto::SceneObjectGenerator
