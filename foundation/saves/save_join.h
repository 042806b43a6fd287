#pragma once

#include "foundation/saves/save_notes.h"

namespace Zelto {

struct JoinedSave
{
    std::string here, cloud; ///< What either is to hold from now on. A text with nothing new is the very same.
    bool isWorthSending;     ///< The cloud lacks more than time that has passed.
    std::string known;       ///< What is known of the cloud (save_files.h) now,
    std::string knownOnceSent; ///< and what is to be noted before `cloud` is sent.
};

/// One record out of two that went their own ways, by the rules of its shape and by their notes. Whichever copies meet,
/// how often, and in whatever order: the outcome is the same.
///
/// An older version writes copies without notes, and what it has changed shows only against what is known of the cloud.
/// A field that the shape doesn't know stays with whoever has it, and in the cloud.
JoinedSave JoinSaves(const SaveShape& shape, const std::string& known, const std::string& here,
                     const std::string& cloud, std::int64_t cloudTime);

/// The same for two players' records on one tablet. Where nobody knows which choice was the later, the first one's holds.
std::string JoinPlayers(const SaveShape& shape, const std::string& player, const std::string& other);

/// Whether more than time has changed.
bool HasChanged(const SaveShape& shape, const Json& before, const Json& after);

/// Whether it has a list that is longer than any game makes it.
bool IsEndless(const SaveShape& shape, const Json& record);

} // namespace Zelto
