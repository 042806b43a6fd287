#include "foundation/saves/save_join.h"

#include <algorithm>
#include <limits>
#include <span>

#include "engine/storage/files.h"
#include "engine/storage/json.h"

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

Json Parsed(const std::string& text)
{
    return TryFromJson<Json>(text).value_or(Json());
}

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

/// Makes what one of the two sides is to hold. All of it is the same for both but what is a tablet's own.
struct Join
{
    SaveNotes ofHere, ofCloud;
    bool isForCloud = false, isOneTablet = false;
    bool areNotesNew = false; ///< The cloud had none so far: what they tell may be in the numbers here already.
    /// Only tells whether the cloud's copy stays as it is. Its choices count as new, and missing fields as old.
    bool isTest = false;
    SaveNotes ofBoth = {};

    Json Whole(const SaveShape& shape, const Json& here, const Json& cloud)
    {
        ofBoth = ofHere;
        for (const auto& [path, numbers] : ofCloud)
            for (const auto& [tablet, number] : numbers)
                ofBoth[path][tablet] = std::max(ofBoth[path][tablet], number);
        return WithNotes(Of(shape, "", here, cloud), ofBoth);
    }

    Json Of(const SaveShape& shape, const std::string& path, const Json& here, const Json& cloud) const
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

private:
    /// What no tablet has noted was counted by older versions, and of that the larger one holds, as it does with them.
    Json Sum(const std::string& path, std::int64_t here, std::int64_t cloud) const
    {
        const std::int64_t older = std::max(areNotesNew ? 0 : here - SumOf(ofHere, path), cloud - SumOf(ofCloud, path)),
                           sum = older + SumOf(ofBoth, path);
        return sum > std::numeric_limits<int>::max() ? std::max(here, cloud) : std::max(here, sum);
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
            for (const std::string& name : place.fields)
                put(name, IsHere(place, path, here, cloud) ? here[name] : cloud[name]);
        for (const std::string& key : here.Keys())
            if (isForCloud && !isTest && !joined.Find(key))
                joined.Add(key, here[key]);
        return joined;
    }

    /// The side on which the place went back last, else that on which it is further.
    bool IsHere(const SaveShape::Place& place, const std::string& path, const Json& here, const Json& cloud) const
    {
        if (isTest && (place.lasting.empty() || std::ranges::max(NumbersIn(cloud[place.lasting])) > 0))
            return false; // Until a level is won, its place doesn't go back.
        const std::string key = path + "/" + place.fields[0];
        return std::pair(SumOf(ofHere, key), Standing(place, here)) >
               std::pair(SumOf(ofCloud, key), Standing(place, cloud));
    }

    /// In the cloud's order, and that of time where the key is one.
    Json Deeds(const SaveShape& shape, const Json& here, const Json& cloud) const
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
};

/// The record's own, and what an older version has counted on this tablet since that state.
SaveNotes NotesWithOlder(const SaveShape& shape, const Json& state, const Json& record, const std::string& tablet)
{
    SaveNotes notes = NotesIn(record), counted;
    NoteChanges(counted, shape, state, record, tablet, 0);
    for (const auto& [path, count] : counted)
        if (const std::int64_t older = SumOf(counted, path) - SumOf(notes, path); older > 0)
            notes[path]["older " + tablet] = older;
    return notes;
}

/// Whether a copy lacks what a state had, and so can't have come from it.
bool HasLost(const SaveShape& shape, const Json& state, const Json& copy)
{
    return !copy.IsNull() && Join{.isForCloud = true, .isTest = true}.Of(shape, "", state, copy) != copy;
}

/// The last two states of the cloud.
struct Known
{
    Json both, before;
    FIELDS(both, before)

    /// Of years of play, the last game tells well enough whether a copy knows them.
    void Follow(const SaveShape& shape, Json state)
    {
        for (const SaveShape& field : shape.fields)
            if (const auto entries = EntriesOf(state[field.name]); field.isPassing && entries.size() > 1)
                state.Set(field.name, Json::Array({entries.back()}));
        if (HasChanged(shape, both, state))
            before = both;
        both = state;
    }
};

