/*
 * Draws thousands of tweened sprites through the engine, draws the same quads with a minimal GL
 * loop, and reports what the engine costs beside that loop. In each pass RunFrame moves the
 * sprites, DrawScene and the painter draw them, and BareLoop then copies their new transforms and
 * alphas into vertices of its own. That order matters: quads taken before RunFrame would be a
 * frame behind. The pass times are thread time, reduced to medians after the warm-up. WallOfRun
 * then repeats both kinds of drawing by wall clock, using the painter and the sprites that the
 * main loop leaves behind.
 */
#include <algorithm>
#include <array>
#include <cstdlib>

#include <GLES3/gl3.h>

#include "engine/base/random.h"
#include "engine/device/screen.h"
#include "engine/gfx/gl_context.h"
#include "engine/motion/tween.h"
#include "engine/time/frame.h"
#include "engine/ui/canvas.h"
#include "engine/ui/draw_scene.h"
#include "engine/ui/image.h"
#include "tests/bench/bench.h"

namespace bench {
namespace {

using namespace engine;

constexpr int kUsualSpriteCount = 5000;
constexpr int kSpritesInAGroup = 50;
constexpr int kSpritePixels = 16;
constexpr int kSpriteWarmUpFrames = 30, kSpriteFrames = 300;
constexpr Color kSpriteBackground{0.1f, 0.1f, 0.3f};

// The positions arrive in clip space, so nothing is left to transform here. Locations 0 and 1 must
// match the attributes that the BareLoop constructor sets up.
constexpr const char* kBareVertexShader = R"(#version 300 es
layout(location = 0) in vec4 positionAndUv;
layout(location = 1) in vec4 color;
out vec2 uv;
out vec4 tint;
void main() { uv = positionAndUv.zw; tint = color; gl_Position = vec4(positionAndUv.xy, 0.0, 1.0); })";

// GLSL ES gives fragment shaders no default precision for floats, so without the precision line
// this does not compile. The sampler is never set and so stays 0, which is texture unit 0.
constexpr const char* kBareFragmentShader = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
in vec2 uv;
in vec4 tint;
out vec4 result;
void main() { result = texture(picture, uv) * tint; })";

std::vector<Ref<Image>> MakeMovingSprites(int count, const SpritePtr& sprite)
{
    RandomStream numbers;
    // Offsets cover 90% of each side: on a side of 1000 units they run from -450 to 450.
    const Vec2 reach = CanvasSize() * 0.45f;
    const auto anywhere = [&] { return Vec2{numbers.Between(-reach.x, reach.x), numbers.Between(-reach.y, reach.y)}; };
    const auto seconds = [&] { return numbers.Between(1, 3); };
    // Endless loops keep every tween running however many frames are measured, so the load does
    // not fall off during the run.
    const auto forEver = [](const Tween& tween) { tween.SetLoops(kEndless, Loop::BackAndForth); };
    // The size in canvas units that covers 16 screen pixels. On a screen twice as high as the
    // canvas it is 8 units.
    const float size = kSpritePixels * kCanvasHeight / Screen().height;

    const Ref<Object> canvas = Object::Make("Canvas");
    canvas->Add<Canvas>();
    Ref<Object> group;
    std::vector<Ref<Image>> images;
    for (int number = 0; number < count; ++number) {
        // Number 0 passes this test too, so the first sprite already has a group. The usual 5000
        // sprites make 100 groups.
        if (number % kSpritesInAGroup == 0)
            group = Object::Make("Group", canvas);
        const Ref<Object> object = Object::Make("Sprite", group);
        object->SetSize({size, size});
        object->SetAnchoredPosition(anywhere());
        images.push_back(object->Add<Image>());
        // All images share one sprite and thus one texture; the single batch that RunSprites
        // counts on needs this.
        images.back()->sprite = sprite;

        forEver(TweenAnchoredPosition(object, anywhere(), seconds()));
        // Taken as given, 350 degrees is almost a full circle. The shortest way there would be 10
        // degrees backwards.
        forEver(TweenAngles(object, {0, 0, 350}, seconds(), Turn::AsGiven));
        forEver(TweenScale(object, numbers.Between(0.5f, 1.5f), seconds()));
        forEver(TweenAlpha(images.back(), 0.3f, seconds()));
    }
    return images;
}

