/*
 * Keeps the list of shown canvases, which OnShown and OnHidden fill and empty, and on request
 * sorts those that stand by themselves into drawing order.
 */
#include "engine/ui/canvas.h"

#include "engine/scene/scene.h"

namespace engine {
namespace {

std::vector<Canvas*>& ShownCanvases()
{
    static auto& shown = *new std::vector<Canvas*>;
    return shown;
}

auto DrawRank(const Canvas& canvas)
{
    // Places from the root down, compared like words: {0, 2} comes before {0, 2, 1}, so a canvas
    // is drawn before one nested in it.
    std::vector<int> places;
    for (Ref<Object> object = canvas.object(); object; object = object->Parent())
        places.insert(places.begin(), object->Place());
    return std::tuple(Scene::IsKept(canvas.object()), canvas.sortingLayer, canvas.sortingOrder, places);
}

} // namespace

COMPONENT(Canvas);

bool Canvas::IsRoot() const
{
    return !object().Parent() || !object().Parent()->FindInAncestors<Canvas>();
}

void Canvas::OnShown()
{
    ShownCanvases().push_back(this);
}

void Canvas::OnHidden()
{
    std::erase(ShownCanvases(), this);
}

std::vector<Ref<Canvas>> CanvasesInDrawOrder()
{
    std::vector<Ref<Canvas>> canvases;
    for (Canvas* canvas : ShownCanvases())
        if (canvas->IsSortedByItself())
            canvases.push_back(canvas);
    std::ranges::sort(canvases, {}, [](const Ref<Canvas>& canvas) { return DrawRank(*canvas); });
    return canvases;
}

} // namespace engine
