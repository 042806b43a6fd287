/*
 * Keeps one list of all verbs, sorted by name, which each Verb joins from its own constructor.
 */
#include "desktop/play/verb.h"

#include <algorithm>

namespace desk {
namespace {

std::vector<const Verb*>& DeclaredVerbs()
{
    // Built on the first call, so verbs at file level in other files can register whatever the
    // order of initialization.
    static std::vector<const Verb*> verbs;
    return verbs;
}

} // namespace

Verb::Verb(std::string_view name, std::string_view usage, std::string_view meaning, Kind kind,
           std::function<void(Words&)> run)
    : name(name), usage(usage), meaning(meaning), kind(kind), run(std::move(run))
{
    auto& verbs = DeclaredVerbs();
    verbs.insert(std::ranges::upper_bound(verbs, name, {}, &Verb::name), this);
}

const std::vector<const Verb*>& Verb::All()
{
    return DeclaredVerbs();
}

} // namespace desk
