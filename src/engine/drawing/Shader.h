#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Math.h"
#include "engine/assets/Asset.h"
#include "engine/drawing/Properties.h"

namespace vellicor::engine {

struct ShaderSource;

// A way of drawing, found by its name.
class Shader : public Asset {
public:
    static void Describe(auto& fields) { fields.template Class<Shader, Asset>(); }

    // Returns null if there is no such shader. "(Instance)", "(Clone)" and trailing spaces in the name are ignored.
    static std::shared_ptr<Shader> Find(std::string_view name);
    static std::shared_ptr<Shader> Default();  // "Sprites/Default"
    static std::string CleanName(std::string_view name);

    const std::string& ShaderName() const { return _shaderName; }
    const Properties& Defaults() const { return _defaults; }
    const ShaderSource& Source() const { return *_source; }

private:
    std::string _shaderName;
    Properties _defaults;
    const ShaderSource* _source = nullptr;
};

}  // namespace vellicor::engine
