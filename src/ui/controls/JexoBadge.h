#pragma once

#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "ui/controls/JexoBadgeData.h"

namespace vellicor::ui {

class JexoLinearGradient;

// The small pill on a card or button that shows a count, a word or just a dot. Its template starts inactive; the owner
// initialises it, shows it, and subscribes it while its screen is shown.
class JexoBadge : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoBadge, Component>();
        fields("root", &JexoBadge::RootRt);
        fields("background", &JexoBadge::BackgroundImage);
        fields("text", &JexoBadge::MessageText);
        fields("roundSpriteDiameter", &JexoBadge::RoundSpriteDiameter);
        fields("style", &JexoBadge::Style);
        fields("colorOverrides", &JexoBadge::ColorOverrides);
        fields("styleOverride", &JexoBadge::StyleOverride);
    }

    Ref<Rectangle> RootRt;
    Ref<Image> BackgroundImage;
    Ref<Text> MessageText;
    float RoundSpriteDiameter = 0;
    JexoBadgeStyle::StyleName Style{};
    std::optional<JexoBadgeColorScheme> ColorOverrides;  // the template's own colours, instead of the style's
    std::optional<JexoBadgeStyle> StyleOverride;         // the template's own style, instead of the kit's

    // The data may be null. This forgets the content and the colour scheme, but hides nothing.
    void Initialize(std::shared_ptr<JexoBadgeData> badgeData);
    void Subscribe();
    void Unsubscribe();

    // Returns whether the badge shows content now. Only a forced call asks the data's delegate.
    bool Show(bool forceUpdateData);
    void Hide();
    bool IsReallyShown() const { return _isShown && _contentData.IsShown; }

    void ApplyColorScheme(JexoBadgeColorScheme colorScheme);
    void ResetColorScheme();
    bool HasRuntimeColorScheme() const { return _runtimeColorScheme.has_value(); }

    void UpdateColors();
    void UpdateLayout();
    void UpdateContent();

private:
    const JexoBadgeStyle* GetStyle() const;
    JexoBadgeColorScheme SchemeOf(const JexoBadgeStyle& style) const;
    void Paint(const JexoBadgeColorScheme& scheme);

    std::shared_ptr<JexoBadgeData> _badgeData;
    JexoBadgeContentData _contentData;
    std::optional<JexoBadgeColorScheme> _runtimeColorScheme;
    Ref<JexoLinearGradient> _gradient;  // one of the template is only touched by colours that replace the style's
    bool _isSubscribed = false, _isShown = false;
};

}  // namespace vellicor::ui
