#pragma once

#include "engine/scene/component.h"

namespace engine {

/// The object's first component of exactly this class, named as in a scene file; none if it has no such.
inline Ref<Component> FindByClass(const Object& object, std::string_view className)
{
    for (const auto& component : object.ComponentList())
        if (const Component& it = *component; ClassName(typeid(it)) == className)
            return component.get();
    return nullptr;
}

} // namespace engine
