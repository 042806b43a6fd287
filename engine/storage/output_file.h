#pragma once

#include <string>
#include <string_view>

namespace engine {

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