/// The measure: ready-made quads, one upload and one call a frame.
class BareLoop
{
public:
    // A GL context must be current before this runs, as the member initializer of mProgram already
    // calls GL. The count fixes the size of the index buffer, so TakeQuadsOf must not be given
    // more images than that.
    BareLoop(const Bitmap& picture, int count)
    {
        for (const auto& [stage, source] :
             {std::pair(GL_VERTEX_SHADER, kBareVertexShader), std::pair(GL_FRAGMENT_SHADER, kBareFragmentShader)}) {
            const GLuint shader = glCreateShader(stage);
            glShaderSource(shader, 1, &source, nullptr);
            glCompileShader(shader);
            glAttachShader(mProgram, shader);
        }
        glLinkProgram(mProgram);

        glGenTextures(1, &mTexture);
        glBindTexture(GL_TEXTURE_2D, mTexture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, picture.width, picture.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     picture.pixels.data());
        // The default filter reads mipmaps. With level 0 alone the texture would then be
        // incomplete and sample as black.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);

        std::vector<GLuint> indices;
        // Two triangles share the diagonal from corner 0 to corner 2. Quad 1, for example, gets 4,
        // 5, 6, 4, 6, 7.
        for (int quad = 0; quad < count; ++quad)
            for (const int corner : {0, 1, 2, 0, 2, 3})
                indices.push_back(4 * quad + corner);
        glGenVertexArrays(1, &mVertexArray);
        glGenBuffers(2, mBuffers);
        // The vertex array has to be bound first, because it records the element buffer and the
        // attribute layout that follow. Draw then needs only to bind it again.
        glBindVertexArray(mVertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, mBuffers[0]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mBuffers[1]);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(GLuint), indices.data(), GL_STATIC_DRAW);
        glEnableVertexAttribArray(0);
        glEnableVertexAttribArray(1);
        glVertexAttribPointer(0, 4, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
        // GL_TRUE scales the bytes from 0..255 to 0..1, the range in which the shader multiplies
        // them.
        glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                              reinterpret_cast<void*>(offsetof(Vertex, color)));
    }

    void TakeQuadsOf(const std::vector<Ref<Image>>& images)
    {
        // Clip space is 2 units wide, from -1 to 1. A world point half a canvas width to the right
        // of the origin therefore lands at x = 1, the right edge.
        const Vec2 worldToView{2 * kCanvasUnitsPerWorldUnit / CanvasSize().x,
                               2 * kCanvasUnitsPerWorldUnit / kCanvasHeight};
        mVertices.clear();
        for (const Ref<Image>& image : images) {
            const Affine toWorld = image->object().ToWorld();
            const Rect rect = image->object().LocalRect();
            const float alpha = image->color.a;
            // The corners go round the quad in the order that the index pattern expects, and each
            // one serves as its own texture coordinate. The tint repeats alpha in all four
            // channels, which fades a premultiplied colour.
            for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}})
                mVertices.push_back({toWorld * (rect.min + rect.Size() * corner) * worldToView, corner,
                                     ToPixel({alpha, alpha, alpha, alpha})});
        }
    }

    /// Into the framebuffer that is bound.
    void Draw() const
    {
        // The clear colour, viewport and blending are not set here, so they stay as the caller
        // left them.
        glClear(GL_COLOR_BUFFER_BIT);
        glUseProgram(mProgram);
        glBindTexture(GL_TEXTURE_2D, mTexture);
        glBindVertexArray(mVertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, mBuffers[0]);
        // Giving the buffer new contents as a whole lets the driver hand out fresh storage, where
        // it might otherwise wait for a frame that still reads the old one.
        glBufferData(GL_ARRAY_BUFFER, mVertices.size() * sizeof(Vertex), mVertices.data(), GL_STREAM_DRAW);
        // Four vertices stand for six indices: 5000 sprites have 20000 vertices and draw 30000
        // indices.
        glDrawElements(GL_TRIANGLES, GLsizei(mVertices.size() / 4 * 6), GL_UNSIGNED_INT, nullptr);
    }

private:
    GLuint mProgram = glCreateProgram(), mTexture = 0, mVertexArray = 0, mBuffers[2] = {};
    std::vector<Vertex> mVertices;
};

