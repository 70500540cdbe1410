/*
 * Finds shaders by name in a table that the application shares. The first Find fills it from the
 * three lists of sources, with one Shader per source entered under each of its names. Later calls
 * clean the wanted name and look it up.
 */
#include "engine/drawing/Shader.h"

#include <unordered_map>

#include "engine/Application.h"
#include "engine/drawing/ShaderSource.h"

namespace vellicor::engine {

namespace {
struct Shaders {
    std::unordered_map<std::string, std::shared_ptr<Shader>> ByName;
};
}  // namespace

std::string Shader::CleanName(std::string_view name) {
    std::string clean(name);
    for (std::string_view addition : {"(Instance)", "(Clone)"}) {
        // Removes every occurrence, wherever it stands. A name with nothing but spaces left ends
        // up empty, as npos + 1 is 0.
        for (size_t at; (at = clean.find(addition)) != std::string::npos;) clean.erase(at, addition.size());
    }
    clean.resize(clean.find_last_not_of(' ') + 1);
    return clean;
}

std::shared_ptr<Shader> Shader::Find(std::string_view name) {
    auto& byName = App().Shared<Shaders>().ByName;
    if (byName.empty()) {
        for (const auto* sources : {&BasicShaders(), &BoardShaders(), &EffectShaders()}) {
            for (const ShaderSource& source : *sources) {
                auto shader = std::make_shared<Shader>();
                shader->_shaderName = source.Names.front();
                shader->SetName(shader->_shaderName);
                // Points into the source list, which has to stay unchanged while the shader lives.
                shader->_source = &source;
                for (const ShaderValue& value : source.Values) shader->_defaults.Declare(value.Name, value.Default);
                // emplace keeps the first entry, so a name that occurs twice belongs to the
                // earlier source.
                for (const char* known : source.Names) byName.emplace(known, shader);
            }
        }
    }
    auto found = byName.find(CleanName(name));
    return found != byName.end() ? found->second : nullptr;
}

std::shared_ptr<Shader> Shader::Default() {
    return Find("Sprites/Default");
}

}  // namespace vellicor::engine
