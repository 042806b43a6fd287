#include "engine/assets/asset_source.h"

#include "engine/base/names.h"

#include <filesystem>
#include <unordered_map>

#include "engine/storage/files.h"

namespace engine {
namespace {

/// Only what the listing found can be reached, so no asset path leads out of the folder.
class AssetFolder final : public AssetSource
{
public:
    explicit AssetFolder(const std::string& folder)
    {
        std::error_code missing;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missing))
            if (!entry.is_directory())
                mFiles[LowerCase(entry.path().native().substr(folder.size() + 1))] = entry.path();
    }

    bool Has(std::string_view file) const override { return mFiles.contains(LowerCase(file)); }

    std::optional<std::string> DiskPath(std::string_view file) const override
    {
        const auto found = mFiles.find(LowerCase(file));
        return found == mFiles.end() ? std::nullopt : std::optional(found->second);
    }

    std::optional<std::string> Read(std::string_view file) const override
    {
        const std::optional<std::string> path = DiskPath(file);
        return path ? TryReadFile(*path) : std::nullopt;
    }

private:
    std::unordered_map<std::string, std::string> mFiles;
};

} // namespace

AssetSource& AssetSource::SourceOf(std::string_view file)
{
    return !IsGone() && Has(file) ? *this : BuiltInAssets();
}

void AssetSource::Close()
{
    MarkGone();
    mKept.clear();
}

std::string AssetSource::KeyOf(const std::type_info& type, std::string_view file)
{
    return LowerCase(file) + '\n' + type.name();
}

AssetSource& BuiltInAssets()
{
    // Never destroyed: what it keeps may hold textures, whose context is gone by the time statics are.
    static auto& assets = *new std::shared_ptr<AssetSource>(std::make_shared<AssetFolder>(ContentFolder()));
    return *assets;
}

const std::string& ContentFolder()
{
    static const std::string folder =
        std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
    return folder;
}

} // namespace engine
