#pragma once

#include "engine/scene/component.h"

namespace engine {

using Objects = std::vector<std::shared_ptr<Object>>;
using Components = std::vector<std::shared_ptr<Component>>;

/// The life cycle of objects and components. For the engine's own code only.
struct World
{
    static World& Get();

    /// An object that stands in the tree but runs no step until it is woken.
    static Object& MakeAsleep(std::string name, Object* parent);
    static void SetOwnFlagAsleep(Object& object, bool active) { object.mOwnActiveFlag = active; }
    static void AttachAsleep(Object& object, std::shared_ptr<Component> component);
    /// Once a tree has been moved, or its top has gained or lost a canvas.
    static void NoteRootCanvases(Object& tree);
    static void SetUp(Component& component, bool enabled, int createdOrder, int startedOrder);
    static void TellBuilt(Component& component);
    static void TellCopied(Component& copy, const Component& original);
    /// Brings the activity of these trees up to date, and then runs the created, shown and hidden steps that follow.
    static void Wake(const Objects& trees);

    /// All of them are hidden, then all are destroyed, then all are gone.
    static void TearDown(Objects trees);
    static void TearDown(const Components& components);

    static void Keep(Object& object) { object.mIsKept = true; }
    static bool IsKept(const Object& object);

    static void RunStartedSteps();
    static void RunFrameSteps();
    /// Frees the tasks that have ended, and what was destroyed.
    static void Sweep();
    static void SweepTasks();

    /// Rises whenever something is shown, hidden or destroyed.
    unsigned changes = 0;
    Objects topLevel;
    Components dueToStart, started;
    /// What was destroyed in this frame, and may still have code running.
    std::vector<std::shared_ptr<Tracked>> destroyed;
};

} // namespace engine
