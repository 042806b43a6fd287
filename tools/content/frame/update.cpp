/*
 * Makes the targets whose records no longer hold and finds out which files belong to them. Update
 * reads the records, has the outdated targets made in child processes, and reads the new records,
 * since the children leave their results on disk only. It then checks that no two targets claim
 * the same path. The set it returns is what RemoveAllBut needs to sweep the rest away.
 */
#include "tools/content/frame/update.h"

#include <sstream>
#include <unordered_map>

#include "engine/base/names.h"
#include "tools/content/frame/cache.h"
#include "tools/content/frame/disk.h"
#include "tools/content/frame/job.h"
#include "tools/content/frame/processes.h"

namespace content {

namespace {

constexpr size_t kWorthMentioning = 20;

/// A record is a line "in STAMP NAME" for each input and a line "out STAMP PATH" for each output.
std::string RecordPath(const std::string& records, const Target& target)
{
    // The source's path has slashes in it; its hash is a plain file name.
    return records + "/" + Md5(target.source);
}

struct Record
{
    bool holds = false; ///< None of its files has changed since.
    std::vector<std::string> outputs;
};

Record ReadRecord(const std::string& file)
{
    std::istringstream lines(ReadFile(file).value_or(""));
    // A missing or empty record doesn't start this way and so doesn't hold. One that was written
    // does, as Make notes at least the maker's unit and inputs come first.
    Record record{lines.view().starts_with("in ")};
    for (std::string side, stamp, path; std::getline((lines >> side >> stamp).ignore(), path);) {
        // Outputs are checked as well, so one that was deleted or altered is made again. After the
        // first difference no more stamps are taken, but the outputs are still listed.
        record.holds = record.holds && StampOfInput(path) == stamp;
        if (side == "out")
            record.outputs.push_back(path);
    }
    return record;
}

void MakeTarget(const Target& target, const std::string& record)
{
    Job::Inputs inputs;
    const Files outputs = Job(target.source, inputs).Make();
    std::string text;
    for (const auto& [path, stamp] : inputs)
        text += fmt::format("in {} {}\n", stamp, path);
    for (const auto& [name, bytes] : outputs) {
        // RemoveAllBut compares paths as text, so each must have just one spelling.
        const std::string path = (fs::path(target.folder) / name).lexically_normal();
        WriteFile(path, bytes);
        text += fmt::format("out {} {}\n", StampOf(path), path);
    }
    // Comes last, so that a target that fails on the way gets no record vouching for half of its
    // outputs.
    WriteFile(record, text);
}

/// The app finds assets whatever the case of their letters, so such twins would hide each other.
class OutputNames
{
public:
    bool Claim(const std::string& path, const Target& target)
    {
        // emplace keeps the first claim, so `place` names the earlier source when App/Sky.png
        // meets App/sky.png.
        const auto [place, isNew] = mSources.emplace(engine::LowerCase(path), target.source);
        if (!isNew)
            fmt::print(stderr, "{}: {} is made by {} too (letter case aside). Rename or remove one of the two.\n",
                       target.source, path, place->second);
        return isNew;
    }

private:
    std::unordered_map<std::string, std::string> mSources;
};

} // namespace

std::optional<Paths> Update(const std::vector<Target>& targets, const std::string& records)
{
    std::vector<Record> before;
    std::vector<Task> tasks;
    for (const Target& target : targets) {
        const std::string record = RecordPath(records, target);
        before.push_back(ReadRecord(record));
        // `target` lies in `targets` and outlives the tasks, but `record` ends with each turn of
        // the loop and has to be copied.
        if (!before.back().holds)
            tasks.push_back({target.source, [&target, record] { MakeTarget(target, record); }});
    }
    if (tasks.size() >= kWorthMentioning)
        fmt::print(stderr, "Making content from {} sources.\n", tasks.size());
    if (!RunApart(tasks))
        return {};
    if (!tasks.empty())
        TidyCache();

    bool allWell = true;
    OutputNames names;
    Paths kept;
    for (size_t i = 0; i < targets.size(); ++i) {
        const std::string record = RecordPath(records, targets[i]);
        // Records are kept by name too; that of a source which is gone is missing here and gets
        // swept away.
        kept.insert(record);
        // A record that held is unchanged, so its list from before will do. For the others a child
        // has written a new one.
        for (const std::string& path : before[i].holds ? before[i].outputs : ReadRecord(record).outputs) {
            allWell &= names.Claim(path, targets[i]);
            kept.insert(path);
        }
    }
    return allWell ? std::optional(kept) : std::nullopt;
}

void RemoveAllBut(const Paths& kept, const std::string& folder)
{
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(folder, missing)) {
        // A link to a folder is treated as a file: it is not followed, so nothing behind it is
        // removed.
        const bool isFolder = entry.is_directory() && !entry.is_symlink();
        if (isFolder)
            RemoveAllBut(kept, entry.path());
        // Asked after the recursion, so a folder that has just lost its last file goes too.
        if (isFolder ? fs::is_empty(entry) : !kept.contains(entry.path()))
            fs::remove(entry);
    }
}

} // namespace content
