#pragma once

#include "engine/widgets/button.h"
#include "foundation/behaviour/behaviour.h"

/// What a Behaviour can do to its own object, for any other.
namespace Zelto::TransformExtension {

using Zelto::AddOnClickListener;

inline void SetActive(const Ref<Object>& object, bool active)
{
    object->SetActive(active);
}

/// None if there is no such descendant, or no such component on it.
template <class T>
Ref<T> GetComponent(const Ref<Object>& object, std::string_view path)
{
    return object->Find<T>(path);
}

} // namespace Zelto::TransformExtension

namespace Zelto::ComponentExtension {

/// Listeners that are there stay, and one that is added twice runs twice.
inline void AddOnClickListener(const Ref<Button>& button, Action action)
{
    button->onClick.Add(std::move(action));
}

} // namespace Zelto::ComponentExtension
