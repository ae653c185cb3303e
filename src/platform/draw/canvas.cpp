/*
 * Gathers a frame's quads in one vertex array, already moved to pixels, with a list of batches
 * beside it, and gives both to OpenGL at the end of the frame. `Begin` opens a pass, the view and
 * the clips say where figures land, and the drawing methods append vertices with `Take` and then
 * call `Join`, which widens the open batch or starts another. `Flush` uploads the array and sends
 * the batches pass by pass. It resets the counts but leaves the vertices in place, so that
 * `DrawAgain` and `DrawMoved` can take them up in the next frame by means of a `Trace`.
 */
#include "platform/draw/canvas.h"

#include <array>

#include "platform/core/log.h"
#include "platform/draw/context.h"
#include "platform/draw/gl.h"
#include "platform/draw/glyph_page.h"
#include "platform/draw/shaders.h"

namespace draw {
namespace {

constexpr Color kWhite;

// Pictures and letters share a draw call, but then each pixel looks both of them up: worth it for
// icons in a list, not for a dialog's ground. In pixels.
constexpr float kSmall = 128 * 128;

// The driver takes places in a buffer as pointers.
const void* InBuffer(size_t offset) {
  return reinterpret_cast<const void*>(offset);  // NOLINT(performance-no-int-to-ptr)
}

// Whole pixels from the lower left.
struct Area {
  int left = 0, low = 0, right = 0, high = 0;
  bool IsEmpty() const { return right <= left || high <= low; }
  friend bool operator==(const Area&, const Area&) = default;
};

// Where figures thin out. For left, low, right and high, what a place is multiplied by and what is
// added: 0 at the edge, 1 where all is there.
struct Fade {
  // A side without a fade has factor 0 and added 1, which gives 1 everywhere.
  std::array<float, 4> factors{}, added{1, 1, 1, 1};

  // Replaces what the side had; a length of 0 or less leaves it alone. Left edge 100, length 20:
  // factor 0.05, added -5, so 100 gives 0 and 120 gives 1. Right edge 300, length 20: factor
  // -0.05, added 15, so 300 gives 0 and 280 gives 1.
  void Add(size_t side, float edge, float length) {
    if (length <= 0) return;
    factors[side] = (side < 2 ? 1.0f : -1.0f) / length;
    added[side] = -edge * factors[side];
  }
  bool IsNone() const { return factors == std::array<float, 4>{}; }
  friend bool operator==(const Fade&, const Fade&) = default;
};

struct ClipArea {
  Area area;
  Fade fade;
  friend bool operator==(const ClipArea&, const ClipArea&) = default;
};

struct Pass {
  GLuint frame = 0;
  bool is_target = false;
  int width = 0, height = 0;
  std::optional<Color> clear;
  // The pass ends where the next one's first batch begins, or at the last batch of the frame.
  size_t first_batch = 0;
};

// Quads that go to the driver in one call.
struct Batch {
  size_t first_quad = 0;
  size_t quads = 0;
  GLuint texture = 0;
  uint8_t content = 0;
  float area = 0;  // roughly
  ClipArea clip;
  bool plain = true;
  Material material;  // when not plain
};

}  // namespace

struct Canvas::Work {
  std::unique_ptr<Vertex[]> vertices;
  size_t count = 0;
  size_t room = 0;
  std::vector<Batch> batches;
  size_t batch_count = 0;  // the rest waits to be used again
  std::vector<Pass> passes;
  // Points into `batches`, so it has to be set anew whenever that vector grows.
  Batch* open = nullptr;  // takes what comes, if it fits
  std::vector<ClipArea> clips;
  int screen_width = 1, screen_height = 1;
  bool hidden = false;  // nothing of what comes can be seen

  // For drawing again: the vertices of the last frame lie below and behind those of this one.
  uint32_t frame = 2;
  bool written = true;         // some vertex is another than in the last frame
  size_t sent = 0;             // vertices that the driver has
  std::vector<Affine2> views;  // in use, by their number
  uint32_t view = 0;
  Trace* trace = nullptr;  // of the next figure

  // Of the context `context`.
  int context = 0;
  GLuint buffer = 0, indices = 0, layout = 0;
  size_t indexed_quads = 0;
  std::map<std::pair<Material::Kind, uint8_t>, Shader> shaders;

