#include "engine/drawing/ShaderSource.h"

namespace vellicor::engine {

const std::vector<ShaderSource>& BasicShaders() {
    using Kind = ShaderValue::Kind;
    static const std::vector<ShaderSource> sources = {
        {{"Sprites/Default", "UI/Default", "UI/Unlit/Transparent", "Mobile/Particles/Alpha Blended",
          "Particles/Standard Unlit", "UI/Skeletal"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}}},
         R"(return Picture(uv.xy) * colour * Ready(_Color);)"},

        // Light is added: nothing behind it is covered.
        {{"Mobile/Particles/Additive"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}}},
         R"(return vec4((Picture(uv.xy) * colour * Ready(_Color)).rgb, 0.0);)"},

        // Four colours in the further coordinates of the mesh, one for each corner of the rectangle.
        {{"UI/FourColors"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}}},
         R"(vec3 low = mix(uv1.xyz, uv2.xyz, uv.x), high = mix(uv3.xyz, vec3(uv1.w, uv2.w, uv3.w), uv.x);
            return Picture(uv.xy) * colour * Ready(_Color) * vec4(mix(low, high, uv.y), 1.0);)",
         "",
         true},

        // Letters from a distance field. The main texture holds the distance to a letter's edge, half where it runs.
        // Here uv.z is 1 for bold letters, and uv.w what these gain in their font, in eighths of the field's reach.
        {{"Text/DistanceField"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}},
          {"_FieldScale", Kind::Number, {9}},  // padding of the letters + 1
          {"_NormalWeight", Kind::Number, {0}},
          {"_BoldWeight", Kind::Number, {-1}},   // below 0: the font's own
          {"_OutlineWidth", Kind::Number, {0}},  // fractions of the field's reach
          {"_OutlineColor", Kind::Vector, {0, 0, 0, 1}},
          {"_UnderlayColor", Kind::Vector, {0, 0, 0, 0}},
          {"_UnderlayOffset", Kind::Vector, {0, 0, 0, 0}},
          {"_UnderlayDilate", Kind::Number, {0}},
          {"_UnderlaySoftness", Kind::Number, {0}}},
         R"(vec2 texels = vec2(textureSize(_MainTex, 0));
            vec2 at = uv.xy * texels;
            // How many texels a pixel of the screen covers.
            float step = max(length(vec2(length(dFdx(at)), length(dFdy(at)))) * 0.7071, 0.0001);
            float reach = _FieldScale - 1.0;
            float bold = _BoldWeight < 0.0 ? uv.w : _BoldWeight;
            float weight = (_NormalWeight + uv.z * bold) / 8.0 * reach;
            float edge = (Distance(uv.xy) * 2.0 - 1.0) * reach + weight;
            vec4 face = colour * Ready(_Color) * Cover(edge, step, 0.0);
            if (_OutlineWidth > 0.0) {
                float width = _OutlineWidth * reach;
                vec4 line = Ready(_OutlineColor) * colour.a * Cover(edge + width, step, 0.0);
                face = mix(line, colour * Ready(_Color), Cover(edge - width, step, 0.0));
            }
            if (_UnderlayColor.a > 0.0) {
                vec2 shifted = uv.xy - _UnderlayOffset.xy * reach / texels;
                float under = (Distance(shifted) * 2.0 - 1.0) * reach + weight + _UnderlayDilate * reach;
                face += Ready(_UnderlayColor) * colour.a * Cover(under, step, _UnderlaySoftness * reach) *
                        (1.0 - face.a);
            }
            return face;)",
         R"(float Distance(vec2 at) { return texture(_MainTex, at).r; }
            float Cover(float edge, float step, float soft) {
                float width = max(step, soft * 2.0);
                return clamp(edge / width + 0.5, 0.0, 1.0);
            })"},
    };
    return sources;
}

}  // namespace vellicor::engine
