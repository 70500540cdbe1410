/*
 * Shows what a JexoBadgeData supplies as a pill with text, size and colours. Show fetches the
 * content and, when something changed, runs colours, layout and content in that order, then
 * switches the node. Colours come from the scheme applied at run time, else from the template's
 * overrides, else from the style. The style in turn comes from the content, else from the
 * template, else from the kit. While subscribed, the badge repaints when the theme changes.
 */
#include "ui/controls/JexoBadge.h"

#include "core/di/ProjectContext.h"
#include "presentation/localization/LocalizedTmpComponent.h"
#include "ui/controls/UiElementsController.h"
#include "ui/effects/LinearGradient.h"

namespace vellicor::ui {

void JexoBadge::Initialize(std::shared_ptr<JexoBadgeData> badgeData) {
    _badgeData = std::move(badgeData);
    _contentData = {};
    _isShown = false;
    _runtimeColorScheme.reset();
}

void JexoBadge::Subscribe() {
    // A second call finds the flag set and leaves, so the handler is added once.
    if (std::exchange(_isSubscribed, true)) return;
    presentation::ThemeManager::OnThemeChanged().Add(this, &JexoBadge::UpdateColors);
}

void JexoBadge::Unsubscribe() {
    _isSubscribed = false;
    presentation::ThemeManager::OnThemeChanged().Remove(this, &JexoBadge::UpdateColors);
}

bool JexoBadge::Show(bool forceUpdateData) {
    // A badge that is already shown doesn't fetch its content again unless forced.
    if (_isShown && !forceUpdateData) return _contentData.IsShown;
    JexoBadgeContentData content = _badgeData ? _badgeData->GetContent(forceUpdateData) : JexoBadgeContentData();
    // The second test catches a badge that was hidden: its content may be the same as before, but
    // IsShown is true while _isShown is false, so it is laid out and painted again.
    bool hasChanged = content != _contentData || content.IsShown != _isShown;
    _contentData = std::move(content);
    _isShown = _contentData.IsShown;
    if (_isShown && hasChanged) {
        UpdateColors();
        // The layout comes before the content, because the font it sets decides the text width
        // that UpdateContent measures.
        UpdateLayout();
        UpdateContent();
    }
    // Also without a change: a badge that was initialised again may still show what it had before.
    GetNode()->SetActive(_isShown);
    return _isShown;
}

void JexoBadge::Hide() {
    if (std::exchange(_isShown, false)) GetNode()->SetActive(false);
}

void JexoBadge::ApplyColorScheme(JexoBadgeColorScheme colorScheme) {
    // An empty optional equals no scheme, so the first one is always painted, while one that
    // differs by rounding alone is not.
    if (_runtimeColorScheme == colorScheme) return;
    _runtimeColorScheme = std::move(colorScheme);
    UpdateColors();
}

void JexoBadge::ResetColorScheme() {
    if (!_runtimeColorScheme) return;
    _runtimeColorScheme.reset();
    UpdateColors();
}

const JexoBadgeStyle* JexoBadge::GetStyle() const {
    // The pointer is borrowed from the content, the override or the settings, so use it at once
    // and don't keep it across a Show.
    if (_contentData.Style) return _contentData.Style.get();
    if (StyleOverride) return &*StyleOverride;
    Ref<UiElementsController> controller = ProjectContext::GetInstance<UiElementsController>();
    return controller->Settings->GetBadgeStyle(Style);
}

// Colours that the theme lacks stay as they are.
JexoBadgeColorScheme JexoBadge::SchemeOf(const JexoBadgeStyle& style) const {
    const presentation::IColorSource& theme = *presentation::IColorSource::Global();
    std::optional<Color> text = style.TextColor ? style.TextColor : theme.FindColor(style.TextColorThemeKey);
    return {theme.FindColor(style.BackgroundColorThemeKey).value_or(BackgroundImage->GetColor()),
            text.value_or(MessageText->GetColor()), style.IsGradient, style.GradientBackgroundData};
}

void JexoBadge::UpdateColors() {
    // Paint can switch off just a gradient it knows. Without this lookup, a solid scheme would
    // leave the template's gradient enabled.
    if (!_gradient && (_runtimeColorScheme || ColorOverrides)) _gradient = BackgroundImage->Get<JexoLinearGradient>();
    if (_runtimeColorScheme) return Paint(*_runtimeColorScheme);
    if (ColorOverrides) return Paint(*ColorOverrides);
    if (const JexoBadgeStyle* style = GetStyle()) Paint(SchemeOf(*style));
}

void JexoBadge::Paint(const JexoBadgeColorScheme& scheme) {
    MessageText->SetColor(scheme.TextColor);
    BackgroundImage->SetColor(scheme.BackgroundColor);
    if (scheme.HasValidGradient()) {
        _gradient = BackgroundImage->GetNode()->GetOrAdd<JexoLinearGradient>();
        _gradient->Data = *scheme.GradientBackgroundData;
        _gradient->SetEnabled(true);
        // Data is assigned as a plain field, so the effect has to be told that it changed.
        _gradient->SetDirty();
    } else if (_gradient) {
        _gradient->SetEnabled(false);
    }
}

void JexoBadge::UpdateLayout() {
    const JexoBadgeStyle* style = GetStyle();
    if (!style) return;
    if (auto* font = MessageText->Get<presentation::LocalizedTmpComponent>()) {
        font->SetProjectFontStyle(style->FontStyle);
        font->OnFirstActivated();
    }
    // With a diameter of 64 and a height of 32 the multiplier is 2. The test also keeps a height
    // of zero from dividing.
    if (style->MinHeight > 0) BackgroundImage->SetPixelsPerUnitMultiplier(RoundSpriteDiameter / style->MinHeight);
    RootRt->SetSize({style->MinWidth, style->MinHeight});
}

void JexoBadge::UpdateContent() {
    const JexoBadgeStyle* style = GetStyle();
    if (!style) return;
    // A tiny badge stays a dot even if its content brings a text.
    bool hasText = style->Name != JexoBadgeStyle::StyleName::Tiny && !_contentData.Text.empty();
    if (hasText) MessageText->SetText(_contentData.Text);
    MessageText->GetNode()->SetActive(hasText);
    // The text must be set before it is measured. A text 30 wide with a padding of 6 needs 42; if
    // the minimum is 50, the badge stays 50 wide.
    float textWidth = hasText ? MessageText->PreferredWidth() + 2 * style->HorizontalPadding : 0;
    RootRt->SetWidth(std::max(style->MinWidth, textWidth));
}

}  // namespace vellicor::ui
