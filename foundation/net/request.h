#pragma once

#include <string>

#include "engine/storage/json.h"
#include "foundation/prelude.h"

namespace Zelto {

/// One call of the backend. The endpoints are in requests.h.
class Request
{
public:
    enum class Method
    {
        POST,
        GET
    };

    Method GetMethod() const { return mMethod; }
    const std::string& GetPath() const { return mPath; } ///< Begins with "/".
    const Json& GetBody() const { return mBody; }

protected:
    Request(Method method, std::string path, Json body)
        : mMethod(method), mPath(std::move(path)), mBody(std::move(body))
    {
    }

private:
    Method mMethod;
    std::string mPath;
    Json mBody;
};

struct EmptyRequestBody
{
    FIELDS()
};

/// For an endpoint without a class of its own. The body is any record.
struct EasyRequest : Request
{
    explicit EasyRequest(std::string path) : EasyRequest(Method::GET, std::move(path)) {}

    template <class Body = EmptyRequestBody>
    EasyRequest(Method method, std::string path, const Body& body = {})
        : Request(method, std::move(path), ToJsonValue(body))
    {
    }
};

} // namespace Zelto
