#pragma once

namespace Zelto {

/// Introduces the floors to each other and asks for the boot scene. Once, before the first frame.
void StartApp();

/// After the last frame, when the scenes are gone: writes what the saves have not kept yet.
void EndApp();

} // namespace Zelto
