#pragma once

#include "shell/kit/toast.h"

namespace Zelto::PictureBook {

/// What the child is told of every failure of recognition that it can do nothing about.
inline constexpr char kNetworkTrouble[] = "网络异常";

} // namespace Zelto::PictureBook
