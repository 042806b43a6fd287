#include "foundation/saves/save_join.h"

#include "engine/storage/files.h"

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

/// What an entry is known by wherever it stands: a text itself, an animal's id, the time when a game began. Others,
/// such as levels, are known by their place.
const Json& NameOf(const Json& entry)
{
    if (entry.GetKind() == Json::Kind::String)
        return entry;
    const Json* id = entry.Find("id");
    return id ? *id : entry["start"];
}

const Json* FindNamed(std::span<const Json> entries, const Json& name)
{
    const auto found = std::ranges::find(entries, name, NameOf);
    return found == entries.end() ? nullptr : &*found;
}

/// A list that grows by what is done, at both tablets. Its order is the cloud's, and that of time where entries have
/// one.
Json JoinGrownLists(std::span<const Json> here, std::span<const Json> cloud, bool isCloudNewer)
{
    const auto [ourRest, theirRest] = std::ranges::mismatch(here, cloud);
    const std::span ours(ourRest, here.end()), theirs(theirRest, cloud.end());
    std::vector<Json> joined(here.begin(), ourRest);
    for (const Json& entry : theirs) {
        const Json* own = FindNamed(ours, NameOf(entry));
        joined.push_back(own ? JoinSaves({}, *own, entry, isCloudNewer) : entry);
    }
    for (const Json& entry : ours) {
        if (FindNamed(theirs, NameOf(entry)))
            continue;
        auto place = joined.end();
        while (place != joined.begin() && NumberIn(place[-1]["start"]) > NumberIn(entry["start"]))
            --place;
        joined.insert(place, entry);
    }
    return Json::Array(std::move(joined));
}

bool IsOwnFile(const Json& value)
{
    return value.GetKind() == Json::Kind::String && value.AsString().starts_with('/') && FileExists(value.AsString());
}

} // namespace

Json JoinSaves(const Json& base, const Json& here, const Json& cloud, bool isCloudNewer)
{
    if (IsOwnFile(here))
        return here;
    if (cloud.IsNull() || cloud == here || (cloud == base && !here.IsNull()))
        return here;
    if (here.IsNull() || here == base)
        return cloud;

    if (const auto ours = NumberIn(here), theirs = NumberIn(cloud); ours && theirs)
        return *theirs > *ours ? cloud : here;
    const auto areBoth = [&](Json::Kind kind) { return here.GetKind() == kind && cloud.GetKind() == kind; };
    if (areBoth(Json::Kind::Array)) {
        if (!NameOf(EntryOf(here, 0)).IsNull() && !NameOf(EntryOf(cloud, 0)).IsNull())
            return JoinGrownLists(here.Items(), cloud.Items(), isCloudNewer);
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
