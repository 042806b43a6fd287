#include "foundation/download/zip_file_processor.h"

#include <mutex>

#include "engine/base/failure.h"
#include "engine/codec/zip.h"
#include "engine/storage/files.h"
#include "engine/storage/output_file.h"
#include "foundation/log/log.h"

namespace Varnoki {
namespace {

/// Packs are built and taken apart in here, and pass between it and their place by renaming.
constexpr const char* kWorkshopFolder = "/.unpacking";

template <class Step>
bool SucceedsOrLogs(Step step)
{
    try {
        step();
        return true;
    } catch (const DiskFull&) {
        throw;
    } catch (const Failure& failure) {
        Utils::Log::E(failure.what());
        return false;
    }
}

} // namespace

bool ZipFileProcessor::Process(const std::string&, const std::string& filePath, bool isNewFile)
{
    // A page that was left and opened again asks while its first unpacking still runs.
    static std::mutex unpacking;
    const std::lock_guard turn(unpacking);

    const std::string fileName = FileNameOf(filePath), name = fileName.substr(0, fileName.rfind('.'));
    if (!IsPlainFileName(name)) {
        Utils::Log::E("The pack \"{}\" has no name for its folder", fileName);
        return false;
    }
    const std::string target = mOutputDir + "/" + name, workshop = mOutputDir + kWorkshopFolder;
    if (!isNewFile && !ListFiles(target).empty())
        return true;

    const auto unpack = [&](ZipArchive::Check check) {
        return SucceedsOrLogs([&] {
            DeletePath(workshop);
            ZipArchive::FromFile(filePath, check).UnpackInto(workshop + "/new");
        });
    };
    bool isUnpacked = false;
    try {
        isUnpacked = unpack(ZipArchive::Check::Strict) || unpack(ZipArchive::Check::Lenient);
    } catch (const DiskFull&) {
        DeletePath(workshop);
        throw;
    }
    const bool isInPlace = SucceedsOrLogs([&] {
        if (FolderExists(target))
            MovePath(target, workshop + "/old");
        if (isUnpacked)
            MovePath(workshop + "/new", target);
    });
    SucceedsOrLogs([&] { DeletePath(workshop); });
    return isUnpacked && isInPlace;
}

} // namespace Varnoki
