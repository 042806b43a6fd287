// How much faster than life a busy scene plays when nobody looks at it.

#include "engine/motion/tween.h"
#include "engine/puppet/puppet.h"
#include "engine/scene/scene.h"
#include "engine/time/frame.h"
#include "tests/bench/bench.h"

namespace engine {
namespace {

constexpr int kFastplayWalkers = 50, kFastplayRoutines = 20;
constexpr int kFastplaySeconds = 600;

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
    for (const Ref<Object>& squirrel : Scene::Build(text)->Children()) {
        TweenLocalX(squirrel, 600, 3).SetLoops(kEndless, Loop::BackAndForth);
        if (squirrel->Place() < kFastplayRoutines) {
            const Ref<Walker> walker = squirrel->Add<Walker>();
            walker->Start(walker->Stroll(0.1f * squirrel->Place()));
        }
    }

    const double start = bench::ThreadMilliseconds();
    for (int frame = 0; frame < kFastplaySeconds / kSteppedFrameSeconds; ++frame)
        RunFrame();
    const double spent = (bench::ThreadMilliseconds() - start) / 1000;
    if (Walker::cycles == 0)
        Fail("The squirrels did not walk");
    bench::Report("fastplay_x", kFastplaySeconds / spent, "x");
    Scene::Clear();
}

const bench::Benchmark kFastplay("fastplay", Fastplay);

} // namespace
} // namespace engine
