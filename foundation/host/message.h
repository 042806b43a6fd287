#pragma once

#include <string>

#include "engine/storage/json.h"
#include "foundation/prelude.h"
#include "foundation/utils/base64.h"

namespace Varnoki {

/// How a record travels inside an envelope: as the Base64 of its JSON.
struct JsonMessage
{
    template <Record T>
    static std::string ToString(const T& record)
    {
        return Utils::Base64::Encode(ToJson(record));
    }

    template <Record T>
    static T FromString(std::string_view text)
    {
        return FromJson<T>(Utils::Base64::Decode(text));
    }
};

/// The envelope in which everything passes between the app and its host.
struct Message
{
    std::string schema;  ///< One of Zelto::MessageSchemas.
    std::string message; ///< A plain text, a JsonMessage, or nothing.
    FIELDS(schema, message)

    Message() = default;
    explicit Message(std::string schema, std::string text = {}) : schema(std::move(schema)), message(std::move(text)) {}
    template <Record T>
    Message(std::string schema, const T& payload) : Message(std::move(schema), JsonMessage::ToString(payload))
    {
    }

    std::string ToString() const;
    const std::string& GetMessage() const { return message; }
    /// Fails when the payload is not such a record.
    template <Record T>
    T GetData() const
    {
        return JsonMessage::FromString<T>(message);
    }

    // Nothing calls what follows.
    /// Another name of GetData.
    template <Record T>
    T GetJsonMessage() const
    {
        return GetData<T>();
    }
};

/// A request, or the reply that carries its id.
struct UniqueMessage
{
    std::string id;
    std::string data;
    FIELDS(id, data)

    UniqueMessage() = default;
    /// With a new id.
    explicit UniqueMessage(std::string data);
    UniqueMessage(std::string id, std::string data) : id(std::move(id)), data(std::move(data)) {}
};

} // namespace Varnoki

namespace Zelto {
using Varnoki::Message;
}
