#include "foundation/saves/save_join.h"

#include <algorithm>

#include "engine/storage/json.h"

namespace Zelto {
namespace {

Json Parsed(const std::string& text)
{
    return TryFromJson<Json>(text).value_or(Json());
}

// Older versions write copies without notes. What follows finds out what they would have noted, by what is known of the
// cloud.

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
    return !copy.IsNull() && RecordJoin{.isForCloud = true, .isTest = true}.Of(shape, "", state, copy) != copy;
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
            if (const Json& deeds = state[field.name];
                field.isPassing && deeds.GetKind() == Json::Kind::Array && deeds.Items().size() > 1)
                state.Set(field.name, Json::Array({deeds.Items().back()}));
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
        return RecordJoin{.ofCloud = NotesIn(known.both), .areNotesNew = true}.Whole(shape, copy, known.both);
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

JoinedSave JoinSaves(const SaveKind& kind, const std::string& knownText, const std::string& here,
                     const std::string& cloud, std::int64_t cloudTime, const std::string& tablet, bool isOneTablet)
{
    const SaveShape& shape = kind.shape;
    const std::string known = SoundKnown(kind, knownText);
    const Json ours = Parsed(here), theirs = Parsed(cloud);
    Known states = TryFromJson<Known>(known).value_or(Known());
    const Json noted = Noted(shape, states, theirs, cloudTime);
    RecordJoin join{.ofHere = NotesIn(ours),
                    .ofCloud = NotesIn(noted),
                    .isOneTablet = isOneTablet,
                    .areNotesNew = NotesIn(states.both).empty()};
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

} // namespace Zelto
