#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// A JSON value of any shape, for what has no record of its own (see json.h). Keys keep their order.
///
///     Json::Object({{"code", 100}, {"data", ToJsonValue(account)}}).Dump();
///     Json::Parse(text)["data"]["name"].AsString();
class Json
{
public:
    enum class Kind
    {
        Null,
        Bool,
        Integer,
        Fraction,
        String,
        Array,
        Object
    };

    Json() = default;
    Json(std::same_as<bool> auto value) : mKind(Kind::Bool), mInteger(value) {}
    template <std::integral T>
    requires(!std::same_as<T, bool>) Json(T value) : mKind(Kind::Integer), mInteger(std::int64_t(value)) {}
    Json(float value); ///< Keeps its short form: 0.1f is written as 0.1.
    Json(double value) : mKind(Kind::Fraction), mFraction(value) {}
    Json(std::string value) : mKind(Kind::String), mString(std::move(value)) {}
    Json(std::string_view value) : Json(std::string(value)) {}
    Json(const char* value) : Json(std::string(value)) {}
    static Json Array(std::vector<Json> items = {});
    static Json Object(std::initializer_list<std::pair<std::string_view, Json>> members = {});

    /// Fails on text that is not JSON, or is absurdly large or deep.
    static Json Parse(std::string_view text);
    /// Compact. Bytes that are not UTF-8 become U+FFFD, numbers that are not finite null.
    std::string Dump() const;

    Kind GetKind() const { return mKind; }
    bool IsNull() const { return mKind == Kind::Null; }

    // Senders are careless about 7 and "7", so numbers and texts convert; anything else fails.
    bool AsBool() const;
    std::int64_t AsInteger() const;
    double AsDouble() const;
    std::string AsString() const;
    std::span<const Json> Items() const;       ///< Of an array.
    std::span<const std::string> Keys() const; ///< Of an object,
    std::span<const Json> Values() const;      ///< and its values in the same order.

    /// Null when the key is missing or this is no object. Of two equal keys the later counts.
    const Json& operator[](std::string_view key) const;
    const Json* Find(std::string_view key) const;

    Json& Add(Json item);                        ///< To an array; returns the item in its place.
    Json& Add(std::string_view key, Json value); ///< To an object, without looking for the key.
    Json& Set(std::string_view key, Json value); ///< Replaces or adds.

    bool operator==(const Json&) const = default;

private:
    void Expect(Kind kind) const;
    void DumpTo(std::string& text) const;

    Kind mKind = Kind::Null;
    std::int64_t mInteger = 0;
    double mFraction = 0;
    std::string mString;
    std::vector<std::string> mKeys;
    std::vector<Json> mItems;
};

} // namespace engine