// Takes a copy, since sorting destroys the order of the frames. Only the part after the warm-up is
// sorted: of 330 times the result is index 180, the 151st of the 300 that count. There must be
// more than 30 times.
double MedianAfterWarmUp(std::vector<double> times)
{
    std::sort(times.begin() + kSpriteWarmUpFrames, times.end());
    return times[(kSpriteWarmUpFrames + times.size()) / 2];
}

/// Milliseconds a frame, as a program has them that shows one picture while it draws the next: it never waits for the
/// driver, whose threads still fill the frame before.
template <class DrawInto>
double WallOfRun(DrawInto drawInto)
{
    std::array screens{Surface(Screen().width, Screen().height), Surface(Screen().width, Screen().height)};
    const int frames = Amount(kSpriteFrames);
    // Work left over from earlier drawing must be done before the clock starts. The glFinish after
    // the loop brings the last frames into the total in the same way.
    glFinish();
    const double start = WallSeconds();
    for (int frame = 0; frame < frames; ++frame) {
        drawInto(screens[frame % screens.size()]);
        // Hands the frame to the driver without waiting for it.
        glFlush();
    }
    glFinish();
    return (WallSeconds() - start) * 1000 / frames;
}

// The two take turns frame by frame, so that whatever else the machine does meets both alike.
// Limits: sprites_ratio 1.4, sprites_engine_ms 1.5. The driver's other threads count only in the wall times.
void RunSprites(const Arguments& arguments)
{
    // Text that is not a number reads as 0 and is raised to 1, so there is at least one sprite.
    const int count = arguments.empty() ? kUsualSpriteCount : std::max(1, std::atoi(arguments[0].c_str()));
    // Declared first because the objects below make GL objects, and so destroyed last, after they
    // have released them.
    const GlContext context;
    Painter painter;
    Surface screen(Screen().width, Screen().height);
    const Bitmap picture(kSpritePixels, kSpritePixels, {255, 194, 61, 255});
    const std::vector<Ref<Image>> images = MakeMovingSprites(count, MakeSprite(std::make_shared<Texture>(picture)));
    BareLoop bare(picture, count);

    std::vector<double> wholeTimes, engineTimes, bareTimes;
    for (int frame = 0; frame < kSpriteWarmUpFrames + Amount(kSpriteFrames); ++frame) {
        const double start = ThreadMilliseconds();
        RunFrame();
        const double stepping = ThreadMilliseconds() - start;
        painter.Begin(screen, kSpriteBackground); // the driver's time: it clears, and frees the frame before
        const double walkStart = ThreadMilliseconds();
        DrawScene(painter, {{}, screen.AsTexture()->Size()});
        engineTimes.push_back(stepping + ThreadMilliseconds() - walkStart); // the one batch is still waiting for End
        painter.End();
        // Finishes the engine's frame inside its own measure, so that none of its work is charged
        // to the bare loop.
        glFinish();
        wholeTimes.push_back(ThreadMilliseconds() - start);

        // Stays outside the timed part: the bare time covers the upload, the draw call and the
        // wait, not the making of the quads.
        bare.TakeQuadsOf(images);
        const double bareStart = ThreadMilliseconds();
        bare.Draw();
        glFinish();
        bareTimes.push_back(ThreadMilliseconds() - bareStart);
    }

    // The medians are taken apart, not frame by frame: 2.8 ms against 2 ms gives 1.4.
    Report("sprites_ratio", MedianAfterWarmUp(wholeTimes) / MedianAfterWarmUp(bareTimes), "x");
    Report("sprites_engine_ms", MedianAfterWarmUp(engineTimes), "ms");
    Report("sprites_frame_ms", MedianAfterWarmUp(wholeTimes), "ms");
    Report("sprites_bare_ms", MedianAfterWarmUp(bareTimes), "ms");
    Report("sprites_wall_ms", WallOfRun([&](Surface& target) {
               RunFrame();
               painter.Begin(target, kSpriteBackground);
               DrawScene(painter, {{}, target.AsTexture()->Size()});
               painter.End();
           }),
           "ms");
    // The painter draws nothing here and serves to bind the target, as Draw uses whatever is
    // bound. The quads are those taken last, uploaded again each frame without any stepping.
    Report("sprites_bare_wall_ms", WallOfRun([&](Surface& target) {
               painter.Begin(target, std::nullopt); // it clears by itself
               painter.End();
               bare.Draw();
           }),
           "ms");
}

const Benchmark kSprites{"sprites", RunSprites};

} // namespace
} // namespace bench
