#include "foundation/saves/save_join.h"

#include <algorithm>
#include <limits>
#include <map>
#include <set>
#include <span>

#include "engine/storage/json.h"

namespace Zelto {
namespace {

using Rule = SaveShape::Rule;

/// That of a list which is too short is null, as is what a record lacks.
const Json& EntryOf(const Json& list, size_t index)
{
    static const Json sNone;
    return list.GetKind() == Json::Kind::Array && index < list.Items().size() ? list.Items()[index] : sNone;
}

std::span<const Json> EntriesOf(const Json& list)
{
    return list.GetKind() == Json::Kind::Array ? list.Items() : std::span<const Json>();
}

const Json& Further(const SaveShape& shape, const Json& mine, const Json& other)
{
    if (mine.GetKind() == Json::Kind::Bool || other.GetKind() == Json::Kind::Bool)
        return mine.AsBool() == shape.first && other.AsBool() != shape.first ? other : mine;
    return other.AsDouble() > mine.AsDouble() ? other : mine;
}

/// Empty where an older version has not given it any.
std::string KeyOf(const SaveShape& deeds, const Json& deed)
{
    const Json& key = deeds.key.empty() ? deed : deed[deeds.key];
    return key.IsNull() ? "" : key.AsString();
}

/// What makes deeds without a key alike. A field that is missing is as good as one that says nothing.
std::string KindOf(const SaveShape& deeds, const Json& deed)
{
    std::string kind;
    for (const SaveShape& field : deeds.entry[0].fields)
        if (const std::string value = deed[field.name].Dump(); value != "null" && value != "\"\"" && value != "false")
            kind += field.name + value;
    return kind;
}

std::map<std::string, int> CountWithoutKey(const SaveShape& deeds, const Json& list)
{
    std::map<std::string, int> counts;
    for (const Json& deed : EntriesOf(list))
        if (KeyOf(deeds, deed).empty())
            ++counts[KindOf(deeds, deed)];
    return counts;
}

/// Whether the cloud, say, lacks progress that it had when the two last agreed.
bool HasLost(const SaveShape& shape, const Json& agreed, const Json& cloud)
{
    if (agreed.IsNull() || cloud.IsNull() || shape.rule == Rule::Choice || shape.rule == Rule::Own ||
        shape.rule == Rule::InPlace)
        return false;
    if (shape.rule == Rule::Deeds) {
        std::set<std::string> keys{""};
        for (const Json& deed : cloud.Items())
            keys.insert(KeyOf(shape, deed));
        return std::ranges::any_of(agreed.Items(),
                                   [&](const Json& deed) { return !keys.contains(KeyOf(shape, deed)); });
    }
    for (const SaveShape& entry : shape.entry)
        for (size_t i = 0; i < agreed.Items().size(); ++i)
            if (HasLost(entry, EntryOf(agreed, i), EntryOf(cloud, i)))
                return true;
    for (const SaveShape& field : shape.fields)
        if (HasLost(field, agreed[field.name], cloud[field.name]))
            return true;
    return shape.entry.empty() && shape.fields.empty() && &Further(shape, cloud, agreed) != &cloud;
}

/// Makes what one of the two sides is to hold. All of it is the same for both but what is a tablet's own.
struct Join
{
    bool isCloudNewer, hasCloudLost, isCloudAhead, isForCloud;

    Json Of(const SaveShape& shape, const Json& agreed, const Json& here, const Json& cloud) const
    {
        const Json &mine = isForCloud ? cloud : here, &other = isForCloud ? here : cloud;
        if (mine.IsNull() || other.IsNull())
            return mine.IsNull() ? other : mine;
        if (shape.rule == Rule::Deeds) // Equal lists may tell of different ones.
            return Deeds(shape, agreed, here, cloud);
        if (mine == other)
            return mine;
        if (shape.rule == Rule::Own)
            return mine == "" ? other : mine;
        if (shape.rule == Rule::Choice)
            return IsCloudsChoice(agreed, here, cloud) ? cloud : here;
        if (!shape.entry.empty())
            return List(shape.entry[0], agreed, here, cloud);
        return shape.fields.empty() ? Further(shape, mine, other) : Record(shape, agreed, here, cloud);
    }

private:
    bool IsCloudsChoice(const Json& agreed, const Json& here, const Json& cloud) const
    {
        return cloud != agreed && !hasCloudLost && (here == agreed || isCloudNewer);
    }

