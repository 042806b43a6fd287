#pragma once

#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include <fmt/core.h>

namespace content {

/// Bytes by path.
using Files = std::map<std::string, std::string>;

/// What is wrong with a source, as "file:line: what, and how to mend it".
struct Mistake : std::runtime_error
{
    /// Line 0 stands for the whole file.
    Mistake(std::string_view file, int line, std::string_view text);
};

/// The making of one source. A maker reads only through its job, which thereby knows when to make it again.
/// All paths start at the root of the checkout.
class Job
{
public:
    /// The stamp (see StampOfInput) of all that was read, by path, and of the makers that ran, by unit.
    using Inputs = std::map<std::string, std::string>;

    Job(std::string source, Inputs& inputs) : mSource(std::move(source)), mInputs(inputs) {}

    const std::string& Source() const { return mSource; }
    /// The source's name without its folder and the ending that chose its maker: "sky" for "assets/App/sky.svg".
    std::string Stem() const;

    std::string Read(const std::string& path);
    /// The file that `reference` means in `line` of `file`: seen from that file, or from assets/ if it starts with "/".
    std::string Resolve(const std::string& file, int line, std::string_view reference) const;
    /// Makes every source below a folder. The paths of the result start at that folder.
    Files MakeFolder(const std::string& folder);

    /// `name` is seen from where the source lies: "sky.png".
    void Write(const std::string& name, std::string bytes);

    template <class... Args>
    [[noreturn]] void Fail(int line, fmt::format_string<Args...> format, Args&&... args) const
    {
        throw Mistake(mSource, line, fmt::format(format, std::forward<Args>(args)...));
    }

    /// Runs the source's maker and returns what it wrote.
    Files Make();

private:
    std::string mSource;
    Inputs& mInputs;
    Files mOutputs;
};

/// The version of a unit of the makers' code, or else the StampOf a path.
std::string StampOfInput(const std::string& name);

/// Nothing is made from files and folders whose name starts with "_" or ".".
bool IsOnlyIncluded(std::string_view name);

/// The sources below a folder, sorted. Every folder that was looked into is noted in `inputs`.
std::vector<std::string> FindSources(const std::string& folder, Job::Inputs& inputs);

} // namespace content
