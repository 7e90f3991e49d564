#pragma once

#include <GLES3/gl3.h>

namespace device {
class Window;
}

// The OpenGL functions that we use: OpenGL ES 3.0 has them all, and so has OpenGL 3.3.
#define STAGE_GL_FUNCTIONS(FUNCTION)                                                                                   \
    FUNCTION(ActiveTexture)                                                                                            \
    FUNCTION(AttachShader)                                                                                             \
    FUNCTION(BindAttribLocation)                                                                                       \
    FUNCTION(BindBuffer)                                                                                               \
    FUNCTION(BindFramebuffer)                                                                                          \
    FUNCTION(BindSampler)                                                                                              \
    FUNCTION(BindTexture)                                                                                              \
    FUNCTION(BindVertexArray)                                                                                          \
    FUNCTION(BlendFunc)                                                                                                \
    FUNCTION(BufferData)                                                                                               \
    FUNCTION(CheckFramebufferStatus)                                                                                   \
    FUNCTION(Clear)                                                                                                    \
    FUNCTION(ClearColor)                                                                                               \
    FUNCTION(CompileShader)                                                                                            \
    FUNCTION(CreateProgram)                                                                                            \
    FUNCTION(CreateShader)                                                                                             \
    FUNCTION(DeleteBuffers)                                                                                            \
    FUNCTION(DeleteFramebuffers)                                                                                       \
    FUNCTION(DeleteProgram)                                                                                            \
    FUNCTION(DeleteSamplers)                                                                                           \
    FUNCTION(DeleteShader)                                                                                             \
    FUNCTION(DeleteTextures)                                                                                           \
    FUNCTION(DeleteVertexArrays)                                                                                       \
    FUNCTION(DrawElements)                                                                                             \
    FUNCTION(Enable)                                                                                                   \
    FUNCTION(EnableVertexAttribArray)                                                                                  \
    FUNCTION(FramebufferTexture2D)                                                                                     \
    FUNCTION(GenBuffers)                                                                                               \
    FUNCTION(GenFramebuffers)                                                                                          \
    FUNCTION(GenSamplers)                                                                                              \
    FUNCTION(GenTextures)                                                                                              \
    FUNCTION(GenVertexArrays)                                                                                          \
    FUNCTION(GenerateMipmap)                                                                                           \
    FUNCTION(GetIntegerv)                                                                                              \
    FUNCTION(GetProgramInfoLog)                                                                                        \
    FUNCTION(GetProgramiv)                                                                                             \
    FUNCTION(GetShaderInfoLog)                                                                                         \
    FUNCTION(GetShaderiv)                                                                                              \
    FUNCTION(GetUniformLocation)                                                                                       \
    FUNCTION(LinkProgram)                                                                                              \
    FUNCTION(PixelStorei)                                                                                              \
    FUNCTION(ReadPixels)                                                                                               \
    FUNCTION(SamplerParameteri)                                                                                        \
    FUNCTION(ShaderSource)                                                                                             \
    FUNCTION(TexImage2D)                                                                                               \
    FUNCTION(Uniform1i)                                                                                                \
    FUNCTION(Uniform4f)                                                                                                \
    FUNCTION(UseProgram)                                                                                               \
    FUNCTION(VertexAttribPointer)                                                                                      \
    FUNCTION(Viewport)

namespace stage {

/// gl.BindTexture(GL_TEXTURE_2D, name)
struct Gl {
    /// Throws when the window's graphics lack one of them.
    explicit Gl(const device::Window& window);

#define STAGE_GL_MEMBER(Name) decltype(&::gl##Name) Name;
    STAGE_GL_FUNCTIONS(STAGE_GL_MEMBER)
#undef STAGE_GL_MEMBER
};

} // namespace stage