  // The pointer holds until the next `Take`, which may move the array. Growth at least doubles it:
  // with room for 4096, 4000 in use and 200 wanted, the new room is 8192. The whole old room is
  // copied, not just `count`, because the last frame's vertices behind `count` may still be taken
  // up by a trace.
  Vertex* Take(size_t wanted) {
    if (count + wanted > room) {
      const size_t old_room = room;
      room = std::max({size_t{4096}, room * 2, count + wanted});
      auto larger = std::make_unique<Vertex[]>(room);
      std::copy_n(vertices.get(), old_room, larger.get());
      vertices = std::move(larger);
    }
    Vertex* taken = vertices.get() + count;
    count += wanted;
    written = true;
    return taken;
  }

  // Roughly, of the last so many quads.
  float AreaOf(size_t quads) const {
    // The first corner of the first quad and the third of the last lie opposite each other. Needs
    // at least one quad, already counted in `count`.
    const Vec2 first = vertices[count - quads * 4].at, last = vertices[count - 2].at;
    return std::abs((last.x - first.x) * (last.y - first.y));
  }

  // Call it right after `Take`, while the figure's quads are the last ones in the array.
  void Join(size_t quads, GLuint texture, uint8_t content, const Material* material) {
    // Greyness lies in the vertices and never parts a batch.
    const bool plain =
        !material || (material->kind <= Material::Kind::Grey && material->blend == Blend::Normal);
    const float area = AreaOf(quads);
    if (trace != nullptr) {
      const auto first = static_cast<uint32_t>(count / 4 - quads);
      // `BeginTrace` sets the trace's frame to 0, so a second figure is known by finding it
      // filled.
      const bool only_one = trace->frame == 0 && plain;
      *trace = {only_one ? frame : 0,
                view,
                first,
                static_cast<uint32_t>(quads),
                nullptr,
                texture,
                area,
                content};
      // Its frame is 0 again now; if the trace stayed, a third figure would pass for the first.
      if (!only_one) trace = nullptr;
    }
    Join(quads, texture, content, area, plain, material);
  }

  void Join(size_t quads, GLuint texture, uint8_t content, float area, bool plain,
            const Material* material) {
    // Only the newest batch can grow, which keeps the drawing order. Different contents may share
    // it while small: a picture of 100 by 100 and letters of 60 by 40 make 12400, below 16384. A
    // figure without a picture fits any texture, but two different textures part the batch.
    if (open != nullptr && (open->content == content || open->area + area < kSmall) &&
        (texture == open->texture || texture == 0 || open->texture == 0) && open->plain == plain &&
        (plain || open->material == *material)) {
      open->quads += quads;
      open->area += area;
      open->content |= content;
      // A batch of letters alone takes on the texture of the first picture that joins it.
      if (texture != 0) open->texture = texture;
      return;
    }
    if (batch_count == batches.size()) batches.emplace_back();
    Batch& batch = batches[batch_count++];
    // Set after `emplace_back`, which may have moved all batches.
    open = &batch;
    batch.first_quad = count / 4 - quads;
    batch.quads = quads;
    batch.texture = texture;
    batch.content = content;
    batch.area = area;
    batch.clip = clips.back();
    batch.plain = plain;
    if (!plain) batch.material = *material;
  }

  // The caller has already moved `count` past the figure's quads, since a new batch reckons its
  // first quad back from there.
  void JoinAgain(const Trace& known) {
    if (open != nullptr && open->texture == known.texture && open->content == known.content &&
        open->plain) {
      open->quads += known.quads;
      open->area += known.area;
    } else {
      Join(known.quads, known.texture, known.content, known.area, true, nullptr);
    }
  }

  void UseClip() {
    hidden = clips.back().area.IsEmpty();
    // Looks no further back than the current pass, as a batch belongs to one pass by its place in
    // the list. With an equal clip the last batch goes on, so a push and a pop with nothing drawn
    // between them cost no extra draw call.
    Batch* last = batch_count > passes.back().first_batch ? &batches[batch_count - 1] : nullptr;
    open = last != nullptr && last->clip == clips.back() ? last : nullptr;
  }

