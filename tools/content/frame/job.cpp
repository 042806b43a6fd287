/*
 * Runs the maker of one source and notes what the result depends on. Make chooses the maker, whose
 * calls of Read leave a stamp for each path in mInputs and whose calls of Write gather mOutputs.
 * MakeFolder does the same for a whole tree in child processes and merges what they found. The
 * outputs are handed back as bytes; putting them in their place is left to the caller.
 */
#include "tools/content/frame/job.h"

#include <sstream>

#include "tools/content/frame/disk.h"
#include "tools/content/frame/processes.h"
#include "tools/content/frame/versions.h"
#include "tools/content/makers.h"

namespace content {

namespace {

// Each entry is its size, a blank, its path and a newline, then exactly that many raw bytes: "hi"
// in a.txt becomes "2 a.txt", a newline and "hi". So the bytes may hold anything, but a path must
// hold no newline.
std::string Flatten(const Files& files)
{
    std::string text;
    for (const auto& [path, bytes] : files)
        text.append(fmt::format("{} {}\n", bytes.size(), path)).append(bytes);
    return text;
}

Files Unflatten(const std::string& text)
{
    Files files;
    std::istringstream stream(text);
    std::string path;
    // ignore() drops the one blank after the size, and getline takes the rest of the line, so a
    // path may hold blanks. After the last entry no size can be read, which makes getline fail too
    // and ends the loop.
    for (size_t size; std::getline((stream >> size).ignore(), path);) {
        files[path].resize(size);
        stream.read(files[path].data(), size);
    }
    return files;
}

} // namespace

Mistake::Mistake(std::string_view file, int line, std::string_view text)
    : runtime_error(line ? fmt::format("{}:{}: {}", file, line, text) : fmt::format("{}: {}", file, text))
{
}

std::string Job::Stem() const
{
    const std::string name = fs::path(mSource).filename();
    // With the ending ".svg", "sky.svg" keeps 7 - 4 = 3 characters: "sky".
    return name.substr(0, name.size() - MakerOf(mSource).ending.size());
}

std::string Job::Read(const std::string& path)
{
    // The stamp is taken before the bytes. If the file changes in between, the old stamp no longer
    // fits and the source is made again next time.
    mInputs[path] = StampOf(path);
    std::optional<std::string> bytes = ReadFile(path);
    if (!bytes)
        Fail(0, "{} cannot be read. Add it, or correct the name.", path);
    return std::move(*bytes);
}

std::string Job::Resolve(const std::string& file, int line, std::string_view reference) const
{
    // Seen from assets/App/a.page, both "../Art/star.svg" and "/Art/star.svg" end up as
    // assets/Art/star.svg. What still starts with ".." after that lies outside the checkout.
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

// Each source has a process of its own, as outside a folder. What it read and wrote comes back through files.
Files Job::MakeFolder(const std::string& folder)
{
    // Must outlive both the children and the merging below. The children leave through _exit, so
    // their copies of it don't delete the folder.
    const ScratchFolder scratch;
    std::vector<Task> tasks;
    for (const std::string& source : FindSources(folder, mInputs)) {
        const fs::path result = scratch.path / std::to_string(tasks.size());
        // For the folder assets/Book, the source assets/Book/pages/one.page has the place "pages",
        // and its output "one.png" becomes "pages/one.png".
        const fs::path place = fs::path(source).lexically_relative(folder).parent_path();
        tasks.push_back({source, [=] {
                             Inputs inputs;
                             Files outputs;
                             for (auto& [name, bytes] : Job(source, inputs).Make())
                                 outputs[place / name] = std::move(bytes);
                             WriteFile(result / "inputs", Flatten(inputs));
                             WriteFile(result / "outputs", Flatten(outputs));
                         }});
    }
    if (!RunApart(tasks))
        throw AlreadyTold();

    // A second job, so that Write finds names made twice among the sources of this folder, while
    // the outputs of this job stay as they are.
    Job whole(mSource, mInputs);
    for (const std::string& result : NamesIn(scratch.path)) {
        // merge keeps an entry that is there already, so of a file read by several sources the
        // first stamp stays.
        mInputs.merge(Unflatten(ReadFile(scratch.path / result / "inputs").value()));
        for (auto& [name, bytes] : Unflatten(ReadFile(scratch.path / result / "outputs").value()))
            whole.Write(name, std::move(bytes));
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
    const Maker& maker = MakerOf(mSource);
    if (!kVersions.contains(maker.unit))
        Fail(0, "its maker's line in makers.cpp names no file of tools/content. Correct that.");
    // The version of the maker is an input like any file, so a change to its code makes the source
    // again.
    mInputs[maker.unit] = StampOfInput(maker.unit);
    maker.make(*this);
    return std::move(mOutputs);
}

std::string StampOfInput(const std::string& name)
{
    const auto version = kVersions.find(name);
    return version != kVersions.end() ? std::string(version->second) : StampOf(name);
}

bool IsOnlyIncluded(std::string_view name)
{
    return name.starts_with('_') || name.starts_with('.');
}

std::vector<std::string> FindSources(const std::string& folder, Job::Inputs& inputs)
{
    // Noting the folder itself is what makes an added or removed file count as a change.
    inputs[folder] = StampOf(folder);
    std::vector<std::string> sources;
    for (const std::string& name : NamesIn(folder)) {
        if (IsOnlyIncluded(name))
            continue;
        const std::string path = folder + "/" + name;
        // A folder that is a source itself is taken whole; its files don't become sources of their
        // own here.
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
