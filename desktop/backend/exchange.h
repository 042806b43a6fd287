#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/storage/json_value.h"

// A request and its answer, apart from the HTTP library.

namespace desk {

struct Call
{
    struct Part
    {
        std::string content, fileName, contentType;
    };

    std::string method;
    std::string path;
    std::map<std::string, std::string> headers;
    std::string body;
    std::map<std::string, Part> form;
    std::int64_t time = 0; ///< Seconds since 1970.
};

struct Answer
{
    int status = 200;
    std::string contentType = "application/json;charset=utf-8";
    std::string body;
    std::string file;     ///< Sent instead of the body.
    std::string location; ///< Where a redirect leads.
    bool isEndless = false;
};

/// The form of every answer of the API; code 100 is success.
inline Answer Envelope(int code, std::string_view message, engine::Json data = {})
{
    return {.body = engine::Json::Object({{"code", code}, {"message", message}, {"data", std::move(data)}}).Dump()};
}

} // namespace desk
