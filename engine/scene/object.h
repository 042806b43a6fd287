#pragma once

#include "engine/base/ref.h"
#include "engine/scene/placement.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Canvas;
class CanvasGroup;
class Clip;
class Component;
class Graphic;

enum class Keep
{
    World,
    Local
};
enum class Hidden
{
    Skip,
    Include
};

/// A node of the scene tree. It carries components, and is active while its own flag and all its ancestors' are set.
class Object final : public Tracked, public Placement
{
public:
    std::string name, tag;
    int layer = 0;

    /// An empty, active object; without a parent it stands at the top of the scene.
    static Ref<Object> Make(std::string name, Ref<Object> parent = {});
    /// A copy as it is now, called name + "(Clone)", with its children and the FIELDS of its components; references
    /// into the tree point into the copy. Tasks, tweens and handlers stay behind. Otherwise as Template::Copy.
    Ref<Object> Copy(Ref<Object> parent = {}) const;
    /// Takes the children along, and runs all tear-down steps inside the call.
    void Destroy();

    bool IsActive() const { return mIsActive; }
    bool OwnActiveFlag() const { return mOwnActiveFlag; }
    /// Created, shown and hidden steps run inside the call.
    void SetActive(bool active);

    // The tree. Paths are names joined by "/", where ".." is the parent; hidden objects are found too.

    Ref<Object> Parent() const { return mParent; }
    Ref<Object> Ancestor(int generations);
    /// A copy, so that a walk may destroy or move children.
    std::vector<Ref<Object>> Children() const;
    int ChildCount() const { return int(mChildren.size()); }
    Ref<Object> Child(int place) const;
    int Place() const;
    /// From the top of the scene, as in "Canvas/Menu/Back".
    std::string Path() const;

    void SetParent(Ref<Object> parent, Keep keep = Keep::World);
    /// A number beyond the end means last.
    void SetPlace(int place);
    void MakeFirst() { SetPlace(0); }
    void MakeLast();

    /// Find gives none for what is missing; Get fails and names the path.
    Ref<Object> Find(std::string_view path);
    Ref<Object> Get(std::string_view path);
    template <class T>
    Ref<T> Find(std::string_view path = "");
    template <class T>
    Ref<T> Get(std::string_view path = "");

    /// The own object first, then depth first.
    template <class T>
    Ref<T> FindInTree(Hidden hidden = Hidden::Skip);
    template <class T>
    std::vector<Ref<T>> AllInTree(Hidden hidden = Hidden::Skip);
    /// The own object first, then upwards.
    template <class T>
    Ref<T> FindInAncestors();
    template <class T>
    std::vector<Ref<T>> AllInAncestors();

    /// Offers an operation to the components here and upwards, until one performs it; logs an error if none does.
    void SendUpwards(std::string_view operation);

    /// On an active object the component's created step runs inside the call.
    template <class T, class... Args>
    Ref<T> Add(Args&&... args);
    /// By the class name of a registered component; fails for an unknown one.
    Ref<Component> Add(std::string_view className);

    // For the walks that draw and that look for what a finger meets. They must not change the tree.

    const std::vector<std::shared_ptr<Object>>& ChildList() const { return mChildren; }
    const std::vector<std::shared_ptr<Component>>& ComponentList() const { return mComponents; }
    Graphic* graphic() const { return mGraphic; }
    Canvas* canvas() const { return mCanvas; }
    Clip* clip() const { return mClip; }
    CanvasGroup* group() const { return mGroup; }

private:
    friend class Component;
    friend struct World;
    using Matcher = bool (*)(Component*);
    using ComponentRefs = std::vector<Ref<Component>>;
    enum class Reach
    {
        Self,
        ShownTree,
        WholeTree,
        Ancestors
    };

    template <class T>
    static bool Is(Component* component)
    {
        return dynamic_cast<T*>(component) != nullptr;
    }
    template <class T>
    std::vector<Ref<T>> Matching(Reach reach, size_t most);
    void Collect(Matcher matches, Reach reach, size_t most, std::vector<Component*>& found) const;
    [[noreturn]] void FailOnMissing(std::string_view path, const std::type_info& type);

    std::vector<std::shared_ptr<Object>>& Siblings() const;
    void Attach(std::shared_ptr<Component> component);
    void NoteRoles();
    void UpdateActivity();
    void SpreadActivity(std::vector<std::shared_ptr<Component>>& affected);

    bool mOwnActiveFlag = true, mIsActive = false, mIsKept = false;
    Graphic* mGraphic = nullptr;
    Canvas* mCanvas = nullptr;
    Clip* mClip = nullptr;
    CanvasGroup* mGroup = nullptr;
    Object* mParent = nullptr;
    std::vector<std::shared_ptr<Object>> mChildren;
    std::vector<std::shared_ptr<Component>> mComponents;
};

template <class T>
std::vector<Ref<T>> Object::Matching(Reach reach, size_t most)
{
    std::vector<Component*> found;
    Collect(Is<T>, reach, most, found);
    std::vector<Ref<T>> typed;
    for (Component* component : found)
        typed.push_back(static_cast<T*>(component));
    return typed;
}

template <class T>
Ref<T> FirstOrNone(const std::vector<Ref<T>>& list)
{
    return list.empty() ? Ref<T>() : list.front();
}

template <class T>
Ref<T> Object::Find(std::string_view path)
{
    const Ref<Object> holder = Find(path);
    return holder ? FirstOrNone(holder->Matching<T>(Reach::Self, 1)) : Ref<T>();
}

template <class T>
Ref<T> Object::Get(std::string_view path)
{
    Ref<T> component = Find<T>(path);
    if (!component)
        FailOnMissing(path, typeid(T));
    return component;
}

template <class T>
Ref<T> Object::FindInTree(Hidden hidden)
{
    return FirstOrNone(Matching<T>(hidden == Hidden::Skip ? Reach::ShownTree : Reach::WholeTree, 1));
}

template <class T>
std::vector<Ref<T>> Object::AllInTree(Hidden hidden)
{
    return Matching<T>(hidden == Hidden::Skip ? Reach::ShownTree : Reach::WholeTree, size_t(-1));
}

template <class T>
Ref<T> Object::FindInAncestors()
{
    return FirstOrNone(Matching<T>(Reach::Ancestors, 1));
}

template <class T>
std::vector<Ref<T>> Object::AllInAncestors()
{
    return Matching<T>(Reach::Ancestors, size_t(-1));
}

template <class T, class... Args>
Ref<T> Object::Add(Args&&... args)
{
    const auto component = std::make_shared<T>(std::forward<Args>(args)...);
    Attach(component);
    return component.get();
}

} // namespace engine
