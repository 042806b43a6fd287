#pragma once

#include <optional>
#include <type_traits>

#include "engine/base/failure.h"
#include "engine/base/fields.h"
#include "engine/base/math.h"
#include "engine/storage/json_value.h"

// JSON of records (FIELDS), numbers, enumerations, texts, lists, maps with text keys, optionals, shared pointers,
// Vec2, Vec3, Color, and Json itself for a field of any shape.
//
// Writing: keys in the order of FIELDS, enumerations as numbers; a text without value is "", anything else without
// value null. Reading: unknown keys are ignored, a missing key or null leaves the default, the wrong shape fails.

namespace engine {

template <class T>
Json ToJsonValue(const T& value);

/// Reads over what `value` holds.
template <class T>
void ReadJson(const Json& json, T& value);

template <class T>
std::string ToJson(const T& value)
{
    return ToJsonValue(value).Dump();
}

template <class T>
T FromJsonValue(const Json& json)
{
    T value{};
    ReadJson(json, value);
    return value;
}

/// Fails on text that is not the JSON of a T.
template <class T>
T FromJson(std::string_view text)
{
    return FromJsonValue<T>(Json::Parse(text));
}

/// None for "null" and wherever FromJson fails.
template <class T>
std::optional<T> TryFromJson(std::string_view text)
{
    try {
        return FromJson<std::optional<T>>(text);
    } catch (const Failure&) {
        return std::nullopt;
    }
}

namespace json_detail {

template <class T>
concept Nullable = requires(T value)
{
    value.reset(), *value;
};
template <class T>
concept Map = requires
{
    typename T::mapped_type;
};
template <class T>
concept Components = std::same_as<T, Vec2> || std::same_as<T, Vec3> || std::same_as<T, Color>;

template <class T, class Visitor>
void Visit(T& value, Visitor visit)
{
    if constexpr (std::same_as<T, Vec2>)
        VisitNamed(visit, "x, y", value.x, value.y);
    else if constexpr (std::same_as<T, Vec3>)
        VisitNamed(visit, "x, y, z", value.x, value.y, value.z);
    else if constexpr (std::same_as<T, Color>)
        VisitNamed(visit, "r, g, b, a", value.r, value.g, value.b, value.a);
    else
        value.VisitFields(visit);
}

template <class T>
void ReadField(const Json& object, std::string_view name, T& field)
{
    try {
        if (const Json* found = object.Find(name))
            ReadJson(*found, field);
    } catch (const Failure& failure) {
        Fail("{}: {}", name, failure.what());
    }
}

} // namespace json_detail

template <class T>
Json ToJsonValue(const T& value)
{
    using namespace json_detail;
    if constexpr (std::is_enum_v<T>) {
        return std::int64_t(value);
    } else if constexpr (std::is_convertible_v<const T&, Json>) {
        return value;
    } else if constexpr (Nullable<T>) {
        return value ? ToJsonValue(*value) : std::same_as<T, std::optional<std::string>> ? Json("") : Json();
    } else if constexpr (Record<T> || Components<T>) {
        Json object = Json::Object();
        Visit(const_cast<T&>(value), [&](std::string_view name, auto& field) { object.Add(name, ToJsonValue(field)); });
        return object;
    } else if constexpr (Map<T>) {
        Json object = Json::Object();
        for (const auto& [key, item] : value)
            object.Add(key, ToJsonValue(item));
        return object;
    } else {
        Json array = Json::Array();
        for (const typename T::value_type& item : value)
            array.Add(ToJsonValue(item));
        return array;
    }
}

template <class T>
void ReadJson(const Json& json, T& value)
{
    using namespace json_detail;
    if constexpr (std::same_as<T, Json>) {
        value = json;
    } else if (json.IsNull()) {
        if constexpr (Nullable<T>)
            value.reset();
    } else if constexpr (std::same_as<T, bool>) {
        value = json.AsBool();
    } else if constexpr (std::is_enum_v<T>) {
        value = T(FromJsonValue<std::underlying_type_t<T>>(json));
    } else if constexpr (std::integral<T>) {
        const std::int64_t number = json.AsInteger();
        if (std::int64_t(T(number)) != number)
            Fail("The number {} is out of range", number);
        value = T(number);
    } else if constexpr (std::floating_point<T>) {
        const double number = json.AsDouble();
        if (std::isinf(T(number)))
            Fail("The number {} is out of range", number);
        value = T(number);
    } else if constexpr (std::same_as<T, std::string>) {
        value = json.AsString();
    } else if constexpr (requires { value.emplace(), value.has_value(); }) {
        ReadJson(json, value.emplace());
    } else if constexpr (Nullable<T>) {
        value.reset(new typename T::element_type());
        ReadJson(json, *value);
    } else if constexpr (Record<T> || Components<T>) {
        json.Keys(); // fails unless it is an object
        Visit(value, [&](std::string_view name, auto& field) { ReadField(json, name, field); });
    } else if constexpr (Map<T>) {
        value.clear();
        for (size_t i = 0; i < json.Keys().size(); ++i)
            ReadJson(json.Values()[i], value[json.Keys()[i]]);
    } else if constexpr (requires { value.clear(); }) {
        value.clear();
        for (const Json& item : json.Items())
            value.insert(value.end(), FromJsonValue<typename T::value_type>(item));
    } else { // an array of fixed length
        for (size_t i = 0; i < value.size() && i < json.Items().size(); ++i)
            ReadJson(json.Items()[i], value[i]);
    }
}

} // namespace engine
