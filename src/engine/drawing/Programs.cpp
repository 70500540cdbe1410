/*
 * Builds GL programs from shader sources on demand, caches them, and makes one current with its
 * uniforms filled in. `Use` is the way in: `ProgramOf` finds or creates the cached program,
 * `Compile` joins the GLSL pieces below for it, and `Use` then uploads the view and the values.
 * `SetView` uploads nothing itself; a version count tells each program at its next use whether its
 * view is stale. `PrepareNext` fills the same cache ahead of time. Compiling, using and destroying
 * need a current GL context.
 */
#include "engine/drawing/Programs.h"

#include <GLES3/gl3.h>

#include <stdexcept>
#include <string>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/ShaderSource.h"

namespace vellicor::engine {

namespace {

// Has no #version line because `Compile` puts one in front. The view is two axes and an origin:
// with axes (0.002, 0, 0, 0.004) and origin (-1, -1), the point (500, 250) lands at (0, 0), the
// middle. Colours leave multiplied by their alpha.
constexpr const char* VertexCode = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec4 vertexColour;
layout(location = 2) in vec4 vertexUv;
layout(location = 3) in vec2 vertexClip;
layout(location = 4) in vec2 vertexFade;
uniform vec4 viewAxes;
uniform vec2 viewOrigin;
out vec4 colour;
out vec4 uv;
out vec2 place;
out vec2 clip;
out vec2 fade;
#ifdef MORE
layout(location = 5) in vec4 vertexUv1;
layout(location = 6) in vec4 vertexUv2;
layout(location = 7) in vec4 vertexUv3;
out vec4 uv1;
out vec4 uv2;
out vec4 uv3;
#endif
void main() {
    gl_Position = vec4(position.x * viewAxes.xy + position.y * viewAxes.zw + viewOrigin, 0.0, 1.0);
    colour = vec4(vertexColour.rgb * vertexColour.a, vertexColour.a);
    uv = vertexUv;
    place = position;
    clip = vertexClip;
    fade = vertexFade;
#ifdef MORE
    uv1 = vertexUv1;
    uv2 = vertexUv2;
    uv3 = vertexUv3;
#endif
}
)";

// Clip rectangles reach from -1 to 1; `fade` is the part of that over which the edge blends.
constexpr const char* FragmentStart = R"(
in vec4 colour;
in vec4 uv;
in vec2 place;
in vec2 clip;
in vec2 fade;
#ifdef MORE
in vec4 uv1;
in vec4 uv2;
in vec4 uv3;
#endif
out vec4 result;
uniform sampler2D _MainTex;
uniform float cutoff;
vec4 Picture(vec2 at) { return texture(_MainTex, at); }
vec4 Straight(vec4 c) { return c.a > 0.0 ? vec4(c.rgb / c.a, c.a) : vec4(0.0); }
vec4 Ready(vec4 c) { return vec4(c.rgb * c.a, c.a); }
)";

// `Compile` writes `Shade` just before this. With clip.x at 0.95 and fade.x at 0.1, the edge
// factor is 0.05 / 0.1 = 0.5. It scales all four channels, as premultiplied colour needs, and
// comes before the cutoff test, so a faded edge can be discarded too.
constexpr const char* FragmentEnd = R"(
void main() {
    result = Shade();
    vec2 inside = clamp((1.0 - abs(clip)) / fade, 0.0, 1.0);
    result *= inside.x * inside.y;
#ifdef CUTS
    if (result.a < cutoff) discard;
#endif
}
)";

// The caller owns the returned shader. After a failure it is deleted here, and the driver's log,
// cut to the buffer, becomes the exception's text.
GLuint CompileStage(GLenum stage, const std::string& code) {
    GLuint shader = glCreateShader(stage);
    const char* text = code.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) return shader;
    char message[2000] = {};
    glGetShaderInfoLog(shader, sizeof message, nullptr, message);
    glDeleteShader(shader);
    throw std::runtime_error(message);
}

// Stands in for a missing picture: all pictures but the main one are noise.
GLuint NeutralNoise() {
    struct OneGrey {
        std::shared_ptr<Texture> Picture = Texture::FromPixels(1, 1, std::vector<uint8_t>{128, 128, 128, 255}, true);
    };
    return App().Shared<OneGrey>().Picture->Id();
}

}  // namespace

