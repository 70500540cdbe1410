/*
 * Finds a material's shader and values when they are first asked for, and keeps them. GetShader
 * looks the name up once, and Values turns the authored texts into properties once. Lookups try
 * the material's own values first and then the shader's defaults.
 */
#include "engine/drawing/Material.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/TextForms.h"

namespace vellicor::engine {

std::shared_ptr<Material> Material::Make(std::string_view shader) {
    auto material = std::make_shared<Material>();
    material->_shaderName = shader;
    return material;
}

std::shared_ptr<Material> Material::Make(std::shared_ptr<Shader> shader) {
    auto material = Make(shader ? shader->ShaderName() : "");
    material->_shader = std::move(shader);
    return material;
}

std::shared_ptr<Material> Material::Copy() const {
    auto copy = Make(GetShader());
    copy->SetName(Name());
    // Own() marks the copy as read before it is filled, and Values() makes sure that this
    // material's authored values are in.
    copy->Own() = Values();
    return copy;
}

const std::shared_ptr<Shader>& Material::GetShader() const {
    if (_shader) return _shader;
    if (!_shaderName.empty()) {
        _shader = Shader::Find(_shaderName);
        if (!_shader) LogError("material " + Name() + ": there is no shader \"" + _shaderName + "\"");
    }
    // The default is kept like a found shader, so a missing name is searched for and logged only
    // once.
    if (!_shader) _shader = Shader::Default();
    return _shader;
}

void Material::SetShader(std::shared_ptr<Shader> shader) {
    _shader = std::move(shader);
    // The name must follow the shader, since GetShader searches by it whenever there is no shader.
    _shaderName = _shader ? _shader->ShaderName() : "";
    App().MarkChanged();
}

bool Material::Has(PropertyName name) const {
    return Values().Has(name) || GetShader()->Defaults().Has(name);
}

Vec4 Material::GetVector(PropertyName name) const {
    const Properties::Value* own = Values().Find(name);
    return own ? own->Numbers : GetShader()->Defaults().GetVector(name);
}

std::shared_ptr<Texture> Material::MainTexture() const {
    static const PropertyName name("_MainTex");
    return GetTexture(name);
}

Color Material::GetColor(PropertyName name) const {
    Vec4 value = GetVector(name);
    return {value.x, value.y, value.z, value.w};
}

namespace {
bool ReadNumbers(const std::string& text, Vec4& numbers) {
    if (text.starts_with("#")) {
        Color color;
        if (!TextForm<Color>::Parse(text, color)) return false;
        numbers = {color.r, color.g, color.b, color.a};
        return true;
    }
    for (int count = 1; count <= 4; ++count) {
        // Clears what a failed try may have written; numbers that the text doesn't give stay 0.
        numbers = {};
        if (ParseNumbers(text, &numbers.x, count)) return true;
    }
    return false;
}
}  // namespace

const Properties& Material::Values() const {
    if (_read) return _values;
    // Set before the loop, so the texts are read a single time even if some are wrong.
    _read = true;
    for (const MaterialValue& value : _authored) {
        Vec4 numbers;
        if (value.Picture) _values.SetTexture(std::string_view(value.Name), value.Picture);
        if (value.Value.empty()) continue;
        if (ReadNumbers(value.Value, numbers)) {
            _values.SetVector(std::string_view(value.Name), numbers);
        } else {
            LogError("material " + Name() + ": \"" + value.Value + "\" is no value for " + value.Name);
        }
    }
    return _values;
}

Properties& Material::Own() {
    // The authored values must be in first, or a later read would write them over what the caller
    // sets.
    Values();
    return _values;
}

}  // namespace vellicor::engine
