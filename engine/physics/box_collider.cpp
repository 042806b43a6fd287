#include "engine/physics/box_collider.h"

namespace engine {

COMPONENT(BoxCollider);

} // namespace engine