  // Two cameras see the same figure in different places.
  void UseView(const Affine2& now) {
    constexpr size_t kViews = 32;
    view = 0;
    while (view < views.size() && !(views[view] == now)) ++view;
    if (view < views.size()) return;
    // Once the list starts over, a number stands for another view than before. Moving `frame` on
    // makes the last frame's traces fail their check instead of matching a wrong view.
    if (views.size() == kViews) {
      views.clear();
      view = 0;
      ++frame;
    }
    views.push_back(now);
  }

  void Prepare();
  void Send(const Pass& pass, size_t end, GLuint page);  // its batches up to `end`
  void Send(const Batch& batch, const Pass& pass, GLuint page);
};

Canvas& Canvas::Instance() {
  static Canvas canvas;
  return canvas;
}

Canvas::Canvas() : work_(std::make_unique<Work>()) {
  // Gives a first pass and a first clip, so that `passes.back()` and `clips.back()` hold even
  // before anyone calls `Begin`.
  Begin(nullptr, 1, 1, {});
}
Canvas::~Canvas() = default;

void Canvas::Begin(Texture* target, int width, int height, const Affine2& view,
                   std::optional<Color> clear) {
  Pass pass;
  pass.is_target = target != nullptr;
  pass.width = target ? target->Width() : width;
  pass.height = target ? target->Height() : height;
  if (target) pass.frame = target->Frame();
  // Only the screen's size is kept, for `Capture`; a target brings its own, and the size passed in
  // is then ignored.
  if (!target) {
    work_->screen_width = width;
    work_->screen_height = height;
  }
  pass.clear = clear;
  pass.first_batch = work_->batch_count;
  // Has to come before `UseClip`, which reads the newest pass; otherwise figures of this pass
  // could join a batch of the one before.
  work_->passes.push_back(pass);
  // Clips still pushed from the previous pass end here.
  work_->clips.assign(1, {{0, 0, pass.width, pass.height}, {}});
  work_->UseClip();
  SetView(view);
}

void Canvas::SetView(const Affine2& view) {
  view_ = view;
  work_->UseView(view);
}

// Takes two opposite corners through the view and sorts them, so a mirrored view works too. It
// reckons with a view that is not turned: the fades are scaled by `a` and `d` alone.
void Canvas::PushClip(const Rect& area, const Edges& fade) {
  const Vec2 a = view_ * Vec2{area.x, area.y};
  const Vec2 b = view_ * Vec2{area.x + area.w, area.y + area.h};
  const Area& outer = work_->clips.back().area;
  // Held within the outer area before the conversion, so the result fits an int: within 0 to 800,
  // -50.3 gives 0 and 120.6 gives 121. `std::clamp` needs its bounds in order, hence the `max`.
  const auto pixel = [](float value, int low, int high) {
    return static_cast<int>(std::lround(
        std::clamp(value, static_cast<float>(low), static_cast<float>(std::max(low, high)))));
  };
  const Area inner{pixel(std::min(a.x, b.x), outer.left, outer.right),
                   pixel(std::min(a.y, b.y), outer.low, outer.high),
                   pixel(std::max(a.x, b.x), outer.left, outer.right),
                   pixel(std::max(a.y, b.y), outer.low, outer.high)};
  // Starts from the outer fades; a side given here replaces the outer one. The edges used are the
  // unclamped ones, so a fade stays at the area's own edge even where the outer clip cuts it off.
  Fade fades = work_->clips.back().fade;
  const float across = std::abs(view_.a), up = std::abs(view_.d);
  fades.Add(0, std::min(a.x, b.x), fade.left * across);
  fades.Add(1, std::min(a.y, b.y), fade.bottom * up);
  fades.Add(2, std::max(a.x, b.x), fade.right * across);
  fades.Add(3, std::max(a.y, b.y), fade.top * up);
  work_->clips.push_back({inner, fades});
  work_->UseClip();
}

void Canvas::PopClip() {
  // The lowest clip, the whole pass, stays, so one pop too many does no harm.
  if (work_->clips.size() > 1) work_->clips.pop_back();
  work_->UseClip();
}

void Canvas::Draw(const Mesh& mesh, const Affine2& place, Color color, const Material* material) {
  DrawThrough(mesh, view_ * place, color, material);
  // `Join` leaves the mesh out, so it is added here. The trace holds a bare pointer: the mesh must
  // live, with its vertices unchanged in number, as long as `DrawMoved` is used with it.
  if (work_->trace != nullptr) work_->trace->mesh = &mesh;
}

void Canvas::DrawSharp(const Mesh& mesh, const Affine2& place, float sharp, Color color,
                       const Material* material) {
  Affine2 to_pixels = view_ * place;
  // A thousandth is let through for rounding errors: with `sharp` at 2, scales between 1.998 and
  // 2.002 count as unscaled. Only the shift is rounded, so 10.4 becomes 10 and the letters keep
  // their shape.
  const float slack = sharp * 0.001f;
  if (to_pixels.b == 0 && to_pixels.c == 0 && std::abs(to_pixels.a - sharp) < slack &&
      std::abs(to_pixels.d - sharp) < slack) {
    to_pixels.tx = std::round(to_pixels.tx);
    to_pixels.ty = std::round(to_pixels.ty);
  }
  DrawThrough(mesh, to_pixels, color, material);
}

void Canvas::DrawThrough(const Mesh& mesh, const Affine2& to_pixels, Color color,
                         const Material* material) {
  // Vertices that do not fill a quad are left out: ten give two quads.
  const size_t quads = mesh.vertices.size() / 4, count = quads * 4;
  // Returns before `Take` and `Join`, so a trace that is waiting stays at frame 0 and the figure
  // is tried anew next time.
  if (quads == 0 || color.a == 0 || work_->hidden) return;
  const Vertex* __restrict from = mesh.vertices.data();
  Vertex* __restrict to = work_->Take(count);
  const Affine2 m = to_pixels;
  // The copy below runs from `part` to the end of `Vertex`, so a member added before `part` would
  // need a line of its own.
  for (size_t i = 0; i < count; i += 4) {
    for (size_t k = i; k < i + 4; ++k) {
      to[k].at = m * from[k].at;
      // All the rest in one go: most of a frame's work is here.
      std::memcpy(&to[k].part, &from[k].part, sizeof(Vertex) - offsetof(Vertex, part));
    }
  }
  if (color != kWhite) {
    for (size_t i = 0; i < count; ++i) to[i].color = from[i].color * color;
  }
  // Set in the vertices rather than in the shader, which is why `Join` counts grey figures as
  // plain and lets them share a batch with coloured ones.
  if (material && material->kind == Material::Kind::Grey) {
    for (size_t i = 0; i < count; ++i) to[i].grey = 255;
  }
  const uint8_t content = (mesh.texture ? kPictures : 0) | (mesh.has_shapes ? kShapes : 0);
  work_->Join(count / 4, mesh.texture ? mesh.texture->Id() : 0, content, material);
}

void Canvas::Draw(const Sprite& sprite, const Rect& rect, const Affine2& place, Color color,
                  const Material* material) {
  if (!sprite.texture || color.a == 0 || work_->hidden) return;
  const Affine2 m = view_ * place;
  const Edges& out = sprite.outside;
  // One corner goes through the whole transformation; the two sides are directions and need no
  // shift, so the other corners are mere sums. A rect 100 wide with 5 outside on the left and
  // right starts 5 earlier and is 110 wide.
  const Vec2 corner = m * Vec2{rect.x - out.left, rect.y - out.bottom};
  const float width = rect.w + out.left + out.right, height = rect.h + out.bottom + out.top;
  const Vec2 right{m.a * width, m.b * width}, up{m.c * height, m.d * height};
  const Rect& part = sprite.part;
  const float part_right = part.x + part.w, part_low = part.y + part.h;
  const uint8_t grey = material && material->kind == Material::Kind::Grey ? 255 : 0;
  Vertex* to = work_->Take(4);
  // Corners go lower left, upper left, upper right, lower right, as the index pattern and `AreaOf`
  // expect. The picture's y runs downwards, so the lower corners take `part_low`. The two numbers
  // after the colour run from 0 to 255 across and up the figure.
  to[0] = {corner, {part.x, part_low}, color, 0, 0, 0, grey};
  to[1] = {corner + up, {part.x, part.y}, color, 0, 255, 0, grey};
  to[2] = {corner + up + right, {part_right, part.y}, color, 255, 255, 0, grey};
  to[3] = {corner + right, {part_right, part_low}, color, 255, 0, 0, grey};
  work_->Join(1, sprite.texture->Id(), kPictures, material);
}

void Canvas::BeginTrace(Trace& trace) {
  trace.frame = 0;
  work_->trace = &trace;
}

void Canvas::EndTrace() {
  work_->trace = nullptr;
}

// The vertices at this place are still last frame's if the trace is one frame old and just as many
// were taken before it. Nothing is written, so `written` stays as it is, and a frame made only of
// such figures need not be uploaded. A trace of frame 0 fails, as counting starts at 2.
bool Canvas::DrawAgain(Trace& trace) {
  Work& work = *work_;
  if (trace.frame + 1 != work.frame || trace.first_quad * size_t{4} != work.count ||
      trace.view != work.view || work.hidden) {
    return false;
  }
  trace.frame = work.frame;
  work.count += trace.quads * size_t{4};
  work.JoinAgain(trace);
  return true;
}

// Writes only the positions; colour, picture part and greyness stay from last frame, so those must
// be the same. The view need not match, since the places are worked out anew. `trace.mesh` must be
// set, which the `Draw` for meshes does and `DrawSharp` does not.
bool Canvas::DrawMoved(Trace& trace, const Affine2& place) {
  Work& work = *work_;
  if (trace.frame + 1 != work.frame || trace.first_quad * size_t{4} != work.count || work.hidden) {
    return false;
  }
  const Affine2 m = view_ * place;
  const Vertex* from = trace.mesh->vertices.data();
  Vertex* to = work.Take(trace.quads * size_t{4});
  for (uint32_t n = trace.quads; n > 0; --n, from += 4, to += 4) {
    to[0].at = m * from[0].at;
    to[1].at = m * from[1].at;
    to[2].at = m * from[2].at;
    to[3].at = m * from[3].at;
  }
  trace.frame = work.frame;
  trace.view = work.view;
  work.JoinAgain(trace);
  return true;
}

void Canvas::ForgetTraces() {
  // A trace is good only for the frame right after its own, so skipping one number outdates those
  // of the last frame.
  ++work_->frame;
}

void Canvas::Work::Prepare() {
  const Context& now = Context::Instance();
  const Gl& gl = now.Functions();
  // Names from an earlier context mean nothing in this one, so they are replaced without being
  // deleted. Setting `sent` and `indexed_quads` to 0 has both buffers filled again, even if no
  // vertex changed.
  if (context != now.Number()) {
    context = now.Number();
    shaders.clear();
    indexed_quads = sent = 0;
    gl.GenBuffers(1, &buffer);
    gl.GenBuffers(1, &indices);
    gl.GenVertexArrays(1, &layout);
    gl.BindVertexArray(layout);
    gl.BindBuffer(GL_ARRAY_BUFFER, buffer);
    gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    const auto field = [&](GLuint place, GLint size, GLenum type, size_t offset) {
      // Bytes are normalised, so 255 reaches the shader as 1; floats go as they are. The layout
      // remembers the buffer bound at this moment.
      gl.EnableVertexAttribArray(place);
      gl.VertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                             InBuffer(offset));
    };
    field(0, 2, GL_FLOAT, offsetof(Vertex, at));
    field(1, 2, GL_FLOAT, offsetof(Vertex, part));
    field(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    field(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, u));
  }
  gl.BindVertexArray(layout);
  // The layout brings back the index buffer but not this binding, which `BufferData` needs.
  gl.BindBuffer(GL_ARRAY_BUFFER, buffer);
  if (written || count != sent) {
    gl.BufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count * sizeof(Vertex)), vertices.get(),
                  GL_STREAM_DRAW);
    sent = count;
  }
  // The pattern is the same for all quads, so it is only ever made longer: 3000 quads at first
  // make room for 4024, and 5000 later for 8048.
  if (indexed_quads < count / 4) {
    indexed_quads = std::max(indexed_quads * 2, count / 4 + 1024);
    std::vector<uint32_t> pattern;
    pattern.reserve(indexed_quads * 6);
    for (uint32_t at = 0; at < indexed_quads * 4; at += 4) {
      // Two triangles along the diagonal from the first corner to the third; the second quad gives
      // 4, 5, 6 and 6, 7, 4.
      pattern.insert(pattern.end(), {at, at + 1, at + 2, at + 2, at + 3, at});
    }
    gl.BufferData(GL_ELEMENT_ARRAY_BUFFER,
                  static_cast<GLsizeiptr>(pattern.size() * sizeof(uint32_t)), pattern.data(),
                  GL_STATIC_DRAW);
  }
}

