#pragma once

#include "engine/storage/json_value.h"
#include "foundation/saves/save_shape.h"

namespace Zelto {

struct JoinedSave
{
    std::string here, cloud; ///< What either is to hold from now on. A text with nothing new is the very same.
    bool isWorthSending;     ///< The cloud lacks more than time that has passed.

    // What is agreed (save_files.h) now, and what is to be noted before `here` is written or `cloud` is sent.
    std::string agreed, onceWritten, onceSent;
};

/// One record out of two that went their own ways, by the rules of its shape.
///
/// Progress never goes back. All else is what either side has made of the state that both had: so a choice is that of
/// the side which changed it, and counted deeds are added up. A cloud that lacks progress which it had was written by a
/// tablet that hadn't looked, so nothing else in it is a change. A field that the shape doesn't know stays with whoever
/// has it, and in the cloud.
JoinedSave JoinSaves(const SaveShape& shape, const std::string& agreed, const std::string& here,
                     const std::string& cloud, bool isCloudNewer);

/// Whether it has a list that is longer than any game makes it.
bool IsEndless(const SaveShape& shape, const Json& record);

} // namespace Zelto
