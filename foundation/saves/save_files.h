#pragma once

#include <string>
#include <string_view>

// The files in a player's folder. Beside "draw.save" may lie "draw.save.damaged-MD5", a state of it that could not be
// read, and "draw.save.restore", which says that the cloud's copy has not been asked for since.

namespace Zelto {

/// Whole or not at all. Every write gives the file a later write time, which is how the cloud sync sees changes.
void WriteSave(const std::string& file, std::string_view text);

/// Moves a file that cannot be read out of the way, and marks it as awaiting the cloud's copy.
void KeepSaveAside(const std::string& file, std::string_view reason);
bool WasKeptAside(const std::string& file, std::string_view text);

/// Until the cloud's copy was seen, what the game has saved since the damage is a fresh start, not progress.
bool AwaitsRestore(const std::string& file);
void EndRestore(const std::string& file);

} // namespace Zelto
