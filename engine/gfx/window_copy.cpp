/*
 * Keeps an upside-down copy of a source framebuffer and shows it in a target. NoteChange() gathers
 * what was drawn into one rectangle; Show() brings just that rectangle into the copy and then
 * blits the whole copy out. Both blits turn the rows round, so the picture arrives upright.
 */
#include "engine/gfx/window_copy.h"

#include <algorithm>
#include <utility>

#include <GLES3/gl3.h>

#include <GLES2/gl2ext.h> // takes its types from gl3.h

namespace engine {
namespace {

/// Turns the rows round.
void Blit(unsigned from, const PixelRect& part, unsigned to, int left, int bottom)
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    // The source's upper and lower edges are given in swapped order, which makes OpenGL mirror the
    // rows.
    glBlitFramebuffer(part.x, part.y + part.height, part.x + part.width, part.y, left, bottom, left + part.width,
                      bottom + part.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

} // namespace

WindowCopy::~WindowCopy()
{
    glDeleteFramebuffers(1, &mFramebuffer);
    glDeleteTextures(1, &mTexture);
}

void WindowCopy::NoteChange(unsigned framebuffer, const PixelRect& part)
{
    if (framebuffer != mSource)
        return;
    // The changes grow into one enclosing rectangle: 10 x 10 at 0, 0 and 10 x 10 at 20, 5 become
    // 30 x 15 at 0, 0. The first change encloses just itself.
    const PixelRect before = mChanged.value_or(part);
    const int left = std::min(before.x, part.x), bottom = std::min(before.y, part.y);
    mChanged = {left, bottom, std::max(before.x + before.width, part.x + part.width) - left,
                std::max(before.y + before.height, part.y + part.height) - bottom};
}

void WindowCopy::Show(unsigned source, unsigned target, const PixelRect& to)
{
    const PixelSize size{to.width, to.height};
    // The exchange stands first so that the new source is remembered whatever the size. Fresh
    // storage has no defined contents, hence the full rectangle as changed.
    if (std::exchange(mSource, source) != source || mSize != size) {
        Make(size);
        mChanged = {0, 0, size.width, size.height};
    }
    if (const auto part = std::exchange(mChanged, std::nullopt)) {
        // The scissor box would also clip this blit, although it is not meant for the copy.
        glDisable(GL_SCISSOR_TEST);
        // The part lands mirrored: in a height of 100, rows 10 to 30 of the source go to 70 to 90.
        Blit(source, *part, mFramebuffer, part->x, size.height - part->y - part->height);
        glEnable(GL_SCISSOR_TEST);
    }
    Blit(mFramebuffer, {0, 0, size.width, size.height}, target, to.x, to.y);
    // The blit left the copy bound for reading; this binds the target for both reading and
    // drawing.
    glBindFramebuffer(GL_FRAMEBUFFER, target);
}

void WindowCopy::Make(PixelSize size)
{
    mSize = size;
    if (mTexture == 0) {
        glGenTextures(1, &mTexture);
        glGenFramebuffers(1, &mFramebuffer);
    }
    glBindTexture(GL_TEXTURE_2D, mTexture);
    glBindFramebuffer(GL_FRAMEBUFFER, mFramebuffer);
    // A driver that doesn't know the windows' order gets the usual one.
    for (const GLenum order : {GL_BGRA_EXT, GL_RGBA}) {
        glTexImage2D(GL_TEXTURE_2D, 0, GLint(order), size.width, size.height, 0, order, GL_UNSIGNED_BYTE, nullptr);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, mTexture, 0);
        if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE)
            break;
    }
}

} // namespace engine
