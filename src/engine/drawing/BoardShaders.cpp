#include "engine/drawing/ShaderSource.h"

namespace vellicor::engine {

namespace {

using Kind = ShaderValue::Kind;

// Two ways of laying a colour over a picture.
constexpr const char* Blends = R"(
vec3 Overlaid(vec3 base, vec3 over) {
    return mix(2.0 * base * over, 1.0 - 2.0 * (1.0 - base) * (1.0 - over), step(0.5, base));
}
)";

// An edge that spreads from the middle of the picture, ragged by noise. Below 0: not reached yet.
constexpr const char* SpreadingEdge = R"(
float Noise(vec2 at) { return texture(_NoiseTex, at).r; }
float Front(vec2 at, float width) {
    float start = -0.02 - _NoiseStrength * 0.5;
    float reached = start + clamp(_Progress, 0.0, 1.0) * (width + _NoiseStrength * 0.5 + 1.0 - start);
    return reached - (1.414 * distance(at, vec2(0.5)) + (Noise(at) - 0.5) * _NoiseStrength);
}
)";

// A piece: `_EmissionAlpha` lights it up, `_Intencity` below 1 pales it, without `_Contrast` it is a little lighter, as
// if lifted from the table.
constexpr const char* PieceCode = R"(
    vec4 c = Straight(Picture(uv.xy));
    vec4 tint = Straight(colour) * _Color;
    vec3 rgb = Tinted(c.rgb, tint.rgb);
    rgb = mix(rgb * 0.92 + 0.08, rgb, _Contrast);
    rgb = mix(mix(vec3(dot(rgb, vec3(0.3, 0.59, 0.11))), vec3(1.0), 0.6), rgb, clamp(_Intencity, 0.0, 1.0));
    rgb = mix(rgb, vec3(1.0, 0.97, 0.86), 0.55 * clamp(_EmissionAlpha, 0.0, 1.0));
    return Ready(vec4(rgb, c.a * tint.a));
)";
const std::vector<ShaderValue> PieceValues = {
    {"_Color", Kind::Vector, {1, 1, 1, 1}}, {"_EmissionAlpha", Kind::Number, {0}},    {"_Intencity", Kind::Number, {1}},
    {"_Contrast", Kind::Number, {1}},       {"_OverlayIntensity", Kind::Number, {1}},
};

// A background that `_Intencity` uncovers from its middle.
constexpr const char* BackgroundCode = R"(
    vec4 c = Straight(Picture(uv.xy));
    vec4 tint = Straight(colour) * _Color;
    vec2 at = uv.xy * _Scale.xy + _Offset.xy;
    float edge = _Intencity * 1.1 - distance(at, vec2(0.5)) * 1.414;
    float shown = smoothstep(-0.1, 0.1, edge + 0.1 * _Intencity);
    return Ready(vec4(Tinted(c.rgb, tint.rgb), c.a * tint.a * (_Intencity >= 1.0 ? 1.0 : shown)));
)";
const std::vector<ShaderValue> BackgroundValues = {
    {"_Color", Kind::Vector, {1, 1, 1, 1}},   {"_Intencity", Kind::Number, {1}},
    {"_OverlayIntensity", Kind::Number, {1}}, {"_Scale", Kind::Vector, {1, 1, 0, 0}},
    {"_Offset", Kind::Vector, {0, 0, 0, 0}},
};

// Lines that draw themselves from left to right, a little uneven.
constexpr const char* LineCode = R"(
    float way = uv.z * 0.8 + uv.w * 0.2 + 0.04 * sin(uv.w * 19.0);
    float shown = _Intencity >= 1.0 ? 1.0 : clamp((_Intencity * 1.2 - 0.1 - way) / 0.1 + 0.5, 0.0, 1.0);
    return Picture(uv.xy) * colour * Ready(_Color) * shown;
)";
const std::vector<ShaderValue> LineValues = {
    {"_Color", Kind::Vector, {1, 1, 1, 1}},
    {"_Intencity", Kind::Number, {1}},
    {"_LinesStencilRef", Kind::Number, {0}},
};