void Canvas::Work::Send(const Batch& batch, const Pass& pass, GLuint page) {
  const Gl& gl = Context::Instance().Functions();
  static const Material kPlain;
  const Material& material = batch.plain ? kPlain : batch.material;
  const Fade& fade = batch.clip.fade;
  // Fades belong to the clip, not to the figures, so they join the shader's key only here.
  const auto content = static_cast<uint8_t>(batch.content | (fade.IsNone() ? 0 : kFades));
  const auto key = std::pair(material.kind, content);
  auto found = shaders.find(key);
  // Made at first use. If `MakeShader` throws, nothing is stored, and the next frame tries again.
  if (found == shaders.end()) found = shaders.emplace(key, MakeShader(key.first, key.second)).first;
  const Shader& shader = found->second;
  gl.UseProgram(shader.program);
  // Targets are drawn upside down: their first row is the upper one, as in every other picture.
  const float up = pass.is_target ? -1.0f : 1.0f;
  // Scale and shift from pixels to -1..1: at a width of 800, x = 600 gives 600 * 2 / 800 - 1 =
  // 0.5.
  gl.Uniform4f(shader.view, 2.0f / static_cast<float>(pass.width),
               up * 2.0f / static_cast<float>(pass.height), -1, -up);
  gl.Uniform2f(shader.shape_scale, 1.0f / GlyphPage::kWidth,
               1.0f / static_cast<float>(GlyphPage::Instance().Height()));
  if (!fade.IsNone()) {
    const auto& [left, low, right, high] = fade.factors;
    gl.Uniform4f(shader.fade_factors, left, low, right, high);
    const auto& [from_left, from_low, from_right, from_high] = fade.added;
    gl.Uniform4f(shader.fade_added, from_left, from_low, from_right, from_high);
  }
  if (material.kind != Material::Kind::Normal) {
    const Color& c = material.color;
    gl.Uniform4f(shader.color, c.r / 255.0f, c.g / 255.0f, c.b / 255.0f, c.a / 255.0f);
    gl.Uniform1f(shader.progress, material.progress);
  }
  if (material.kind == Material::Kind::Mask) {
    gl.ActiveTexture(GL_TEXTURE0 + kMaskUnit);
    gl.BindTexture(GL_TEXTURE_2D, material.mask ? material.mask->Id() : page);
  }
  if (batch.content & kPictures) {
    gl.ActiveTexture(GL_TEXTURE0 + kPictureUnit);
    gl.BindTexture(GL_TEXTURE_2D, batch.texture);
  }
  // The source counts in full because colours are already multiplied by their alpha, as is the
  // clear colour.
  gl.BlendFunc(GL_ONE, material.blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
  const Area& clip = batch.clip.area;
  // The scissor is turned over along with a target: at height 256, a clip from 10 to 60 starts at
  // 196.
  gl.Scissor(clip.left, pass.is_target ? pass.height - clip.high : clip.low, clip.right - clip.left,
             clip.high - clip.low);
  gl.DrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.quads * 6), GL_UNSIGNED_INT,
                  InBuffer(batch.first_quad * 6 * sizeof(uint32_t)));
}

