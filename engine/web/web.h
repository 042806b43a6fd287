#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace engine {

/// One part of a multipart form: a text field, or with a file name a file.
struct FormPart
{
    std::string name;
    std::string content;
    std::string fileName;
    std::string contentType;
};

enum class WebMethod
{
    Get,
    Post
};

struct WebRequest
{
    std::string url; ///< http or https; certificates are always checked. Redirects are followed, a POST's to its host.
    WebMethod method = WebMethod::Get;
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;           ///< What a POST sends,
    std::vector<FormPart> form; ///< unless it has a form.
    double timeLimit = 45;      ///< Seconds for the whole exchange; for a file, without a new byte.
    std::string saveAs;         ///< Streams the answer into this file, whose folder is made, unless it tells an error.
    bool goesOn = false;        ///< Asks only for what that file lacks.
};

enum class WebOutcome
{
    Answered,     ///< With any status.
    NetworkError, ///< No connection, a peer that isn't trusted, a connection lost, the time limit.
    DiskFull,     ///< We broke it off, as its file finds no room.
    Unfinished    ///< We broke it off: the answer is absurdly large, or its file cannot be written.
};

struct WebReply
{
    WebOutcome outcome = WebOutcome::Unfinished;
    int status = 0;
    std::string body;
    std::string error; ///< Why there is no answer.

    bool IsOk() const { return outcome == WebOutcome::Answered && status < 400; }
};

struct WebSettings
{
    std::string trustedCertificate; ///< A PEM file that is trusted instead of the system's authorities.
    std::string connectTo;          ///< "ADDRESS:PORT" that stands in for every host, whose name is still checked.
};

/// Holds for the transfers that begin afterwards.
void SetWebSettings(WebSettings settings);

/// On the stepped clock a request tells its UTC in milliseconds, and a server that wants to be slow answers at once
/// and tells the seconds that it would have taken.
constexpr const char* kSteppedTimeHeader = "Stepped-Time";
constexpr const char* kSteppedDelayHeader = "Stepped-Delay";

} // namespace engine