constexpr const char* LineRevealCode = R"(
    vec2 at = uv.xy * _Scale.xy + _Offset.xy;
    float front = Front(at, _GlowFrontWidth);
    float glow = clamp(1.0 - front / max(_GlowFrontWidth, 0.0001), 0.0, 1.0) * step(_Progress, 0.9999);
    vec4 c = Picture(uv.xy) * colour * Ready(_Color) * smoothstep(0.0, 0.03, front);
    return vec4(mix(c.rgb, vec3(1.0, 0.84, 0.41) * c.a, glow), c.a);
)";
const std::vector<ShaderValue> LineRevealValues = {
    {"_Color", Kind::Vector, {1, 1, 1, 1}},
    {"_Progress", Kind::Number, {0}},
    {"_NoiseStrength", Kind::Number, {0.15f}},
    {"_GlowFrontWidth", Kind::Number, {0.1f}},
    {"_NoiseTex", Kind::Picture},
    {"_Scale", Kind::Vector, {1, 1, 0, 0}},
    {"_Offset", Kind::Vector, {0, 0, 0, 0}},
    {"_LinesStencilRef", Kind::Number, {0}},
};

// Distance from a rectangle with round corners, below 0 inside.
constexpr const char* RoundRectangle = R"(
float Beyond(vec2 at, vec2 reach, float corner) {
    vec2 out_ = abs(at) - reach + corner;
    return length(max(out_, 0.0)) + min(max(out_.x, out_.y), 0.0) - corner;
}
)";

std::string WithTint(const char* tinted) {
    return std::string(Blends) + "vec3 Tinted(vec3 base, vec3 over) { return " + tinted + "; }\n";
}

}  // namespace

