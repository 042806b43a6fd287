#pragma once

#include "recognition/services/card_service.h"
#include "shell/kit/toast.h"

namespace Zelto {

/// Shows a notice on the owner's canvas if the cards cannot be read just now. False for a failure that is no such
/// trouble, and of which the child need not know.
inline bool TellOfCardTrouble(const Ref<Object>& owner, ExceptionType type)
{
    using enum ExceptionType;
    const bool isTrouble = type == TYPE_NETWORK_ERROR || type == TYPE_SERVER_ERROR || type == TYPE_SERVICE_PIPELINE;
    if (isTrouble)
        Toast::Show(owner, "网络异常");
    return isTrouble;
}

} // namespace Zelto
