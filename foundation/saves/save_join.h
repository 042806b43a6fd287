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

/// Takes down how a record has changed; without a time, only what was counted, and without a tablet, all but that.
void NoteChanges(SaveNotes& notes, const SaveShape& shape, const Json& before, const Json& after,
                 const std::string& tablet, std::int64_t time, const std::string& path = "");

/// Whether more than time has changed.
bool HasChanged(const SaveShape& shape, const Json& before, const Json& after);

struct JoinedSave
{
    std::string here, cloud; ///< What either is to hold from now on. A text with nothing new is the very same.
    bool isWorthSending;     ///< The cloud lacks more than time that has passed.
    /// Of the cloud (save_files.h): now, once `here` is written, and before `cloud` is sent.
    std::string known, knownOnceTaken, knownOnceSent;
};

/// One record out of two that went their own ways, by the rules of its shape and by their notes. Whichever copies meet,
/// how often, and in whatever order: the outcome is the same. Both may be of one tablet: the guest's, and an account's.
///
/// An older version writes copies without notes, and what it has changed shows only against what is known of the cloud.
/// A field that the shape doesn't know stays with whoever has it, and in the cloud.
///
/// Both copies can be read. What is known counts as missing unless it can, too: a disk may have spoilt it, or another
/// version have written it.
JoinedSave JoinSaves(const SaveKind& kind, const std::string& known, const std::string& here, const std::string& cloud,
                     std::int64_t cloudTime, const std::string& tablet, bool isOneTablet = false);

/// Whether it has a list that is longer than any game makes it.
bool IsEndless(const SaveShape& shape, const Json& record);

} // namespace Zelto
