/*
 * Parses, holds and prints JSON values. Parse checks the size, then nlohmann's event parser drives
 * a JsonBuilder, which puts each value into the tree as it arrives; Dump walks the tree
 * recursively into one string. One class serves every kind: mInteger holds truth values as well as
 * integers, and mItems holds list items as well as the values of an object, whose keys stand at
 * the same index in mKeys. The reading methods convert between simple kinds where they can and
 * otherwise fail through Expect.
 */
#include "engine/storage/json_value.h"

#include <array>
#include <cmath>

#include <nlohmann/json.hpp>

#include "engine/base/failure.h"
#include "engine/base/parse_number.h"
#include "engine/codec/utf8.h"

namespace engine {
namespace {

constexpr size_t kMaxJsonBytes = 64 << 20;
constexpr size_t kMaxJsonValues = 2'000'000;
constexpr size_t kMaxJsonDepth = 128;
// Indexed by Json::Kind, so the order must follow that enumeration.
constexpr std::array kJsonKindNames{"null", "a truth value", "a number", "a number", "a text", "a list", "an object"};

/// Receives the parser's events, which come without recursion, so the limits hold before any harm is done.
class JsonBuilder
{
public:
    Json root;

    bool null() { return Place({}); }
    bool boolean(bool value) { return Place(value); }
    bool number_integer(std::int64_t value) { return Place(value); }
    // 9223372036854775808 is one more than an int64 can hold and becomes a fraction, which keeps
    // its size but not each digit.
    bool number_unsigned(std::uint64_t value) { return Place(value > INT64_MAX ? Json(double(value)) : Json(value)); }
    bool number_float(double value, const std::string&) { return Place(value); }
    bool string(std::string& value) { return Place(std::move(value)); }
    bool binary(nlohmann::json::binary_t&) { return false; }
    bool start_object(size_t) { return Open(Json::Object()); }
    bool start_array(size_t) { return Open(Json::Array()); }
    bool end_object() { return Close(); }
    bool end_array() { return Close(); }

    // Holds the name until its value arrives. A nested object may overwrite it, since the outer
    // value has already been inserted under its own name by then.
    bool key(std::string& name)
    {
        mKey = std::move(name);
        return true;
    }

    // The parser's own message quotes the text, which may hold a secret.
    bool parse_error(size_t position, const std::string&, const std::exception&)
    {
        Fail("The text is not JSON at byte {}", position);
    }

private:
    // Returns the value in its final place in the tree, which Open needs for its pointer. Lists
    // and objects count towards the limit as one value each, besides what they hold.
    Json& Insert(Json value)
    {
        if (++mCount > kMaxJsonValues)
            Fail("JSON with more than {} values is refused", kMaxJsonValues);
        // With nothing open, this is the outermost value.
        if (mOpen.empty())
            return root = std::move(value);
        Json& parent = *mOpen.back();
        return parent.GetKind() == Json::Kind::Array ? parent.Add(std::move(value))
                                                     : parent.Add(mKey, std::move(value));
    }

    bool Place(Json value)
    {
        Insert(std::move(value));
        return true;
    }

    bool Open(Json container)
    {
        // 128 open containers are accepted and the next one fails. This also bounds the recursion
        // of DumpTo for parsed values.
        if (mOpen.size() == kMaxJsonDepth)
            Fail("JSON nested deeper than {} is refused", kMaxJsonDepth);
        // The pointer stays valid while the container is open: new values go only to the innermost
        // one, so the vectors that hold the open containers don't grow meanwhile.
        mOpen.push_back(&Insert(std::move(container)));
        return true;
    }

    bool Close()
    {
        mOpen.pop_back();
        return true;
    }

