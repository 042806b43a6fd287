#pragma once

#include "foundation/saves/record_join.h"

namespace Zelto {

struct JoinedSave
{
    std::string here, cloud; ///< What either is to hold from now on. A text with nothing new is the very same.
    bool isWorthSending;     ///< The cloud lacks more than time that has passed.
    /// Of the cloud (save_files.h): now, once `here` is written, and before `cloud` is sent.
    std::string known, knownOnceTaken, knownOnceSent;
};

/// One save out of two (record_join.h). Whichever copies meet, how often, and in whatever order: the outcome is the
/// same. Both may be of one tablet: the guest's, and an account's.
///
/// An older version writes copies without notes, and what it has changed shows only against what is known of the cloud.
/// A field that the shape doesn't know stays with whoever has it, and in the cloud.
///
/// Both copies can be read. What is known counts as missing unless it can, too: a disk may have spoilt it, or another
/// version have written it.
JoinedSave JoinSaves(const SaveKind& kind, const std::string& known, const std::string& here, const std::string& cloud,
                     std::int64_t cloudTime, const std::string& tablet, bool isOneTablet = false);

} // namespace Zelto
