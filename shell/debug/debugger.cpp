/*
 * Prepares the folder for the vision library's working images. Enable makes the folder, clears out
 * old files and only then names it to the library, together with the services whose images are to
 * be saved.
 */
#include "shell/debug/debugger.h"

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "foundation/prelude.h"
#include "foundation/utils/time_utils.h"
#include "recognition/native/zelto_lib_bridge.h"

namespace Zelto::Debugger {
namespace {

constexpr std::int64_t kImageLifeMs = 30 * 60 * 1000;
constexpr std::int64_t kSavingServices = ServiceBits::SERVICE_REFLECTOR | ServiceBits::SERVICE_BOOK |
                                         ServiceBits::SERVICE_PAINT | ServiceBits::SERVICE_LINE |
                                         ServiceBits::SERVICE_COLOR | ServiceBits::SERVICE_CARD |
                                         ServiceBits::SERVICE_ANIMAL_MATH;

} // namespace

std::string ImageFolder()
{
    return DataFolder() + "/algo";
}

void Enable()
{
    const std::string folder = ImageFolder();
    MakeFolder(folder);
    // File times are in ticks, so the limit is converted before comparing. At 10:00, files last
    // written before 9:30 are deleted; a file whose details can't be read is kept.
    const std::int64_t oldest = TimeUtils::MillisecondsToTicks(TimeUtils::TimeInMillseconds() - kImageLifeMs);
    for (const std::string& file : ListFiles(folder))
        if (const auto info = InfoOfFile(file); info && info->writeTicks < oldest)
            DeletePath(file);
    ZeltoLibBridge::zeltoopt_set_image_save_path(folder, kSavingServices);
}

} // namespace Zelto::Debugger
