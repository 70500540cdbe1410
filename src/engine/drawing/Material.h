#pragma once

#include "engine/drawing/Properties.h"
#include "engine/drawing/Shader.h"
#include "engine/drawing/Texture.h"

namespace vellicor::engine {

// An authored value: "0.5", "1 0 0.5 1", "#FFD768", or a texture.
struct MaterialValue {
    std::string Name;
    std::string Value;
    std::shared_ptr<Texture> Picture;

    static void Describe(auto& fields) {
        fields.template Class<MaterialValue>();
        fields("name", &MaterialValue::Name);
        fields("value", &MaterialValue::Value);
        fields("texture", &MaterialValue::Picture);
    }
};

// A shader with values for it. Materials with equal contents are drawn together, so copies cost little.
class Material : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<Material, Asset>();
        fields("shader", &Material::_shaderName);
        fields("values", &Material::_authored);
    }

    // If the shader is unknown, this logs an error and uses the default one.
    static std::shared_ptr<Material> Make(std::string_view shader);
    static std::shared_ptr<Material> Make(std::shared_ptr<Shader> shader);
    std::shared_ptr<Material> Copy() const;  // the caller owns the copy

    const std::shared_ptr<Shader>& GetShader() const;
    const std::string& AuthoredShader() const { return _shaderName; }  // the application may not have it
    void SetShader(std::shared_ptr<Shader> shader);
    // Returns true if the shader declares this value or a caller has set it.
    bool Has(PropertyName name) const;

    // A value that was never set reads as the shader's default.
    float GetFloat(PropertyName name) const { return GetVector(name).x; }
    void SetFloat(PropertyName name, float value) { Own().SetFloat(name, value); }
    int GetInt(PropertyName name) const { return static_cast<int>(GetFloat(name)); }
    void SetInt(PropertyName name, int value) { Own().SetInt(name, value); }
    Vec4 GetVector(PropertyName name) const;
    void SetVector(PropertyName name, Vec4 value) { Own().SetVector(name, value); }
    Color GetColor(PropertyName name) const;
    void SetColor(PropertyName name, Color value) { Own().SetColor(name, value); }
    std::shared_ptr<Texture> GetTexture(PropertyName name) const { return Values().GetTexture(name); }
    void SetTexture(PropertyName name, std::shared_ptr<Texture> value) { Own().SetTexture(name, std::move(value)); }
    void SetMatrix(PropertyName name, const Transform3& value) { Own().SetMatrix(name, value); }
    std::shared_ptr<Texture> MainTexture() const;
    void CopyValues(const Material& from) { Own() = from.Values(); }

    const Properties& Values() const;

private:
    Properties& Own();

    std::string _shaderName;
    std::vector<MaterialValue> _authored;
    mutable std::shared_ptr<Shader> _shader;
    mutable Properties _values;
    mutable bool _read = false;  // the authored values
};

}  // namespace vellicor::engine
