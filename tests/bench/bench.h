#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace bench {

using Arguments = std::vector<std::string>;

/// Declared at file level, adds a benchmark to ./bench. Each runs in a process of its own.
struct Benchmark
{
    Benchmark(std::string_view name, std::function<void(const Arguments&)> run);
};

/// Of the usual amount of work all, or a hundredth after `--try`, which only sees whether a benchmark still runs.
int Amount(int usual);

/// Prints one figure.
void Report(std::string_view name, double value, std::string_view unit);

/// CPU time of the calling thread, which a busy machine does not stretch.
double ThreadMilliseconds();
double WallSeconds();

} // namespace bench
