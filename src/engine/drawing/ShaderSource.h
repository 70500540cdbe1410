#pragma once

#include <string>
#include <vector>

#include "engine/Math.h"

// The shaders as they are written. A source gives the body of `vec4 Shade()`, which returns a colour multiplied by its
// opacity. It may use:
//     colour      the vertex colour, multiplied by its opacity
//     uv          place in the main texture (x, y) and in the whole picture that is shown (z, w: 0..1)
//     place       place in the world
//     Picture(at) the main texture, multiplied; Straight(c) and Ready(c) undo and do the multiplying
//     its values, by their names
namespace vellicor::engine {

struct ShaderValue {
    enum class Kind { Number, Vector, Picture, Matrix };
    const char* Name;
    Kind What = Kind::Number;
    Vec4 Default{};
};

// What a shader does with the marks that line art leaves.
enum class LineMarks { None, Write, Heed };

struct ShaderSource {
    std::vector<const char*> Names;  // the first is the proper one
    std::vector<ShaderValue> Values;
    const char* Code;
    const char* Functions = "";    // before Shade
    bool MoreCoordinates = false;  // uv1, uv2, uv3
    LineMarks Marks = LineMarks::None;
};

const std::vector<ShaderSource>& BasicShaders();
const std::vector<ShaderSource>& BoardShaders();
const std::vector<ShaderSource>& EffectShaders();

}  // namespace vellicor::engine
