/*
 * Builds and changes the scene tree and answers lookups in it. Each object is owned by the
 * shared_ptr list of its siblings, while mParent is a bare pointer back up, so code that takes an
 * object out of its list must hold it meanwhile. A change of flag or parent ends in
 * UpdateActivity, and SpreadActivity then works out mIsActive down the tree. Lookups by path
 * recurse through Find, and lookups by type from the header all come down to Collect.
 */
#include "engine/scene/object.h"

#include "engine/base/log.h"
#include "engine/scene/cut.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphic.h"

namespace engine {

COMPONENT(SoftCut);

namespace {

// The returned pointer is an owner of its own, so the object survives being erased from its
// sibling list. The object must already be held by a shared_ptr.
std::shared_ptr<Object> Shared(Object& object)
{
    return std::static_pointer_cast<Object>(object.shared_from_this());
}

/// It or its background.
bool FillsScreen(Object& object)
{
    // Only direct children whose own flag is set are asked, and each only for a component of its
    // own; deeper ones do not count.
    const auto isBackground = [](const std::shared_ptr<Object>& child) {
        return child->OwnActiveFlag() && child->Find<SoftCut>();
    };
    return object.Find<SoftCut>() || std::ranges::any_of(object.ChildList(), isBackground);
}

} // namespace

Ref<Object> Object::Make(std::string name, Ref<Object> parent)
{
    // The object starts with its own flag set but mIsActive false, so UpdateActivity is what
    // brings it to life. Under a hidden parent it stays inactive.
    Object& object = World::MakeAsleep(std::move(name), parent.get());
    object.UpdateActivity();
    return object;
}

void Object::Destroy()
{
    // The notice goes out before the tear-down, while the tree is still whole. An inactive object
    // sends none.
    if (mIsActive && ((mIsKept && mCanvas) || FillsScreen(*this)))
        Scene::AboutToCut().SendGuarded();
    World::TearDown({Shared(*this)});
}

void Object::SetActive(bool active)
{
    if (mOwnActiveFlag == active)
        return;
    // The parent is asked, not mIsActive, which is still false when the object is about to be
    // shown. Under a hidden parent the flag changes nothing on screen, so no notice is due.
    if ((!mParent || mParent->mIsActive) && FillsScreen(*this))
        Scene::AboutToCut().SendGuarded();
    mOwnActiveFlag = active;
    UpdateActivity();
}

void Object::UpdateActivity()
{
    World::Wake({Shared(*this)});
}

// Descendants depend on this object only through mIsActive, so the walk ends where that stays the
// same. With B switched off under A, hiding A changes A but finds B already inactive, and nothing
// under B is visited.
void Object::SpreadActivity(Components& affected)
{
    const bool active = mOwnActiveFlag && !IsLeaving() && (!mParent || mParent->mIsActive);
    if (std::exchange(mIsActive, active) == active)
        return;
    for (const auto& component : mComponents) {
        // Tasks are stopped on hiding only, but the component is listed either way, a parent's
        // before its children's.
        if (!active)
            component->StopTasks();
        affected.push_back(component);
    }
    for (const auto& child : mChildren)
        child->SpreadActivity(affected);
}

Objects& Object::Siblings() const
{
    return mParent ? mParent->mChildren : World::Get().topLevel;
}

// Zero or less gives the object itself, and a climb past the top gives none. In "A/B/C",
// Ancestor(2) of C is A and Ancestor(3) is none.
Ref<Object> Object::Ancestor(int generations)
{
    Object* ancestor = this;
    while (ancestor && generations-- > 0)
        ancestor = ancestor->mParent;
    return ancestor;
}

std::vector<Ref<Object>> Object::Children() const
{
    std::vector<Ref<Object>> children;
    for (const auto& child : mChildren)
        children.push_back(child.get());
    return children;
}

Ref<Object> Object::Child(int place) const
{
    if (place < 0 || place >= ChildCount())
        Fail("\"{}\" has {} children, and none at place {}", Path(), ChildCount(), place);
    return mChildren[place].get();
}

// Counted from 0 by a linear search.
int Object::Place() const
{
    return int(std::ranges::find(Siblings(), this, &std::shared_ptr<Object>::get) - Siblings().begin());
}

// Siblings may share a name, so a path need not lead back to the same object.
std::string Object::Path() const
{
    return mParent ? mParent->Path() + "/" + name : name;
}

void Object::SetParent(Ref<Object> parent, Keep keep)
{
    // Naming the present parent again leaves the object's place among its siblings alone.
    if (IsLeaving() || parent.get() == mParent)
        return;
    // Starts at the new parent itself, so an object given as its own parent is caught too. A ring
    // would make Path and ToWorld recurse without end.
    for (const Object* above = parent.get(); above; above = above->mParent)
        if (above == this)
            Fail("\"{}\" cannot be moved under itself", Path());

    // Both must be read before mParentPlacement changes, because they are worked out through it.
    const Affine oldParentToWorld = mIsRootCanvas ? ToWorld() : ParentToWorld();
    const Vec3 oldWorldPosition = WorldPosition();
    const auto self = Shared(*this);
    mIsKept = !parent && World::IsKept(*this);
    // Siblings() follows mParent: here it is the old list, two lines on the new one. In between,
    // only self keeps the object alive.
    std::erase(Siblings(), self);
    mParentPlacement = mParent = parent.get();
    Siblings().push_back(self);
    World::NoteRootCanvases(*this);
    if (keep == Keep::World && !mIsRootCanvas)
        KeepWorldPlacement(oldParentToWorld, oldWorldPosition);
    UpdateActivity();
}

void Object::SetPlace(int place)
{
    if (IsLeaving())
        return;
    const auto self = Shared(*this);
    Objects& siblings = Siblings();
    // The place counts among the others, as the object is taken out first. With A, B, C, D,
    // SetPlace(2) on A gives B, C, A, D.
    std::erase(siblings, self);
    siblings.insert(siblings.begin() + std::clamp(place, 0, int(siblings.size())), self);
}

void Object::MakeLast()
{
    SetPlace(int(Siblings().size()));
}

// Takes one step off the path and leaves the rest to the object found: "Menu/Back" gives "Menu"
// and "Back", and then "Back" and an empty rest, which ends the search. Among children of the same
// name, one that lacks the rest is passed over for the next.
Ref<Object> Object::Find(std::string_view path)
{
    if (path.empty())
        return this;
    const std::string_view step = path.substr(0, path.find('/'));
    const std::string_view rest = path.substr(std::min(step.size() + 1, path.size()));
    if (step == ".")
        return Find(rest);
    if (step == "..")
        return mParent ? mParent->Find(rest) : nullptr;
    for (const auto& child : mChildren)
        if (child->name == step)
            if (Ref<Object> found = child->Find(rest))
                return found;
    return nullptr;
}

Ref<Object> Object::Get(std::string_view path)
{
    Ref<Object> found = Find(path);
    if (!found)
        Fail("There is no object \"{}\" under \"{}\"", path, Path());
    return found;
}

void Object::FailOnMissing(std::string_view path, const std::type_info& type)
{
    // Get fails by itself if the object is missing, so this message appears only when the object
    // exists without the component.
    Fail("\"{}\" has no component {}", Get(path)->Path(), ClassName(type));
}

// Appends to found in the order own, then upwards or depth first, and adds nothing once it holds
// most entries. ShownTree cuts off a whole branch at an inactive object, whereas Ancestors and
// WholeTree go through hidden ones.
void Object::Collect(Matcher matches, Reach reach, size_t most, std::vector<Component*>& found) const
{
    if (reach == Reach::ShownTree && !mIsActive)
        return;
    for (const auto& component : mComponents)
        if (found.size() < most && matches(component.get()))
            found.push_back(component.get());

    if (reach == Reach::Ancestors && mParent)
        mParent->Collect(matches, reach, most, found);
    if (reach == Reach::ShownTree || reach == Reach::WholeTree)
        for (const auto& child : mChildren)
            if (found.size() < most)
                child->Collect(matches, reach, most, found);
}

void Object::SendUpwards(std::string_view operation)
{
    // The list is gathered before the first operation runs, so an operation may change the tree
    // without upsetting the walk.
    for (const Ref<Component>& component : AllInAncestors<Component>())
        if (component && component->Perform(operation))
            return;
    LogError("Nothing at or above \"{}\" has the operation {}", Path(), operation);
}

Ref<Component> Object::Add(std::string_view className)
{
    const ComponentKind* kind = ComponentKind::Named(className);
    if (!kind)
        Fail("There is no component called {}", className);
    const auto component = kind->make();
    Attach(component);
    return component.get();
}

void Object::Attach(std::shared_ptr<Component> component)
{
    if (IsLeaving())
        Fail("A component cannot be added to \"{}\", which is destroyed", name);
    World::AttachAsleep(*this, component);
    component->CatchUp();
}

// Caches bare pointers for the walks that draw, so it has to run again whenever mComponents
// changes. All are cleared first, so that none points to a component that is gone; of several with
// the same role the last one wins.
void Object::NoteRoles()
{
    const Canvas* formerCanvas = mCanvas;
    mGraphic = nullptr, mCanvas = nullptr, mClip = nullptr, mGroup = nullptr;
    for (const auto& component : mComponents) {
        if (auto* graphic = dynamic_cast<Graphic*>(component.get()))
            mGraphic = graphic;
        else if (auto* canvas = dynamic_cast<Canvas*>(component.get()))
            mCanvas = canvas;
        else if (auto* clip = dynamic_cast<Clip*>(component.get()))
            mClip = clip;
        else if (auto* group = dynamic_cast<CanvasGroup*>(component.get()))
            mGroup = group;
    }
    if (mCanvas != formerCanvas)
        World::NoteRootCanvases(*this);
}

} // namespace engine
