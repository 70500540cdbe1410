#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/Math.h"

namespace vellicor::engine {

class Material;
class Properties;
class Shader;
struct ShaderSource;

// Compiled shaders, made at their first use if not before. One that this device refuses is reported once, and the
// default one stands in for it.
class Programs {
public:
    // What lies in front of all shaders: where the world appears.
    struct View {
        Vec4 Axes;    // x and y of the world's right, then of its up
        Vec2 Origin;  // where the world's origin appears
    };

    Programs();
    ~Programs();
    Programs(const Programs&) = delete;
    Programs& operator=(const Programs&) = delete;

    // Compiles one that hasn't been needed yet, so that no frame of play has to wait for it later.
    void PrepareNext();
    void SetView(const View& view);
    // Makes it current, with its values from the drawable's own, the material, its defaults and the globals. A cutoff
    // above 0 drops what is more transparent.
    void Use(const Shader& shader, const Material& material, const Properties* own, float alphaCutoff,
             Vec2 textureSize);

private:
    struct Program;

    Program& ProgramOf(const ShaderSource& source, bool cuts);
    static unsigned Compile(const ShaderSource& source, bool cuts);

    std::unordered_map<const ShaderSource*, std::unique_ptr<Program>> _programs[2];
    size_t _prepared = 0;  // of all sources
    Program* _current = nullptr;
    View _view;
    unsigned _viewVersion = 1;
};

}  // namespace vellicor::engine
