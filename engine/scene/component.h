#pragma once

#include "engine/base/callback.h"
#include "engine/scene/field_copy.h"
#include "engine/scene/field_text.h"
#include "engine/scene/object.h"
#include "engine/scene/routine.h"

namespace engine {

/// A behaviour on an object. Each of its steps is guarded: a failure is logged and ends only that step.
class Component : public Tracked
{
public:
    /// Valid from the first step on (not in the constructor), and harmless to use after the tear-down.
    Object& object() const { return *mObject; }
    bool IsActive() const { return mObject->IsActive(); }
    void SetActive(bool active) { mObject->SetActive(active); }

    /// Switching a component off stops its steps, but neither its tasks nor its handlers.
    bool IsEnabled() const { return mIsEnabled; }
    void SetEnabled(bool enabled);

    /// Tears the component down inside the call; its object lives on.
    void Remove();

    // Look-ups from the own object.
    Ref<Object> Find(std::string_view path) const { return mObject->Find(path); }
    Ref<Object> Get(std::string_view path) const { return mObject->Get(path); }
    template <class T>
    Ref<T> Find(std::string_view path = "") const
    {
        return mObject->Find<T>(path);
    }
    template <class T>
    Ref<T> Get(std::string_view path = "") const
    {
        return mObject->Get<T>(path);
    }

    // Tasks and routines end for good when the object is hidden or destroyed, and do not start on a hidden one.

    /// Runs at once up to its first wait.
    TaskHandle Start(Routine routine);
    /// Runs the action after this much game time, never in the same frame.
    TaskHandle After(double seconds, Action action);
    template <class Lambda>
    requires(std::invocable<Lambda> && !std::same_as<Lambda, Action>) TaskHandle After(double seconds, Lambda lambda)
    {
        return After(seconds, Action(this, std::move(lambda)));
    }
    /// Ends the pending tasks whose action equals this one: CancelCalls({this, &Page::Hide}).
    void CancelCalls(const Action& action);
    /// Ends all tasks and routines of this component, but not its tweens.
    void StopTasks() { ++mTaskEpoch; }

protected:
    /// The scene file's values have been set, on the whole tree. Unlike all other steps also on a hidden object.
    virtual void OnBuilt() {}
    /// In its place, on the copy of a live object: the fields are the original's, which is of the same class.
    virtual void OnCopied(const Component& /*original*/) { OnBuilt(); }
    /// Once, inside the call that first makes the object active; also when the component is switched off.
    virtual void OnCreated() {}
    virtual void OnShown() {}
    /// Once, later than the call that made it and after the created steps of the whole scene.
    virtual void OnStarted() {}
    virtual void OnFrame() {}
    virtual void OnHidden() {}
    /// Only if the created step ran. References into the dying tree still work here.
    virtual void OnDestroyed() {}

    /// Returns whether this component has the operation that Object::SendUpwards offers.
    virtual bool Perform(std::string_view /*operation*/) { return false; }

private:
    friend class Object;
    friend struct Task;
    friend struct World;
    enum class Stage : char
    {
        New,
        Creating,
        Created,
        Started
    };

    /// Runs the created, shown or hidden step if the present state asks for it.
    void CatchUp();

    Stage mStage = Stage::New;
    bool mIsEnabled = true, mIsShown = false;
    short mCreatedOrder = 0, mStartedOrder = 0;
    unsigned mTaskEpoch = 0;
    std::shared_ptr<Object> mObject;
};

/// How a component is made from its class name, and given the values of a scene file.
struct ComponentKind
{
    std::shared_ptr<Component> (*make)();
    /// Returns false if there is no such field; `known` then lists those there are.
    bool (*setField)(Component&, std::string_view name, FieldText& value, std::string& known);
    void (*copyFields)(Component& original, Component& copy, const Twins&);

    static const ComponentKind* Named(std::string_view className);
    static bool Register(const std::type_info& type, ComponentKind kind);

    template <class T>
    static bool Register()
    {
        return Register(typeid(T),
                        {[]() -> std::shared_ptr<Component> { return std::make_shared<T>(); },
                         [](Component& component, std::string_view name, FieldText& value, std::string& known) {
                             return SetField(static_cast<T&>(component), name, value, known);
                         },
                         [](Component& original, Component& copy, const Twins& twins) {
                             CopyFields(static_cast<T&>(original), static_cast<T&>(copy), twins);
                         }});
    }
};

} // namespace engine

/// In the component's .cpp, inside its namespace: lets scene files name it, and set the fields that FIELDS lists.
#define COMPONENT(Type)                                                                                                \
    [[maybe_unused]] static const bool kIsRegistered##Type = ::engine::ComponentKind::Register<Type>()
