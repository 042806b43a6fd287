#pragma once

#include "foundation/download/file_processor.h"

namespace Varnoki {

/// Unpacks a pack into the folder of its own name under `outputDir`. Whenever that folder exists it is complete, even
/// if the app was killed half-way.
class ZipFileProcessor : public FileProcessor
{
public:
    explicit ZipFileProcessor(std::string outputDir) : mOutputDir(std::move(outputDir)) {}

    bool Process(const std::string& id, const std::string& filePath, bool isNewFile) override;

private:
    std::string mOutputDir;
};

} // namespace Varnoki
