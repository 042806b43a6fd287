#pragma once

#include "engine/assets/asset_source.h"
#include "engine/scene/routine.h"

namespace engine {

class Template;

/// Assets from outside, held in memory: a zip of built content. Its names compare exactly.
class Bundle final : public AssetSource
{
public:
    /// Unpacks on a worker. Bytes that are no bundle give none, and one log line that calls them `name`.
    static Pending<std::shared_ptr<Bundle>> FromBytes(std::string bytes, std::string name);

    bool Has(std::string_view file) const override { return mFiles.contains(file); }
    std::optional<std::string> Read(std::string_view file) const override;

    /// With or without an extension. None, without a log line, if the bundle has no such template.
    Ref<Template> LoadTemplate(std::string_view name);

    /// References to it and to its templates read as none from now on. Copies in the scene stay.
    void Unload();

private:
    std::map<std::string, std::string, std::less<>> mFiles;
};

} // namespace engine
