/*
 * Points the engine's folders into a fresh temporary root, while the package folder is the content
 * built beside the running binary's own folder.
 */
#include "tests/support/temporary_folders.h"

#include <cstdlib>
#include <filesystem>

#include "engine/base/failure.h"
#include "engine/storage/folders.h"

TemporaryFolders::TemporaryFolders() : mRoot(std::filesystem::temp_directory_path() / "zelto-test-XXXXXX")
{
    if (!mkdtemp(mRoot.data()))
        engine::Fail("No temporary folder could be made");
    // A binary at build/desk/x gives build/content.
    const auto content = std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "content";
    engine::SetFolders({.data = mRoot + "/data", .cache = mRoot + "/cache", .package = content});
}

TemporaryFolders::~TemporaryFolders()
{
    std::error_code ignored;
    std::filesystem::remove_all(mRoot, ignored);
}
