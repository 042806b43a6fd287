#pragma once

namespace Zelto::Draw {

/// The folder of the drawing levels' built-in voices and effects.
inline constexpr char _audioPath[] = "Draw/Audios";

} // namespace Zelto::Draw
