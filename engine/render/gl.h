#pragma once

#include <GL/glcorearb.h>

// The functions of OpenGL 3.3 that the engine uses: gl::BindBuffer is glBindBuffer. They are null until
// Load() gets them from the driver, which needs a current graphics context.
namespace engine::gl {

// The first name is part of the function's type in glcorearb.h, such as PFNGLATTACHSHADERPROC.
#define ENGINE_GL_FUNCTIONS(X)                          \
    X(ATTACHSHADER, AttachShader)                       \
    X(BEGINQUERY, BeginQuery)                           \
    X(BINDBUFFER, BindBuffer)                           \
    X(BINDFRAMEBUFFER, BindFramebuffer)                 \
    X(BINDRENDERBUFFER, BindRenderbuffer)               \
    X(BINDTEXTURE, BindTexture)                         \
    X(BINDVERTEXARRAY, BindVertexArray)                 \
    X(BLENDFUNC, BlendFunc)                             \
    X(BUFFERDATA, BufferData)                           \
    X(BUFFERSUBDATA, BufferSubData)                     \
    X(CHECKFRAMEBUFFERSTATUS, CheckFramebufferStatus)   \
    X(CLEAR, Clear)                                     \
    X(CLEARCOLOR, ClearColor)                           \
    X(COLORMASK, ColorMask)                             \
    X(COMPILESHADER, CompileShader)                     \
    X(CREATEPROGRAM, CreateProgram)                     \
    X(CREATESHADER, CreateShader)                       \
    X(CULLFACE, CullFace)                               \
    X(DELETEBUFFERS, DeleteBuffers)                     \
    X(DELETEFRAMEBUFFERS, DeleteFramebuffers)           \
    X(DELETEPROGRAM, DeleteProgram)                     \
    X(DELETERENDERBUFFERS, DeleteRenderbuffers)         \
    X(DELETESHADER, DeleteShader)                       \
    X(DELETETEXTURES, DeleteTextures)                   \
    X(DELETEVERTEXARRAYS, DeleteVertexArrays)           \
    X(DEPTHFUNC, DepthFunc)                             \
    X(DEPTHMASK, DepthMask)                             \
    X(DISABLE, Disable)                                 \
    X(DRAWARRAYS, DrawArrays)                           \
    X(DRAWELEMENTS, DrawElements)                       \
    X(DRAWELEMENTSINSTANCED, DrawElementsInstanced)     \
    X(ENABLE, Enable)                                   \
    X(ENABLEVERTEXATTRIBARRAY, EnableVertexAttribArray) \
    X(ENDQUERY, EndQuery)                               \
    X(FINISH, Finish)                                   \
    X(FLUSH, Flush)                                     \
    X(FRAMEBUFFERRENDERBUFFER, FramebufferRenderbuffer) \
    X(FRAMEBUFFERTEXTURE2D, FramebufferTexture2D)       \
    X(FRONTFACE, FrontFace)                             \
    X(GENBUFFERS, GenBuffers)                           \
    X(GENFRAMEBUFFERS, GenFramebuffers)                 \
    X(GENQUERIES, GenQueries)                           \
    X(GENRENDERBUFFERS, GenRenderbuffers)               \
    X(GENTEXTURES, GenTextures)                         \
    X(GENVERTEXARRAYS, GenVertexArrays)                 \
    X(GETERROR, GetError)                               \
    X(GETINTEGERV, GetIntegerv)                         \
    X(GETPROGRAMINFOLOG, GetProgramInfoLog)             \
    X(GETPROGRAMIV, GetProgramiv)                       \
    X(GETQUERYOBJECTUIV, GetQueryObjectuiv)             \
    X(GETSHADERINFOLOG, GetShaderInfoLog)               \
    X(GETSHADERIV, GetShaderiv)                         \
    X(GETSTRING, GetString)                             \
    X(GETUNIFORMLOCATION, GetUniformLocation)           \
    X(LINKPROGRAM, LinkProgram)                         \
    X(PIXELSTOREI, PixelStorei)                         \
    X(READPIXELS, ReadPixels)                           \
    X(RENDERBUFFERSTORAGE, RenderbufferStorage)         \
    X(SCISSOR, Scissor)                                 \
    X(SHADERSOURCE, ShaderSource)                       \
    X(STENCILFUNC, StencilFunc)                         \
    X(STENCILOP, StencilOp)                             \
    X(TEXBUFFER, TexBuffer)                             \
    X(TEXIMAGE2D, TexImage2D)                           \
    X(TEXPARAMETERI, TexParameteri)                     \
    X(TEXSUBIMAGE2D, TexSubImage2D)                     \
    X(UNIFORM1F, Uniform1f)                             \
    X(UNIFORM1I, Uniform1i)                             \
    X(UNIFORM1IV, Uniform1iv)                           \
    X(UNIFORM2F, Uniform2f)                             \
    X(UNIFORM3F, Uniform3f)                             \
    X(UNIFORM3FV, Uniform3fv)                           \
    X(UNIFORM4F, Uniform4f)                             \
    X(UNIFORM4FV, Uniform4fv)                           \
    X(UNIFORMMATRIX4FV, UniformMatrix4fv)               \
    X(USEPROGRAM, UseProgram)                           \
    X(VERTEXATTRIBDIVISOR, VertexAttribDivisor)         \
    X(VERTEXATTRIBIPOINTER, VertexAttribIPointer)       \
    X(VERTEXATTRIBPOINTER, VertexAttribPointer)         \
    X(VIEWPORT, Viewport)

#define ENGINE_GL_DECLARE(TYPE, NAME) extern PFNGL##TYPE##PROC NAME;
ENGINE_GL_FUNCTIONS(ENGINE_GL_DECLARE)
#undef ENGINE_GL_DECLARE

// `find` gives the address of a function in the driver, or null.
void Load(void* (*find)(const char* name));
void Unload();  // call this when the context ends
// A number for the current context, or 0 if there is none. Textures and buffers are lost with their context,
// so whoever keeps them compares this number.
int Context();

}  // namespace engine::gl