struct Programs::Program {
    struct Slot {
        PropertyName Name;
        ShaderValue::Kind What;
        GLint Place;
        int Unit = 0;  // of a texture
    };
    GLuint Id = 0;
    // -1 is GL's answer for a uniform that the linked program doesn't use; `Use` skips the cutoff
    // and the texel size then.
    GLint Axes = -1, Origin = -1, Cutoff = -1, TexelSize = -1;
    // Starts behind `_viewVersion`, which begins at 1, so the first use uploads the view.
    unsigned ViewVersion = 0;
    std::vector<Slot> Slots;
};

Programs::Programs() = default;

Programs::~Programs() {
    for (const auto& programs : _programs) {
        for (const auto& [source, program] : programs) glDeleteProgram(program->Id);
    }
}

void Programs::PrepareNext() {
    // An index into the three lists laid end to end: with 3 basic sources and 4 board ones, 5
    // becomes 5 - 3 = 2, the third board source. Past the end nothing happens. The variant with
    // cuts isn't prepared and waits for its first use.
    size_t place = _prepared;
    for (const auto* sources : {&BasicShaders(), &BoardShaders(), &EffectShaders()}) {
        if (place < sources->size()) {
            // Counted before compiling, so that a source that throws isn't tried again at the next
            // call.
            ++_prepared;
            ProgramOf((*sources)[place], false);
            return;
        }
        place -= sources->size();
    }
}

void Programs::SetView(const View& view) {
    _view = view;
    ++_viewVersion;
}

unsigned Programs::Compile(const ShaderSource& source, bool cuts) {
    // GLSL wants #version before everything else. Both stages share this start, so `MORE` gives
    // them matching outputs and inputs.
    std::string start = "#version 300 es\nprecision highp float;\nprecision highp int;\n";
    if (source.MoreCoordinates) start += "#define MORE\n";
    if (cuts) start += "#define CUTS\n";
    std::string fragment = start + FragmentStart;
    bool hasTexelSize = false;
    for (const ShaderValue& value : source.Values) {
        // Indexed by the value of `ShaderValue::Kind`, so the order must follow that enum.
        constexpr const char* types[] = {"float", "vec4", "sampler2D", "mat4"};
        fragment += std::string("uniform ") + types[static_cast<int>(value.What)] + " " + value.Name + ";\n";
        hasTexelSize = hasTexelSize || std::string_view(value.Name) == "_MainTex_TexelSize";
    }
    if (!hasTexelSize) fragment += "uniform vec4 _MainTex_TexelSize;\n";
    fragment += std::string(source.Functions) + "\nvec4 Shade() {\n" + source.Code + "\n}\n" + FragmentEnd;

    GLuint vertexStage = CompileStage(GL_VERTEX_SHADER, start + VertexCode);
    GLuint fragmentStage = 0;
    try {
        fragmentStage = CompileStage(GL_FRAGMENT_SHADER, fragment);
    } catch (...) {
        glDeleteShader(vertexStage);
        throw;
    }
    GLuint program = glCreateProgram();
    glAttachShader(program, vertexStage);
    glAttachShader(program, fragmentStage);
    glLinkProgram(program);
    // The stages are still attached, so GL only marks them here and frees them together with the
    // program.
    glDeleteShader(vertexStage);
    glDeleteShader(fragmentStage);
    GLint good = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &good);
    if (good) return program;
    char message[2000] = {};
    glGetProgramInfoLog(program, sizeof message, nullptr, message);
    glDeleteProgram(program);
    throw std::runtime_error(message);
}

