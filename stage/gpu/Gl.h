#pragma once

#include <cstddef>

namespace device {
class Window;
}

// The OpenGL functions that we use: OpenGL ES 3.0 has them all, and so has OpenGL 3.3.
#define STAGE_GL_FUNCTIONS(FUNCTION)                                                                                   \
    FUNCTION(void, ActiveTexture, unsigned unit)                                                                       \
    FUNCTION(void, AttachShader, unsigned program, unsigned shader)                                                    \
    FUNCTION(void, BindAttribLocation, unsigned program, unsigned index, const char* name)                             \
    FUNCTION(void, BindBuffer, unsigned target, unsigned buffer)                                                       \
    FUNCTION(void, BindFramebuffer, unsigned target, unsigned framebuffer)                                             \
    FUNCTION(void, BindSampler, unsigned unit, unsigned sampler)                                                       \
    FUNCTION(void, BindTexture, unsigned target, unsigned texture)                                                     \
    FUNCTION(void, BindVertexArray, unsigned array)                                                                    \
    FUNCTION(void, BlendFunc, unsigned source, unsigned destination)                                                   \
    FUNCTION(void, BufferData, unsigned target, std::ptrdiff_t size, const void* data, unsigned usage)                 \
    FUNCTION(unsigned, CheckFramebufferStatus, unsigned target)                                                        \
    FUNCTION(void, Clear, unsigned mask)                                                                               \
    FUNCTION(void, ClearColor, float red, float green, float blue, float alpha)                                        \
    FUNCTION(void, CompileShader, unsigned shader)                                                                     \
    FUNCTION(unsigned, CreateProgram)                                                                                  \
    FUNCTION(unsigned, CreateShader, unsigned type)                                                                    \
    FUNCTION(void, DeleteBuffers, int count, const unsigned* buffers)                                                  \
    FUNCTION(void, DeleteFramebuffers, int count, const unsigned* framebuffers)                                        \
    FUNCTION(void, DeleteProgram, unsigned program)                                                                    \
    FUNCTION(void, DeleteSamplers, int count, const unsigned* samplers)                                                \
    FUNCTION(void, DeleteShader, unsigned shader)                                                                      \
    FUNCTION(void, DeleteTextures, int count, const unsigned* textures)                                                \
    FUNCTION(void, DeleteVertexArrays, int count, const unsigned* arrays)                                              \
    FUNCTION(void, Disable, unsigned capability)                                                                       \
    FUNCTION(void, DrawElements, unsigned mode, int count, unsigned type, const void* offset)                          \
    FUNCTION(void, Enable, unsigned capability)                                                                        \
    FUNCTION(void, EnableVertexAttribArray, unsigned index)                                                            \
    FUNCTION(void, FramebufferTexture2D, unsigned target, unsigned place, unsigned kind, unsigned texture, int level)  \
    FUNCTION(void, GenBuffers, int count, unsigned* buffers)                                                           \
    FUNCTION(void, GenFramebuffers, int count, unsigned* framebuffers)                                                 \
    FUNCTION(void, GenSamplers, int count, unsigned* samplers)                                                         \
    FUNCTION(void, GenTextures, int count, unsigned* textures)                                                         \
    FUNCTION(void, GenVertexArrays, int count, unsigned* arrays)                                                       \
    FUNCTION(void, GenerateMipmap, unsigned target)                                                                    \
    FUNCTION(void, GetIntegerv, unsigned name, int* value)                                                             \
    FUNCTION(void, GetProgramInfoLog, unsigned program, int size, int* length, char* text)                             \
    FUNCTION(void, GetProgramiv, unsigned program, unsigned name, int* value)                                          \
    FUNCTION(void, GetShaderInfoLog, unsigned shader, int size, int* length, char* text)                               \
    FUNCTION(void, GetShaderiv, unsigned shader, unsigned name, int* value)                                            \
    FUNCTION(int, GetUniformLocation, unsigned program, const char* name)                                              \
    FUNCTION(void, LinkProgram, unsigned program)                                                                      \
    FUNCTION(void, PixelStorei, unsigned name, int value)                                                              \
    FUNCTION(void, ReadPixels, int x, int y, int width, int height, unsigned format, unsigned type, void* pixels)      \
    FUNCTION(void, SamplerParameteri, unsigned sampler, unsigned name, int value)                                      \
    FUNCTION(void, ShaderSource, unsigned shader, int count, const char* const* texts, const int* lengths)             \
    FUNCTION(void, TexImage2D, unsigned target, int level, int kept, int width, int height, int border,                \
        unsigned format, unsigned type, const void* pixels)                                                            \
    FUNCTION(void, Uniform1i, int location, int value)                                                                 \
    FUNCTION(void, Uniform4f, int location, float x, float y, float z, float w)                                        \
    FUNCTION(void, UseProgram, unsigned program)                                                                       \
    FUNCTION(void, VertexAttribPointer, unsigned index, int size, unsigned type, unsigned char isNormalized,           \
        int stride, const void* offset)                                                                                \
    FUNCTION(void, Viewport, int x, int y, int width, int height)

