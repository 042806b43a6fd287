#include "foundation/saves/save_join.h"

#include <algorithm>
#include <limits>
#include <map>
#include <span>
#include <unordered_set>

#include "engine/storage/json.h"

namespace Zelto {
namespace {

using Rule = SaveShape::Rule;

/// A game makes lists as long as its content, and one of deeds in years.
constexpr size_t kLongestList = 1000, kLongestHistory = 100'000;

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

/// Of what both had. Where a state is known, what it lacks was nothing yet, which is not the same as unknown.
const Json& PartOf(const Json& agreed, const Json& part)
{
    static const Json sNothing = Json::Object();
    return agreed.IsNull() || !part.IsNull() ? part : sNothing;
}

const Json& Further(const SaveShape& shape, const Json& mine, const Json& other)
{
    if (mine.GetKind() == Json::Kind::Bool || other.GetKind() == Json::Kind::Bool)
        return mine.AsBool() == shape.first && other.AsBool() != shape.first ? other : mine;
    return other.AsDouble() > mine.AsDouble() ? other : mine;
}

/// Where an older version has not given a deed any, what makes it like others. A field that is missing is as good as one
/// that says nothing.
std::string KeyOf(const SaveShape& deeds, const Json& deed)
{
    const Json& key = deeds.key.empty() ? deed : deed[deeds.key];
    if (!key.IsNull() && key != "")
        return key.AsString();
    std::string kind = "like ";
    for (const SaveShape& field : deeds.entry[0].fields)
        if (const std::string value = deed[field.name].Dump(); value != "null" && value != "\"\"" && value != "false")
            kind += field.name + value;
    return kind;
}

/// Whether a side lacks progress that it is known to have had.
bool HasLost(const SaveShape& shape, const Json& known, const Json& side, bool alsoPassing = false)
{
    if (known.IsNull() || side.IsNull() || shape.rule == Rule::Choice || shape.rule == Rule::Own ||
        shape.rule == Rule::InPlace)
        return false;
    if (shape.rule == Rule::Deeds) {
        std::unordered_set<std::string> keys;
        for (const Json& deed : side.Items())
            keys.insert(KeyOf(shape, deed));
        return std::ranges::any_of(known.Items(), [&](const Json& deed) { return !keys.contains(KeyOf(shape, deed)); });
    }
    for (const SaveShape& entry : shape.entry)
        for (size_t i = 0; i < known.Items().size(); ++i)
            if (HasLost(entry, EntryOf(known, i), EntryOf(side, i)))
                return true;
    for (const SaveShape& field : shape.fields)
        if ((alsoPassing || !field.isPassing) && HasLost(field, known[field.name], side[field.name]))
            return true;
    return shape.entry.empty() && shape.fields.empty() && &Further(shape, side, known) != &side;
}

bool DifferInMoreThanTime(const SaveShape& shape, const Json& a, const Json& b)
{
    return a.IsNull() != b.IsNull() || std::ranges::any_of(shape.fields, [&](const SaveShape& field) {
               return !field.isPassing && a[field.name] != b[field.name];
           });
}

/// What is agreed, as it stands in its file.
struct Agreement
{
    Json both;           ///< The last state that either side has built upon,
    Json before;         ///< and the one before that.
    bool isOurs = false; ///< What the one has beyond the other came from here.
    Json here, cloud;    ///< One of them, and only until it is seen there: what that side was about to get.
    FIELDS(both, before, isOurs, here, cloud)
};

/// What was about to happen has happened, or it has not.
Agreement Settled(const SaveShape& shape, const std::string& text, const Json& here, const Json& cloud)
{
    const Json noted = TryFromJson<Json>(text).value_or(Json());
    if (!noted.Find("both")) // of an older version, or of a new record
        return {.both = noted};
    Agreement agreement = FromJsonValue<Agreement>(noted);
    const auto has = [&](const Json& side, const Json& part) {
        return part.IsNull() || (!side.IsNull() && !HasLost(shape, part, side, true));
    };
    // A choice alone is no progress, but where it has come the cloud is not as before.
    const bool isCloudAsBefore = !agreement.cloud.IsNull() && !DifferInMoreThanTime(shape, cloud, agreement.before);
    if (!has(here, agreement.here) || !has(here, agreement.both) || !has(cloud, agreement.cloud) || isCloudAsBefore)
        return {.both = agreement.before};
    agreement.here = agreement.cloud = {};
    return agreement;
}

/// Of years of play, the last game tells well enough whether a copy knows them.
Json WithoutHistory(const SaveShape& shape, Json record)
{
    for (const SaveShape& field : shape.fields)
        if (const std::span<const Json> entries = EntriesOf(record[field.name]); field.isPassing && entries.size() > 1)
            record.Set(field.name, Json::Array({entries.back()}));
    return record;
}

/// Makes what one of the two sides is to hold. All of it is the same for both but what is a tablet's own.
struct Join
{
    bool isCloudNewer, hasCloudLost, isForCloud;

    Json Of(const SaveShape& shape, const Json& agreed, const Json& here, const Json& cloud) const
    {
        const Json &mine = isForCloud ? cloud : here, &other = isForCloud ? here : cloud;
        if (mine.IsNull() || other.IsNull())
            return mine.IsNull() ? other : mine;
        // Equal lists and counts may tell of different deeds.
        if (shape.rule == Rule::Deeds)
            return Deeds(shape, agreed, here, cloud);
        if (shape.rule == Rule::Count)
            return Sum(agreed, here.AsInteger(), cloud.AsInteger());
        if (shape.rule == Rule::Own)
            return mine == "" ? other : mine;
        if (shape.rule == Rule::Choice)
            return IsCloudsChoice(agreed, here, cloud) ? cloud : here;
        if (!shape.entry.empty())
            return List(shape.entry[0], agreed, here, cloud);
        return shape.fields.empty() ? Further(shape, mine, other) : Record(shape, agreed, here, cloud);
    }

private:
    /// Where nothing is agreed, it may all be the same.
    static std::int64_t Sum(const Json& agreed, std::int64_t here, std::int64_t cloud)
    {
        const bool isNothing = agreed.GetKind() == Json::Kind::Object;
        const std::int64_t before = agreed.IsNull() ? std::min(here, cloud) : isNothing ? 0 : agreed.AsInteger();
        const std::int64_t sum = std::max(here, before) + std::max(cloud, before) - before;
        return sum > std::numeric_limits<int>::max() ? std::max(here, cloud) : sum;
    }