    Json List(const SaveShape& entry, const Json& agreed, const Json& here, const Json& cloud) const
    {
        Json joined = Json::Array();
        for (size_t i = 0; i < std::max(here.Items().size(), cloud.Items().size()); ++i)
            joined.Add(Of(entry, EntryOf(agreed, i), EntryOf(here, i), EntryOf(cloud, i)));
        return joined;
    }

    Json Record(const SaveShape& shape, const Json& agreed, const Json& here, const Json& cloud) const
    {
        Json joined = isForCloud ? cloud : here;
        const auto put = [&](const std::string& name, const Json& value) {
            if (!value.IsNull())
                joined.Set(name, value);
        };
        for (const SaveShape& field : shape.fields)
            if (field.rule != Rule::InPlace)
                put(field.name, Of(field, agreed[field.name], here[field.name], cloud[field.name]));
        for (const SaveShape::Place& place : shape.places)
            for (const std::string& name : place.fields)
                put(name, InPlace(place, name, agreed, here, cloud));
        for (const std::string& key : here.Keys())
            if (isForCloud && !joined.Find(key))
                joined.Add(key, here[key]);
        return joined;
    }

    Json InPlace(const SaveShape::Place& place, const std::string& name, const Json& agreed, const Json& here,
                 const Json& cloud) const
    {
        const auto from = [&](size_t slot) -> const Json& {
            return IsCloudsPlace(place, slot, agreed, here, cloud) ? cloud[name] : here[name];
        };
        const size_t slots = std::max(EntriesOf(here[name]).size(), EntriesOf(cloud[name]).size());
        if (slots == 0)
            return from(0);
        Json joined = Json::Array();
        for (size_t slot = 0; slot < slots; ++slot)
            joined.Add(EntryOf(from(slot), slot));
        return joined;
    }

    /// A place may go back here at any time, as the child has seen to it. In the cloud it may only once the level was
    /// won: else a tablet wrote it that hadn't looked.
    bool IsCloudsPlace(const SaveShape::Place& place, size_t slot, const Json& agreed, const Json& here,
                       const Json& cloud) const
    {
        const auto numberIn = [](const Json& value, size_t index) {
            const Json& number = value.GetKind() == Json::Kind::Array ? EntryOf(value, index) : value;
            if (number.IsNull())
                return std::numeric_limits<double>::lowest();
            return number.GetKind() == Json::Kind::Bool ? number.AsBool() : number.AsDouble();
        };
        const auto placeIn = [&](const Json& record) {
            std::vector<double> numbers;
            for (const std::string& field : place.fields)
                numbers.push_back(numberIn(record[field], slot));
            return numbers;
        };
        const auto lastingIn = [&](const Json& record) {
            const Json& value = record[place.lasting];
            return numberIn(value, std::max<size_t>(EntriesOf(value).size(), 1) - 1);
        };
        const std::vector<double> before = placeIn(agreed), ours = placeIn(here), theirs = placeIn(cloud);
        if (theirs == before)
            return false;
        // The first part may be won, and the second one over without a star.
        const bool mayGoBack =
            place.lasting.empty() || numberIn(cloud[place.lasting], 0) > 0 || lastingIn(cloud) > 0;
        return std::pair(lastingIn(cloud), theirs) > std::pair(lastingIn(here), ours) ||
               (ours == before && mayGoBack && !hasCloudLost);
    }