namespace stage {

/// gl.BindTexture(gl.TEXTURE_2D, name)
struct Gl {
    /// Throws when the window's graphics lack one of them.
    explicit Gl(const device::Window& window);

#define STAGE_GL_MEMBER(Result, Name, ...) Result (*Name)(__VA_ARGS__);
    STAGE_GL_FUNCTIONS(STAGE_GL_MEMBER)
#undef STAGE_GL_MEMBER

    static constexpr unsigned ARRAY_BUFFER = 0x8892;
    static constexpr unsigned BLEND = 0x0BE2;
    static constexpr unsigned CLAMP_TO_EDGE = 0x812F;
    static constexpr unsigned COLOR_ATTACHMENT0 = 0x8CE0;
    static constexpr unsigned COLOR_BUFFER_BIT = 0x4000;
    static constexpr unsigned COMPILE_STATUS = 0x8B81;
    static constexpr unsigned ELEMENT_ARRAY_BUFFER = 0x8893;
    static constexpr unsigned FLOAT = 0x1406;
    static constexpr unsigned FRAGMENT_SHADER = 0x8B30;
    static constexpr unsigned FRAMEBUFFER = 0x8D40;
    static constexpr unsigned FRAMEBUFFER_COMPLETE = 0x8CD5;
    static constexpr unsigned LINEAR = 0x2601;
    static constexpr unsigned LINEAR_MIPMAP_LINEAR = 0x2703;
    static constexpr unsigned LINEAR_MIPMAP_NEAREST = 0x2701;
    static constexpr unsigned LINK_STATUS = 0x8B82;
    static constexpr unsigned MAX_TEXTURE_SIZE = 0x0D33;
    static constexpr unsigned NEAREST = 0x2600;
    static constexpr unsigned ONE = 1;
    static constexpr unsigned ONE_MINUS_SRC_ALPHA = 0x0303;
    static constexpr unsigned REPEAT = 0x2901;
    static constexpr unsigned RGB = 0x1907;
    static constexpr unsigned RGBA = 0x1908;
    static constexpr unsigned STATIC_DRAW = 0x88E4;
    static constexpr unsigned STREAM_DRAW = 0x88E0;
    static constexpr unsigned TEXTURE0 = 0x84C0;
    static constexpr unsigned TEXTURE_2D = 0x0DE1;
    static constexpr unsigned TEXTURE_MAG_FILTER = 0x2800;
    static constexpr unsigned TEXTURE_MIN_FILTER = 0x2801;
    static constexpr unsigned TEXTURE_WRAP_S = 0x2802;
    static constexpr unsigned TEXTURE_WRAP_T = 0x2803;
    static constexpr unsigned TRIANGLES = 4;
    static constexpr unsigned UNPACK_ALIGNMENT = 0x0CF5;
    static constexpr unsigned UNSIGNED_BYTE = 0x1401;
    static constexpr unsigned UNSIGNED_INT = 0x1405;
    static constexpr unsigned UNSIGNED_SHORT = 0x1403;
    static constexpr unsigned UNSIGNED_SHORT_5_6_5 = 0x8363;
    static constexpr unsigned VERTEX_SHADER = 0x8B31;
};

} // namespace stage
