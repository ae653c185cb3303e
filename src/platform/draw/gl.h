#pragma once

#include <GLES3/gl3.h>

#include <vector>

#include "platform/draw/texture.h"

// Inside of the drawing library: the driver's functions and what was made with them.
namespace draw {

// clang-format off
#define DRAW_GL_FUNCTIONS(X) \
  X(ActiveTexture) X(AttachShader) X(BindBuffer) X(BindFramebuffer) X(BindTexture) \
  X(BindVertexArray) X(BlendFunc) X(BufferData) X(CheckFramebufferStatus) X(Clear) \
  X(ClearColor) X(CompileShader) X(CreateProgram) X(CreateShader) X(DeleteFramebuffers) \
  X(DeleteShader) X(DeleteTextures) X(Disable) X(DrawElements) X(Enable) \
  X(EnableVertexAttribArray) X(FramebufferTexture2D) X(GenBuffers) X(GenFramebuffers) \
  X(GenTextures) X(GenVertexArrays) X(GetProgramInfoLog) X(GetProgramiv) X(GetShaderInfoLog) \
  X(GetShaderiv) X(GetUniformLocation) X(LinkProgram) X(PixelStorei) X(ReadPixels) X(Scissor) \
  X(ShaderSource) X(TexImage2D) X(TexParameteri) X(TexStorage2D) X(TexSubImage2D) X(Uniform1f) X(Uniform1i) \
  X(Uniform2f) X(Uniform4f) X(UseProgram) X(VertexAttribPointer) X(Viewport)
// clang-format on

struct Gl {
#define X(name) decltype(&::gl##name) name;  // NOLINT(bugprone-macro-parentheses)
  DRAW_GL_FUNCTIONS(X)
#undef X
};

class Context {
 public:
  static Context& Instance();

  bool IsOpen() const { return open_; }
  // Another number for every context: what was made in an older one is gone.
  int Number() const { return number_; }
  const Gl& Functions() const { return *gl_; }

  void Open(const Gl& functions);
  void Close();

  void Add(Texture& texture) { textures_.push_back(&texture); }
  void Remove(Texture& texture);
  // Freed after the frame: its figures may still be on their way.
  void Discard(GLuint texture, GLuint frame);
  void FreeDiscarded();
  void BeginShown() { shown_.clear(); }
  void AddShown(GLuint texture) { shown_.push_back(texture); }
  void DropPictures();
  size_t PictureBytes() const;

 private:
  Context();
  const Gl* gl_;
  bool open_ = false;
  int number_ = 0;
  std::vector<Texture*> textures_;
  std::vector<GLuint> discarded_textures_, discarded_frames_;
  std::vector<GLuint> shown_;  // what the last frame was drawn with
};

}  // namespace draw
