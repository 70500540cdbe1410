#include "engine/drawing/ShaderSource.h"

namespace vellicor::engine {

const std::vector<ShaderSource>& EffectShaders() {
    using Kind = ShaderValue::Kind;
    static const std::vector<ShaderSource> sources = {
        // A blurred trail along a direction; the distance is in the texture's pixels.
        {{"UI/MotionBlur"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}},
          {"_BlurDistance", Kind::Number, {0}},
          {"_BlurAngle", Kind::Number, {0}},
          {"_Samples", Kind::Number, {8}}},
         R"(int count = clamp(int(_Samples), 1, 64);
            vec2 way = vec2(cos(radians(_BlurAngle)), sin(radians(_BlurAngle))) * _BlurDistance * _MainTex_TexelSize.xy;
            vec4 sum = vec4(0.0);
            for (int i = 0; i < count; ++i) sum += Picture(uv.xy + way * ((float(i) + 0.5) / float(count) - 0.5));
            return sum / float(count) * colour * Ready(_Color);)"},

        // A rounded card, coloured from a point outwards.
        {{"UI/RadialGradientRounded", "Talvenor/Events/WorldMap/RadialGradientRounded"},
         {{"_ColorInner", Kind::Vector, {1, 1, 1, 1}},
          {"_ColorOuter", Kind::Vector, {0, 0, 0, 1}},
          {"_Center", Kind::Vector, {0.5f, 0.5f, 0, 0}},
          {"_Size", Kind::Vector, {0.5f, 0.5f, 0, 0}},
          {"_GradientPower", Kind::Number, {1}},
          {"_Radius", Kind::Number, {0}},
          {"_UIRectMin", Kind::Vector, {0, 0, 1, 1}},
          {"_MainTex_TexelSize", Kind::Vector, {1, 1, 1, 1}},
          {"_WorldToLocal", Kind::Matrix}},
         R"(vec2 point = (_WorldToLocal * vec4(place, 0.0, 1.0)).xy - _UIRectMin.xy;
            vec2 size = max(_MainTex_TexelSize.zw, vec2(0.0001));
            float way = length((point / size - _Center.xy) / max(_Size.xy, vec2(0.0001)));
            vec4 c = mix(_ColorInner, _ColorOuter, pow(clamp(way, 0.0, 1.0), _GradientPower));
            // How far the point lies outside the rounded rectangle.
            vec2 beyond = abs(point - size * 0.5) - size * 0.5 + _Radius;
            float outside = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - _Radius;
            float pixel = max(length(vec2(dFdx(outside), dFdy(outside))), 0.0001);
            return Picture(uv.xy) * Ready(c) * colour * clamp(0.5 - outside / pixel, 0.0, 1.0);)"},

        // Tints a sprite from its bottom to its top, wherever it lies in its atlas.
        {{"UI/SpriteGradient"},
         {{"_BottomColor", Kind::Vector, {1, 1, 1, 1}},
          {"_TopColor", Kind::Vector, {1, 1, 1, 1}},
          {"_SpriteUVRect", Kind::Vector, {0, 0, 1, 1}}},
         R"(float up = (uv.y - _SpriteUVRect.y) / max(_SpriteUVRect.w - _SpriteUVRect.y, 0.0001);
            return Picture(uv.xy) * colour * Ready(mix(_BottomColor, _TopColor, clamp(up, 0.0, 1.0)));)"},

        // A ring or disc filled clockwise from its top, from the first colour to the second.
        {{"UI/RoundProgress"},
         {{"_FillAmount", Kind::Number, {1}},
          {"_Color1", Kind::Vector, {1, 1, 1, 1}},
          {"_Color2", Kind::Vector, {1, 1, 1, 1}}},
         R"(vec2 way = uv.zw - 0.5;
            float part = fract(atan(way.x, way.y) / 6.2831853 + 1.0);
            vec4 c = mix(_Color1, _Color2, part / max(_FillAmount, 0.0001));
            return Picture(uv.xy) * colour * Ready(c) * step(part, _FillAmount) * step(0.0001, _FillAmount);)"},

        // Takes the key colour, a pure one such as green, out of a picture. A pixel of an outline is a mix of the figure
        // and the key, so it loses the key's share and is as transparent as that was large.
        {{"Custom/ChromaKeyTransparency"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}},
          {"_KeyColor", Kind::Vector, {0, 1, 0, 1}},
          {"_ColorIntensity", Kind::Number, {0}}},
         R"(vec4 c = Straight(Picture(uv.xy));
            float share = clamp(Lead(c.rgb) / max(Lead(_KeyColor.rgb), 0.01), 0.0, 1.0);
            float shown = clamp((0.9 - share) / 0.9, 0.0, 1.0);  // a video's background is never quite even
            c.rgb = clamp((c.rgb - share * _KeyColor.rgb) / max(1.0 - share, 0.1), 0.0, 1.0);
            c.rgb = mix(c.rgb, _KeyColor.rgb, _ColorIntensity);
            return Ready(vec4(c.rgb, c.a * shown)) * colour * Ready(_Color);)",
         R"(// How far the channels that make up the key exceed the others.
            float Lead(vec3 c) {
                vec3 isKey = step(0.5, _KeyColor.rgb);
                vec3 own = max(c, 1.0 - isKey), others = c * (1.0 - isKey);
                return min(own.r, min(own.g, own.b)) - max(others.r, max(others.g, others.b));
            })"},

        // Light over a scene: the first colour multiplies, the second lies over it, the third covers; each as strong as
        // its opacity.
        {{"UI/DefaultMultiplyThenOverlay"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}},
          {"_Color1", Kind::Vector, {0, 0, 0, 0}},
          {"_Color2", Kind::Vector, {0.5f, 0.5f, 0.5f, 0}},
          {"_Color3", Kind::Vector, {0, 0, 0, 0}}},
         R"(vec4 c = Straight(Picture(uv.xy));
            c.rgb = mix(c.rgb, c.rgb * _Color1.rgb, _Color1.a);
            vec3 over = mix(2.0 * c.rgb * _Color2.rgb, 1.0 - 2.0 * (1.0 - c.rgb) * (1.0 - _Color2.rgb), step(0.5, c.rgb));
            c.rgb = mix(mix(c.rgb, over, _Color2.a), _Color3.rgb, _Color3.a);
            return Ready(c) * colour * Ready(_Color);)"},
    };
    return sources;
}

}  // namespace vellicor::engine
