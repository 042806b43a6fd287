#pragma once

#include "engine/storage/json.h"
#include "foundation/prelude.h"

namespace Varnoki::Utils::Json {

/// The text of a file; none, with a log line, when it is missing or empty.
std::optional<std::string> TextOfFile(const std::string& path);

/// None, with a log line, when the file is missing or empty. Fails when it is not the JSON of a T.
template <class T>
std::optional<T> ParseFromFile(const std::string& path)
{
    const std::optional<std::string> text = TextOfFile(path);
    return text ? FromJson<std::optional<T>>(*text) : std::nullopt;
}

/// A list at the top level is read like any other value.
template <class T>
T ArrayFromJson(std::string_view json)
{
    return FromJson<T>(json);
}

} // namespace Varnoki::Utils::Json

namespace Zelto {
using Varnoki::Utils::Json::ArrayFromJson;
using Varnoki::Utils::Json::ParseFromFile;
} // namespace Zelto
