#pragma once

#include <cstdint>
#include <map>

#include "engine/storage/json_value.h"
#include "foundation/saves/save_shape.h"

namespace Zelto {

/// What a record's fields don't tell, but two copies need to become one. It stands in the text beside them. By a
/// field's path, such as "/settings/timeLimitLevel": when a choice was made or a place went back, or what each tablet
/// has counted.
using SaveNotes = std::map<std::string, std::map<std::string, std::int64_t>>;
inline constexpr char kNotesKey[] = "notes";

SaveNotes NotesIn(const Json& record);
Json WithNotes(Json record, const SaveNotes& notes);
/// What all tablets have counted, or when a choice was made.
std::int64_t SumOf(const SaveNotes& notes, const std::string& path);

/// Takes down how a record has changed; without a time, only what was counted, and without a tablet, all but that.
void NoteChanges(SaveNotes& notes, const SaveShape& shape, const Json& before, const Json& after,
                 const std::string& tablet, std::int64_t time, const std::string& path = "");

/// Whether more than time has changed.
bool HasChanged(const SaveShape& shape, const Json& before, const Json& after);

/// Whether it has a list that is longer than any game makes it.
bool IsEndless(const SaveShape& shape, const Json& record);

/// One record out of two that went their own ways, by the rules of its shape and by their notes: what one of the two
/// sides is to hold. All of it is the same for both but what is a tablet's own.
struct RecordJoin
{
    SaveNotes ofHere, ofCloud;
    bool isForCloud = false, isOneTablet = false;
    bool areNotesNew = false; ///< The cloud had none so far: what they tell may be in the numbers here already.
    /// Only tells whether the cloud's copy stays as it is. Its choices count as new, and missing fields as old.
    bool isTest = false;
    SaveNotes ofBoth = {};

    Json Whole(const SaveShape& shape, const Json& here, const Json& cloud);
    Json Of(const SaveShape& shape, const std::string& path, const Json& here, const Json& cloud) const;

private:
    Json Sum(const std::string& path, std::int64_t here, std::int64_t cloud) const;
    Json List(const SaveShape& entry, const std::string& path, const Json& here, const Json& cloud) const;
    Json Record(const SaveShape& shape, const std::string& path, const Json& here, const Json& cloud) const;
    bool IsHere(const SaveShape::Place& place, const std::string& path, const Json& here, const Json& cloud) const;
    Json Deeds(const SaveShape& shape, const Json& here, const Json& cloud) const;
};

} // namespace Zelto
