/*
 * Sets the object's size anew in every frame, so turning the screen needs no event of its own.
 */
#include "shell/kit/fit/size_by_orientation.h"

#include "shell/kit/fit/fits_screen.h"

namespace Zelto {

COMPONENT(SizeByOrientation);

void SizeByOrientation::OnFrame()
{
    object().SetSize(IsLying() ? landscape : portrait);
}

} // namespace Zelto
