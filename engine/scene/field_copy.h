#pragma once

#include "engine/base/fields.h"
#include "engine/base/ref.h"

#include <utility>
#include <vector>

namespace engine {

class Template;

/// The objects and components of a tree that is being copied, each with its copy.
struct Twins
{
    std::vector<std::pair<const Tracked*, Tracked*>> pairs;

    /// What lies outside the tree is its own twin.
    Tracked* Of(Tracked* original) const;

    /// Makes the references that a field holds point into the copy.
    template <class T>
    void Redirect(T& field) const
    {
        if constexpr (Record<T>)
            field.VisitFields([this](std::string_view, auto& inner) { this->Redirect(inner); });
    }
    template <class T>
    void Redirect(Ref<T>& field) const
    {
        field = static_cast<T*>(Of(field.get()));
    }
    template <class T>
    void Redirect(std::vector<T>& list) const
    {
        for (auto&& element : list)
            Redirect(element);
    }
    void Redirect(Ref<Template>&) const {}
};

template <class T>
void CopyFields(T& original, T& copy, const Twins& twins)
{
    if constexpr (Record<T>) {
        std::vector<const void*> values;
        original.VisitFields([&](std::string_view, auto& field) { values.push_back(&field); });
        auto next = values.begin();
        copy.VisitFields([&]<class Field>(std::string_view, Field& field) {
            field = *static_cast<const Field*>(*next++);
            twins.Redirect(field);
        });
    }
}

} // namespace engine
