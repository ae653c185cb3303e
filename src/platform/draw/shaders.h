#pragma once

#include "platform/draw/canvas.h"
#include "platform/draw/gl.h"

namespace draw {

// What a draw call shows: the fewer a shader must look at, the faster it is.
enum Content : uint8_t { kPictures = 1, kShapes = 2, kFades = 4 };

struct Shader {
  GLuint program = 0;
  GLint view = -1, shape_scale = -1, color = -1, progress = -1;
  GLint fade_factors = -1, fade_added = -1;
};

// Texture units.
enum Unit : GLint { kPictureUnit, kShapeUnit, kMaskUnit };

// Throws what the driver says.
Shader MakeShader(Material::Kind kind, uint8_t content);

}  // namespace draw
