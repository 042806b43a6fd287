// The most memory that the app holds while a level of every game is played and drawn in one process.

#include <sys/resource.h>

#include "tests/bench/bench.h"
#include "tests/bench/played_app.h"

namespace bench {
namespace {

const Benchmark kTour{"tour", [](const Arguments&) {
                          PlayedApp app;
                          FrameMeter(app).Play("tour.piece");
                          rusage usage{};
                          getrusage(RUSAGE_SELF, &usage);
                          Report("tour_mb", double(usage.ru_maxrss) / 1024, "MB");
                      }};

} // namespace
} // namespace bench