Programs::Program& Programs::ProgramOf(const ShaderSource& source, bool cuts) {
    // The key is the source's address, so a source must stay where it is while this cache lives.
    // The programs lie behind unique pointers, which keeps `_current` valid when the map grows.
    std::unique_ptr<Program>& program = _programs[cuts][&source];
    if (program) return *program;
    program = std::make_unique<Program>();
    const ShaderSource* used = &source;
    try {
        program->Id = Compile(source, cuts);
    } catch (const std::exception& error) {
        LogError(std::string("shader ") + source.Names.front() + " can't be used here: " + error.what());
        used = &BasicShaders().front();
        // The default is compiled once more instead of borrowing its cached id, so each entry
        // deletes an id of its own in the destructor.
        if (used != &source) program->Id = Compile(*used, cuts);
    }
    program->Axes = glGetUniformLocation(program->Id, "viewAxes");
    program->Origin = glGetUniformLocation(program->Id, "viewOrigin");
    program->Cutoff = glGetUniformLocation(program->Id, "cutoff");
    program->TexelSize = glGetUniformLocation(program->Id, "_MainTex_TexelSize");
    // Unit 0 stays with `_MainTex`, since a sampler uniform is 0 until it is set. Listed pictures
    // count from 1, and one that the program doesn't use still takes its number.
    int unit = 0;
    // Goes through the values of the source that was really compiled, which may be the default's.
    for (const ShaderValue& value : used->Values) {
        GLint place = glGetUniformLocation(program->Id, value.Name);
        if (std::string_view(value.Name) == "_MainTex_TexelSize") program->TexelSize = -1;  // given by the material
        if (value.What == ShaderValue::Kind::Picture) ++unit;
        if (place >= 0) program->Slots.push_back({value.Name, value.What, place, unit});
    }
    return *program;
}

void Programs::Use(const Shader& shader, const Material& material, const Properties* own, float alphaCutoff,
                   Vec2 textureSize) {
    Program& program = ProgramOf(shader.Source(), alphaCutoff > 0);
    // Relies on no other code calling glUseProgram; otherwise `_current` would be out of date and
    // the uniforms below would go to the wrong program.
    if (&program != _current) glUseProgram(program.Id);
    _current = &program;
    // Uniforms belong to a program, so after one `SetView` every program in use needs its own
    // upload, but just one.
    if (program.ViewVersion != _viewVersion) {
        program.ViewVersion = _viewVersion;
        glUniform4fv(program.Axes, 1, &_view.Axes.x);
        glUniform2f(program.Origin, _view.Origin.x, _view.Origin.y);
    }
    if (program.Cutoff >= 0) glUniform1f(program.Cutoff, alphaCutoff);
    if (program.TexelSize >= 0) {
        // For a texture of 256 by 128 this gives (1/256, 1/128, 256, 128).
        glUniform4f(program.TexelSize, 1 / textureSize.x, 1 / textureSize.y, textureSize.x, textureSize.y);
    }
    for (const Program::Slot& slot : program.Slots) {
        // Looked up name by name, so a drawable's set with a single entry leaves all other values
        // to the material.
        const Properties::Value* value = own ? own->Find(slot.Name) : nullptr;
        if (!value) value = material.Values().Find(slot.Name);
        if (!value) value = shader.Defaults().Find(slot.Name);
        switch (slot.What) {
            case ShaderValue::Kind::Number:
                glUniform1f(slot.Place, value->Numbers.x);
                break;
            case ShaderValue::Kind::Vector:
                glUniform4fv(slot.Place, 1, &value->Numbers.x);
                break;
            case ShaderValue::Kind::Picture: {
                const std::shared_ptr<Texture>& picture = value->Picture;
                glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(slot.Unit));
                glBindTexture(GL_TEXTURE_2D, picture && picture->Id() ? picture->Id() : NeutralNoise());
                // Back to unit 0, so that a later bind of the main texture doesn't replace this
                // picture.
                glActiveTexture(GL_TEXTURE0);
                glUniform1i(slot.Place, slot.Unit);
                break;
            }
            case ShaderValue::Kind::Matrix: {
                const Transform3& m = value->Matrix;
                // GL reads matrices column by column: each row of four here is a column, with the
                // origin last.
                float numbers[16] = {m.right.x,   m.right.y,   m.right.z,   0, m.up.x,     m.up.y,     m.up.z,     0,
                                     m.forward.x, m.forward.y, m.forward.z, 0, m.origin.x, m.origin.y, m.origin.z, 1};
                glUniformMatrix4fv(slot.Place, 1, GL_FALSE, numbers);
                break;
            }
        }
    }
}

}  // namespace vellicor::engine
