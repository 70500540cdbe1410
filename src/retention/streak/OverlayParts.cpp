/*
 * Supplies small parts for the streak screens: turning rays, a flame with sparks, opacity by text
 * line, a sprite rectangle for a shader and fonts by language. StreakFlame adds callbacks to a
 * sequence that its caller owns, so killing the sequence cancels those still to come, while sparks
 * already playing need StopSparks.
 */
#include "retention/streak/OverlayParts.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/Image.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"
#include "engine/text/Text.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::retention {

std::shared_ptr<Tween> TurnRays(Node* rays, float speed) {
    // Zero would be a divisor below. Callers have to accept the null result.
    if (speed == 0) return nullptr;
    rays->SetRotation({});
    return Tween::RotateTo(rays, {0, 0, std::copysign(180.0f, speed)}, 180 / std::abs(speed), Tween::Turn::Full)
        ->SetEase(Ease::Linear)
        ->SetLoops(-1);
}

void StreakFlame::Light(Sequence& sequence, float time) const {
    constexpr float BirthSeconds = 0.417f;
    // The callbacks hold their own copy of the reference and do not depend on this struct staying
    // where it is.
    sequence.InsertCallback(time, [fire = Fire] { fire->SetAnimation("fi_born", false); });
    sequence.InsertCallback(time + BirthSeconds, [fire = Fire] { fire->SetAnimation("fi_idle", true); });
}

void StreakFlame::StartSparks(Sequence& sequence, float time) const {
    sequence.InsertCallback(time, [sparks = Sparks] {
        for (const Ref<Particles>& system : sparks) system->Play();
    });
}

void StreakFlame::StopSparks() const {
    for (const Ref<Particles>& system : Sparks) {
        if (system) system->Stop();
    }
}

void TextLineOpacity::SetLineAlpha(int line, float alpha) {
    _alphas.resize(std::max<size_t>(_alphas.size(), line + 1));
    _alphas[line] = alpha;
    Get<Text>()->MarkGeometryDirty();
}

float TextLineOpacity::LineAlpha(int line) const {
    return line < std::ssize(_alphas) ? _alphas[line] : 0;
}

void TextLineOpacity::ChangeMesh(Mesh& mesh) {
    for (const TextCharacter& character : Get<Text>()->Layout().Characters) {
        const int first = character.FirstVertex;
        if (!character.IsVisible || first < 0 || first + 3 >= std::ssize(mesh.Vertices)) continue;
        // Replaces the alpha of the vertex colour and does not multiply it. The value has to lie
        // from 0 to 1 to fit a byte; 0.5 becomes 127.
        const auto alpha = static_cast<uint8_t>(LineAlpha(character.Line) * 255);
        for (int corner = 0; corner < 4; ++corner) mesh.Vertices[first + corner].Colour.a = alpha;
    }
}

void ShaderGradientSetup::OnCreated() {
    Image* image = Get<Image>();
    if (!image || !image->SharedMaterial()) return;
    const std::shared_ptr<Material>& material = image->OwnMaterial();
    if (!image->GetSprite()) return;
    const Area area = image->GetSprite()->FrameInTexture();
    // Holds two corners, not a corner and a size: x 0.25 with width 0.5 gives 0.75 as the third
    // value.
    material->SetVector("_SpriteUVRect", {area.x, area.y, area.MaxX(), area.MaxY()});
}

void OverrideLocaledTmpFont::UpdateFonts() {
    const std::string language = _localizationController ? _localizationController->GetActual() : "";
    const auto own = std::ranges::find(_fonts, language, &CodeFontPair::LanguageCode);
    // Without an entry for the language, or without a text field, the base class chooses the font.
    if (own == _fonts.end() || !_textField) return LocalizedTmpFont::UpdateFonts();
    _textField->SetFont(own->Font);
}

}  // namespace vellicor::retention
