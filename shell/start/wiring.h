#pragma once

namespace Zelto {

/// Introduces the floors to each other and asks for the boot scene. Once, before the first frame.
void StartApp();

} // namespace Zelto
