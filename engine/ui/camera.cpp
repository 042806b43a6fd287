#include "engine/ui/camera.h"

namespace engine {

COMPONENT(Camera);

} // namespace engine
