/*
 * Turns following an empty Ref into a Failure that names the type.
 */
#include "engine/base/ref.h"

#include "engine/base/failure.h"
#include "engine/base/names.h"

namespace engine {

void FailOnNone(const std::type_info& type)
{
    Fail("Reached through a reference to {} that reads as none", ClassName(type));
}

} // namespace engine
