/*
 * Rows take their look from their model's settings and their visibility from an optional
 * availability function. Initialize stores the model before the row's own set-up, so it has to
 * come before anything that reads Settings(). Button rows fit their height to their texts at each
 * showing and layout update. Usual rows also choose a background by their place among the visible
 * rows of their group.
 */
#include "ui/windows/templates/MeWindowControl.h"

#include <algorithm>

#include "core/screen/ScreenUtils.h"
#include "presentation/themes/ThemeManager.h"
#include "ui/controls/UiElementsTheme.h"
#include "ui/windows/templates/MeWindowGroupsController.h"

namespace vellicor::ui {

namespace {

// Gives a label the height of its text, and returns it.
float FitLabelHeight(presentation::LocalizedTmpTextFieldV2& label) {
    label.OnFirstActivated();
    float height = label.GetTextField()->PreferredHeight();
    label.GetRectangle()->SetHeight(height);
    return height;
}

}  // namespace

// ---- Every row ----

void MeWindowControl::Initialize(MeWindowElementModel& model) {
    Model = &model;
    OnInitialize();
}

void MeWindowControl::ShowLogic() {
    _isShown = true;
    GetNode()->SetActive(true);
}

void MeWindowControl::HideLogic() {
    _isShown = false;
    GetNode()->SetActive(false);
}

void MeWindowControl::UpdateLayout() {
    // Without this function the row stays as ShowLogic or HideLogic left it.
    if (!Settings().GetControlAvailabilityFunc) return;
    bool isAvailable = Settings().GetControlAvailabilityFunc(*Model);
    // Acts only on a change, because a button's ShowLogic paints it as unselected and would wipe
    // out the highlight of the open page at each update.
    if (isAvailable != _isShown) isAvailable ? ShowLogic() : HideLogic();
}

void MeWindowControl::ConfigureHeight() {
    Rect()->SetHeight(Settings().Height);
}

// ---- Buttons ----

void MeWindowControlButton::OnInitialize() {
    // This height is only a start: ConfigureButtonHeightFromTextSize replaces it when the row is
    // shown.
    ConfigureHeight();
    ConfigureText();
    _icon->SetSprite(Settings().Sprite);
    _chevron->SetActive(!ScreenUtils::IsTablet());
}

void MeWindowControlButton::ConfigureText() {
    ShowKey(*_titleText, Settings().LocalizationKeyTitle);
}

void MeWindowControlButton::ShowKey(presentation::LocalizedTmpTextFieldV2& label, const std::string& key) {
    // The big button reads this state too, and leaves a hidden subtitle and its gap out of its
    // height.
    label.GetNode()->SetActive(!key.empty());
    if (key.empty()) return;
    label.SetKey(key);
    label.OnFirstActivated();
}

void MeWindowControlButton::Subscribe() {
    _button->Clicked.Add(this, &MeWindowControlButton::OnButtonClick);
}

void MeWindowControlButton::Unsubscribe() {
    _button->Clicked.RemoveAll(this);
}

void MeWindowControlButton::OnButtonClick() {
    if (auto action = Settings().PressActionDefault) action(*Model);
    // The default action has run by now and may have removed the row's model, so the model is
    // checked again.
    if (Model && Model->PressActionInner) Model->PressActionInner(*Model);
}

void MeWindowControlButton::ShowLogic() {
    MeWindowControl::ShowLogic();
    SetColors(false);
    ConfigureButtonHeightFromTextSize();
}

void MeWindowControlButton::UpdateLayout() {
    MeWindowControl::UpdateLayout();
    ConfigureButtonHeightFromTextSize();
}

void MeWindowControlButton::Select() {
    SetColors(_selected = true);
}

void MeWindowControlButton::Deselect() {
    SetColors(_selected = false);
}

void MeWindowControlButton::SetColors(bool selected) {
    using enum UiElementsThemeColorKey;
    auto paint = [](Graphic& graphic, UiElementsThemeColorKey key) {
        Color color;
        // A key for which no colour is found leaves the graphic as it is.
        if (presentation::ThemeManager::GetColorStatic(key, color)) graphic.SetColor(color);
    };
    paint(*_backgroundImage, selected ? me_window_tablet_selected_color : me_window_button_background);
    paint(*_titleText->Get<Text>(), selected ? me_window_title_text_selected : me_window_title_text);
}

// ---- The usual button ----

void MeWindowControlDefaultButton::OnInitialize() {
    MeWindowControlButton::OnInitialize();
    _iconBack->SetColor(Settings().SpriteBackColor);
}

void MeWindowControlDefaultButton::ShowLogic() {
    MeWindowControlButton::ShowLogic();
    ConfigureGroupBackground();
}

void MeWindowControlDefaultButton::UpdateLayout() {
    MeWindowControlButton::UpdateLayout();
    Model->GroupsController->UpdateGroupLineVisibility(*Model);
}

void MeWindowControlDefaultButton::ConfigureButtonHeightFromTextSize() {
    // A title 20 high gives max(20 + 22, 44) = 44, and one 40 high gives 62.
    Rect()->SetHeight(std::max(FitLabelHeight(*_titleText) + _paddingVertical, _minButtonHeight));
}

// The result depends on which neighbours are visible, so PostUpdateLayout runs it again once the
// rows have settled.
void MeWindowControlDefaultButton::ConfigureGroupBackground() {
    const MeWindowGroupsController& groups = *Model->GroupsController;
    bool isAlone = groups.IsOneVisibleElementInGroup(*Model);
    bool isFirst = groups.IsFirstVisibleElement(*Model), isLast = groups.IsLastVisibleElement(*Model);
    const auto& endOrMiddle = isFirst || isLast ? _firstElementSprite : _middleElementSprite;
    _backgroundImage->SetSprite(isAlone ? _oneElementSprite : endOrMiddle);
    if (_shadow) _shadow->SetActive(isAlone || isLast);
    Node* background = _backgroundImage->GetNode();
    // The last of several rows is mirrored by a vertical scale of -1: three rows get 1, 1 and -1.
    // A lone row keeps 1, though it is the last one too.
    background->SetScale({background->Scale().x, isLast && !isAlone ? -1.0f : 1.0f, background->Scale().z});
}

// ---- The big button ----

void MeWindowControlBigButton::OnInitialize() {
    // Phones keep 52 free on the right, where the chevron is shown, and tablets 16. The texts wrap
    // in what is left, so this affects the height of the row.
    float right = ScreenUtils::IsTablet() ? _textContainerRightTablet : _textContainerRightPhone;
    _textContainer->SetOffsetMax({-right, _textContainer->OffsetMax().y});
    MeWindowControlButton::OnInitialize();
}

void MeWindowControlBigButton::ConfigureText() {
    MeWindowControlButton::ConfigureText();
    ShowKey(*_subtitleText, Settings().LocalizationKeySubtitile);
}

void MeWindowControlBigButton::ConfigureButtonHeightFromTextSize() {
    float height = FitLabelHeight(*_titleText);
    if (_subtitleText->GetNode()->ActiveSelf()) height += _spaceBetweenTexts + FitLabelHeight(*_subtitleText);
    _textContainer->SetHeight(height);
    // A title of 20 and a subtitle of 16 make the container 20 + 8 + 16 = 44 high, and the row
    // max(44 + 32, 82) = 82.
    Rect()->SetHeight(std::max(height + _paddingVertical, _minButtonHeight));
}

}  // namespace vellicor::ui
