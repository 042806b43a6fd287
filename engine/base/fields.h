#pragma once

#include <string_view>

/// Lists a type's fields once, for its JSON and for the values that a scene file gives it:
///
///     struct Score { int points = 0; std::string name; FIELDS(points, name) };
///
/// The names are the keys, in this order. FIELDS_AFTER(Base, …) puts the fields of a base class first.
#define FIELDS(...)                                                                                                    \
    template <class Visitor>                                                                                           \
    void VisitFields(Visitor&& visit_)                                                                                 \
    {                                                                                                                  \
        ::engine::VisitNamed(visit_, #__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__);                                         \
    }

#define FIELDS_AFTER(Base, ...)                                                                                        \
    template <class Visitor>                                                                                           \
    void VisitFields(Visitor&& visit_)                                                                                 \
    {                                                                                                                  \
        Base::VisitFields(visit_);                                                                                     \
        ::engine::VisitNamed(visit_, #__VA_ARGS__, __VA_ARGS__);                                                       \
    }

namespace engine {

/// A type with FIELDS. VisitFields(visit) calls visit(name, field) for each.
template <class T>
concept Record = requires(T& value, void (*visit)(...))
{
    value.VisitFields(visit);
};

/// Takes the first name off a list such as "a, b, c".
std::string_view TakeFieldName(std::string_view& names);

template <class Visitor, class... Fields>
void VisitNamed([[maybe_unused]] Visitor& visit, [[maybe_unused]] std::string_view names, Fields&... fields)
{
    (visit(TakeFieldName(names), fields), ...);
}

} // namespace engine
