#pragma once

namespace desk {

/// For a person at the window: the wall's clock, chance, this machine's processors and memory, its keyring and its
/// browser. A stepped run uses none of them, so that it is the same everywhere.
void UseThisMachine();

} // namespace desk
