#include "foundation/saves/save_join.h"

#include <algorithm>
#include <limits>
#include <map>
#include <unordered_set>

#include "engine/storage/json.h"

namespace Zelto {
namespace {

using Rule = SaveShape::Rule;

/// A game makes lists as long as its content, and one of deeds in years.
constexpr size_t kLongestList = 1000, kLongestHistory = 100'000;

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

bool IsWon(const Json& prize)
{
    return prize.GetKind() == Json::Kind::Integer ? prize.AsInteger() > 0
                                                  : std::ranges::any_of(EntriesOf(prize), IsWon);
}

/// Makes what one of the two sides is to hold. All of it is the same for both but what is a tablet's own.
struct Join
{
    const Json &here, &cloud;
    bool isForCloud = false, isOneTablet = false;
    SaveNotes ofHere = SaveNotes::In(here), ofCloud = SaveNotes::In(cloud), ofBoth = ofHere;

    Json Whole(const SaveShape& shape)
    {
        ofBoth.Join(ofCloud);
        Json joined = Of(shape, "", here, cloud);
        ofBoth.PutInto(joined);
        return joined;
    }

private:
    Json Of(const SaveShape& shape, const std::string& path, const Json& here, const Json& cloud) const
    {
        const Json &mine = isForCloud ? cloud : here, &other = isForCloud ? here : cloud;
        if (mine.IsNull() || other.IsNull())
            return mine.IsNull() ? other : mine;
        if (shape.rule == Rule::Deeds)
            return Deeds(shape, here, cloud);
        if (shape.rule == Rule::Count)
            return Sum(path, here.AsInteger(), cloud.AsInteger());
        if (shape.rule == Rule::Own) // Pictures are named by their time.
            return mine == "" || (isOneTablet && other.Dump() > mine.Dump()) ? other : mine;
        if (shape.rule == Rule::Choice) // No text is no choice.
            return cloud == "" || (here != "" && ofHere.TimeOf(path) > ofCloud.TimeOf(path)) ? here : cloud;
        if (!shape.entry.empty())
            return List(shape.entry[0], path, here, cloud);
        return shape.fields.empty() ? Further(shape, mine, other) : Record(shape, path, here, cloud);
    }

    /// What nobody has noted comes from older versions, and may be the same on both sides.
    Json Sum(const std::string& path, std::int64_t here, std::int64_t cloud) const
    {
        const std::int64_t sum =
            std::max(here - ofHere.SumOf(path), cloud - ofCloud.SumOf(path)) + ofBoth.SumOf(path);
        return sum > std::numeric_limits<int>::max() ? std::max(here, cloud) : sum;
    }

    Json List(const SaveShape& entry, const std::string& path, const Json& here, const Json& cloud) const
    {
        Json joined = Json::Array();
        for (size_t i = 0; i < std::max(here.Items().size(), cloud.Items().size()); ++i)
            joined.Add(Of(entry, path + "/" + std::to_string(i), EntryOf(here, i), EntryOf(cloud, i)));
        return joined;
    }

    Json Record(const SaveShape& shape, const std::string& path, const Json& here, const Json& cloud) const
    {
        Json joined = isForCloud ? cloud : here;
        const auto put = [&](const std::string& name, const Json& value) {
            if (!value.IsNull())
                joined.Set(name, value);
        };
        for (const SaveShape& field : shape.fields)
            if (field.rule != Rule::InPlace)
                put(field.name, Of(field, path + "/" + field.name, here[field.name], cloud[field.name]));
        for (const SaveShape::Place& place : shape.places)
            PutPlace(joined, place, path, here, cloud);
        for (const std::string& key : here.Keys())
            if (isForCloud && !joined.Find(key))
                joined.Add(key, here[key]);
        return joined;
    }

    /// All of a place comes from one side: that where it went back last, else the further one.
    void PutPlace(Json& joined, const SaveShape::Place& place, const std::string& path, const Json& here,
                  const Json& cloud) const
    {
        std::vector<const Json*> sides;
        for (size_t slot = 0; slot < std::max(SlotsOf(place, here), SlotsOf(place, cloud)); ++slot) {
            const std::string key = place.PathOf(path, slot);
            const bool isHere = std::pair(ofHere.TimeOf(key), Standing(place, here, slot)) >
                                std::pair(ofCloud.TimeOf(key), Standing(place, cloud, slot));
            sides.push_back(isHere ? &here : &cloud);
        }
        for (const std::string& name : place.fields) {
            Json value = (*sides[0])[name];
            if (!EntriesOf(here[name]).empty() || !EntriesOf(cloud[name]).empty()) {
                value = Json::Array();
                for (size_t slot = 0; slot < sides.size(); ++slot)
                    value.Add(EntryOf((*sides[slot])[name], slot));
            }
            if (!value.IsNull())
                joined.Set(name, value);
        }
    }

