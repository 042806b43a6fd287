/*
 * Finds objects of the present scene by their paths. ObjectsAt walks the top-level trees and
 * gathers all objects that fit a pattern; TakeObject reads a path from the words and narrows the
 * finds to one, or fails and names the candidates.
 */
#include "desktop/play/verbs/object_path.h"

#include "engine/scene/scene.h"

namespace desk {

using namespace engine;

namespace {

constexpr size_t kMostPathsNamed = 8;

/// A wait searches the scene in every frame, so a path is put together only where the name ends like the pattern.
void CollectFitting(Object& object, const std::string& pattern, std::string_view end, std::vector<Ref<Object>>& found)
{
    if (object.name.ends_with(end) && Matches(pattern, "/" + object.Path()))
        found.push_back(object);
    for (const auto& child : object.ChildList())
        CollectFitting(*child, pattern, end, found);
}

std::string PathsOf(const std::vector<Ref<Object>>& objects)
{
    std::string text;
    for (size_t place = 0; place < std::min(objects.size(), kMostPathsNamed); ++place)
        text += "\n    /" + objects[place]->Path();
    return text;
}

} // namespace

std::vector<Ref<Object>> ObjectsAt(const std::string& path)
{
    const std::string pattern = path.starts_with('/') ? path : "*/" + path;
    const std::string_view end = std::string_view(pattern).substr(pattern.find_last_of("/*") + 1);
    std::vector<Ref<Object>> found;
    for (const Ref<Object>& top : Scene::TopLevelObjects())
        CollectFitting(*top, pattern, end, found);
    return found;
}

Ref<Object> TakeObject(Words& words)
{
    const std::string path = words.Text();
    std::vector<Ref<Object>> found = ObjectsAt(path);
    if (found.empty()) {
        // Searches again by the last name alone, "Play" for "Menu/Play", to show where such
        // objects are. Without a slash rfind gives npos, and adding 1 makes it 0, the whole path.
        const auto alike = ObjectsAt(path.substr(path.rfind('/') + 1));
        Fail("The scene {} has no {}{}{}", Scene::Name(), path, alike.empty() ? "" : "; it has:", PathsOf(alike));
    }
    // Hidden objects give way only if a shown one fits too, so a hidden one can still be named.
    // "nth" counts what is left after this.
    if (std::ranges::any_of(found, &Object::IsActive))
        std::erase_if(found, [](const Ref<Object>& object) { return !object->IsActive(); });
    if (!words.Take("nth")) {
        if (found.size() > 1)
            Fail("{} fits {} objects; say more of the path, or add \"nth N\":{}", path, found.size(), PathsOf(found));
        return found.front();
    }
    const int number = words.Integer();
    if (number < 1 || number > std::ssize(found))
        Fail("{} fits {} objects, counted from 1", path, found.size());
    return found[number - 1];
}

} // namespace desk
