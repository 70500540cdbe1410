/*
 * Turns the theme keys of a style into colours and puts a sprite on a button's image. A request
 * for colours picks the keys of the state, looks them up, changes the alpha for a press if the
 * style says so and keeps the result for the next request.
 */
#include "ui/controls/JexoButtonStyle.h"

#include <algorithm>

#include "engine/drawing/Image.h"
#include "presentation/themes/ThemeManager.h"

namespace vellicor::ui {

using presentation::ThemeManager;

void JexoButtonSprite::ApplyButtonSprite(Image* image) {
    if (!image) return;
    image->SetSprite(_sprite);
    image->SetType(ImageType::Sliced);
}

void JexoButtonThemeSprite::ApplyButtonSprite(Image* image) {
    std::shared_ptr<Sprite> sprite;
    float multiplier = 1;
    // Without an image or a sprite for the key nothing is touched, and the image keeps what it
    // had.
    if (!image || !ThemeManager::GetSpriteExtendedStatic(_keySprite, sprite, multiplier)) return;
    image->SetSprite(sprite);
    if (_overridePpu) image->SetPixelsPerUnitMultiplier(multiplier);
}

const ButtonColorsData& JexoButtonStyle::GetButtonColorsData(JexoButtonState state) const {
    if (state == JexoButtonState::Disabled) return DisabledColors;
    // None gets the normal keys, too. So does Pressed with UseNormalColorsWithAlpha;
    // GetButtonColors then lowers the alpha.
    return state == JexoButtonState::Pressed && !UseNormalColorsWithAlpha ? PressedColors : NormalColors;
}

Color JexoButtonStyle::GetColor(const std::string& colorKey) const {
    return ThemeManager::ColorOf(colorKey);
}

std::shared_ptr<const JexoButtonColors> JexoButtonStyle::GetButtonColors(JexoButtonState state, int actualTheme) {
    if (actualTheme != _cachedTheme) {
        _cachedTheme = actualTheme;
        _buttonColorsCached.clear();
    }
    // Makes an empty entry on the first request for a state. The reference stays valid in a map,
    // so the result can be stored through it below.
    std::shared_ptr<const JexoButtonColors>& cached = _buttonColorsCached[state];
    if (cached) return cached;

    const ButtonColorsData& keys = GetButtonColorsData(state);
    auto colors = std::make_shared<JexoButtonColors>();
    bool hasShadow = !keys.ShadowColorKey.empty();
    colors->Background = GetColor(keys.BackgroundColorKey);
    colors->Text = GetColor(keys.TextColorKey);
    if (hasShadow) colors->Shadow = GetColor(keys.ShadowColorKey);
    if (state == JexoButtonState::Pressed && UseNormalColorsWithAlpha) {
        // Background and text take the pressed alpha outright, while the shadow is never made
        // stronger: with 0.8, a shadow of 0.3 stays at 0.3 and one of 1 drops to 0.8.
        colors->Background.a = colors->Text.a = PressedColorsAlpha;
        if (hasShadow) colors->Shadow.a = std::min(colors->Shadow.a, PressedColorsAlpha);
    }
    cached = colors;
    return cached;
}

}  // namespace vellicor::ui
