#include "foundation/saves/record_join.h"

#include <algorithm>
#include <limits>
#include <span>

#include "engine/storage/files.h"

namespace Zelto {
namespace {

using Rule = SaveShape::Rule;

/// A game makes lists as long as its content, and one of deeds in years.
constexpr size_t kLongestList = 1000, kLongestHistory = 100'000;

std::span<const Json> EntriesOf(const Json& list)
{
    return list.GetKind() == Json::Kind::Array ? list.Items() : std::span<const Json>();
}

/// That of a list which is too short is null, as is what a record lacks.
const Json& EntryOf(const Json& list, size_t index)
{
    static const Json sNone;
    return index < EntriesOf(list).size() ? list.Items()[index] : sNone;
}

const Json& Further(const SaveShape& shape, const Json& mine, const Json& other)
{
    if (mine.GetKind() == Json::Kind::Bool || other.GetKind() == Json::Kind::Bool)
        return mine.AsBool() == shape.first && other.AsBool() != shape.first ? other : mine;
    return other.AsDouble() > mine.AsDouble() ? other : mine;
}

/// One after the other, also those of a list. What is missing is the least.
std::vector<double> NumbersIn(const Json& value)
{
    std::vector<double> numbers;
    for (const Json& entry : EntriesOf(value))
        std::ranges::copy(NumbersIn(entry), std::back_inserter(numbers));
    const bool isMissing = value.IsNull() || value.GetKind() == Json::Kind::Array;
    if (numbers.empty())
        numbers.push_back(isMissing                             ? std::numeric_limits<double>::lowest()
                          : value.GetKind() == Json::Kind::Bool ? value.AsBool()
                                                                : value.AsDouble());
    return numbers;
}

/// Where a place stands: what it leads to says first which is further, and then its fields do.
std::vector<double> Standing(const SaveShape::Place& place, const Json& record)
{
    std::vector<double> standing = NumbersIn(record[place.lasting]);
    for (const std::string& field : place.fields)
        std::ranges::copy(NumbersIn(record[field]), std::back_inserter(standing));
    return standing;
}

/// Where an older version has not given a deed any, what makes it like others. A field that is missing is as good as
/// one that says nothing.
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

} // namespace

SaveNotes NotesIn(const Json& record)
{
    return FromJsonValue<SaveNotes>(record[kNotesKey]);
}

Json WithNotes(Json record, const SaveNotes& notes)
{
    if (!notes.empty())
        record.Set(kNotesKey, ToJsonValue(notes));
    return record;
}

std::int64_t SumOf(const SaveNotes& notes, const std::string& path)
{
    std::int64_t sum = 0;
    if (const auto found = notes.find(path); found != notes.end())
        for (const auto& [tablet, number] : found->second)
            sum += std::clamp<std::int64_t>(number, 0, 1ll << 50);
    return sum;
}

Json RecordJoin::Whole(const SaveShape& shape, const Json& here, const Json& cloud)
{
    ofBoth = ofHere;
    for (const auto& [path, numbers] : ofCloud)
        for (const auto& [tablet, number] : numbers)
            ofBoth[path][tablet] = std::max(ofBoth[path][tablet], number);
    return WithNotes(Of(shape, "", here, cloud), ofBoth);
}

Json RecordJoin::Of(const SaveShape& shape, const std::string& path, const Json& here, const Json& cloud) const
{
    const Json &mine = isForCloud ? cloud : here, &other = isForCloud ? here : cloud;
    if (isTest && (cloud.IsNull() || shape.rule == Rule::Choice || shape.rule == Rule::Own))
        return cloud;
    if (mine.IsNull() || other.IsNull())
        return mine.IsNull() ? other : mine;
    if (shape.rule == Rule::Deeds)
        return Deeds(shape, here, cloud);
    if (shape.rule == Rule::Count)
        return Sum(path, here.AsInteger(), cloud.AsInteger());
    if (shape.rule == Rule::Own) // Pictures are named by their time; another tablet's lie in another folder.
        return mine == "" || (isOneTablet && FileNameOf(other.Dump()) > FileNameOf(mine.Dump())) ? other : mine;
    if (shape.rule == Rule::Choice) // No text is no choice.
        return cloud == "" || (here != "" && SumOf(ofHere, path) > SumOf(ofCloud, path)) ? here : cloud;
    if (!shape.entry.empty())
        return List(shape.entry[0], path, here, cloud);
    return shape.fields.empty() ? Further(shape, mine, other) : Record(shape, path, here, cloud);
}

/// What no tablet has noted was counted by older versions, and of that the larger one holds, as it does with them.
Json RecordJoin::Sum(const std::string& path, std::int64_t here, std::int64_t cloud) const
{
    const std::int64_t older = std::max(areNotesNew ? 0 : here - SumOf(ofHere, path), cloud - SumOf(ofCloud, path)),
                       sum = older + SumOf(ofBoth, path);
    return sum > std::numeric_limits<int>::max() ? std::max(here, cloud) : std::max(here, sum);
}

Json RecordJoin::List(const SaveShape& entry, const std::string& path, const Json& here, const Json& cloud) const
{
    Json joined = Json::Array();
    for (size_t i = 0; i < std::max(here.Items().size(), cloud.Items().size()); ++i)
        joined.Add(Of(entry, path + "/" + std::to_string(i), EntryOf(here, i), EntryOf(cloud, i)));
    return joined;
}

Json RecordJoin::Record(const SaveShape& shape, const std::string& path, const Json& here, const Json& cloud) const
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
        for (const std::string& name : place.fields)
            put(name, IsHere(place, path, here, cloud) ? here[name] : cloud[name]);
    for (const std::string& key : here.Keys())
        if (isForCloud && !isTest && !joined.Find(key))
            joined.Add(key, here[key]);
    return joined;
}

