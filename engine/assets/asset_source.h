#pragma once

#include "engine/base/ref.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Where assets come from: the built-in ones, or a bundle. A file is an asset's path with its kind's extension.
class AssetSource : public Tracked
{
public:
    virtual bool Has(std::string_view file) const = 0;
    virtual std::optional<std::string> Read(std::string_view file) const = 0;
    /// Where the file lies on disk, for what is streamed or read on a worker. None inside a bundle.
    virtual std::optional<std::string> DiskPath(std::string_view /*file*/) const { return {}; }

    /// This source if it has the file, else the built-in assets: what a bundle holds may use those too.
    AssetSource& SourceOf(std::string_view file);

    /// The place where what was made from a file is kept for as long as this source lives. Empty at first.
    template <class T>
    std::shared_ptr<T>& Kept(std::string_view file)
    {
        std::shared_ptr<void>& place = mKept[KeyOf(typeid(T), file)];
        if (!place)
            place = std::make_shared<std::shared_ptr<T>>();
        return *static_cast<std::shared_ptr<T>*>(place.get());
    }

protected:
    /// For a bundle that is unloaded: it reads as none, and lets go of all that was made from it.
    void Close();

private:
    static std::string KeyOf(const std::type_info& type, std::string_view file);
    std::map<std::string, std::shared_ptr<void>> mKept;
};

/// The content that the app ships. Its paths ignore letter case.
AssetSource& BuiltInAssets();

/// The folder "content" beside the program's own folder.
const std::string& ContentFolder();

} // namespace engine
