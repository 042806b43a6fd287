/*
 * Registers the mask as a component; its one method stands in the header.
 */
#include "shell/kit/widgets/clickable_mask.h"

namespace Zelto {

COMPONENT(ClickableMask);

} // namespace Zelto
