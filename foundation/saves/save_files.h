#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// The files in a player's folder. Beside "draw.save" may lie "draw.save.damaged-MD5", a state of it that could not be
// read, and "agreed/draw.save", which tells what is known of the cloud's copy (save_join.h).
//
// Writing never fails. What a full disk cannot take is held here, read from here, and written once there is room.

namespace Zelto {

/// Whole or not at all. Its time is by the app's own clock.
void WriteSave(const std::string& file, std::string_view text);
void WriteHeldSaves();

std::optional<std::string> ReadSave(const std::string& file);

/// With all that lies in it.
void DeleteSaves(const std::string& folder);

/// Moves a file that cannot be read out of the way.
void KeepSaveAside(const std::string& file, std::string_view reason);

void SetKnown(const std::string& file, const std::string& text);
std::string KnownText(const std::string& file); ///< Empty when nothing is.

/// For the notes. One that begins the save anew counts anew, too.
std::string NameOfTablet(const std::string& file, bool isNew = false);

} // namespace Zelto
