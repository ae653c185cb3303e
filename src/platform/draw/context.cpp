/*
 * Holds the table of OpenGL functions that drawing goes through, and switches it between the
 * driver's and empty ones. `Open` and `Close` make the registered textures forget their names, and
 * each opening raises a number by which the canvas notices that its buffers and shaders must be
 * made again. Names given up in between wait in two lists until the canvas has drawn its frame and
 * calls `FreeDiscarded`.
 */
#include "platform/draw/context.h"

#include "platform/draw/canvas.h"
#include "platform/draw/gl.h"

namespace draw {
namespace {

const Gl kDriver = {
#define X(name) &::gl##name,
    DRAW_GL_FUNCTIONS(X)
#undef X
};

template <class Result, class... Args>
Result Nothing(Args...) {
  return Result();
}
template <class Result, class... Args>
constexpr auto NothingLike(Result (*)(Args...)) {
  return &Nothing<Result, Args...>;
}
// Any name but 0 will do; 0 stands for none in `Discard` and `PictureBytes`.
void NameAll(GLsizei count, GLuint* names) {
  std::fill_n(names, count, 1u);
}
void SayYes(GLuint, GLenum, GLint* answer) {
  *answer = GL_TRUE;
}

const Gl& NullDriver() {
  static const Gl functions = [] {
    Gl gl = {
#define X(name) NothingLike(&::gl##name),
        DRAW_GL_FUNCTIONS(X)
#undef X
    };
    // Empty functions return zero, which would read as failure here, so names, shader checks and
    // frame checks get answers of success.
    gl.GenTextures = gl.GenFramebuffers = gl.GenBuffers = gl.GenVertexArrays = NameAll;
    gl.GetShaderiv = gl.GetProgramiv = SayYes;
    gl.CheckFramebufferStatus = [](GLenum) -> GLenum { return GL_FRAMEBUFFER_COMPLETE; };
    return gl;
  }();
  return functions;
}

}  // namespace

Context::Context() : gl_(&NullDriver()) {}

Context& Context::Instance() {
  // Never ends: textures in static places may outlive everything else.
  static Context& context = *new Context();
  return context;
}

void Context::Open(const Gl& functions) {
  // Comes first even when nothing is open, so textures lose any old names before the new table is
  // in use.
  Close();
  gl_ = &functions;
  open_ = true;
  ++number_;
}

void Context::Close() {
  for (Texture* texture : textures_) texture->Forget();
  // Cleared without deleting: the names went with their context, and in the next one the same
  // numbers may belong to others.
  discarded_textures_.clear();
  discarded_frames_.clear();
  gl_ = &NullDriver();
  open_ = false;
  Canvas::Instance().ForgetTraces();
}

void Context::Remove(Texture& texture) {
  // The last entry fills the gap, so the order of textures is not kept.
  const auto found = std::find(textures_.begin(), textures_.end(), &texture);
  if (found == textures_.end()) return;
  *found = textures_.back();
  textures_.pop_back();
}

void Context::Discard(GLuint texture, GLuint frame) {
  if (texture != 0) discarded_textures_.push_back(texture);
  if (frame != 0) discarded_frames_.push_back(frame);
}

void Context::FreeDiscarded() {
  if (!discarded_frames_.empty()) {
    gl_->DeleteFramebuffers(static_cast<GLsizei>(discarded_frames_.size()),
                            discarded_frames_.data());
  }
  if (!discarded_textures_.empty()) {
    gl_->DeleteTextures(static_cast<GLsizei>(discarded_textures_.size()),
                        discarded_textures_.data());
  }
  discarded_frames_.clear();
  discarded_textures_.clear();
}

void Context::DropPictures() {
  for (Texture* texture : textures_) {
    if (texture->kind_ != Texture::Kind::Picture) continue;
    if (std::ranges::find(shown_, texture->id_) != shown_.end()) continue;
    // Put on the list while the texture still has its name.
    Discard(texture->id_, 0);
    texture->Forget();
  }
  // Traces keep texture names, which may be among those just given up.
  Canvas::Instance().ForgetTraces();
}

size_t Context::PictureBytes() const {
  size_t sum = 0;
  for (const Texture* texture : textures_) {
    // Starts with `size_t` so that the product is not reckoned in int; 1024 by 512 gives 2097152
    // bytes.
    if (texture->id_ != 0) sum += size_t{4} * texture->width_ * texture->height_;
  }
  return sum;
}

void OpenContext() {
  Context::Instance().Open(kDriver);
}
void OpenNullContext() {
  Context::Instance().Open(NullDriver());
}
void CloseContext() {
  Context::Instance().Close();
}
void DropPictures() {
  Context::Instance().DropPictures();
}
size_t PictureBytes() {
  return Context::Instance().PictureBytes();
}
bool HasContext() {
  return Context::Instance().IsOpen();
}

}  // namespace draw