    bool IsCloudsChoice(const Json& agreed, const Json& here, const Json& cloud) const
    {
        if (here == "" || cloud == "") // No text is no choice.
            return here == "";
        return cloud != agreed && !hasCloudLost && (here == agreed || isCloudNewer);
    }

    Json List(const SaveShape& entry, const Json& agreed, const Json& here, const Json& cloud) const
    {
        Json joined = Json::Array();
        for (size_t i = 0; i < std::max(here.Items().size(), cloud.Items().size()); ++i)
            joined.Add(Of(entry, PartOf(agreed, EntryOf(agreed, i)), EntryOf(here, i), EntryOf(cloud, i)));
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
                put(field.name,
                    Of(field, PartOf(agreed, agreed[field.name]), here[field.name], cloud[field.name]));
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
        std::vector<Json> known(cloud.Items().begin(), cloud.Items().end()), added;
        // Several may share their key: those alike, and one tablet's own if its clock begins anew at each start.
        using Nth = std::pair<std::string, int>;
        std::map<std::string, int> ofCloud, ofHere, ofBoth;
        std::map<Nth, size_t> places;
        for (size_t i = 0; i < known.size(); ++i) {
            const std::string key = KeyOf(shape, known[i]);
            places.emplace(Nth{key, ofCloud[key]++}, i);
        }
        for (const Json& deed : EntriesOf(agreed))
            ++ofBoth[KeyOf(shape, deed)];
        for (const Json& deed : here.Items()) {
            const std::string key = KeyOf(shape, deed);
            const int nth = ofHere[key]++;
            const auto place = places.find({key, nth});
            const bool isNew = key.starts_with("like ") && !agreed.IsNull() && nth >= ofBoth[key];
            if (place == places.end() || isNew)
                added.push_back(deed);
            else if (Json& same = known[place->second]; same != deed)
                same = Of(shape.entry[0], {}, deed, same);
        }
        const auto isEarlier = [&](const Json& a, const Json& b) {
            const Json &first = a[shape.key], &second = b[shape.key];
            return first.GetKind() == Json::Kind::Integer && second.GetKind() == Json::Kind::Integer &&
                   first.AsInteger() < second.AsInteger();
        };
        std::vector<Json> joined;
        joined.reserve(known.size() + added.size());
        std::merge(std::move_iterator(known.begin()), std::move_iterator(known.end()),
                   std::move_iterator(added.begin()), std::move_iterator(added.end()), std::back_inserter(joined),
                   isEarlier);
        return Json::Array(std::move(joined));
    }
};

} // namespace

JoinedSave JoinSaves(const SaveShape& shape, const std::string& agreed, const std::string& here,
                     const std::string& cloud, bool isCloudNewer)
{
    const Json ours = TryFromJson<Json>(here).value_or(Json()), theirs = TryFromJson<Json>(cloud).value_or(Json());
    const Agreement now = Settled(shape, agreed, ours, theirs);
    const bool hasCloudLost = HasLost(shape, now.both, theirs);
    // A copy that lacks only what came from here, or time, has gone on from the state before.
    const bool isFromBefore = (now.isOurs || !hasCloudLost) && HasLost(shape, now.both, theirs, true);
    const Json& common = isFromBefore ? now.before : now.both;

    const auto join = [&](bool isForCloud) {
        return Join{isCloudNewer, hasCloudLost, isForCloud}.Of(shape, common, ours, theirs);
    };
    const Json forHere = join(false), forCloud = join(true);
    const auto textOf = [&](const Json& joined, bool isForCloud) {
        if (joined == (isForCloud ? theirs : ours))
            return isForCloud ? cloud : here;
        return joined == theirs ? cloud : joined.Dump();
    };
    const auto once = [&](const Json& both, Json Agreement::*side, const Json& joined) {
        if (!DifferInMoreThanTime(shape, both, now.both))
            return ToJson(now);
        Agreement next{.both = WithoutHistory(shape, both), .before = now.both, .isOurs = &both == &ours};
        next.*side = WithoutHistory(shape, joined);
        return ToJson(next);
    };
    return {.here = textOf(forHere, false),
            .cloud = textOf(forCloud, true),
            .isWorthSending = DifferInMoreThanTime(shape, forCloud, theirs),
            .agreed = ToJson(now),
            .onceWritten = once(theirs, &Agreement::here, forHere),
            .onceSent = once(ours, &Agreement::cloud, forCloud)};
}

bool IsEndless(const SaveShape& shape, const Json& record)
{
    const std::span<const Json> entries = EntriesOf(record);
    const auto isEndless = [&](const Json& entry) { return IsEndless(shape.entry[0], entry); };
    return entries.size() > (shape.rule == Rule::Deeds ? kLongestHistory : kLongestList) ||
           (!shape.entry.empty() && std::ranges::any_of(entries, isEndless)) ||
           std::ranges::any_of(shape.fields,
                               [&](const SaveShape& field) { return IsEndless(field, record[field.name]); });
}

} // namespace Zelto
