#include "tools/content/frame/job.h"

#include "tools/content/frame/disk.h"
#include "tools/content/makers.h"

namespace content {

Mistake::Mistake(std::string_view file, int line, std::string_view text)
    : runtime_error(line ? fmt::format("{}:{}: {}", file, line, text) : fmt::format("{}: {}", file, text))
{
}

std::string Job::Stem() const
{
    const std::string name = fs::path(mSource).filename();
    return name.substr(0, name.size() - MakerOf(mSource).ending.size());
}

std::string Job::Read(const std::string& path)
{
    mInputs[path] = StampOf(path);
    std::optional<std::string> bytes = ReadFile(path);
    if (!bytes)
        Fail(0, "{} cannot be read. Add it, or correct the name.", path);
    return std::move(*bytes);
}

std::string Job::Resolve(const std::string& file, int line, std::string_view reference) const
{
    const fs::path path = reference.starts_with('/') ? "assets" + std::string(reference)
                                                     : (fs::path(file).parent_path() / reference).string();
    const std::string normal = path.lexically_normal();
    if (normal.starts_with("..") || !fs::is_regular_file(normal))
        throw Mistake(file, line,
                      fmt::format("there is no {}. Name a file as seen from this one, or from assets/ with a \"/\" in "
                                  "front: \"/Art/star.svg\".",
                                  normal));
    return normal;
}

Files Job::MakeFolder(const std::string& folder)
{
    Job whole(mSource, mInputs);
    for (const std::string& source : FindSources(folder, mInputs)) {
        const fs::path place = fs::path(source).lexically_relative(folder).parent_path();
        for (auto& [name, bytes] : Job(source, mInputs).Make())
            whole.Write(place / name, std::move(bytes));
    }
    return std::move(whole.mOutputs);
}

void Job::Write(const std::string& name, std::string bytes)
{
    if (!mOutputs.emplace(name, std::move(bytes)).second)
        Fail(0, "\"{}\" is made twice. Rename one of the two.", name);
}

Files Job::Make()
{
    MakerOf(mSource).make(*this);
    return std::move(mOutputs);
}

bool IsOnlyIncluded(std::string_view name)
{
    return name.starts_with('_') || name.starts_with('.');
}

std::vector<std::string> FindSources(const std::string& folder, Job::Inputs& inputs)
{
    inputs[folder] = StampOf(folder);
    std::vector<std::string> sources;
    for (const std::string& name : NamesIn(folder)) {
        if (IsOnlyIncluded(name))
            continue;
        const std::string path = folder + "/" + name;
        if (fs::is_directory(path) && !IsFolderSource(path)) {
            const std::vector<std::string> inner = FindSources(path, inputs);
            sources.insert(sources.end(), inner.begin(), inner.end());
        } else {
            sources.push_back(path);
        }
    }
    return sources;
}

} // namespace content
