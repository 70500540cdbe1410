/*
 * Holds the data behind a button's look: a layout with measures, font and body sprite, and a style
 * with the colour keys of each state. The style resolves its keys on request and caches the
 * colours of one theme at a time. What it hands out is shared and const, so a running animation
 * can go on using the colours after the cache has been cleared.
 */
#pragma once

#include <map>

#include "engine/assets/Asset.h"
#include "engine/drawing/Sprite.h"
#include "presentation/localization/ProjectFontStyle.h"

namespace vellicor::engine {
class Image;
}  // namespace vellicor::engine

// How the kit's buttons look; the kit's settings list a layout for each size and a style for each kind.
namespace vellicor::ui {

// None has no colours of its own; a style answers it with the normal ones.
enum class JexoButtonState : int32_t { None = 0, Normal = 1, Pressed = 2, Disabled = 3 };
enum class ButtonLayoutType : int32_t { None = 0, Small = 1, Medium = 2, Large = 3 };
enum class ButtonStyle : int32_t { None = 0, Filled = 1, Elevated = 2, Tonal = 3, Text = 4 };

// Of one state.
struct JexoButtonColors {
    // White with alpha 0, so a part that gets no colour, such as the shadow of a style without a
    // shadow key, stays invisible.
    Color Background{1, 1, 1, 0}, Shadow{1, 1, 1, 0}, Text{1, 1, 1, 0};
};

// What a button's body is drawn with.
class JexoButtonSpriteBase : public Asset {
public:
    static void Describe(auto& fields) { fields.template Class<JexoButtonSpriteBase, Asset>(); }
    // Both implementations accept a null image and then do nothing.
    virtual void ApplyButtonSprite(Image* image) = 0;
    // Empty here because a sprite fixed in the asset doesn't depend on the theme.
    virtual void OnThemeChanged(Image* image) {}
};

// A sprite that is the same in every theme. It also switches the image to sliced drawing, so that
// the sprite's borders keep their size when the button is stretched.
class JexoButtonSprite : public JexoButtonSpriteBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoButtonSprite, JexoButtonSpriteBase>();
        fields("sprite", &JexoButtonSprite::_sprite);
    }
    void ApplyButtonSprite(Image* image) override;

private:
    std::shared_ptr<Sprite> _sprite;
};

// Looks its sprite up in the theme by key, and again after each change of theme. Unlike
// JexoButtonSprite it leaves the image's type alone, so that has to be set on the image itself.
class JexoButtonThemeSprite : public JexoButtonSpriteBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoButtonThemeSprite, JexoButtonSpriteBase>();
        fields("keySprite", &JexoButtonThemeSprite::_keySprite);
        fields("overridePpu", &JexoButtonThemeSprite::_overridePpu);
    }
    void ApplyButtonSprite(Image* image) override;
    void OnThemeChanged(Image* image) override { ApplyButtonSprite(image); }

private:
    std::string _keySprite;
    // When set, the multiplier that the theme gives with the sprite replaces the image's own.
    bool _overridePpu = false;
};

// The measures of one button size. The defaults go with Large, so an asset for another size has to
// set its type along with its numbers.
class JexoButtonLayout : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoButtonLayout, Asset>();
        fields("layout", &JexoButtonLayout::Layout);
        fields("height", &JexoButtonLayout::Height);
        fields("textHeight", &JexoButtonLayout::TextHeight);
        fields("textPadding", &JexoButtonLayout::TextPadding);
        fields("backgroundPixelPerUnitMultiplier", &JexoButtonLayout::BackgroundPixelPerUnitMultiplier);
        fields("shadowPixelPerUnitMultiplier", &JexoButtonLayout::ShadowPixelPerUnitMultiplier);
        fields("buttonSpriteSettings", &JexoButtonLayout::ButtonSpriteSettings);
        fields("fontStyle", &JexoButtonLayout::FontStyle);
    }

    ButtonLayoutType Layout = ButtonLayoutType::Large;
    int Height = 50;
    int TextHeight = 22;
    int TextPadding = 24;  // on each side
    float BackgroundPixelPerUnitMultiplier = 1;
    float ShadowPixelPerUnitMultiplier = 1;
    std::shared_ptr<JexoButtonSpriteBase> ButtonSpriteSettings;
    presentation::ProjectFontStyle FontStyle = presentation::ProjectFontStyle::BodyBlack;
};

// Theme keys of one state.
struct ButtonColorsData {
    static void Describe(auto& fields) {
        fields.template Class<ButtonColorsData>();
        fields("background", &ButtonColorsData::BackgroundColorKey);
        fields("text", &ButtonColorsData::TextColorKey);
        fields("shadow", &ButtonColorsData::ShadowColorKey);
    }
    // Both are looked up without a test for an empty key; only the shadow may be left out.
    std::string BackgroundColorKey, TextColorKey;
    std::string ShadowColorKey;  // empty: no shadow
};

// The colours of one kind of button. Pressed colours come either from keys of their own or from
// the normal keys with another alpha, depending on UseNormalColorsWithAlpha.
class JexoButtonStyle : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoButtonStyle, Asset>();
        fields("style", &JexoButtonStyle::Style);
        fields("normal", &JexoButtonStyle::NormalColors);
        fields("useNormalColorsWithAlpha", &JexoButtonStyle::UseNormalColorsWithAlpha);
        fields("pressedAlpha", &JexoButtonStyle::PressedColorsAlpha);
        fields("pressed", &JexoButtonStyle::PressedColors);
        fields("disabled", &JexoButtonStyle::DisabledColors);
    }

    ButtonStyle Style = ButtonStyle::None;
    ButtonColorsData NormalColors;
    bool UseNormalColorsWithAlpha = true;  // a pressed button has its normal colours, paler
    // Read only with UseNormalColorsWithAlpha. It is the exact alpha of background and text and
    // the upper limit for the shadow.
    float PressedColorsAlpha = 0.8f;
    // Read only while UseNormalColorsWithAlpha is off.
    ButtonColorsData PressedColors;
    ButtonColorsData DisabledColors;

    // The reference points into the style, so it must not be kept longer than the style lives.
    virtual const ButtonColorsData& GetButtonColorsData(JexoButtonState state) const;
    // Kept until they are asked for with another theme.
    virtual std::shared_ptr<const JexoButtonColors> GetButtonColors(JexoButtonState state, int actualTheme);

protected:
    virtual Color GetColor(const std::string& colorKey) const;  // returns clear black for an unknown key

private:
    // Holds colours of _cachedTheme only. Keys or alpha changed in a style that is in use show up
    // only after a request with another theme has cleared the map.
    std::map<JexoButtonState, std::shared_ptr<const JexoButtonColors>> _buttonColorsCached;
    // The theme of the last request; the first request with a number other than -1 replaces it.
    int _cachedTheme = -1;
};

}  // namespace vellicor::ui
