#pragma once

#include <optional>
#include <string>
#include <string_view>

// The files in a player's folder. Beside "draw.save" may lie "draw.save.damaged-MD5", a state of it that could not be
// read. "agreed/draw.save" is the last state that both tablet and cloud have built upon: it tells which of them has
// changed something since.

namespace Zelto {

/// Whole or not at all. The time is the app's own, which the cloud's is compared with.
void WriteSave(const std::string& file, std::string_view text);

/// Moves a file that cannot be read out of the way.
void KeepSaveAside(const std::string& file, std::string_view reason);
/// The same for a text of the cloud's that is about to be replaced there.
void KeepDamagedText(const std::string& file, std::string_view text);

void Agree(const std::string& file, std::string_view text);
std::optional<std::string> AgreedText(const std::string& file);

} // namespace Zelto
