#pragma once

// Lets the app's code name the engine's types without their prefix.

namespace engine {
}

namespace Varnoki {
using namespace engine;
}

namespace Zelto {
using namespace engine;
}