/// The side on which the place went back last, else that on which it is further.
bool RecordJoin::IsHere(const SaveShape::Place& place, const std::string& path, const Json& here,
                        const Json& cloud) const
{
    if (isTest && (place.lasting.empty() || std::ranges::max(NumbersIn(cloud[place.lasting])) > 0))
        return false; // Until a level is won, its place doesn't go back.
    const std::string key = path + "/" + place.fields[0];
    return std::pair(SumOf(ofHere, key), Standing(place, here)) >
           std::pair(SumOf(ofCloud, key), Standing(place, cloud));
}

/// In the cloud's order, and that of time where the key is one.
Json RecordJoin::Deeds(const SaveShape& shape, const Json& here, const Json& cloud) const
{
    std::vector<Json> joined(cloud.Items().begin(), cloud.Items().end());
    // Several may share their key: those alike, and one tablet's own if its clock begins anew at each start.
    std::map<std::string, int> ofCloud, ofHere;
    std::map<std::pair<std::string, int>, size_t> places;
    for (size_t i = 0; i < joined.size(); ++i) {
        const std::string key = KeyOf(shape, joined[i]);
        places.emplace(std::pair(key, ofCloud[key]++), i);
    }
    for (const Json& deed : here.Items()) {
        const std::string key = KeyOf(shape, deed);
        const auto place = places.find({key, ofHere[key]++});
        if (place == places.end())
            joined.push_back(deed);
        else if (Json& same = joined[place->second]; same != deed)
            same = Of(shape.entry[0], "", deed, same);
    }
    const auto isEarlier = [&](const Json& a, const Json& b) {
        const Json &first = a[shape.key], &second = b[shape.key];
        return first.GetKind() == Json::Kind::Integer && second.GetKind() == Json::Kind::Integer &&
               first.AsInteger() < second.AsInteger();
    };
    std::inplace_merge(joined.begin(), joined.begin() + std::ssize(cloud.Items()), joined.end(), isEarlier);
    return Json::Array(std::move(joined));
}

void NoteChanges(SaveNotes& notes, const SaveShape& shape, const Json& before, const Json& after,
                 const std::string& tablet, std::int64_t time, const std::string& path)
{
    if (after.IsNull() || after == before)
        return;
    const auto noteTime = [&](const std::string& changed) {
        if (time > 0)
            notes[changed] = {{"", std::max(time, SumOf(notes, changed) + 1)}}; // even if a clock was ahead
    };
    if (shape.rule == Rule::Choice)
        noteTime(path);
    if (shape.rule == Rule::Count)
        if (const std::int64_t count = after.AsInteger() - (before.IsNull() ? 0 : before.AsInteger());
            count > 0 && !tablet.empty())
            notes[path][tablet] += count;
    if (shape.rule == Rule::Progress)
        for (size_t i = 0; i < EntriesOf(after).size(); ++i)
            // A record that the list has only now been given is as it was made.
            if (shape.entry[0].fields.empty() || !EntryOf(before, i).IsNull())
                NoteChanges(notes, shape.entry[0], EntryOf(before, i), after.Items()[i], tablet, time,
                            path + "/" + std::to_string(i));
    for (const SaveShape& field : shape.fields)
        NoteChanges(notes, field, before[field.name], after[field.name], tablet, time, path + "/" + field.name);
    for (const SaveShape::Place& place : shape.places)
        if (Standing(place, after) < Standing(place, before))
            noteTime(path + "/" + place.fields[0]);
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
