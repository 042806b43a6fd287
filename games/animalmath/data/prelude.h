#pragma once

#include "foundation/prelude.h"

// Lets the series' code name the app's and the engine's types without their prefix.

namespace AnimalMath {
using namespace Zelto;
}
