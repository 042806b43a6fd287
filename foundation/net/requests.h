#pragma once

#include "foundation/net/request.h"

// The backend's endpoints, all of them POST. What they answer is in replies.h.

namespace Zelto {

struct Account;

constexpr const char* kVersionCheckPath = "/api/version/update"; ///< An EasyRequest; answers an UpgradeInfo.
constexpr const char* kLogUploadPath = "/api/oss/upload/file";   ///< The forms of LogUploader.
constexpr const char* kBugReportPath = "/api/oss/report/bug";

struct VerificationCodeRequest : Request
{
    static constexpr const char* AREA_MAINLAND = "chinese_mainland";
    static constexpr const char* AREA_OVERSEAS = "overseas"; ///< The number then begins with its area code.

    VerificationCodeRequest(const std::string& phone, const std::string& area);
};

struct TestRequest : Request
{
    explicit TestRequest(const std::string& phone);
};

/// Answers a UserData.
struct UserLoginRequest : Request
{
    UserLoginRequest(const std::string& phone, const std::string& verifyCode);
};

/// Answers a UserData.
struct CheckSessionRequest : Request
{
    explicit CheckSessionRequest(const std::string& session);
};

struct SyncAccountProfileRequest : Request
{
    explicit SyncAccountProfileRequest(const Account& account);
};

struct DeleteAccountRequest : Request
{
    explicit DeleteAccountRequest(const std::string& session);
};

/// Answers a DownloadGameSaveResponseBody.
struct DownloadGameSaveRequest : Request
{
    /// For the account held now.
    explicit DownloadGameSaveRequest(const std::string& type);
    DownloadGameSaveRequest(const std::string& type, const std::string& session);
};

/// For the account held now.
struct UploadGameSaveRequest : Request
{
    UploadGameSaveRequest(const std::string& type, const std::string& content);
};

/// Answers a list of BookPayload.
struct BookListRequest : Request
{
    BookListRequest();
};

} // namespace Zelto
