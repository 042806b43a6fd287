#pragma once

#include "engine/scene/component.h"
#include "foundation/prelude.h"

namespace engine {
class Template;
}

/// Finds or makes pop-up pages, toasts and overlays. A template path that names nothing gives none.
namespace Zelto::SceneObjectGenerator {

/// The first T under the canvases above the object, nearest canvas first, hidden ones included.
template <class T>
Ref<T> FindInHierarchy(const Ref<Object>& object);

/// Brings the T that is there to the front of its siblings, without showing it. When there is none, or `duplicate`
/// asks for a second one beside one that shows, copies the template and stretches it over the top-level canvas.
template <class T>
Ref<T> FindOrCreate(const Ref<Object>& object, std::string_view templatePath, bool duplicate = false);

/// The same for a marker, which is looked for under all ancestors, and put under the object at a local position.
template <class T>
Ref<T> FindOrCreate(const Ref<Object>& object, Vec2 position, std::string_view templatePath, bool duplicate = false);

/// Stretched over the canvas; its created steps run before it is moved there.
Ref<Object> Create(const Ref<Canvas>& canvas, std::string_view templatePath);
/// Stretched over the parent, under which it is created.
Ref<Object> CreateOnTransform(const Ref<Object>& parent, std::string_view templatePath);
Ref<Object> CreateByParent(const Ref<Object>& parent, const Ref<Template>& original, Vec3 localPosition,
                           Vec3 localEulerAngles, Vec3 localScale);

namespace Untyped {

/// Gives the object in a tree that carries the wanted component.
using Search = Ref<Object> (*)(Object& tree);

template <class T>
Ref<Object> HolderOf(Object& tree)
{
    const Ref<T> component = tree.FindInTree<T>(Hidden::Include);
    return component ? Ref<Object>(component->object()) : nullptr;
}

template <class T>
Ref<T> ComponentIn(const Ref<Object>& tree)
{
    return tree ? tree->FindInTree<T>(Hidden::Include) : nullptr;
}

Ref<Object> FindInHierarchy(Search search, const Ref<Object>& object);
Ref<Object> FindOrCreatePage(Search search, const Ref<Object>& object, std::string_view templatePath, bool duplicate);
Ref<Object> FindOrCreateMarker(Search search, const Ref<Object>& object, Vec2 position, std::string_view templatePath,
                               bool duplicate);

} // namespace Untyped

template <class T>
Ref<T> FindInHierarchy(const Ref<Object>& object)
{
    return Untyped::ComponentIn<T>(Untyped::FindInHierarchy(Untyped::HolderOf<T>, object));
}

template <class T>
Ref<T> FindOrCreate(const Ref<Object>& object, std::string_view templatePath, bool duplicate)
{
    return Untyped::ComponentIn<T>(Untyped::FindOrCreatePage(Untyped::HolderOf<T>, object, templatePath, duplicate));
}

template <class T>
Ref<T> FindOrCreate(const Ref<Object>& object, Vec2 position, std::string_view templatePath, bool duplicate)
{
    return Untyped::ComponentIn<T>(
        Untyped::FindOrCreateMarker(Untyped::HolderOf<T>, object, position, templatePath, duplicate));
}

} // namespace Zelto::SceneObjectGenerator