    std::vector<Json*> mOpen;
    std::string mKey;
    size_t mCount = 0;
};

void AppendQuoted(std::string& text, std::string_view value)
{
    text += '"';
    while (!value.empty()) {
        switch (const char32_t character = TakeCodePoint(value)) {
        case '"': text += "\\\""; break;
        case '\\': text += "\\\\"; break;
        case '\n': text += "\\n"; break;
        case '\r': text += "\\r"; break;
        case '\t': text += "\\t"; break;
        default:
            if (character < ' ')
                text += fmt::format("\\u{:04x}", unsigned(character));
            else
                AppendUtf8(text, character);
        }
    }
    text += '"';
}

} // namespace

// Widening 0.1f directly would give 0.10000000149011612. Printing the float gives its shortest
// digits, "0.1", and these are parsed as a double; the plain widening remains for what doesn't
// parse.
Json::Json(float value)
    : mKind(Kind::Fraction), mFraction(ParseNumber<double>(fmt::format("{}", value)).value_or(value))
{
}

Json Json::Array(std::vector<Json> items)
{
    Json array;
    array.mKind = Kind::Array;
    array.mItems = std::move(items);
    return array;
}

Json Json::Object(std::initializer_list<std::pair<std::string_view, Json>> members)
{
    Json object;
    object.mKind = Kind::Object;
    for (const auto& [key, value] : members)
        object.Add(key, value);
    return object;
}

Json Json::Parse(std::string_view text)
{
    if (text.size() > kMaxJsonBytes)
        Fail("JSON of {} bytes is refused", text.size());
    JsonBuilder builder;
    // The result can be ignored, because the builder reports bad text and broken limits by
    // throwing.
    nlohmann::json::sax_parse(text, &builder);
    return std::move(builder.root);
}

std::string Json::Dump() const
{
    std::string text;
    DumpTo(text);
    return text;
}

void Json::DumpTo(std::string& text) const
{
    switch (mKind) {
    case Kind::Null: text += "null"; break;
    case Kind::Bool: text += mInteger ? "true" : "false"; break;
    case Kind::Integer: text += std::to_string(mInteger); break;
    case Kind::String: AppendQuoted(text, mString); break;
    case Kind::Fraction: {
        const std::string digits = std::isfinite(mFraction) ? fmt::format("{}", mFraction) : "null";
        text += digits;
        // A whole fraction such as 3.0 prints as "3" and would be read back as an integer. The
        // ".0" keeps its kind, on which the preferences rely when they compare kinds. "1e+20" and
        // "null" contain other characters and stay as they are.
        if (digits.find_first_not_of("-0123456789") == std::string::npos)
            text += ".0";
        break;
    }
    case Kind::Array:
    case Kind::Object:
        text += mKind == Kind::Array ? '[' : '{';
        for (size_t i = 0; i < mItems.size(); ++i) {
            if (i > 0)
                text += ',';
            if (mKind == Kind::Object) {
                AppendQuoted(text, mKeys[i]);
                text += ':';
            }
            mItems[i].DumpTo(text);
        }
        text += mKind == Kind::Array ? ']' : '}';
    }
}

void Json::Expect(Kind kind) const
{
    if (mKind != kind)
        Fail("Expected {}, found {}", kJsonKindNames[size_t(kind)], kJsonKindNames[size_t(mKind)]);
}

bool Json::AsBool() const
{
    // An integer passes too: 0 is false, anything else true. Fractions and texts fail.
    if (mKind != Kind::Integer)
        Expect(Kind::Bool);
    return mInteger != 0;
}

std::int64_t Json::AsInteger() const
{
    if (mKind == Kind::Integer)
        return mInteger;
    // Tried before the way through double, which can't hold every integer above 2^53.
    if (const auto number = mKind == Kind::String ? ParseNumber<std::int64_t>(mString) : std::nullopt)
        return *number;
    const double number = AsDouble();
    // Written as a negation so that NaN is refused too. Converting a double outside the range of
    // int64 would be undefined.
    if (!(std::abs(number) < 0x1p63))
        Fail("The number {} is too large", number);
    // Drops the digits after the point: 7.9 gives 7 and -7.9 gives -7.
    return std::int64_t(number);
}

double Json::AsDouble() const
{
    if (mKind == Kind::Integer)
        return double(mInteger);
    if (const auto number = mKind == Kind::String ? ParseNumber<double>(mString) : std::nullopt)
        return *number;
    // Texts that aren't numbers end here as well, with "Expected a number, found a text".
    Expect(Kind::Fraction);
    return mFraction;
}

std::string Json::AsString() const
{
    // Gives the JSON spelling: 7 becomes "7", 3.0 "3.0" and true "true". Null, lists and objects
    // fail.
    if (mKind == Kind::Integer || mKind == Kind::Fraction || mKind == Kind::Bool)
        return Dump();
    Expect(Kind::String);
    return mString;
}

// A view into this value, as with Keys and Values; adding to the value may invalidate it.
std::span<const Json> Json::Items() const
{
    Expect(Kind::Array);
    return mItems;
}

std::span<const std::string> Json::Keys() const
{
    Expect(Kind::Object);
    return mKeys;
}

std::span<const Json> Json::Values() const
{
    Expect(Kind::Object);
    return mItems;
}

const Json* Json::Find(std::string_view key) const
{
    // Runs backwards so that the last of equal keys wins. A list has no keys, so nothing is found
    // in it. The cost grows with the number of keys.
    for (size_t i = mKeys.size(); i-- > 0;)
        if (mKeys[i] == key)
            return &mItems[i];
    return nullptr;
}

const Json& Json::operator[](std::string_view key) const
{
    // Lives as long as the program, so lookups can be chained: a missing "data" gives null, and
    // asking that for "name" gives null again.
    static const Json null;
    const Json* found = Find(key);
    return found ? *found : null;
}

Json& Json::Add(Json item)
{
    Expect(Kind::Array);
    // The reference holds until the next Add to this value, which may move the items.
    return mItems.emplace_back(std::move(item));
}

Json& Json::Add(std::string_view key, Json value)
{
    Expect(Kind::Object);
    mKeys.emplace_back(key);
    return mItems.emplace_back(std::move(value));
}

Json& Json::Set(std::string_view key, Json value)
{
    // Find gives a pointer to const; its distance from the first item is the index of the item to
    // replace. Where a key occurs twice, only the later value changes.
    if (const Json* found = Find(key))
        return mItems[found - mItems.data()] = std::move(value);
    return Add(key, std::move(value));
}

} // namespace engine
