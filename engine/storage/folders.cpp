/*
 * Keeps the app's three folder paths in one variable, which SetFolders fills and the getters hand
 * out by reference. Paths are normalised on the way in, so later code can append "/" and a name.
 * WithoutMachineFolders reads the same variable directly, so it also works before the folders are
 * set.
 */
#include "engine/storage/folders.h"

#include <algorithm>
#include <filesystem>

#include "engine/base/failure.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

Folders sFolders;

std::string AbsoluteFolder(const std::string& folder)
{
    // Stays empty, so that RequiredFolder can refuse it later.
    if (folder.empty())
        return {};
    std::string path = std::filesystem::absolute(folder).lexically_normal();
    // Normalising keeps a final slash: "/a/b/../c/" becomes "/a/c/", then "/a/c". The root "/"
    // stays.
    if (path.size() > 1 && path.ends_with('/'))
        path.pop_back();
    return path;
}

/// An empty folder would turn every path that is built on it into one at the root.
const std::string& RequiredFolder(const std::string& folder)
{
    if (folder.empty())
        Fail("The app's folders are not set");
    return folder;
}

} // namespace

void SetFolders(const Folders& folders)
{
    sFolders = {AbsoluteFolder(folders.data), AbsoluteFolder(folders.cache), AbsoluteFolder(folders.package)};
    // Going through the getters makes an empty data or cache path fail here.
    MakeFolder(DataFolder());
    MakeFolder(CacheFolder());
}

const std::string& DataFolder()
{
    return RequiredFolder(sFolders.data);
}

const std::string& CacheFolder()
{
    return RequiredFolder(sFolders.cache);
}

const std::string& PackageFolder()
{
    return RequiredFolder(sFolders.package);
}

std::string WithoutMachineFolders(std::string text)
{
    std::pair<std::string_view, std::string_view> names[]{
        {sFolders.data, "<data>"}, {sFolders.cache, "<cache>"}, {sFolders.package, "<package>"}};
    // One folder may lie inside another.
    std::ranges::stable_sort(names, std::greater(), [](const auto& name) { return name.first.size(); });
    // With data "/a" and cache "/a/c", the longer goes first, so "/a/c/x" becomes "<cache>/x", not
    // "<data>/c/x".
    for (const auto& [folder, name] : names)
        for (size_t at = 0; !folder.empty() && (at = text.find(folder, at)) != std::string::npos; at += name.size())
            text.replace(at, folder.size(), name);
    return text;
}

} // namespace engine
