#pragma once

#include <string>

/// While it lives, the app's data and cache folders lie in a new temporary folder.
class TemporaryFolders
{
public:
    TemporaryFolders();
    TemporaryFolders(const TemporaryFolders&) = delete;
    ~TemporaryFolders();

    /// Holds "data" and "cache", and whatever else the test puts there.
    const std::string& Root() const { return mRoot; }

private:
    std::string mRoot;
};
