// How much faster than life a busy scene plays when nobody looks at it.

#include "engine/motion/tween.h"
#include "engine/puppet/puppet.h"
#include "engine/scene/scene.h"
#include "engine/time/frame.h"
#include "tests/bench/bench.h"

namespace engine {
namespace {

constexpr int kFastplayWalkers = 50, kFastplayRoutines = 20;
constexpr int kFastplaySeconds = 300;

struct Walker : Component
{
    Routine Stroll(float pause)
    {
        for (;;) {
            co_await Seconds(pause);
            Get<Puppet>()->Loop("walk").OnComplete({this, [this] { ++cycles; }});
            co_await Seconds(5);
        }
    }
    static inline int cycles = 0;
};

void Fastplay(const bench::Arguments&)
{
    std::string text = "Canvas [Canvas]\n";
    for (int number = 0; number < kFastplayWalkers; ++number)
        text += fmt::format("  Squirrel at=-600,{} scale=.3 [Puppet figure=Art/squirrel-adult animation=walk loop]\n",
                            number * 50 - 1300);
    const Ref<Object> canvas = Scene::Build(text);
    for (const Ref<Object>& squirrel : canvas->Children()) {
        TweenLocalX(squirrel, 600, 3).SetLoops(kEndless, Loop::BackAndForth);
        if (squirrel->Place() < kFastplayRoutines) {
            const Ref<Walker> walker = squirrel->Add<Walker>();
            walker->Start(walker->Stroll(0.1f * squirrel->Place()));
        }
    }

    const auto timesFaster = [](const auto& afterFrame) {
        const int seconds = bench::Amount(kFastplaySeconds);
        const double start = bench::ThreadMilliseconds();
        for (int frame = 0; frame < seconds / kSteppedFrameSeconds; ++frame) {
            RunFrame();
            afterFrame();
        }
        return seconds * 1000 / (bench::ThreadMilliseconds() - start);
    };
    bench::Report("fastplay_x", timesFaster([] {}), "x");
    if (Walker::cycles == 0)
        Fail("The squirrels did not walk");

    // The engine places a puppet's parts only for whoever looks. This is the same with all of them placed all the time.
    const std::vector<Ref<Puppet>> puppets = canvas->AllInTree<Puppet>();
    const auto poseAll = [&] {
        for (const Ref<Puppet>& puppet : puppets)
            puppet->Pose();
    };
    bench::Report("fastplay_posed_x", timesFaster(poseAll), "x");
    Scene::Clear();
}

const bench::Benchmark kFastplay("fastplay", Fastplay);

} // namespace
} // namespace engine