    /// In the cloud's order, and that of time where the key is one.
    Json Deeds(const SaveShape& shape, const Json& agreed, const Json& here, const Json& cloud) const
    {
        std::vector<Json> joined(cloud.Items().begin(), cloud.Items().end());
        // With a clock that begins anew at each start, one tablet's own deeds may share their key.
        using Nth = std::pair<std::string, int>;
        std::map<std::string, int> ofCloud, ofHere;
        std::map<Nth, size_t> places;
        for (size_t i = 0; i < joined.size(); ++i) {
            const std::string key = KeyOf(shape, joined[i]);
            places.emplace(Nth{key, ofCloud[key]++}, i);
        }

        // What both had counts once. Where nothing is agreed, that is whatever they have in common.
        std::map<std::string, int> ours = CountWithoutKey(shape, here);
        const std::map<std::string, int> theirs = CountWithoutKey(shape, cloud),
                                         before = CountWithoutKey(shape, agreed);
        // The same goes for a cloud that has nothing new: it holds what was last sent from here, without an answer.
        const bool isOurs = ours == theirs && !isCloudAhead;
        for (auto& [kind, count] : ours) {
            const auto countIn = [&](const auto& counts) { return counts.contains(kind) ? counts.at(kind) : 0; };
            const int common = std::min(count, countIn(theirs));
            count -= isOurs || agreed.IsNull() ? common : std::min(common, countIn(before));
        }

        for (const Json& deed : here.Items()) {
            const std::string key = KeyOf(shape, deed);
            if (key.empty()) {
                if (ours.at(KindOf(shape, deed))-- > 0)
                    joined.push_back(deed);
            } else if (const auto [place, isNew] = places.emplace(Nth{key, ofHere[key]++}, joined.size()); isNew) {
                joined.push_back(deed);
            } else {
                joined[place->second] = Of(shape.entry[0], {}, deed, joined[place->second]);
            }
        }
        const auto isEarlier = [&](const Json& a, const Json& b) {
            const Json &first = a[shape.key], &second = b[shape.key];
            return first.GetKind() == Json::Kind::Integer && second.GetKind() == Json::Kind::Integer &&
                   first.AsInteger() < second.AsInteger();
        };
        for (auto added = joined.begin() + std::ssize(cloud.Items()); added != joined.end(); ++added)
            for (auto entry = added; entry != joined.begin() && isEarlier(*entry, entry[-1]); --entry)
                std::swap(*entry, entry[-1]);
        return Json::Array(std::move(joined));
    }
};

} // namespace

JoinedSave JoinSaves(const SaveShape& shape, const std::optional<std::string>& agreed, const std::string& here,
                     const std::string& cloud, bool isCloudNewer)
{
    if (here.empty() || cloud.empty() || here == cloud)
        return here.empty() ? JoinedSave{cloud, cloud} : JoinedSave{here, here};
    const Json before = TryFromJson<Json>(agreed.value_or("")).value_or(Json()), ours = Json::Parse(here),
               theirs = Json::Parse(cloud);
    const bool hasCloudLost = HasLost(shape, before, theirs), isCloudAhead = HasLost(shape, theirs, ours);
    const auto textFor = [&](bool isForCloud) {
        const Json joined = Join{isCloudNewer, hasCloudLost, isCloudAhead, isForCloud}.Of(shape, before, ours, theirs);
        if (joined == (isForCloud ? theirs : ours))
            return isForCloud ? cloud : here;
        return joined.Dump();
    };
    return {textFor(false), textFor(true)};
}

bool IsWorthSending(const SaveShape& shape, const std::string& text, const std::string& agreed)
{
    if (text == agreed)
        return false;
    const Json now = TryFromJson<Json>(text).value_or(Json()), before = TryFromJson<Json>(agreed).value_or(Json());
    return before.IsNull() || std::ranges::any_of(shape.fields, [&](const SaveShape& field) {
               return !field.isPassing && now[field.name] != before[field.name];
           });
}

} // namespace Zelto
