/*
 * Colours and animates a single tab and its badge, and looks up the theme colours for them. Init
 * applies the colours, sets up both titles and shows the badge; afterwards SetSelection
 * cross-fades the titles, while the pointer handlers scale them. The fade and the scaling run as
 * two separate sequences, so a press doesn't cut a fade short.
 */
#include "ui/controls/segments/SegmentedControlsV2Item.h"

#include "core/di/ProjectContext.h"
#include "presentation/themes/ThemeManager.h"
#include "ui/controls/Curves.h"
#include "ui/controls/UiElementsController.h"

namespace vellicor::ui {

void SegmentedControlsColorSetup::Apply() {
    using presentation::ThemeManager;
    if (!NeedUpdateColors) return;
    SeparatorColor = ThemeManager::ColorOf(SeparatorKey);
    TextSelectedColor = ThemeManager::ColorOf(TextSelectedKey);
    TextDeselectedColor = ThemeManager::ColorOf(TextDeselectedKey);
    BadgeColor = ThemeManager::ColorOf(BadgeKey);
    BadgeTextColor = ThemeManager::ColorOf(BadgeTextKey);
}

void SegmentedControlsV2Badge::Configure(const SegmentedControlsColorSetup& colors) {
    _text->SetColor(colors.BadgeTextColor);
    _background->SetColor(colors.BadgeColor);
}

void SegmentedControlsV2Badge::Setup(const std::optional<std::string>& text) {
    GetNode()->SetActive(text.has_value());
    if (text) _text->SetText(*text);
}

void SegmentedControlsV2Item::Init(SegmentedControlsV2ItemSetup setup) {
    _settings = std::move(setup);
    // SetupTitles takes the titles' present alpha as their full opacity, so the colours have to be
    // in place before it. On a repeated Init this also replaces the alpha that an earlier fade
    // left.
    _selectedText->SetColor(_settings.Colors.TextSelectedColor);
    _deselectedText->SetColor(_settings.Colors.TextDeselectedColor);
    SetupTitles(_settings.Text, _settings.IsOn, _settings.OnClick);
    SetBadge(_settings.BadgeValue);
}

void SegmentedControlsV2Item::SetSelection(bool isSelected, bool animated) {
    if (std::exchange(_selectionIsOn, isSelected) == isSelected) return;
    if (!animated) return ShowSelection();
    FadeToSelection(_settings.SelectionDuration, &Curves::Default());
    // Brings the titles back from the size that a press gave them; without a press this does
    // nothing.
    if (isSelected) ScaleTitles(1, _settings.SelectionDuration);
}

void SegmentedControlsV2Item::SetBadge(const std::optional<std::string>& value) {
    // A tab that never had a value gets no badge object. Once made, the badge is kept and merely
    // hidden for null.
    if (!_badge && !value) return;
    if (!_badge) _badge = _badgePrefab->Instantiate<SegmentedControlsV2Badge>(&*_badgeParent);
    _badge->Configure(_settings.Colors);
    _badge->Setup(value);
}

void SegmentedControlsV2Item::OnPointerDown(PointerEvent&) {
    Ref<UiElementsController> kit = ProjectContext::GetInstance<UiElementsController>();
    if (_selectionIsOn || !kit->Settings->EnableSegmentedControlsScaleAnimation) return;
    ScaleTitles(_settings.MinScale, _settings.SelectionDurationIn);
}

void SegmentedControlsV2Item::OnPointerExit(PointerEvent&) {
    ScaleTitles(1, _settings.SelectionDuration);
}

// Segments that went under the finger weren't told of its leaving.
void SegmentedControlsV2Item::OnEnabled() {
    ScaleTitles(1, 0);
    // ScaleTitles returns early when the titles are already on their way to 1, so that sequence
    // has to be dealt with here.
    SafeKill(_sequenceClick, true);
}

void SegmentedControlsV2Item::ScaleTitles(float scale, float seconds) {
    // Compares with the target rather than the present size, so a repeated call doesn't restart
    // the tween.
    if (std::exchange(_titleScale, scale) == scale) return;
    SafeKill(_sequenceClick);
    _sequenceClick = Sequence::Make()->SetLink(GetNode());
    for (const Ref<Text>& text : {_deselectedText, _selectedText}) {
        // For a scale of 0.9 a title at x = 1 goes to 0.9 and one at x = -1 to -0.9, while y is
        // 0.9 for both.
        float x = text->GetNode()->Scale().x > 0 ? scale : -scale;  // a mirrored title stays mirrored
        _sequenceClick->Join(Tween::ScaleTo(text, {x, scale, 1}, seconds)->SetEase(Curves::Default()));
    }
}

}  // namespace vellicor::ui
