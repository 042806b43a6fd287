#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/storage/json.h"
#include "foundation/prelude.h"

namespace Zelto {

/// The codes of the envelope that the app tells apart; any other is a plain failure.
namespace BizCode {
constexpr int kOk = 100;
constexpr int kWrongVerificationCode = 101;
constexpr int kCodeNotSent = 121;
constexpr int kCodeAskedTooOften = 122;
} // namespace BizCode

struct EmptyResponseBody
{
    FIELDS()
};

/// A reply with a status below 400. Whether the backend did what was asked, its envelope says.
struct Response
{
    template <class T>
    struct BizBody
    {
        int code = 0;
        std::string message;
        std::optional<T> data;
        FIELDS(code, message, data)

        bool IsBizOk() const { return code == BizCode::kOk; }
    };

    std::int64_t code = 0; ///< The HTTP status.
    std::string body;

    /// None when the body is not JSON of that shape.
    template <class T = EmptyResponseBody>
    std::optional<BizBody<T>> GetBizBody() const
    {
        return TryFromJson<BizBody<T>>(body);
    }

    /// The backend's own codes begin at 100. Any other is the status of something on the way, be it busy, broken or a
    /// stranger's, and no answer to what was asked unless it denies access.
    bool IsRefusal() const
    {
        const auto envelope = GetBizBody<Json>();
        const int answer = envelope ? envelope->code : 0;
        return (answer > BizCode::kOk && answer < 200) || answer == 401 || answer == 403;
    }

    /// The envelope's data, whatever its code.
    template <class T>
    std::optional<T> GetDataBody() const
    {
        auto envelope = GetBizBody<T>();
        return envelope ? std::move(envelope->data) : std::nullopt;
    }
};

} // namespace Zelto
