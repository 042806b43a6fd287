#pragma once

#include <optional>
#include <string>
#include <string_view>

// The files in a player's folder. Beside "draw.save" may lie "draw.save.damaged-MD5", a state of it that could not be
// read, and "draw.save.replaced-MD5", one that gave way to another copy. "agreed/draw.save" is the last state that both
// tablet and cloud have built upon: where one of them differs from it, it has moved on since.

namespace Zelto {

/// Whole or not at all. The time is the app's own, which the cloud's is compared with.
void WriteSave(const std::string& file, std::string_view text);

/// Moves a file that cannot be read out of the way.
void KeepSaveAside(const std::string& file, std::string_view reason);
/// Keeps a sound text of which neither the tablet nor the cloud has a copy from now on.
void KeepReplacedSave(const std::string& file, std::string_view text);

void Agree(const std::string& file, std::string_view text);
/// Notes what is about to be sent: should its answer get lost, the cloud may have it all the same.
void ExpectToAgree(const std::string& file, std::string_view text);
std::optional<std::string> AgreedText(const std::string& file, std::string_view cloudText = {});

} // namespace Zelto
