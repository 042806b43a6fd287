#pragma once

#include <string>
#include <string_view>

namespace engine {

struct Folders
{
    std::string data;    ///< What is kept: preferences, saves, packs.
    std::string cache;   ///< What the system may delete.
    std::string package; ///< What ships with the app; read only.
};

/// Once at start-up, before threads start. Makes the data and cache folders when they are missing.
void SetFolders(const Folders& folders);

// Absolute, without a slash at the end. They fail until the folders are set.
const std::string& DataFolder();
const std::string& CacheFolder();
const std::string& PackageFolder();

/// The text with "<data>", "<cache>" and "<package>" for these folders, so that traces are alike on every machine.
std::string WithoutMachineFolders(std::string text);

} // namespace engine
