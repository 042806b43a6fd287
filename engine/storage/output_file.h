#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/failure.h"

namespace engine {

/// What a write fails with when there is no room left.
struct DiskFull : Failure
{
    using Failure::Failure;
};

/// Fails at once where so many bytes would find no room, before any of them is fetched or written.
void RequireRoom(const std::string& folder, std::uint64_t bytes);

/// A file that is written piece by piece. Makes its folder; fails with the path and the reason.
class OutputFile
{
public:
    enum class Mode
    {
        Replace,
        Append
    };

    explicit OutputFile(std::string path, Mode mode = Mode::Replace);
    OutputFile(const OutputFile&) = delete;
    ~OutputFile();

    void Write(std::string_view bytes);
    /// Returns when the bytes would survive a power cut.
    void Sync();

private:
    std::string mPath;
    int mDescriptor;
};

} // namespace engine
