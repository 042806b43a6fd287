#pragma once

#include <cstdint>
#include <cstring>
#include <functional>
#include <list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/names.h"
#include "foundation/prelude.h"

/// What crosses between the app and the vision library. Nothing that comes from there is trusted.
namespace Zelto::MarshalHelper {

/// Main thread. A copy of a callback table that is never freed: the library may call through it at any later time.
template <class Table>
const Table* ConvertObjToPtr(const Table& table)
{
    static auto& kept = *new std::list<Table>;
    for (const Table& earlier : kept)
        if (std::memcmp(&earlier, &table, sizeof table) == 0)
            return &earlier;
    return &kept.emplace_back(table);
}

/// Runs the body of an entry point, and lets no exception through to the library. If the body refuses what it was
/// handed, that is logged as "Refused a `what` …", and the message for the failure handlers is returned.
std::optional<std::string> Take(std::string_view what, const std::function<void()>& body);

/// Null reads as empty.
std::string Text(const char* text);
/// A text that is stored inline. It ends at its first NUL, or with its field.
std::string InlineText(std::span<const char> field);

/// The member's name, or the number where there is no such member.
template <class Enum>
std::string NameOf(Enum value)
{
    const auto& names = kEnumNames<Enum>;
    const bool isNamed = size_t(value) < names.size() && !names[size_t(value)].empty();
    return isNamed ? std::string(names[size_t(value)]) : std::to_string(int32_t(value));
}

// The rest refuses what can't be right, and is for use inside Take. Without a `message` the reason serves as one.

[[noreturn]] void Refuse(std::string reason, const char* message = nullptr);
void CheckCount(const void* first, int32_t count);
void CheckFinite(std::span<const float> numbers);
void CheckPicture(const uint8_t* bytes, int32_t size, const char* message);
std::vector<float> NumbersAt(const float* first, int32_t count);

template <class Enum>
void CheckMember(Enum value, Enum first, Enum last)
{
    if (value < first || value > last)
        Refuse("the enumeration value " + std::to_string(int32_t(value)) + " is unknown");
}

template <class Record>
const Record& RecordAt(const Record* record, const char* message = nullptr)
{
    if (!record)
        Refuse("its record is missing", message);
    return *record;
}

template <class Record>
std::span<const Record> ListAt(const Record* first, int32_t count)
{
    CheckCount(first, count);
    return {first, size_t(count)};
}

} // namespace Zelto::MarshalHelper
