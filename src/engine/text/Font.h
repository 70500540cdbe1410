#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"
#include "engine/assets/Asset.h"

namespace vellicor::engine {

class FontFace;
class Material;
class Texture;

// How a font measures, in ems: multiply by the size.
struct FontMetrics {
    float Ascender = 0, Descender = 0, LineHeight = 0, CapHeight = 0, XHeight = 0;
    float UnderlinePosition = 0, UnderlineThickness = 0, StrikePosition = 0;
};

// A typeface whose letters are kept as distance fields, so that they are sharp at every size. What it lacks is taken
// from its fallbacks.
class Font : public Asset {
public:
    static void Describe(auto& fields) { fields.template Class<Font, Asset>(); }

    // Copies the bytes of a TrueType or OpenType file. If they are unreadable, this logs `name` and returns null.
    // `weight` chooses the instance of a variable font.
    static std::shared_ptr<Font> FromBytes(std::string_view name, std::span<const uint8_t> bytes, float weight = 0);
    ~Font() override;

    void SetFallbacks(std::vector<std::shared_ptr<Font>> fallbacks) { _fallbacks = std::move(fallbacks); }
    const std::vector<std::shared_ptr<Font>>& Fallbacks() const { return _fallbacks; }
    bool HasCharacter(char32_t code) const;  // does not look at the fallbacks
    const FontMetrics& Metrics() const;

    int AtlasPadding() const;
    int PointSize() const;  // in pixels, at which the letters are kept
    float NormalStyle() const { return _normalStyle; }
    float BoldStyle() const { return _boldStyle; }
    void SetBoldStyle(float weight) { _boldStyle = weight; }                    // how much bold text gains, 0..3
    const std::shared_ptr<Material>& GetMaterial() const { return _material; }  // of texts without one of their own
    void SetMaterial(std::shared_ptr<Material> material) { _material = std::move(material); }

    FontFace* Face() const { return _face.get(); }  // null once the font is destroyed

protected:
    void OnDestroyed() override;

private:
    std::shared_ptr<FontFace> _face;
    std::vector<std::shared_ptr<Font>> _fallbacks;
    std::shared_ptr<Material> _material;
    float _normalStyle = 0, _boldStyle = 0.75f;
};

}  // namespace vellicor::engine
