#pragma once

#include <filesystem>

namespace desk {

/// Where the programs lie.
std::filesystem::path ProgramFolder();

/// The folder in which one run keeps everything. Fails while another run has it.
class RunFolder
{
public:
    /// Without a path it is a new temporary folder. A temporary one is removed at the end.
    explicit RunFolder(std::filesystem::path path = {}, bool isTemporary = false);
    RunFolder(const RunFolder&) = delete;
    ~RunFolder();

    const std::filesystem::path& Path() const { return mPath; }
    bool IsTemporary() const { return mIsTemporary; }

private:
    std::filesystem::path mPath;
    bool mIsTemporary;
    int mLock = -1;
};

} // namespace desk
