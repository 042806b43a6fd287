#pragma once

#include "engine/scene/routine.h"
#include "foundation/prelude.h"

namespace Varnoki::Utils {

/// Starts the action on another thread. A routine that awaits this gets its result; a default value if it has failed.
template <class Work>
auto WaitForAsyncThreadTask(Work action)
{
    return OnWorker(std::move(action));
}

} // namespace Varnoki::Utils

namespace Zelto {
using Varnoki::Utils::WaitForAsyncThreadTask;
}
