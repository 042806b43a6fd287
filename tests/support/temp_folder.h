/*
 * Ties a directory's life to that of an object, which cannot be copied, since two owners would
 * both delete it.
 */
#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

/// An empty folder of its own, removed with all that it holds.
class TempFolder
{
public:
    TempFolder() : mPath(std::filesystem::temp_directory_path() / "zelto-test-XXXXXX")
    {
        // mkdtemp writes the unique ending over the X's in place, so mPath then holds the real
        // name.
        if (!mkdtemp(mPath.data()))
            throw std::runtime_error("Cannot make " + mPath);
    }
    TempFolder(const TempFolder&) = delete;
    ~TempFolder()
    {
        std::error_code ignored;
        std::filesystem::remove_all(mPath, ignored);
    }

    const std::string& Path() const { return mPath; }
    std::string operator/(std::string_view name) const { return mPath + "/" + std::string(name); }

private:
    std::string mPath;
};
