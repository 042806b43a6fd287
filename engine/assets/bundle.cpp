/*
 * Unpacks a zip into a map from file names to contents, which all later reads are served from. A
 * worker fills the bundle and the problem text; the callback after it reads both and hands over
 * the bundle or none. Unloading empties the map and what was made from it.
 */
#include "engine/assets/bundle.h"

#include "engine/base/log.h"
#include "engine/codec/zip.h"
#include "engine/scene/template.h"

namespace engine {

Pending<std::shared_ptr<Bundle>> Bundle::FromBytes(std::string bytes, std::string name)
{
    // The callbacks outlive this call, so they share ownership of bundle and problem.
    const Pending<std::shared_ptr<Bundle>> pending;
    const auto bundle = std::make_shared<Bundle>();
    const auto problem = std::make_shared<std::string>();
    RunOnWorker(
        [bundle, problem, bytes = std::move(bytes)]() mutable {
            try {
                ZipArchive zip = ZipArchive::FromBytes(std::move(bytes));
                for (const ZipArchive::Entry& entry : zip.Entries())
                    if (!entry.IsFolder())
                        bundle->mFiles[entry.name] = zip.Read(entry);
            } catch (const std::exception& exception) {
                *problem = exception.what();
            }
        },
        Unowned([pending, bundle, problem, name] {
            if (!problem->empty())
                LogError("Cannot load bundle {}: {}", name, *problem);
            // One entry that fails to unpack costs the whole bundle, even if others were read.
            pending.Set(problem->empty() ? bundle : nullptr);
        }));
    return pending;
}

std::optional<std::string> Bundle::Read(std::string_view file) const
{
    const auto found = mFiles.find(file);
    return found == mFiles.end() ? std::nullopt : std::optional(found->second);
}

Ref<Template> Bundle::LoadTemplate(std::string_view name)
{
    // Tries the name as it stands, then without its extension: "menu.old" before "menu".
    for (const std::string_view path : {name, name.substr(0, name.rfind('.'))})
        if (Has(std::string(path) + ".template"))
            return Template::Load(path, *this);
    return {};
}

void Bundle::Unload()
{
    Close();
    mFiles.clear();
}

} // namespace engine
