/*
 * Finds leaks by comparing visits to the same scene. Weigh does nothing until Scene::LoadCount has
 * changed, so it may be called often; it then files the live heap and the number of objects under
 * the scene's name. Judge reports growth only if it persists through all stretches of the later
 * visits, and Report prints the first and last weighings.
 */
#include "desktop/play/random/growth.h"

#include <algorithm>
#include <span>

#include <fmt/format.h>
#include <malloc.h>

#include "desktop/doors/eyes/eyes_door.h"
#include "engine/scene/scene.h"

#ifdef __SANITIZE_ADDRESS__
extern "C" size_t __sanitizer_get_current_allocated_bytes();
#endif

namespace desk {

using namespace engine;

namespace {

constexpr size_t kStretches = 4, kLeastVisitsInStretch = 3;
/// From one stretch of visits to the next.
constexpr double kHarmlessKb = 512, kHarmlessKbWhenDrawing = 4096, kHarmlessObjects = 0;

double LiveHeapKb()
{
#ifdef __SANITIZE_ADDRESS__
    // The address sanitizer brings its own allocator, whose blocks mallinfo2 doesn't count.
    return double(__sanitizer_get_current_allocated_bytes()) / 1024;
#else
    const struct mallinfo2 heap = mallinfo2();
    // Large blocks that malloc maps separately are counted in hblkhd and not in uordblks, so it
    // takes both.
    return double(heap.uordblks + heap.hblkhd) / 1024;
#endif
}

int ObjectsIn(const Object& tree)
{
    int count = 1;
    for (const auto& child : tree.ChildList())
        count += ObjectsIn(*child);
    return count;
}

// In the first half of the visits caches fill, and what the last scene left behind always comes and goes. Only a leak
// lifts the lowest weighing of every later stretch above that of the stretch before.
void JudgeWeighings(GrowthWatch::Verdict& verdict, std::span<const double> weighings, double harmless,
                    std::string_view what, std::string_view scene)
{
    weighings = weighings.last(weighings.size() / 2);
    // Twelve visits must remain after halving, so a scene needs 24 before canTell is set.
    if (weighings.size() < kStretches * kLeastVisitsInStretch)
        return;
    verdict.canTell = true;
    std::vector<double> lows;
    for (size_t stretch = 0; stretch < kStretches; ++stretch) {
        // Multiplying before dividing spreads the remainder: 14 visits are cut at 0, 3, 7, 10 and
        // 14, so none is lost and each stretch has at least 3.
        const auto start = [&](size_t n) { return weighings.begin() + long(n * weighings.size() / kStretches); };
        lows.push_back(*std::min_element(start(stretch), start(stretch + 1)));
    }
    // Looks for a step that did not grow by more than the harmless amount; finding none means
    // growth throughout. With 512 allowed, lows of 1000, 1600, 2200 and 2800 are reported, but
    // 1000, 1600, 2000 and 2800 are not, as 2000 is below 2112.
    if (std::ranges::adjacent_find(lows, [&](double low, double next) { return next <= low + harmless; }) == lows.end())
        verdict.growth = fmt::format("{} keeps growing over the last {} visits of {}: {:.0f}", what, weighings.size(),
                                     scene, fmt::join(lows, ", "));
}

} // namespace

void GrowthWatch::Weigh()
{
    if (std::exchange(mLoadCount, Scene::LoadCount()) == Scene::LoadCount())
        return;
    int objects = 0;
    for (const Ref<Object>& top : Scene::TopLevelObjects())
        objects += ObjectsIn(*top);
    Weighings& weighings = mOfScene[Scene::Name()];
    weighings.heapKb.push_back(LiveHeapKb() - double(TheTable().BytesOfInk()) / 1024); // the table is not the app
    weighings.objects.push_back(objects);
}

GrowthWatch::Verdict GrowthWatch::Judge() const
{
    Verdict verdict;
    for (const auto& [scene, weighings] : mOfScene)
        JudgeWeighings(verdict, weighings.heapKb, mIsDrawing ? kHarmlessKbWhenDrawing : kHarmlessKb, "The heap, in KB,",
                       scene);
    // Judged after the heap, so growth in objects replaces a message about the heap. The verdict
    // holds one text, that of the last scene found growing.
    for (const auto& [scene, weighings] : mOfScene)
        JudgeWeighings(verdict, weighings.objects, kHarmlessObjects, "The number of objects", scene);
    return verdict;
}

void GrowthWatch::Report() const
{
    // An entry is made only by Weigh, which adds to both lists, so front and back have something
    // to give.
    for (const auto& [scene, weighings] : mOfScene)
        fmt::print(stderr, "{}: {} visits, heap {:.0f} to {:.0f} KB, {} to {} objects\n", scene,
                   weighings.heapKb.size(), weighings.heapKb.front(), weighings.heapKb.back(),
                   weighings.objects.front(), weighings.objects.back());
}

} // namespace desk
