/*
 * Moves a component through its stages and keeps the table in which scene files look up a class by
 * name. CatchUp compares what has run so far with what the flags and the object ask for, and runs
 * the steps between. Remove tears down first and lets go of the component last.
 */
#include "engine/scene/component.h"

#include "engine/scene/world.h"

#include <map>

namespace engine {
namespace {

auto& ComponentKinds()
{
    // Made on first use, because COMPONENT registers during static initialisation, whose order
    // between .cpp files is open.
    static std::map<std::string, ComponentKind, std::less<>> kinds;
    return kinds;
}

} // namespace

void Component::SetEnabled(bool enabled)
{
    mIsEnabled = enabled;
    if (mStage != Stage::New)
        CatchUp();
}

void Component::Remove()
{
    if (IsLeaving())
        return;
    const auto self = std::static_pointer_cast<Component>(shared_from_this());
    World::TearDown(Components{self});
    MarkGone();
    std::erase(mObject->mComponents, self);
    mObject->NoteRoles();
    World::Get().destroyed.push_back(self);
}

void Component::CatchUp()
{
    if (mStage == Stage::New && IsActive() && !IsLeaving()) {
        // A call from within OnCreated finds Creating, so it neither creates twice nor shows too
        // early.
        mStage = Stage::Creating;
        Guarded([&] { OnCreated(); });
        mStage = Stage::Created;
    }

    const bool shouldShow = mStage >= Stage::Created && mIsEnabled && IsActive() && !IsLeaving();
    if (shouldShow == mIsShown)
        return;
    // Set before the step runs, so that a nested call doesn't repeat it.
    mIsShown = shouldShow;
    if (shouldShow && mStage != Stage::Started)
        World::Get().dueToStart.push_back(std::static_pointer_cast<Component>(shared_from_this()));
    Guarded([&] { shouldShow ? OnShown() : OnHidden(); });
}

const ComponentKind* ComponentKind::Named(std::string_view className)
{
    const auto found = ComponentKinds().find(className);
    return found == ComponentKinds().end() ? nullptr : &found->second;
}

bool ComponentKind::Register(const std::type_info& type, ComponentKind kind)
{
    return ComponentKinds().emplace(ClassName(type), kind).second;
}

} // namespace engine
