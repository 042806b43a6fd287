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

// The second number of statm is the resident size in pages: 25600 pages of 4096 bytes make 100 MB.
// If the file cannot be read the result is 0.
double ResidentMegabytesOf(pid_t process)
{
    double pages = 0, residentPages = 0;
    std::ifstream(fmt::format("/proc/{}/statm", process)) >> pages >> residentPages;
    return residentPages * double(getpagesize()) / (1 << 20);
}

// The first number of schedstat is the time spent on the CPU, in nanoseconds, and the file under
// the process id covers the main thread alone.
double MainThreadSecondsOf(pid_t process)
{
    double nanoseconds = 0;
    std::ifstream(fmt::format("/proc/{}/schedstat", process)) >> nanoseconds;
    return nanoseconds * 1e-9;
}

struct StartFigures
{
    double seconds, mainThreadSeconds, megabytes;
};

StartFigures StartOnce(const std::string& dataFolder)
{
    // The shell tells its process id and then becomes the program.
    const std::string command =
        fmt::format("echo $$; SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy exec '{}/zelto' --trace --screen "
                    "750x1334 --data '{}'",
                    desk::ProgramFolder().string(), dataFolder);
    // The clock starts before popen, so the start of the shell is counted as well.
    const double began = WallSeconds();
    FILE* output = popen(command.c_str(), "r");
    pid_t process = 0;
    if (!output || std::fscanf(output, "%d", &process) != 1)
        engine::Fail("The program cannot be started");

    std::optional<StartFigures> figures;
    bool hasFirstScreen = false;
    // Reads on after the signal until the output ends, so that the program can write its last
    // lines and leave.
    for (char line[4096]; std::fgets(line, sizeof line, output);) {
        hasFirstScreen |= std::string_view(line).ends_with(" scene 01.Permission\n");
        if (std::string_view(line).ends_with(" window shown\n")) {
            // The figures are taken before the signal, because the files under /proc vanish with
            // the process.
            if (hasFirstScreen)
                figures = {WallSeconds() - began, MainThreadSecondsOf(process), ResidentMegabytesOf(process)};
            kill(process, SIGTERM);
        }
    }
    // The exit status must be 0, so a program that SIGTERM simply kills fails here.
    if (pclose(output) != 0 || !figures)
        engine::Fail("The program did not show its first screen and end in good order");
    return *figures;
}

void MeasureStart(const Arguments&)
{
    const desk::RunFolder folder;
    const std::string data = folder.Path() / "run";
    StartOnce(data);
    std::vector<StartFigures> starts(Amount(kStarts));
    std::ranges::generate(starts, [&] { return StartOnce(data); });
    // Sorts the starts afresh for each figure, so the two medians may come from different starts.
    // Of 5 starts it takes the third.
    const auto median = [&](double StartFigures::*figure) {
        std::ranges::sort(starts, {}, figure);
        return starts[starts.size() / 2].*figure;
    };
    Report("start_s", median(&StartFigures::seconds), "s");
    Report("start_cpu_s", median(&StartFigures::mainThreadSeconds), "s"); // without the waits for a busy machine
    Report("memory_mb", std::ranges::max(starts, {}, &StartFigures::megabytes).megabytes, "MB");
}

const Benchmark kStart{"start", MeasureStart};

} // namespace
} // namespace bench