void Canvas::Work::Send(const Pass& pass, size_t end, GLuint page) {
  if (!pass.clear && pass.first_batch == end) return;
  const Gl& gl = Context::Instance().Functions();
  gl.BindFramebuffer(GL_FRAMEBUFFER, pass.frame);
  gl.Viewport(0, 0, pass.width, pass.height);
  if (pass.clear) {
    const Color& c = *pass.clear;
    const float alpha = c.a / 255.0f;
    // The scissor would confine the clearing to the last batch's clip.
    gl.Disable(GL_SCISSOR_TEST);
    gl.ClearColor(c.r / 255.0f * alpha, c.g / 255.0f * alpha, c.b / 255.0f * alpha, alpha);
    gl.Clear(GL_COLOR_BUFFER_BIT);
  }
  gl.Enable(GL_SCISSOR_TEST);
  for (size_t b = pass.first_batch; b < end; ++b) Send(batches[b], pass, page);
}

void Canvas::Flush() {
  Context& context = Context::Instance();
  Work& work = *work_;
  last_cost_ = {static_cast<int>(work.batch_count), static_cast<int>(work.count / 4)};
  if (context.IsOpen()) {
    const Gl& gl = context.Functions();
    // Selected before the page is prepared, so that it is bound to its own unit; batches change
    // only the other units, and it serves all of them.
    gl.ActiveTexture(GL_TEXTURE0 + kShapeUnit);
    const GLuint page = GlyphPage::Instance().Prepare();
    gl.BindTexture(GL_TEXTURE_2D, page);
    work.Prepare();
    gl.Enable(GL_BLEND);
    // An error costs the rest of this frame's passes, but the steps below still run and the next
    // frame starts in order.
    try {
      for (size_t i = 0; i < work.passes.size(); ++i) {
        const Pass& pass = work.passes[i];
        const size_t end =
            i + 1 < work.passes.size() ? work.passes[i + 1].first_batch : work.batch_count;
        // Unwatched screen passes are skipped, yet all vertices were uploaded, so traces remain
        // right.
        if (watched_ || pass.is_target) work.Send(pass, end, page);
      }
    } catch (const std::exception& error) {
      logging::Error("draw", "{}", error.what());
    }
    gl.ActiveTexture(GL_TEXTURE0);
    // Only after the last draw call, as batches may name textures that were given up during the
    // frame.
    context.FreeDiscarded();
  }
  context.BeginShown();
  for (size_t b = 0; b < work.batch_count; ++b) {
    context.AddShown(work.batches[b].texture);
    // Batches are kept for reuse and would hold on to their masks.
    work.batches[b].material.mask = nullptr;
  }
  const Pass last = work.passes.back();
  work.count = work.batch_count = 0;
  // What the driver has is now the same as the array; if there was no context, the next one starts
  // with `sent` at 0 and gets everything.
  work.written = false;
  ++work.frame;
  work.passes.clear();
  GlyphPage::Instance().EndFrame();
  // Whoever draws without Begin goes on where the frame ended.
  work.passes.push_back({last.frame, last.is_target, last.width, last.height, std::nullopt, 0});
  work.open = nullptr;
}

