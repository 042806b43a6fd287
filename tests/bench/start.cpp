// From the start of the real program to the first frame in its window, and its memory then.

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <fstream>
#include <optional>

#include <unistd.h>

#include "desktop/app/run_folder.h"
#include "engine/base/failure.h"
#include "tests/bench/bench.h"

namespace bench {
namespace {

constexpr int kStarts = 5; ///< After one that warms the disk.

double ResidentMegabytesOf(pid_t process)
{
    double pages = 0, residentPages = 0;
    std::ifstream(fmt::format("/proc/{}/statm", process)) >> pages >> residentPages;
    return residentPages * double(getpagesize()) / (1 << 20);
}

/// Seconds and megabytes.
std::pair<double, double> StartOnce(const std::string& dataFolder)
{
    // The shell tells its process id and then becomes the program.
    const std::string command =
        fmt::format("echo $$; SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy exec '{}/zelto' --trace --screen "
                    "750x1334 --data '{}'",
                    desk::ProgramFolder().string(), dataFolder);
    const double began = WallSeconds();
    FILE* output = popen(command.c_str(), "r");
    pid_t process = 0;
    if (!output || std::fscanf(output, "%d", &process) != 1)
        engine::Fail("The program cannot be started");

    std::optional<std::pair<double, double>> figures;
    for (char line[4096]; std::fgets(line, sizeof line, output);) {
        if (std::string_view(line).ends_with(" window shown\n")) {
            figures = {WallSeconds() - began, ResidentMegabytesOf(process)};
            kill(process, SIGTERM);
        }
    }
    if (pclose(output) != 0 || !figures)
        engine::Fail("The program did not show its window and end in good order");
    return *figures;
}

void MeasureStart(const Arguments&)
{
    const desk::RunFolder folder;
    const std::string data = folder.Path() / "run";
    StartOnce(data);
    std::vector<double> seconds, megabytes;
    for (int start = 0; start < kStarts; ++start)
        std::tie(seconds.emplace_back(), megabytes.emplace_back()) = StartOnce(data);
    std::ranges::sort(seconds);
    Report("start_s", seconds[kStarts / 2], "s");
    Report("memory_mb", std::ranges::max(megabytes), "MB");
}

const Benchmark kStart{"start", MeasureStart};

} // namespace
} // namespace bench
