#pragma once

#include <optional>

#include "foundation/saves/save_shape.h"

namespace Zelto {

struct JoinedSave
{
    std::string here, cloud; ///< What either is to hold from now on. A text with nothing new is the very same.
};

/// One record out of two that went their own ways, by the rules of its shape.
///
/// Progress never goes back, whatever was agreed. `agreed` is a text that both sides have held: it tells who has
/// changed a choice or a place, and how many deeds without a key are new. A cloud that lacks progress which was agreed
/// was written by a tablet that hadn't looked, so nothing else in it is a change either. A field that the shape doesn't
/// know stays with whoever has it, and in the cloud.
JoinedSave JoinSaves(const SaveShape& shape, const std::optional<std::string>& agreed, const std::string& here,
                     const std::string& cloud, bool isCloudNewer);

/// Whether the two differ in more than what changes as time passes.
bool IsWorthSending(const SaveShape& shape, const std::string& text, const std::string& agreed);

} // namespace Zelto
