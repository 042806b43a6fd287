#include "shell/kit/fit/size_by_orientation.h"

#include "engine/device/screen.h"

namespace Zelto {

COMPONENT(SizeByOrientation);

void SizeByOrientation::OnFrame()
{
    object().SetSize(Screen().width < Screen().height ? portrait : landscape);
}

} // namespace Zelto
