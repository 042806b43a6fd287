/*
 * Runs the life cycle of objects and components on one shared World. Objects are made asleep,
 * linked into the tree and given components; Wake then finds out whose activity changed, runs the
 * steps that follow and lines up in dueToStart those that have yet to start. RunStartedSteps moves
 * these into started, which RunFrameSteps walks. TearDown unlinks trees but leaves their pointers
 * in destroyed until Sweep.
 */
#include "engine/scene/world.h"

#include "engine/base/prefetch.h"
#include "engine/time/frame.h"

namespace engine {
namespace {

constexpr size_t kStepsAhead = 16;

const FrameWork kStarts{Phase::Starts, World::RunStartedSteps};
const FrameWork kSteps{Phase::Steps, World::RunFrameSteps};
const FrameWork kLateStarts{Phase::LateStarts, World::RunStartedSteps};
const FrameWork kSweep{Phase::Sweep, [] {
                           World::RunStartedSteps(); // of what was made after the layout: the window draws next
                           World::Sweep();
                       }};

// Parents come before children. An object that is leaving is passed over with its whole subtree,
// as another TearDown has it in hand.
void ListLivingTree(const std::shared_ptr<Object>& object, Objects& list)
{
    if (object->IsLeaving())
        return;
    list.push_back(object);
    for (const auto& child : object->ChildList())
        ListLivingTree(child, list);
}

Objects LivingChildrenOf(const Objects& parents)
{
    Objects living;
    for (const auto& parent : parents)
        for (const auto& child : parent->ChildList())
            if (!child->IsLeaving())
                living.push_back(child);
    return living;
}

} // namespace

World& World::Get()
{
    // Never destroyed: tear-down steps must not run among the destructors of statics.
    static auto& world = *new World;
    return world;
}

Object& World::MakeAsleep(std::string name, Object* parent)
{
    const auto object = std::make_shared<Object>();
    object->name = std::move(name);
    object->mParentPlacement = object->mParent = parent;
    object->Siblings().push_back(object);
    return *object;
}

void World::AttachAsleep(Object& object, std::shared_ptr<Component> component)
{
    component->mObject = std::static_pointer_cast<Object>(object.shared_from_this());
    object.mComponents.push_back(std::move(component));
    // Needed whenever mComponents changes; TearDown does it too after clearing them.
    object.NoteRoles();
}

void World::NoteRootCanvases(Object& tree)
{
    // A canvas is a root when none stands above it: with canvas A over canvas B, A is marked and B
    // is not.
    const auto note = [](const auto& self, Object& object, bool isUnderCanvas) -> void {
        object.mIsRootCanvas = object.mCanvas && !isUnderCanvas;
        for (const auto& child : object.mChildren)
            self(self, *child, isUnderCanvas || object.mCanvas);
    };
    // The tree may hang below a canvas outside it, so the ancestors decide the state to begin
    // with.
    const Object* above = tree.mParent;
    while (above && !above->mCanvas)
        above = above->mParent;
    note(note, tree, above != nullptr);
}

void World::SetUp(Component& component, bool enabled, int createdOrder, int startedOrder)
{
    component.mIsEnabled = enabled;
    // Stored as short, so orders have to fit -32768 to 32767. Wake sorts by them, so they must be
    // set before it.
    component.mCreatedOrder = short(createdOrder);
    component.mStartedOrder = short(startedOrder);
}

void World::TellBuilt(Component& component)
{
    Guarded([&] { component.OnBuilt(); });
}

void World::TellCopied(Component& copy, const Component& original)
{
    SetUp(copy, original.mIsEnabled, original.mCreatedOrder, original.mStartedOrder);
    Guarded([&] { copy.OnCopied(original); });
}

void World::Wake(const Objects& trees)
{
    Components affected;
    for (const auto& tree : trees)
        tree->SpreadActivity(affected);
    Get().changes += !affected.empty();
    // They line up now, in the tree's order, whichever created step comes first and whatever that one shows.
    for (const auto& component : affected)
        if (component->IsActive() && component->mStage != Component::Stage::Started)
            Get().dueToStart.push_back(component);
    // Equal orders keep the tree's order: A, B, C with orders 5, 0, 0 catch up as B, C, A, while
    // dueToStart holds A, B, C.
    std::ranges::stable_sort(affected, {}, [](const auto& component) { return component->mCreatedOrder; });
    for (const auto& component : affected)
        component->CatchUp();
}

// Takes the trees by value, because Scene::Clear passes topLevel itself, which shrinks below.
void World::TearDown(Objects trees)
{
    Objects objects;
    for (const auto& tree : trees)
        ListLivingTree(tree, objects);

    Components components;
    for (const auto& object : objects) {
        // Steps that run later may call TearDown again; the marks make such a call pass over these
        // objects.
        object->MarkLeaving();
        object->mIsActive = false;
        for (const auto& component : object->mComponents)
            if (!component->IsLeaving())
                components.push_back(component);
    }
    TearDown(components);

    // Tear-down steps may have put living things under the dying ones, and theirs may do so again.
    for (Objects late; !(late = LivingChildrenOf(objects)).empty();)
        TearDown(std::move(late));

    for (const auto& object : objects) {
        // Where the parent goes too, its whole list is cleared below, so nothing need be erased
        // from it here.
        if (!object->mParent || !object->mParent->IsLeaving())
            std::erase(object->Siblings(), object);
        for (const auto& component : object->mComponents) {
            component->MarkGone();
            Get().destroyed.push_back(component);
        }
        object->MarkGone();
        object->mParentPlacement = object->mParent = nullptr;
        object->mComponents.clear();
        object->NoteRoles();
        Get().destroyed.push_back(object);
    }
    // A child whose own tear-down is still running was not listed above. If its step destroys this
    // parent, the child's pointer must be cleared before the parent is freed.
    for (const auto& object : objects) {
        for (const auto& child : object->mChildren)
            child->mParentPlacement = child->mParent = nullptr;
        object->mChildren.clear();
    }
}

void World::TearDown(const Components& components)
{
    ++Get().changes;
    // Separate passes, so that no component of the batch has had OnDestroyed while the others
    // catch up. One still at stage New gets no OnDestroyed.
    for (const auto& component : components) {
        component->MarkLeaving();
        component->StopTasks();
    }
    for (const auto& component : components)
        component->CatchUp();
    for (const auto& component : components)
        if (component->mStage != Component::Stage::New)
            Guarded([&] { component->OnDestroyed(); });
}

bool World::IsKept(const Object& object)
{
    return object.mParent ? IsKept(*object.mParent) : object.mIsKept;
}

void World::RunStartedSteps()
{
    World& world = Get();
    while (!world.dueToStart.empty()) {
        // Taken out whole, as a started step may line up more. Those wait for the next round: a
        // newcomer of order -5 still runs after an order 3 of this one.
        Components due = std::exchange(world.dueToStart, {});
        std::ranges::stable_sort(due, {}, [](const auto& component) { return component->mStartedOrder; });
        for (const auto& component : due) {
            // A component hidden meanwhile drops out, and Wake lines it up again once it is shown.
            // One lined up twice is Started by its second turn.
            if (!component->mIsShown || component->mStage == Component::Stage::Started)
                continue;
            component->mStage = Component::Stage::Started;
            world.started.push_back(component);
            Guarded([&] { component->OnStarted(); });
        }
    }
}

void World::RunFrameSteps()
{
    RunStartedSteps(); // of what this frame's clicks and answers have made
    const Components& started = Get().started;
    // Goes by index and reads the size anew, so it holds if the vector grows during a step.
    // Destroyed components keep their place until Sweep, so the others do not shift.
    for (size_t i = 0; i < started.size(); ++i) {
        if (i + kStepsAhead < started.size())
            Prefetch<sizeof(Tracked) + 8>(started[i + kStepsAhead].get());
        if (started[i]->mIsShown)
            Guarded([&] { started[i]->OnFrame(); });
    }
}

void World::Sweep()
{
    SweepTasks();
    World& world = Get();
    if (world.destroyed.empty())
        return;
    // This list shares ownership, so it has to let go as well before the components can be freed.
    std::erase_if(world.started, [](const auto& component) { return component->IsGone(); });
    // Swapped out before its contents are freed, so a destructor that adds to destroyed meets an
    // empty vector, not one being cleared.
    std::exchange(world.destroyed, {});
}

} // namespace engine
