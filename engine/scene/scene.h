#pragma once

#include "engine/base/callback.h"
#include "engine/scene/object.h"

/// The scene that is up. "Home" is the file Scenes/Home.scene; a name with "/" in it is an asset path of its own.
/// Scenes/list.txt gives scenes their build index and marks.
namespace engine::Scene {

/// Only asks: the switch comes after the running frame, and the last request counts. A scene that is missing or broken
/// is logged, and the present one stays.
void Load(std::string_view name);
void Load(int buildIndex);

/// A load that waits at 0.9 until it is allowed to go on.
class HeldLoad
{
public:
    HeldLoad() = default;
    explicit HeldLoad(std::string name) : mName(std::move(name)) {}

    float Progress() const { return mName.empty() ? 0 : mIsAllowed ? 1 : 0.9f; }
    bool IsReady() const { return Progress() >= 0.9f; }
    void Allow();

private:
    std::string mName;
    bool mIsAllowed = false;
};

const std::string& Name();
/// Rises with every switch, before anything of the new scene is made.
int LoadCount();

/// Sent after the created steps of a new scene, before its started steps.
Event<>& Loaded();
/// Sent when the scene that was asked for cannot be shown: whatever covers the present one has to give way.
Event<>& LoadFailed();

/// Empty for what the list does not hold.
std::string NameAt(int buildIndex);
bool HasMark(std::string_view name, std::string_view mark);

/// Lets a top-level object, with all that lies under it, outlive the scene. It is drawn above later scenes.
void KeepAcrossLoads(Object& topLevel);
bool IsKept(const Object& object);

/// The scene's own in their order, then the kept ones.
std::vector<Ref<Object>> TopLevelObjects();

// Look-ups through the whole scene, hidden and kept objects included.

/// A name anywhere, a path from such a name, or with "/" in front a path from the top.
Ref<Object> Find(std::string_view nameOrPath);

template <class T>
std::vector<Ref<T>> All()
{
    std::vector<Ref<T>> all;
    for (const Ref<Object>& top : TopLevelObjects())
        for (const Ref<T>& component : top->AllInTree<T>(Hidden::Include))
            all.push_back(component);
    return all;
}

template <class T>
Ref<T> First()
{
    return FirstOrNone(All<T>());
}

/// Destroys the object after this much game time, also if it is hidden meanwhile.
void DestroyAfter(Ref<Object> object, double seconds);

/// Tears everything down, kept objects too: the end of the program, or of a test.
void Clear();

/// Builds objects from text in the form of a scene file, at the top of the running scene. Gives the first of them.
Ref<Object> Build(std::string_view text);

} // namespace engine::Scene
