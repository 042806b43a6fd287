#include "engine/video/ffmpeg.h"

#include "engine/base/failure.h"

#include <utility>

#include <dlfcn.h>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace engine {
namespace {

// It needs the other two, so their functions are found through it.
constexpr const char* kFormatLibrary = "libavformat.so." AV_STRINGIFY(LIBAVFORMAT_VERSION_MAJOR);

thread_local bool sHasComplained = false;

Ffmpeg LoadFfmpeg()
{
#ifdef __SANITIZE_ADDRESS__
    const __lsan::ScopedDisabler notOurs; // One of the libraries loses a few bytes as it is loaded.
#endif
    void* library = dlopen(kFormatLibrary, RTLD_LAZY);
    Ffmpeg av;
#define FFMPEG_FIND(name)                                                                                              \
    if (!library || !(av.name = reinterpret_cast<decltype(av.name)>(dlsym(library, #name))))                           \
        Fail("{} is not installed", kFormatLibrary);
    FFMPEG_FUNCTIONS(FFMPEG_FIND)
#undef FFMPEG_FIND
    av.av_log_set_callback([](void*, int level, const char*, va_list) { sHasComplained |= level <= AV_LOG_ERROR; });
    return av;
}

} // namespace

const Ffmpeg& Ffmpeg::Get()
{
    static const Ffmpeg av = LoadFfmpeg();
    return av;
}

bool Ffmpeg::TakeComplaint()
{
    return std::exchange(sHasComplained, false);
}

} // namespace engine