/// Empty unless the record could be read from it.
std::string SoundKnown(const SaveKind& kind, const std::string& known)
{
    if (known.empty())
        return known;
    const auto [both, before] = TryFromJson<Known>(known).value_or(Known());
    const bool isSound =
        kind.canRead(both.IsNull() ? known : both.Dump()) && (before.IsNull() || kind.canRead(before.Dump()));
    return isSound ? known : "";
}

/// What an older version has changed since a state, as that would note it.
SaveNotes NotesSince(const SaveShape& shape, const Json& state, const Json& copy, std::int64_t time)
{
    SaveNotes notes = NotesIn(state);
    NoteChanges(notes, shape, state, copy, "", time);
    return notes;
}

/// A copy by an older version, or by a tablet where nobody has chosen yet, with the notes that it lacks. It has come
/// from the last state of which it lacks nothing. If there is none, that tablet had not looked for long, and its
/// choices are old. If it may be either, as when the last one was sent and never arrived, only choices that neither has
/// are new.
Json Noted(const SaveShape& shape, const Known& known, const Json& copy, std::int64_t time)
{
    if (copy.IsNull() || copy.Find(kNotesKey) || known.both.IsNull())
        return copy;
    const bool mayHaveHeard = !HasLost(shape, known.both, copy);
    const Json& state = mayHaveHeard ? known.both : known.before;
    if (state.IsNull() || HasLost(shape, state, copy))
        return Join{.ofCloud = NotesIn(known.both), .areNotesNew = true}.Whole(shape, copy, known.both);
    SaveNotes notes = NotesSince(shape, state, copy, time);
    if (mayHaveHeard && !HasLost(shape, known.both, known.before) && !known.before.IsNull()) {
        const SaveNotes others = NotesSince(shape, known.before, copy, time);
        for (auto& [path, numbers] : notes)
            if (const auto changed = numbers.find(""); changed != numbers.end())
                changed->second = std::min(changed->second, SumOf(others, path));
    }
    return WithNotes(copy, notes);
}

} // namespace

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

JoinedSave JoinSaves(const SaveKind& kind, const std::string& knownText, const std::string& here,
                     const std::string& cloud, std::int64_t cloudTime, const std::string& tablet, bool isOneTablet)
{
    const SaveShape& shape = kind.shape;
    const std::string known = SoundKnown(kind, knownText);
    const Json ours = Parsed(here), theirs = Parsed(cloud);
    Known states = TryFromJson<Known>(known).value_or(Known());
    const Json noted = Noted(shape, states, theirs, cloudTime);
    Join join{NotesIn(ours), NotesIn(noted), false, isOneTablet, NotesIn(states.both).empty()};
    if (join.areNotesNew && !known.empty())
        join.ofHere = NotesWithOlder(shape, states.both.IsNull() ? Parsed(known) : states.both, ours, tablet);
    const Json forHere = join.Whole(shape, ours, noted);
    join.isForCloud = true;
    const Json forCloud = join.Whole(shape, ours, noted);
    const auto textOf = [&](const Json& joined) {
        return joined == ours ? here : joined == theirs ? cloud : joined.Dump();
    };
    JoinedSave joined{.here = textOf(forHere), .cloud = textOf(forCloud)};
    joined.isWorthSending = HasChanged(shape, theirs, forCloud) || theirs[kNotesKey] != forCloud[kNotesKey];
    if (!noted.IsNull())
        states.Follow(shape, noted);
    joined.known = joined.knownOnceTaken = states.both.IsNull() ? known : ToJson(states);
    states.Follow(shape, forCloud);
    joined.knownOnceSent = ToJson(states);
    // Until what was counted here is noted, it stays with what it knew.
    if (join.areNotesNew && joined.here != here && (known.empty() || join.ofHere != NotesIn(ours)))
        joined.known = joined.knownOnceSent = known;
    return joined;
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
