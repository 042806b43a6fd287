/*
 * Gives each endpoint its path and JSON body, both fixed in the constructor. Sessions come either
 * from the caller or, through HeldSession, from the account held at that moment; a request built
 * earlier keeps its session when the account changes. The key names matter beyond the backend:
 * HttpClient looks up "session" in the body, and MaskSecrets hides values by the names "session",
 * "verify_code" and "phone".
 */
#include "foundation/net/requests.h"

#include "foundation/account/player_account_manager.h"

namespace Zelto {
namespace {

constexpr const char* kVerificationCodePath = "/api/member/verify/code";

std::string HeldSession()
{
    // Without an account the session is sent as an empty string, not left out, so the body keeps
    // its shape.
    const auto account = PlayerAccountManager::GetInstance().GetAccount();
    return account ? account->session : "";
}

} // namespace

VerificationCodeRequest::VerificationCodeRequest(const std::string& phone, const std::string& area)
    : Request(Method::POST, kVerificationCodePath, Json::Object({{"phone", phone}, {"area", area}}))
{
}

// Goes to the same endpoint as VerificationCodeRequest, but without an area.
TestRequest::TestRequest(const std::string& phone)
    : Request(Method::POST, kVerificationCodePath, Json::Object({{"phone", phone}}))
{
}

UserLoginRequest::UserLoginRequest(const std::string& phone, const std::string& verifyCode)
    : Request(Method::POST, "/api/member/login", Json::Object({{"phone", phone}, {"verify_code", verifyCode}}))
{
}

CheckSessionRequest::CheckSessionRequest(const std::string& session)
    : Request(Method::POST, "/api/member/session/check", Json::Object({{"session", session}}))
{
}

// Sends the whole profile, not just what changed, so the account must be filled in completely. Two
// keys differ from the field names in more than style: avatar goes as profile_photo, and ageRange
// as age_range.
SyncAccountProfileRequest::SyncAccountProfileRequest(const Account& account)
    : Request(Method::POST, "/api/member/info/update",
              Json::Object({{"session", account.session},
                            {"phone", account.phone},
                            {"name", account.name},
                            {"email", account.email},
                            {"sex", account.sex},
                            {"age", account.age},
                            {"age_range", account.ageRange},
                            {"profile_photo", account.avatar},
                            {"birthday", account.birthday}}))
{
}

DeleteAccountRequest::DeleteAccountRequest(const std::string& session)
    : Request(Method::POST, "/api/member/delete", Json::Object({{"session", session}}))
{
}

// Reads the held session once and passes it on, so both constructors build the same body.
DownloadGameSaveRequest::DownloadGameSaveRequest(const std::string& type) : DownloadGameSaveRequest(type, HeldSession())
{
}

DownloadGameSaveRequest::DownloadGameSaveRequest(const std::string& type, const std::string& session)
    : Request(Method::POST, "/api/user/game-process-archives/detail",
              Json::Object({{"session", session}, {"game_type", type}}))
{
}

// The content travels as one JSON string, whatever its own format, and belongs to the account held
// when the request is built, not when it is sent.
UploadGameSaveRequest::UploadGameSaveRequest(const std::string& type, const std::string& content)
    : Request(Method::POST, "/api/user/game-process-archives/update",
              Json::Object({{"session", HeldSession()}, {"game_type", type}, {"game_process_config", content}}))
{
}

BookListRequest::BookListRequest() : Request(Method::POST, "/api/book/list", Json::Object()) {}

} // namespace Zelto
