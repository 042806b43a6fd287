#include "foundation/saves/save_join.h"

namespace Zelto {
namespace {

/// A truth value counts as 0 or 1: what is done stays done.
std::optional<double> NumberIn(const Json& value)
{
    using enum Json::Kind;
    switch (value.GetKind()) {
    case Bool: return value.AsBool();
    case Integer:
    case Fraction: return value.AsDouble();
    default: return std::nullopt;
    }
}

const Json& EntryOf(const Json& list, size_t index)
{
    static const Json sNone;
    return list.GetKind() == Json::Kind::Array && index < list.Items().size() ? list.Items()[index] : sNone;
}

} // namespace

Json JoinSaves(const Json& base, const Json& here, const Json& cloud, bool isCloudNewer)
{
    if (cloud.IsNull() || cloud == here || (cloud == base && !here.IsNull()))
        return here;
    if (here.IsNull() || here == base)
        return cloud;

    if (const auto ours = NumberIn(here), theirs = NumberIn(cloud); ours && theirs)
        return *theirs > *ours ? cloud : here;
    const auto areBoth = [&](Json::Kind kind) { return here.GetKind() == kind && cloud.GetKind() == kind; };
    if (areBoth(Json::Kind::Array)) {
        Json joined = Json::Array();
        for (size_t i = 0; i < std::max(here.Items().size(), cloud.Items().size()); ++i)
            joined.Add(JoinSaves(EntryOf(base, i), EntryOf(here, i), EntryOf(cloud, i), isCloudNewer));
        return joined;
    }
    if (areBoth(Json::Kind::Object)) {
        Json joined = here;
        for (const std::string& key : cloud.Keys())
            joined.Set(key, JoinSaves(base[key], here[key], cloud[key], isCloudNewer));
        return joined;
    }
    return isCloudNewer ? cloud : here;
}

} // namespace Zelto
