#pragma once

struct SDL_Window;

namespace engine {

/// OpenGL ES 3 for the main thread. One lives at a time, and it outlives its painters and surfaces; textures may
/// outlive it. Making one fails, in plain words, where the machine has no OpenGL ES 3.
class GlContext
{
public:
    /// Without a display, for drawing into surfaces.
    GlContext();
    /// On a window that was made with SDL_WINDOW_OPENGL, after RequestAttributes().
    explicit GlContext(SDL_Window* window);
    GlContext(const GlContext&) = delete;
    ~GlContext();

    /// Call it between starting SDL's video and making the window.
    static void RequestAttributes();

private:
    void Open(SDL_Window* window);

    SDL_Window* mOwnWindow = nullptr;
    void* mContext = nullptr;
};

} // namespace engine
