// Two tablets' saves with three years of play each, of which half is the same, become one.

#include "foundation/saves/global_game_save.h"
#include "foundation/saves/save_join.h"
#include "tests/bench/bench.h"

namespace bench {
namespace {

std::string HistoryFrom(int firstGame)
{
    constexpr std::int64_t kFirstDay = 1'800'000'000'000, kBetweenGames = 8'640'000;
    Zelto::GlobalGameSave save;
    for (int game = firstGame; game < firstGame + 10'950; ++game)
        save.AddPlayRecord({kFirstDay + game * kBetweenGames, kFirstDay + game * kBetweenGames + 300'000});
    return save.Serialize();
}

const Benchmark kJoining("joining", [](const Arguments&) {
    const std::string here = HistoryFrom(0), cloud = HistoryFrom(5475);
    const double start = ThreadMilliseconds();
    Zelto::JoinSaves(Zelto::KindOf<Zelto::GlobalGameSave>(), "", here, cloud, 0, "a");
    Report("joining_ms", ThreadMilliseconds() - start, "ms");
});

} // namespace
} // namespace bench
