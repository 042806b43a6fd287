/*
 * Swaps the scene that is up for another, and answers questions about it. Load leaves a name in
 * sNextName; Switch, run as frame work, takes it out, reads the file, tears down what is not kept
 * and builds the new objects. These live in World::topLevel, which the look-ups go through afresh.
 * Timed destruction works likewise: DestroyAfter fills sDoomed, and DestroyDoomed goes through it
 * in the tasks phase.
 */
#include "engine/scene/scene.h"

#include "engine/base/log.h"
#include "engine/device/screen.h"
#include "engine/scene/cut.h"
#include "engine/scene/file/builder.h"
#include "engine/scene/world.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"

#include <set>
#include <sstream>

namespace engine::Scene {
namespace {

constexpr std::string_view kListFile = "Scenes/list.txt";

/// A line of the list: build index or "-", name, marks.
struct Listed
{
    int buildIndex = -1;
    std::string name;
    std::set<std::string, std::less<>> marks;
};

struct Doomed
{
    Ref<Object> object;
    Clock::Deadline deadline;
};

std::string sName;
std::optional<std::string> sNextName;
int sLoadCount = 0;
std::vector<Doomed> sDoomed;

std::vector<Listed> ReadList()
{
    std::vector<Listed> list;
    std::istringstream lines(BuiltInAssets().Read(kListFile).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string index;
        Listed listed;
        // Skips blank lines, lines of a single word, and those that begin with #. "3 Home dark"
        // gives index 3, the name Home and the mark dark.
        if (!(words >> index >> listed.name) || index.starts_with('#'))
            continue;
        listed.buildIndex = index == "-" ? -1 : std::atoi(index.c_str());
        for (std::string mark; words >> mark;)
            listed.marks.insert(mark);
        list.push_back(std::move(listed));
    }
    return list;
}

template <class Condition>
Listed FindListed(Condition holds)
{
    // The static belongs to one instantiation, so NameAt and HasMark each read the file on their
    // first call, and later changes to it go unseen.
    static const std::vector<Listed> list = ReadList();
    const auto found = std::ranges::find_if(list, holds);
    return found == list.end() ? Listed{} : *found;
}

/// None, and a line in the log, for a scene that cannot be shown.
std::optional<std::vector<ObjectText>> ReadScene(const std::string& name)
{
    // "Home" gives Scenes/Home.scene, while "Extra/Cave" gives Extra/Cave.scene.
    const std::string file = (name.find('/') == name.npos ? "Scenes/" : "") + name + ".scene";
    const auto text = BuiltInAssets().Read(file);
    if (!text) {
        LogError("There is no scene {}", file);
        return {};
    }
    auto objects = ReadObjects(*text, file, BuiltInAssets());
    if (objects && objects->empty()) {
        LogError("{}:1: the scene is empty, so nothing leads out of it; begin with a line such as Canvas [Canvas]",
                 file);
        return {};
    }
    return objects;
}

void Switch()
{
    if (!sNextName)
        return;
    // Emptied before the work begins, so that a Load from a tear-down or created step is kept for
    // the next switch.
    const std::string name = *std::exchange(sNextName, std::nullopt);
    // Read in full before anything is torn down, so that a failure leaves the present scene whole.
    const auto objects = ReadScene(name);
    if (!objects)
        return LoadFailed().SendGuarded(); // Play goes on in the present scene.

    AboutToCut().SendGuarded();
    // Tear-down steps can leave new objects behind.
    for (;;) {
        Objects old = World::Get().topLevel;
        std::erase_if(old, [](const auto& object) { return World::IsKept(*object); });
        if (old.empty())
            break;
        World::TearDown(std::move(old));
        World::SweepTasks(); // or what the old routines hold, such as a download, would end after the new scene began
    }

    // Reset, named and counted before BuildObjects: created steps see the new Name(), and a camera
    // position that they set lasts.
    SetScreenCameraPosition({});
    SetViewportOffset({});
    sName = name;
    ++sLoadCount;
    Trace("scene", name);
    BuildObjects(*objects, nullptr, BuiltInAssets());
    Loaded().SendGuarded();
}

void DestroyDoomed()
{
    // The list is taken out first, because a tear-down step may call DestroyAfter, which would
    // grow the vector under the loop. Entries whose object is still there are put back.
    for (const Doomed& doomed : std::exchange(sDoomed, {})) {
        if (doomed.object && doomed.deadline.HasCome())
            doomed.object->Destroy();
        if (doomed.object)
            sDoomed.push_back(doomed);
    }
}

const FrameWork kSwitch{Phase::SceneSwitch, Switch};
const FrameWork kDoomed{Phase::Tasks, DestroyDoomed};

/// Depth first, until `visit` returns true.
bool VisitTree(Object& object, const std::function<bool(Object&)>& visit)
{
    return visit(object) ||
           std::ranges::any_of(object.ChildList(), [&](const auto& child) { return VisitTree(*child, visit); });
}

} // namespace

void Load(std::string_view name)
{
    sNextName = name;
}

void Load(int buildIndex)
{
    // An index that the list lacks leaves an earlier request in place.
    if (NameAt(buildIndex).empty())
        LogError("{} has no scene at build index {}", kListFile, buildIndex);
    else
        Load(NameAt(buildIndex));
}

void HeldLoad::Allow()
{
    // Without a name mIsAllowed stays false. With one, the exchange lets the first call through,
    // and later ones do nothing.
    if (!mName.empty() && !std::exchange(mIsAllowed, true))
        Load(mName);
}

const std::string& Name()
{
    return sName;
}

int LoadCount()
{
    return sLoadCount;
}

Event<>& Loaded()
{
    static Event<> loaded;
    return loaded;
}

Event<>& LoadFailed()
{
    static Event<> loadFailed;
    return loadFailed;
}

Event<>& AboutToCut()
{
    static Event<> aboutToCut;
    return aboutToCut;
}

std::string NameAt(int buildIndex)
{
    // The lower bound keeps -1 from matching scenes listed with "-".
    return FindListed([&](const Listed& it) { return buildIndex >= 0 && it.buildIndex == buildIndex; }).name;
}

bool HasMark(std::string_view name, std::string_view mark)
{
    return FindListed([&](const Listed& it) { return it.name == name; }).marks.contains(mark);
}

void KeepAcrossLoads(Object& topLevel)
{
    // IsKept looks at the flag of the topmost object, so one set on a child would have no effect.
    if (topLevel.Parent())
        Fail("Only a top-level object can be kept across loads, not \"{}\"", topLevel.Path());
    World::Keep(topLevel);
}

bool IsKept(const Object& object)
{
    return World::IsKept(object);
}

std::vector<Ref<Object>> TopLevelObjects()
{
    std::vector<Ref<Object>> objects;
    for (const bool kept : {false, true})
        for (const auto& object : World::Get().topLevel)
            if (World::IsKept(*object) == kept)
                objects.push_back(object.get());
    return objects;
}

Ref<Object> Find(std::string_view path)
{
    const bool fromTop = path.starts_with('/');
    path.remove_prefix(fromTop);
    const std::string_view first = path.substr(0, path.find('/'));
    // "/Hall/Door/Key" gives Hall and Door/Key. For "Hall" alone, min cuts 5 back to 4, since
    // substr throws when it begins beyond the end.
    const std::string_view rest = path.substr(std::min(first.size() + 1, path.size()));

    Ref<Object> found;
    // A fitting name is not enough: if the rest is not found from there, the search goes on to the
    // next object of that name.
    const auto startsHere = [&](Object& object) { return object.name == first && (found = object.Find(rest)); };
    for (const Ref<Object>& top : TopLevelObjects())
        if (fromTop ? startsHere(*top) : VisitTree(*top, startsHere))
            break;
    return found;
}

void DestroyAfter(Ref<Object> object, double seconds)
{
    sDoomed.push_back({std::move(object), Clock::Deadline(seconds)});
}

void Clear()
{
    // Repeats because tear-down steps can add objects at the top. The request is dropped
    // afterwards, so one made by such a step goes too.
    while (!World::Get().topLevel.empty())
        World::TearDown(World::Get().topLevel);
    sNextName.reset();
    World::Sweep();
}

Ref<Object> Build(std::string_view text)
{
    const auto objects = ReadObjects(text, "text", BuiltInAssets());
    return objects ? BuildObjects(*objects, nullptr, BuiltInAssets()) : nullptr;
}

} // namespace engine::Scene
