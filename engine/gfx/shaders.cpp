/*
 * Compiles the OpenGL programs that the drawing needs, each at its first use, and keeps them until
 * the Shaders object goes. All share one vertex and one fragment source, and switches put before
 * the latter choose the variant. Deleting them needs the context too.
 */
#include "engine/gfx/shaders.h"

#include <string>

#include <GLES3/gl3.h>

#include "engine/base/failure.h"

namespace engine {
namespace {

// For pixel positions, pixelSize has to be 2 / the target's size: at a width of 200 it is 0.01,
// which takes 100 to 0 and 200 to 1. Colours are premultiplied here.
constexpr const char* kVertexShader = R"(
uniform vec2 pixelSize;
layout(location = 0) in vec4 positionAndUv;
layout(location = 1) in vec4 color;
out vec2 uv;
out vec4 tint;

void main()
{
    uv = positionAndUv.zw;
    tint = vec4(color.rgb * color.a, color.a);
    gl_Position = vec4(positionAndUv.xy * pixelSize - 1.0, 0.0, 1.0);
})";

// Everything stays premultiplied, so a mask scales all four channels. With a layer, only the alpha
// drawn so far counts, and the colour comes from the same pixel of the layer. In video, a luma of
// 16 gives black and 235 white.
constexpr const char* kFragmentShader = R"(
precision highp float;
uniform sampler2D picture, planeU, planeV, mask, layer;
uniform vec4 maskPlacement;
in vec2 uv;
in vec4 tint;
out vec4 result;

const float kSharpness = -0.3; // leans towards the finer of two mipmaps

void main()
{
    result = tint;
#if RGBA
    result *= texture(picture, uv, kSharpness);
#elif YUV
    vec3 yuv = vec3(texture(picture, uv).r, texture(planeU, uv).r, texture(planeV, uv).r) - vec3(16, 128, 128) / 255.0;
    result.rgb *= clamp(mat3(1.164, 1.164, 1.164, 0, -0.392, 2.017, 1.596, -0.813, 0) * yuv, 0.0, 1.0);
#endif
#if MASKED
    result *= texture(mask, uv * maskPlacement.xy + maskPlacement.zw).a;
#endif
#if LAYERED
    result = texelFetch(layer, ivec2(gl_FragCoord.xy), 0) * result.a;
#endif
})";

// A name's position is its texture unit.
constexpr const char* kSamplerNames[kUnitCount] = {"picture", "planeU", "planeV", "mask", "layer"};

void AttachShader(GLuint program, GLenum stage, const std::string& source)
{
    const GLuint shader = glCreateShader(stage);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    // Only marks it: the shader lives on while it is attached to the program.
    glDeleteShader(shader);
}

Program Compile(const std::string& switches)
{
    const GLuint id = glCreateProgram();
    AttachShader(id, GL_VERTEX_SHADER, std::string("#version 300 es\n") + kVertexShader);
    AttachShader(id, GL_FRAGMENT_SHADER, "#version 300 es\n" + switches + kFragmentShader);
    glLinkProgram(id);

    GLint linked = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &linked);
    if (!linked) {
        char reason[1024] = "";
        glGetProgramInfoLog(id, sizeof reason, nullptr, reason);
        Fail("The graphics driver refuses a shader: {}", reason);
    }

    // glUniform1i acts on the program in use. Samplers that a variant lacks have location -1,
    // which it ignores.
    glUseProgram(id);
    for (int unit = 0; unit < kUnitCount; ++unit)
        glUniform1i(glGetUniformLocation(id, kSamplerNames[unit]), unit);
    return {id, glGetUniformLocation(id, "pixelSize"), glGetUniformLocation(id, "maskPlacement")};
}

} // namespace

Shaders::~Shaders()
{
    for (const Program& program : mPrograms)
        glDeleteProgram(program.id);
}

const Program& Shaders::For(Shading shading, bool masked, bool layered)
{
    // Shading number 1, masked and without a layer, is at 4 + 2 + 0 = 6.
    Program& program = mPrograms[int(shading) * 4 + masked * 2 + layered];
    if (program.id == 0)
        program =
            Compile(fmt::format("#define RGBA {:d}\n#define YUV {:d}\n#define MASKED {:d}\n#define LAYERED {:d}\n",
                                shading == Shading::Rgba, shading == Shading::Yuv, masked, layered));
    return program;
}

} // namespace engine