Image Canvas::Capture() {
  if (!HasContext()) return {};
  const Gl& gl = Context::Instance().Functions();
  Image image = Image::Of(work_->screen_width, work_->screen_height);
  gl.BindFramebuffer(GL_FRAMEBUFFER, 0);
  gl.PixelStorei(GL_PACK_ALIGNMENT, 4);
  gl.ReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  // OpenGL gives the lowest row first, pictures start with the upper one. With an odd height the
  // middle row stays.
  for (int low = 0, high = image.height - 1; low < high; ++low, --high) {
    std::swap_ranges(&image.pixels[static_cast<size_t>(low) * image.width],
                     &image.pixels[static_cast<size_t>(low) * image.width] + image.width,
                     &image.pixels[static_cast<size_t>(high) * image.width]);
  }
  // Blending may leave the screen's alpha below 255, which would make the picture see-through.
  for (Color& pixel : image.pixels) pixel.a = 255;
  return image;
}

// Read from right to left: undo the camera's place and turn, scale, then move to the middle of the
// screen. With `size` 5 and a height of 1000 the scale is 100, so a point one unit right of an
// unturned camera lands 100 pixels right of the middle. The width does not change the scale; a
// size of 0 or less gives scale 1.
Affine2 CameraView(Vec2 center, float degrees, float size, int width, int height) {
  const float scale = size > 0 ? static_cast<float>(height) / (2 * size) : 1;
  const Affine2 to_middle{
      1, 0, 0, 1, static_cast<float>(width) / 2, static_cast<float>(height) / 2};
  return to_middle * Affine2{scale, 0, 0, scale, 0, 0} *
         Affine2::Place(center, degrees, {1, 1}).Inverse();
}

}  // namespace draw
