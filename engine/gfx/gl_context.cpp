#include "engine/gfx/gl_context.h"

#include <SDL.h>
#include <malloc.h>

#include "engine/base/failure.h"
#include "engine/gfx/gpu_picture.h"

namespace engine {
namespace {

constexpr int kLargestBlockOnHeap = 128 << 10;
constexpr int kMostFreeBytesKept = 8 << 20; ///< In the heap of each thread that takes memory.

/// A driver that draws in software takes and frees megabytes of small blocks each frame. Were they given back to the
/// system, every page of them would be faulted in again, which costs more than the drawing. Pictures do go back: a heap
/// where they come and go stays as large as all scenes together have made it.
void TuneFreedMemory()
{
    mallopt(M_MMAP_THRESHOLD, kLargestBlockOnHeap);
    mallopt(M_TRIM_THRESHOLD, kMostFreeBytesKept);
}

} // namespace

GlContext::GlContext()
{
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        Fail("Drawing without a display is not possible here: {}", SDL_GetError());
    RequestAttributes();
    mOwnWindow = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    Open(mOwnWindow);
}

GlContext::GlContext(SDL_Window* window)
{
    Open(window);
}

GlContext::~GlContext()
{
    GlTexture::ForgetAll();
    SDL_GL_DeleteContext(mContext);
    if (mOwnWindow) {
        SDL_DestroyWindow(mOwnWindow);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
}

void GlContext::RequestAttributes()
{
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const auto channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
        SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
}

void GlContext::Open(SDL_Window* window)
{
    TuneFreedMemory();
    mContext = window ? SDL_GL_CreateContext(window) : nullptr;
    if (!mContext)
        Fail("This machine offers no OpenGL ES 3: {}", SDL_GetError());
}

} // namespace engine

#ifdef __SANITIZE_ADDRESS__
// The graphics driver's statics would read as leaks once it is unloaded. Keeping it loaded hides none of ours.
extern "C" int dlclose(void*)
{
    return 0;
}

// The leak check of g++ 12 now and then misjudges the driver's thread-local memory, and crashes on it.
// The smaller quarantine saves the tests much of their time in page faults.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0:quarantine_size_mb=32";
}
#endif
