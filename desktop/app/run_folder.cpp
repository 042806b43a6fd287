/*
 * Finds the program's own folder and holds a run's folder under an exclusive lock from
 * construction to destruction.
 */
#include "desktop/app/run_folder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/base/failure.h"
#include "engine/storage/files.h"

namespace desk {

std::filesystem::path ProgramFolder()
{
    return std::filesystem::canonical("/proc/self/exe").parent_path();
}

RunFolder::RunFolder(std::filesystem::path path, bool isTemporary) : mIsTemporary(isTemporary || path.empty())
{
    if (path.empty()) {
        std::string name = std::filesystem::temp_directory_path() / "zelto-run-XXXXXX";
        if (!mkdtemp(name.data()))
            engine::Fail("The folder {} cannot be made", name);
        path = name;
    }
    engine::MakeFolder(path);
    mPath = canonical(path);

    // The lock is on the folder itself, so no lock file is needed. The system drops it when the
    // process ends, even by a crash, and O_CLOEXEC drops it on exec.
    mLock = open(mPath.c_str(), O_RDONLY | O_CLOEXEC);
    if (flock(mLock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        close(mLock);
        engine::Fail("Another run is using {}. End it, or choose a folder with --data", mPath.string());
    }
}

RunFolder::~RunFolder()
{
    std::error_code ignored;
    if (mIsTemporary)
        remove_all(mPath, ignored);
    // Unlocked only after the removal, so no other run enters a half-deleted folder.
    close(mLock);
}

} // namespace desk
