#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace vellicor::engine {

class Texture;

// The name of a value that shaders read, as a number: keep it where it is used often.
class PropertyName {
public:
    PropertyName(std::string_view name);
    PropertyName(const char* name) : PropertyName(std::string_view(name)) {}
    const std::string& Text() const;
    int Id() const { return _id; }
    bool operator==(const PropertyName&) const = default;

private:
    int _id;
};

// Named values for a shader. A drawable's own set overrides its material's.
class Properties {
public:
    struct Value {
        PropertyName Name;
        Vec4 Numbers;  // a float is the first
        std::shared_ptr<Texture> Picture;
        Transform3 Matrix{};
        bool HasMatrix = false;
        bool operator==(const Value& other) const;
    };

    bool Has(PropertyName name) const { return Find(name) != nullptr; }
    bool Empty() const { return _values.empty(); }

    float GetFloat(PropertyName name) const { return GetVector(name).x; }
    void SetFloat(PropertyName name, float value) { SetVector(name, {value}); }
    int GetInt(PropertyName name) const { return static_cast<int>(GetFloat(name)); }
    void SetInt(PropertyName name, int value) { SetFloat(name, static_cast<float>(value)); }
    Vec4 GetVector(PropertyName name) const;
    void SetVector(PropertyName name, Vec4 value);
    Color GetColor(PropertyName name) const;
    void SetColor(PropertyName name, Color value) { SetVector(name, {value.r, value.g, value.b, value.a}); }
    std::shared_ptr<Texture> GetTexture(PropertyName name) const;
    void SetTexture(PropertyName name, std::shared_ptr<Texture> value);
    void SetMatrix(PropertyName name, const Transform3& value);

    void Declare(PropertyName name, Vec4 value) { Place(name).Numbers = value; }  // there even when it is 0

    const Value* Find(PropertyName name) const;
    const std::vector<Value>& Values() const { return _values; }  // by name
    bool operator==(const Properties& other) const { return _values == other._values; }

private:
    Value& Place(PropertyName name);
    void Changed();

    std::vector<Value> _values;
};

}  // namespace vellicor::engine