    /// In the cloud's order, and that of time where the key is one.
    Json Deeds(const SaveShape& shape, const Json& here, const Json& cloud) const
    {
        std::vector<Json> known(cloud.Items().begin(), cloud.Items().end()), added;
        // Several may share their key: those alike, and one tablet's own if its clock begins anew at each start.
        std::map<std::string, int> ofCloud, ofHere;
        std::map<std::pair<std::string, int>, size_t> places;
        for (size_t i = 0; i < known.size(); ++i) {
            const std::string key = KeyOf(shape, known[i]);
            places.emplace(std::pair(key, ofCloud[key]++), i);
        }
        for (const Json& deed : here.Items()) {
            const std::string key = KeyOf(shape, deed);
            const auto place = places.find({key, ofHere[key]++});
            if (place == places.end())
                added.push_back(deed);
            else if (Json& same = known[place->second]; same != deed)
                same = Of(shape.entry[0], "", deed, same);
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

/// Whether a copy lacks what a state had, and so can't have come from it.
bool HasLost(const SaveShape& shape, const Json& state, const Json& copy)
{
    if (state.IsNull() || copy.IsNull() || shape.rule == Rule::Choice || shape.rule == Rule::Own ||
        shape.rule == Rule::InPlace)
        return false;
    if (shape.rule == Rule::Deeds) {
        std::unordered_set<std::string> keys;
        for (const Json& deed : copy.Items())
            keys.insert(KeyOf(shape, deed));
        return std::ranges::any_of(state.Items(), [&](const Json& deed) { return !keys.contains(KeyOf(shape, deed)); });
    }
    for (const SaveShape& entry : shape.entry)
        for (size_t i = 0; i < state.Items().size(); ++i)
            if (HasLost(entry, EntryOf(state, i), EntryOf(copy, i)))
                return true;
    for (const SaveShape& field : shape.fields)
        if (HasLost(field, state[field.name], copy[field.name]))
            return true;
    // Before a level was won, its place doesn't go back.
    for (const SaveShape::Place& place : shape.places)
        if (!place.lasting.empty() && !IsWon(copy[place.lasting]) && Standing(place, copy, 0) < Standing(place, state, 0))
            return true;
    return shape.entry.empty() && shape.fields.empty() && &Further(shape, copy, state) != &copy;
}

/// A cloud copy by an older version, with the notes that it lacks. It has come from the last state of which it lacks
/// nothing. If there is none, that tablet had not looked for long, and its choices are old.
Json WithNotes(const SaveShape& shape, const Json& known, const Json& cloud, std::int64_t time)
{
    if (cloud.IsNull() || cloud.Find(SaveNotes::kKey) || EntriesOf(known).empty())
        return cloud;
    for (const Json& state : known.Items())
        if (!HasLost(shape, state, cloud)) {
            SaveNotes notes = SaveNotes::In(state);
            notes.Add(shape, state, cloud, "older", time);
            Json noted = cloud;
            notes.PutInto(noted);
            return noted;
        }
    return Join{cloud, known.Items()[0]}.Whole(shape);
}

/// The last two states of the cloud. Of years of play, the last game tells well enough whether a copy knows them.
Json Followed(const SaveShape& shape, const Json& known, Json state)
{
    if (state.IsNull())
        return known;
    for (const SaveShape& field : shape.fields)
        if (const std::span<const Json> entries = EntriesOf(state[field.name]); field.isPassing && entries.size() > 1)
            state.Set(field.name, Json::Array({entries.back()}));
    Json states = Json::Array({state});
    const Json& last = EntryOf(known, 0);
    if (const Json& before = HasChanged(shape, last, state) ? last : EntryOf(known, 1); !before.IsNull())
        states.Add(before);
    return states;
}

} // namespace

JoinedSave JoinSaves(const SaveShape& shape, const std::string& known, const std::string& here,
                     const std::string& cloud, std::int64_t cloudTime)
{
    const auto parse = [](const std::string& text) { return TryFromJson<Json>(text).value_or(Json()); };
    const Json ours = parse(here), theirs = parse(cloud), before = parse(known),
               noted = WithNotes(shape, before, theirs, cloudTime), now = Followed(shape, before, noted),
               forHere = Join{ours, noted}.Whole(shape), forCloud = Join{ours, noted, true}.Whole(shape);
    const auto textOf = [&](const Json& joined) {
        return joined == ours ? here : joined == theirs ? cloud : joined.Dump();
    };
    return {.here = textOf(forHere),
            .cloud = textOf(forCloud),
            .isWorthSending =
                HasChanged(shape, theirs, forCloud) || theirs[SaveNotes::kKey] != forCloud[SaveNotes::kKey],
            .known = now.IsNull() ? "" : now.Dump(),
            .knownOnceSent = Followed(shape, now, forCloud).Dump()};
}

std::string JoinPlayers(const SaveShape& shape, const std::string& player, const std::string& other)
{
    const Json mine = TryFromJson<Json>(player).value_or(Json()), theirs = TryFromJson<Json>(other).value_or(Json());
    const Json joined = Join{theirs, mine, true, true}.Whole(shape);
    return joined == mine ? player : joined.Dump();
}

bool HasChanged(const SaveShape& shape, const Json& before, const Json& after)
{
    return before.IsNull() != after.IsNull() || std::ranges::any_of(shape.fields, [&](const SaveShape& field) {
               return !field.isPassing && before[field.name] != after[field.name];
           });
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