const std::vector<ShaderSource>& BoardShaders() {
    static const std::string multiplied = WithTint("base * over");
    static const std::string overlaid = WithTint("mix(base, Overlaid(base, over), clamp(_OverlayIntensity, 0.0, 1.0))");
    static const std::vector<ShaderSource> sources = {
        {{"Board/PieceMultiply"}, PieceValues, PieceCode, multiplied.c_str()},
        {{"Board/PieceOverlay"}, PieceValues, PieceCode, overlaid.c_str()},
        {{"Board/BackgroundMultiply"}, BackgroundValues, BackgroundCode, multiplied.c_str()},
        {{"Board/BackgroundOverlay"}, BackgroundValues, BackgroundCode, overlaid.c_str()},
        {{"Board/Lines"}, LineValues, LineCode},
        {{"Board/LinesStencil"}, LineValues, LineCode, "", false, LineMarks::Heed},
        {{"Board/LinesStencilMask"},
         {{"_LinesStencilRef", Kind::Number, {1}}},
         "return Picture(uv.xy);",
         "",
         false,
         LineMarks::Write},
        {{"Board/LineReveal"}, LineRevealValues, LineRevealCode, SpreadingEdge},
        {{"Board/LineRevealStencil"}, LineRevealValues, LineRevealCode, SpreadingEdge, false, LineMarks::Heed},

        {{"Board/Border"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}}, {"_Alpha", Kind::Number, {1}}},
         "return Picture(uv.xy) * colour * Ready(_Color) * clamp(_Alpha, 0.0, 1.0);"},
        // A frame with its shadow around a picture, whose corners vanish in the ground behind it: with `_Ground` they
        // are covered with the sprite's own colour. The sprite is `_Spread` times as large as the picture; widths are
        // parts of the picture's.
        {{"Board/PictureFrame"},
         {{"_FrameColor", Kind::Vector, {1, 1, 1, 1}},
          {"_ShadowColor", Kind::Vector, {0.365f, 0.251f, 0.141f, 0.22f}},
          {"_Alpha", Kind::Number, {1}},
          {"_Ground", Kind::Number, {1}},
          {"_Spread", Kind::Vector, {1.08f, 1.08f, 0, 0}},
          {"_Frame", Kind::Number, {0.0105f}},
          {"_Corner", Kind::Number, {0.046f}}},
         R"(vec2 whole = 1.0 / max(fwidth(uv.zw), vec2(0.00001));
            vec2 reach = whole / _Spread.xy * 0.5, at = (uv.zw - 0.5) * whole;
            float width = reach.x * 2.0, corner = _Corner * width, frame = _Frame * width;
            float away = Beyond(at, reach, corner);
            vec2 out_ = abs(at) - reach;
            vec4 ground = colour * _Ground * clamp(0.5 - max(out_.x, out_.y), 0.0, 1.0);
            float blur = 0.018 * width;
            float under = Beyond(at + vec2(0.0, 0.01 * width), reach, corner) - frame;
            vec4 shadow = Ready(_ShadowColor) * colour.a * (1.0 - smoothstep(-blur * 0.3, blur, under));
            vec4 c = mix(ground * (1.0 - shadow.a) + shadow, Ready(_FrameColor) * colour.a,
                         clamp(0.5 + frame - away, 0.0, 1.0));
            return c * clamp(0.5 + away, 0.0, 1.0) * clamp(_Alpha, 0.0, 1.0);)",
         RoundRectangle},

        // A piece in fast motion; the distance is a fraction of its size.
        {{"Board/PieceBlur"},
         {{"_BlurDistance", Kind::Number, {0}}, {"_BlurAngle", Kind::Number, {0}}},
         R"(vec2 way = vec2(cos(radians(_BlurAngle)), sin(radians(_BlurAngle))) * _BlurDistance * 2.0;
            vec2 toTexture = fwidth(uv.xy) / max(fwidth(uv.zw), vec2(0.000001));
            vec4 sum = vec4(0.0);
            for (int i = 0; i < 12; ++i) {
                vec2 shift = way * (float(i) / 11.0 - 0.5);
                vec2 inside = step(abs(uv.zw + shift - 0.5), vec2(0.5));
                sum += Picture(uv.xy + shift * toTexture) * inside.x * inside.y;
            }
            return sum / 12.0 * colour;)"},

        // A line with round corners along the edge of a box, and a shadow around it. The box is `_Size` large, in the
        // units of the other measures, and the sprite `_Spread` times as large as that. The line follows the picture's own
        // corners, whose radius is `_Corner` of the width, even if that makes its own rounder than asked for.
        {{"Board/RoundedFrame"},
         {{"_ShadowColor", Kind::Vector, {0, 0, 0, 0}},
          {"_Size", Kind::Vector, {1, 1, 0, 0}},
          {"_Spread", Kind::Vector, {1, 1, 0, 0}},
          {"_BorderWidth", Kind::Number, {0.01f}},
          {"_RoundRadius", Kind::Number, {0.02f}},
          {"_Corner", Kind::Number, {0.046f}}},
         R"(vec2 at = (uv.zw - 0.5) * _Size.xy * _Spread.xy, reach = _Size.xy * 0.5;
            float pixel = max(fwidth(at.x), 0.00001);
            float corner = _Corner * _Size.x, outer = max(_RoundRadius, corner + _BorderWidth);
            float away = Beyond(at, reach, outer);
            float inner = Beyond(at, reach - _BorderWidth, corner);
            float under = Beyond(at + vec2(0.0, _BorderWidth * 0.8), reach, outer);
            vec4 shadow = Ready(_ShadowColor) * colour.a * (1.0 - smoothstep(-_BorderWidth, _BorderWidth * 2.0, under));
            return mix(shadow, colour, clamp(0.5 - away / pixel, 0.0, 1.0)) * clamp(0.5 + inner / pixel, 0.0, 1.0);)",
         RoundRectangle},
        // A band of light runs over the piece, from the lower left.
        {{"Board/BestMove"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}},
          {"_GlowProgress", Kind::Number, {0}},
          {"_SpriteUVRect", Kind::Vector, {0, 0, 1, 1}}},
         R"(vec4 c = Picture(uv.xy) * colour * Ready(_Color);
            vec2 at = (uv.xy - _SpriteUVRect.xy) / max(_SpriteUVRect.zw - _SpriteUVRect.xy, vec2(0.0001));
            float band = 1.0 - abs(dot(at, vec2(0.5)) - (_GlowProgress * 1.6 - 0.3)) / 0.3;
            float light = smoothstep(0.0, 1.0, band) + 0.25 * sin(clamp(_GlowProgress, 0.0, 1.0) * 3.1416);
            return vec4(mix(c.rgb, vec3(1.0, 0.95, 0.7) * c.a, 0.75 * clamp(light, 0.0, 1.0)), c.a);)"},
        // The same with a wavy band whose every trait is given.
        {{"Board/BestMoveWave"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}},
          {"_Progress", Kind::Number, {-0.188f}},
          {"_Width", Kind::Number, {0.5f}},
          {"_Intensity", Kind::Number, {0.43f}},
          {"_GlowGlow", Kind::Number, {0}},
          {"_ColorBoost", Kind::Number, {1}},
          {"_WaveStrength", Kind::Number, {0}},
          {"_WaveFrequency", Kind::Number, {1}},
          {"_GlowColor", Kind::Vector, {1, 1, 0.5f, 1}}},
         R"(float wave = sin((uv.z + uv.w) * _WaveFrequency) * _WaveStrength;
            float ring = distance(uv.zw, vec2(0.5)) - max(_Progress, 0.0);
            float band = 1.0 - smoothstep(0.0, 1.0, abs(ring + wave) / max(_Width * 0.5, 0.0001));
            vec4 c = Picture(uv.xy + wave * 0.02) * colour * Ready(_Color);
            vec3 rgb = c.rgb * mix(1.0, _ColorBoost, band);
            rgb += _GlowColor.rgb * c.a * (band * _Intensity + band * band * _GlowGlow);
            return vec4(min(rgb, vec3(c.a)), c.a);)"},
        // A placed piece flashes from its middle outwards.
        {{"Board/PlacedWave"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}}, {"_Progress", Kind::Number, {0}}},
         R"(vec4 c = Picture(uv.xy) * colour * Ready(_Color);
            float ring = distance(uv.zw, vec2(0.5)) * 1.414 - (_Progress * 1.5 - 0.25);
            float light = (1.0 - smoothstep(0.0, 0.25, abs(ring))) * 0.7;
            return vec4(mix(c.rgb, vec3(c.a), light), c.a);)"},
        // A marker that dissolves along a glowing edge.
        {{"Board/Dissolve"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}},
          {"_Progress", Kind::Number, {1}},
          {"_NoiseStrength", Kind::Number, {0.15f}},
          {"_GlowWidth", Kind::Number, {0.1f}},
          {"_NoiseTex", Kind::Picture}},
         R"(float front = Front(uv.zw, _GlowWidth);
            vec4 c = Picture(uv.xy) * colour * Ready(_Color) * smoothstep(0.0, 0.03, front);
            float glow = clamp(1.0 - front / max(_GlowWidth, 0.0001), 0.0, 1.0) * step(_Progress, 0.9999);
            return vec4(mix(c.rgb, vec3(1.0, 0.9, 0.6) * c.a, glow), c.a);)",
         SpreadingEdge},

        // What covers a level until it opens: a wave with a cloudy rim wipes it away.
        {{"Board/OpeningWave"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}},
          {"_Progress", Kind::Number, {0}},
          {"_Angle", Kind::Number, {35}},
          {"_Curvature", Kind::Number, {0.4f}},
          {"_Softness", Kind::Number, {0.05f}},
          {"_NoiseStrength", Kind::Number, {0.2f}},
          {"_CloudRimWidth", Kind::Number, {0.12f}},
          {"_CloudOverlap", Kind::Number, {0.05f}},
          {"_NoiseTex", Kind::Picture}},
         R"(vec2 way = vec2(cos(radians(_Angle)), sin(radians(_Angle)));
            float line = dot(uv.zw - 0.5, way) + 0.5;
            float arc = distance(uv.zw, vec2(0.5) - 0.9 * way) - 0.4;
            float soft = max(_Softness * 0.5, 0.0001);
            float low = -0.5 * _NoiseStrength - soft - _CloudRimWidth;
            float high = _CloudOverlap + soft + 0.5 * _NoiseStrength + 1.0;
            float front = low + clamp(_Progress, 0.0, 1.0) * (high - low);
            float noise = (texture(_NoiseTex, uv.zw).r - 0.5) * _NoiseStrength;
            float passed = front - (mix(line, arc, clamp(_Curvature, 0.0, 1.0)) + noise);
            float rim = smoothstep(-_CloudRimWidth, 0.0, passed);
            vec4 c = Picture(uv.xy) * colour * Ready(_Color);
            c.rgb = mix(c.rgb, vec3(c.a), rim * 0.8);
            return c * (1.0 - smoothstep(-soft, soft, passed - _CloudOverlap));)"},
        // The same with ink that runs apart.
        {{"Board/OpeningInk"},
         {{"_Color", Kind::Vector, {1, 1, 1, 1}},
          {"_Progress", Kind::Number, {-0.2f}},
          {"_NoiseStrength", Kind::Number, {0.15f}},
          {"_NoiseTex", Kind::Picture}},
         R"(float drops = 0.03 * sin(uv.z * 23.0) * sin(uv.w * 17.0 + 1.0);
            float noise = (texture(_NoiseTex, uv.zw).r - 0.5) * _NoiseStrength;
            float way = distance(uv.zw, vec2(0.5)) - 0.12 + drops + noise;
            return Picture(uv.xy) * colour * Ready(_Color) * smoothstep(_Progress - 0.02, _Progress + 0.02, way);)"},
    };
    return sources;
}

}  // namespace vellicor::engine
