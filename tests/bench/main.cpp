#include "tests/bench/bench.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <ctime>
#include <map>

#include <fmt/core.h>

namespace bench {
namespace {

bool sIsTrying = false;

auto& All()
{
    static std::map<std::string, std::function<void(const Arguments&)>> all;
    return all;
}

double Read(clockid_t clock)
{
    timespec now{};
    clock_gettime(clock, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

bool RunApart(const std::string& name)
{
    const pid_t child = fork();
    if (child == 0) {
        execl("/proc/self/exe", "zelto-bench", name.c_str(), nullptr);
        _exit(127);
    }
    int status = -1;
    waitpid(child, &status, 0);
    if (status != 0)
        fmt::print(stderr, "The benchmark {} failed.\n", name);
    return status == 0;
}

} // namespace

Benchmark::Benchmark(std::string_view name, std::function<void(const Arguments&)> run)
{
    All().emplace(name, run);
}

int Amount(int usual)
{
    return sIsTrying ? std::max(1, usual / 100) : usual;
}

void Report(std::string_view name, double value, std::string_view unit)
{
    fmt::print("{} {:.3f} {}\n", name, value, unit);
    std::fflush(stdout);
}

double ThreadMilliseconds()
{
    return Read(CLOCK_THREAD_CPUTIME_ID) * 1000;
}

double WallSeconds()
{
    return Read(CLOCK_MONOTONIC);
}

} // namespace bench

int main(int count, char** words)
{
    using namespace bench;
    if (count > 2 && std::string_view(words[1]) == "--try") {
        sIsTrying = true;
        ++words;
        --count;
    }
    if (count < 2) {
        bool allRan = true;
        for (const auto& [name, run] : All())
            allRan &= RunApart(name);
        return allRan ? 0 : 1;
    }
    const bool asksForNames = std::string_view(words[1]) == "--names";
    const auto found = All().find(words[1]);
    if (found == All().end()) {
        if (!asksForNames)
            fmt::print(stderr, "There is no benchmark {}. These exist:\n", words[1]);
        for (const auto& [name, run] : All())
            fmt::print("{}\n", name);
        return asksForNames ? 0 : 2;
    }
    found->second({words + 2, words + count});
}
