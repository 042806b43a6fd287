#pragma once

#include <string>

namespace Varnoki {

/// What is done with a downloaded file once its sum is right.
struct FileProcessor
{
    virtual ~FileProcessor() = default;

    /// Runs on a worker thread. `isNewFile` is false when the file was downloaded earlier. Returns its success; for
    /// want of room it fails with DiskFull.
    virtual bool Process(const std::string& id, const std::string& filePath, bool isNewFile) = 0;
};

} // namespace Varnoki
