#pragma once

#include <string>
#include <vector>

#include "engine/animation/SkeletonGraphic.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Particles.h"
#include "engine/text/Font.h"
#include "engine/tween/Sequence.h"
#include "presentation/localization/LocalizedTmpFont.h"

namespace vellicor::retention {

// Turns the rays for ever. A positive speed, in degrees per second, is anticlockwise.
std::shared_ptr<Tween> TurnRays(Node* rays, float speed);

// The streak's small flame with the light and stars around it.
struct StreakFlame {
    static void Describe(auto& fields) {
        fields.template Class<StreakFlame>();
        fields("fire", &StreakFlame::Fire);
        fields("particles", &StreakFlame::Sparks);
    }

    Ref<SkeletonGraphic> Fire;
    std::vector<Ref<Particles>> Sparks;

    // The flame is born at `time` and flickers from then on.
    void Light(Sequence& sequence, float time) const;
    void StartSparks(Sequence& sequence, float time) const;
    void StopSparks() const;
};

// Gives each line of the text on its node an opacity of its own.
class TextLineOpacity : public Component, public IMeshHook {
public:
    static void Describe(auto& fields) { fields.template Class<TextLineOpacity, Component>(); }

    void SetLineAlpha(int line, float alpha);
    float LineAlpha(int line) const;  // a line is clear until it is set
    void ChangeMesh(Mesh& mesh) override;

private:
    std::vector<float> _alphas;
};

// Tells the shader of the image on its node where the sprite lies in its atlas.
class ShaderGradientSetup : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<ShaderGradientSetup, Component>(); }

    void OnCreated() override;
};

struct CodeFontPair {
    static void Describe(auto& fields) {
        fields.template Class<CodeFontPair>();
        fields("language", &CodeFontPair::LanguageCode);
        fields("font", &CodeFontPair::Font);
    }

    std::string LanguageCode;
    std::shared_ptr<engine::Font> Font;
};

// Uses a font of its own in some languages, and the language's font in all others.
class OverrideLocaledTmpFont : public presentation::LocalizedTmpFont {
public:
    static void Describe(auto& fields) {
        fields.template Class<OverrideLocaledTmpFont, presentation::LocalizedTmpFont>();
        fields("fonts", &OverrideLocaledTmpFont::_fonts);
    }

protected:
    void UpdateFonts() override;

private:
    std::vector<CodeFontPair> _fonts;
};

}  // namespace vellicor::retention
