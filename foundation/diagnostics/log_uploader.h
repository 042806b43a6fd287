#pragma once

#include <string>

#include "engine/base/callback.h"
#include "foundation/prelude.h"

/// Sends files to the backend's kLogUploadPath or kBugReportPath, and deletes those that it has taken. The callback
/// hears once a file whether it has, up to the first for which there was no network. It hears nothing of an empty file,
/// or without a log folder.
namespace Zelto::LogUploader {

/// The host's log files, the newest last; without `isUploadCurFile` not that, as the host still writes to it. The
/// callback also hears whether this was the last answer.
void Upload(const std::string& path, Callback<bool, bool> callback, bool isUploadCurFile);

/// Writes the app's and the device's values into a file and sends that.
void ReportBugUpload(const std::string& path, Callback<bool> callback);

} // namespace Zelto::LogUploader
