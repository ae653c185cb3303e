/*
 * Builds a shader program for one kind of material and one set of contents. The variants share two
 * source texts: MakeShader puts a version line and definitions in front of them, and the driver's
 * preprocessor leaves in only what such a draw call needs. Compile handles each half; then
 * MakeShader links them, ties the samplers to their texture units and looks up the uniforms that
 * are set later.
 */
#include "platform/draw/shaders.h"

#include <stdexcept>

namespace draw {
namespace {

// `extra` carries u, v, shape and grey of a vertex. Shapes give `part` in pixels of the page of
// letters, so `shape_scale` brings it to 0..1 and the page may grow without new vertices. The
// colour is multiplied by alpha here: a red of 1 at alpha 0.5 becomes 0.5. `inside` holds one
// value for each of four edges, which the fragment shader clamps to 0..1 and multiplies into a
// fade.
constexpr char kVertexShader[] = R"(layout(location = 0) in vec2 place;
layout(location = 1) in vec2 part;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 extra;
uniform vec4 view;
uniform vec2 shape_scale;
uniform vec4 fade_factors;
uniform vec4 fade_added;
out highp vec2 at;
out mediump vec4 tone;
out mediump vec4 more;
out highp vec4 inside;
void main() {
  gl_Position = vec4(place * view.xy + view.zw, 0.0, 1.0);
  at = extra.z > 0.5 ? part * shape_scale : part;
  tone = vec4(color.rgb * color.a, color.a);
  more = extra;
#ifdef FADES
  inside = place.xyxy * fade_factors + fade_added;
#endif
}
)";

// Colours are multiplied by their alpha all the way.
constexpr char kFragmentShader[] = R"(
precision mediump float;
uniform sampler2D picture;
uniform sampler2D shapes;
uniform sampler2D mask;
uniform vec4 color;
uniform float progress;
in highp vec2 at;
in mediump vec4 tone;
in mediump vec4 more;
in highp vec4 inside;
out vec4 result;
const float kWhole = -0.5;  // down to half its size a picture stays sharp in its whole form
void main() {
#if defined(PICTURES) && defined(SHAPES)
  vec4 c = tone * mix(texture(picture, at, kWhole), vec4(texture(shapes, at).r), more.z);
#elif defined(PICTURES)
  vec4 c = tone * texture(picture, at, kWhole);
#else
  vec4 c = tone * texture(shapes, at).r;
#endif
#ifdef PICTURES
  c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), more.w);
#endif
#if defined(TINT)
  c.rgb = mix(c.rgb, color.rgb * c.a, color.a);
#elif defined(SHINE)
  float away = abs(more.x + more.y * 0.25 - progress * 1.75 + 0.25);
  c.rgb += color.rgb * (color.a * c.a * smoothstep(0.2, 0.0, away));
#elif defined(MASK)
  c *= texture(mask, vec2(more.x, 1.0 - more.y)).a;
#elif defined(GRAIN)
  highp float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  c.rgb += (grain - 0.5) / 255.0;  // less than a step of colour either way
#endif
#ifdef FADES
  vec4 seen = clamp(inside, 0.0, 1.0);
  c *= seen.x * seen.y * seen.z * seen.w;
#endif
  result = c;
}
)";

// The shader tests these in one chain, so a program has at most one of them; other kinds draw
// plainly. The middle of the shine lies where u + v / 4 equals progress * 1.75 - 0.25: at 0 that
// is -0.25, at 1 it is 1.5, both outside of the figure, whose values go from 0 to 1.25.
const char* Definition(Material::Kind kind) {
  switch (kind) {
    case Material::Kind::Tint:
      return "#define TINT\n";
    case Material::Kind::Shine:
      return "#define SHINE\n";
    case Material::Kind::Mask:
      return "#define MASK\n";
    case Material::Kind::Grain:
      return "#define GRAIN\n";
    default:
      return "";
  }
}

void Compile(GLuint program, GLenum kind, std::initializer_list<const char*> parts) {
  const Gl& gl = Context::Instance().Functions();
  const GLuint shader = gl.CreateShader(kind);
  // The pieces are joined in the given order; without lengths, each must end with a zero.
  gl.ShaderSource(shader, static_cast<GLsizei>(parts.size()), parts.begin(), nullptr);
  gl.CompileShader(shader);
  GLint done = 0;
  gl.GetShaderiv(shader, GL_COMPILE_STATUS, &done);
  if (!done) {
    char log[1000] = "";
    gl.GetShaderInfoLog(shader, sizeof(log), nullptr, log);
    throw std::runtime_error(fmt::format("The driver refuses a shader: {}", log));
  }
  gl.AttachShader(program, shader);
  // Only marks it: the driver keeps the shader as long as it is attached to the program.
  gl.DeleteShader(shader);
}

}  // namespace

Shader MakeShader(Material::Kind kind, uint8_t content) {
  const Gl& gl = Context::Instance().Functions();
  Shader shader;
  shader.program = gl.CreateProgram();
  const char* const fades = content & kFades ? "#define FADES\n" : "";
  // The version line must come first. Both halves need the same FADES, as one computes `inside`
  // and the other multiplies by it.
  Compile(shader.program, GL_VERTEX_SHADER, {"#version 300 es\n", fades, kVertexShader});
  Compile(shader.program, GL_FRAGMENT_SHADER,
          {"#version 300 es\n", fades, Definition(kind),
           content & kPictures ? "#define PICTURES\n" : "",
           content & kShapes ? "#define SHAPES\n" : "", kFragmentShader});
  gl.LinkProgram(shader.program);
  GLint done = 0;
  gl.GetProgramiv(shader.program, GL_LINK_STATUS, &done);
  if (!done) {
    char log[1000] = "";
    gl.GetProgramInfoLog(shader.program, sizeof(log), nullptr, log);
    throw std::runtime_error(fmt::format("The driver refuses a shader: {}", log));
  }
  // Uniforms are set in the program in use, so this comes before them. A sampler's unit stays with
  // its program, so once is enough.
  gl.UseProgram(shader.program);
  gl.Uniform1i(gl.GetUniformLocation(shader.program, "picture"), kPictureUnit);
  gl.Uniform1i(gl.GetUniformLocation(shader.program, "shapes"), kShapeUnit);
  gl.Uniform1i(gl.GetUniformLocation(shader.program, "mask"), kMaskUnit);
  // What a variant leaves out has the location -1, and the driver ignores values set there.
  shader.view = gl.GetUniformLocation(shader.program, "view");
  shader.shape_scale = gl.GetUniformLocation(shader.program, "shape_scale");
  shader.fade_factors = gl.GetUniformLocation(shader.program, "fade_factors");
  shader.fade_added = gl.GetUniformLocation(shader.program, "fade_added");
  shader.color = gl.GetUniformLocation(shader.program, "color");
  shader.progress = gl.GetUniformLocation(shader.program, "progress");
  return shader;
}

}  // namespace draw
