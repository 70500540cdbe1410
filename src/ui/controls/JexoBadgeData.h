/*
 * Content goes from the owner to the badge through JexoBadgeData, which holds the last content and
 * can ask a delegate for a fresh one. A content may bring its own style; otherwise the badge picks
 * one, by name from the settings if its template has none. A colour scheme replaces just the
 * colours of a style, and leaves its sizes and font alone.
 */
#pragma once

#include <functional>
#include <optional>

#include "engine/assets/Asset.h"
#include "presentation/localization/ProjectFontStyle.h"
#include "ui/effects/GradientPoints.h"

// What an owner tells a badge, and the styles that badges come in.
namespace vellicor::ui {

namespace controls {
// Declared here because a pointer to it is enough for OfCount's signature.
class IAmountFormatter;
}

// Sizes, font and colours of one kind of badge. The colours are mostly theme keys, so one style
// serves different themes.
struct JexoBadgeStyle {
    enum class StyleName : int32_t { Tiny = 0, Small = 1, Medium = 2, Large = 3 };  // a tiny badge is a dot

    static void Describe(auto& fields) {
        fields.template Class<JexoBadgeStyle>();
        fields("name", &JexoBadgeStyle::Name);
        fields("minWidth", &JexoBadgeStyle::MinWidth);
        fields("minHeight", &JexoBadgeStyle::MinHeight);
        fields("horizontalPadding", &JexoBadgeStyle::HorizontalPadding);
        fields("fontStyle", &JexoBadgeStyle::FontStyle);
        // The names background and text stand for theme keys here, while JexoBadgeColorScheme uses
        // the same names for actual colours.
        fields("background", &JexoBadgeStyle::BackgroundColorThemeKey);
        fields("text", &JexoBadgeStyle::TextColorThemeKey);
        fields("textColor", &JexoBadgeStyle::TextColor);
        fields("isGradient", &JexoBadgeStyle::IsGradient);
        fields("gradient", &JexoBadgeStyle::GradientBackgroundData);
    }

    StyleName Name = StyleName::Tiny;
    // The width grows with the text, but the badge takes MinHeight as its height. The padding
    // counts once on each side of the text.
    float MinWidth = 0, MinHeight = 0, HorizontalPadding = 0;
    presentation::ProjectFontStyle FontStyle{};
    // A key that the theme doesn't know leaves the colour that the badge already shows.
    std::string BackgroundColorThemeKey, TextColorThemeKey;
    std::optional<Color> TextColor;  // used instead of the key
    // Not enough by itself: the gradient is painted if there is also data with at least two
    // points.
    bool IsGradient = false;
    std::optional<JexoLinearGradientData> GradientBackgroundData;

    // The copy has no fixed text colour.
    std::shared_ptr<JexoBadgeStyle> WithGradient(std::optional<JexoLinearGradientData> gradient) const;
};

// The kit's list of styles, searched by name.
class UiElementsJexoBadgeScriptableSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<UiElementsJexoBadgeScriptableSettings, Asset>();
        fields("styles", &UiElementsJexoBadgeScriptableSettings::_badgeStyles);
    }

    // Returns the first style of the kind, or null.
    const JexoBadgeStyle* GetBadgeStyle(JexoBadgeStyle::StyleName styleName) const;

private:
    // Among styles of the same name the first wins, so the order counts.
    std::vector<JexoBadgeStyle> _badgeStyles;
};

// What a badge shows at one moment. The default value is a hidden badge without text, which is
// also what a badge without data gets.
struct JexoBadgeContentData {
    bool IsShown = false;
    std::string Text{};
    std::shared_ptr<const JexoBadgeStyle> Style{};  // null: the badge's own

    // Without a formatter the kit's is used.
    static JexoBadgeContentData OfCount(bool isShown, int32_t count, bool withPlus = false,
                                        controls::IAmountFormatter* amountFormatter = nullptr,
                                        std::shared_ptr<const JexoBadgeStyle> style = nullptr);

    // Style is compared as a pointer. Two separate copies with the same values therefore count as
    // a change, and the badge is painted and laid out anew; an owner that keeps one shared style
    // avoids this.
    bool operator==(const JexoBadgeContentData&) const = default;
};

using JexoBadgeUpdateDelegate = std::function<JexoBadgeContentData()>;

class JexoBadgeData {
public:
    explicit JexoBadgeData(JexoBadgeContentData contentData, JexoBadgeUpdateDelegate updateDelegate = {})
        : _contentData(std::move(contentData)), _updateDelegate(std::move(updateDelegate)) {}

    // A forced call replaces the stored content with the delegate's answer, and later unforced
    // calls return that answer. Without a delegate the content given at construction stays. The
    // reference points to the stored content, so the next forced call may change what it shows.
    const JexoBadgeContentData& GetContent(bool forceUpdateData) {
        if (forceUpdateData && _updateDelegate) _contentData = _updateDelegate();
        return _contentData;
    }

private:
    JexoBadgeContentData _contentData;
    JexoBadgeUpdateDelegate _updateDelegate;
};

// Colours that replace those of a badge's style.
struct JexoBadgeColorScheme {
    static void Describe(auto& fields) {
        fields.template Class<JexoBadgeColorScheme>();
        fields("background", &JexoBadgeColorScheme::BackgroundColor);
        fields("text", &JexoBadgeColorScheme::TextColor);
        fields("isGradient", &JexoBadgeColorScheme::IsGradient);
        fields("gradient", &JexoBadgeColorScheme::GradientBackgroundData);
    }

    // BackgroundColor is painted on the image even when there is a gradient.
    Color BackgroundColor, TextColor;
    bool IsGradient = false;
    std::optional<JexoLinearGradientData> GradientBackgroundData{};

    static JexoBadgeColorScheme Solid(Color backgroundColor, Color textColor) { return {backgroundColor, textColor}; }
    static JexoBadgeColorScheme Gradient(JexoLinearGradientData gradient, Color textColor, Color fallbackBackground) {
        // The fallback is all that colours the background if the gradient has fewer than two
        // points.
        return {fallbackBackground, textColor, true, std::move(gradient)};
    }
    static JexoBadgeColorScheme Gradient(Color colorFrom, Color colorTo, Color textColor, float angle) {
        // The stops lie at 0 and 1, so such a gradient has the two points that HasValidGradient
        // asks for, and the first colour doubles as the fallback.
        return Gradient({{{0, colorFrom}, {1, colorTo}}, angle}, textColor, colorFrom);
    }

    bool HasValidGradient() const {
        return IsGradient && GradientBackgroundData && GradientBackgroundData->Points.size() >= 2;
    }
    bool operator==(const JexoBadgeColorScheme& other) const;  // within rounding errors
};

}  // namespace vellicor::ui
