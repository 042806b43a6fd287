#include "engine/ui/canvas_group.h"

namespace engine {

COMPONENT(CanvasGroup);

} // namespace engine
