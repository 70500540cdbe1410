/*
 * Shows a notice by sliding it down to its resting place while it fades in, and hides it the
 * reverse way. Showing first lays out the texts for the current screen, then applies the colours,
 * then moves. Both directions share one sequence and kill the one before, so the latest call wins.
 * They are measured from the place that OnInit recorded, not from where an interrupted slide
 * stopped.
 */
#include "ui/windows/templates/ToastController.h"

#include <algorithm>

#include "core/screen/ScreenUtils.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TextFieldExt.h"
#include "presentation/themes/ThemeManager.h"
#include "ui/controls/Curves.h"
#include "ui/controls/UiElementsTheme.h"

namespace vellicor::ui {

ToastColors ToastColors::OfTheme() {
    using enum UiElementsThemeColorKey;
    auto of = &presentation::ThemeManager::ColorOf<UiElementsThemeColorKey>;
    // The colours are read now; a later change of theme reaches a toast only through new settings
    // and another PlayShow.
    return {.BackgroundColor = of(toast_background),
            .BackgroundIconColor = of(toast_offline_icon_background),
            .IconOfflineColor = of(toast_offline_icon),
            .TitleColor = of(toast_title_text),
            .DescriptionColor = of(toast_description_text),
            .CloseButtonBackgroundColor = of(toast_cross_icon_background),
            .CloseButtonCrossIconColor = of(toast_cross_icon)};
}

void ToastController::OnInit(ToastControllerSettings settings) {
    Settings = std::move(settings);
    // Must be read at rest: in the middle of a slide, a passing position would become the place
    // for later shows.
    _place = Rect()->AnchoredPosition();
}

void ToastController::OnSubscribe() {
    OnUnsubscribe();  // a toast that is shown again without a hide still answers once
    _closeButton->Clicked.Add(this, &ToastController::OnCloseClick);
}

void ToastController::OnUnsubscribe() {
    _closeButton->Clicked.RemoveAll(this);
}

void ToastController::OnCloseClick() {
    Call(Action(Settings.OnClickEvent));  // a copy: it may show the next toast
}

// ---- Coming and going ----

void ToastController::PlayShow(Action onComplete, bool needAnimation) {
    GetNode()->SetActive(true);
    OnOrientationChanged();
    ConfigureColors();
    // A hide that is still running would go on moving the toast and switch the node off at its
    // end.
    KillSequences();
    // With a resting place at y = -20 the slide starts at 122 and comes down to -20.
    Rect()->SetAnchoredPosition(Place() + Vec2{0, needAnimation ? AnimationOffset : 0});
    _canvasGroup->SetAlpha(needAnimation ? 0 : 1);
    needAnimation ? Slide(Place(), 1, std::move(onComplete)) : Call(onComplete);
}

void ToastController::PlayHide(Action onComplete, bool needAnimation) {
    KillSequences();
    // The completion may destroy the toast, hence the Ref. If it shows the toast again, an
    // animated show leaves a sequence and an instant one leaves alpha at 1, and either keeps the
    // node on.
    Action hidden = [me = Ref(this), onComplete = std::move(onComplete)] {
        Call(onComplete);
        // The completion may have shown the next toast already.
        if (me && !me->_sequence && me->_canvasGroup->Alpha() == 0) me->GetNode()->SetActive(false);
    };
    // An instant hide needs alpha 0 here for the test in the completion to pass; an animated one
    // starts from full even when it cuts a show short.
    _canvasGroup->SetAlpha(needAnimation ? 1 : 0);
    if (needAnimation) return Slide(Place() + Vec2{0, AnimationOffset}, 0, hidden);
    Rect()->SetAnchoredPosition(Place());
    hidden();
}

void ToastController::Slide(Vec2 position, float alpha, Action onComplete) {
    _sequence = Sequence::Make()
                    ->Append(Tween::AnchoredTo(this, position, Duration)->SetEase(Curves::SteepInOut()))
                    ->Join(Tween::FadeTo(_canvasGroup, alpha, Duration)->SetEase(Curves::SteepInOut()))
                    ->SetLink(this)
                    ->OnComplete(this, [this, onComplete = std::move(onComplete)] {
                        // Cleared before the call, since the completion of PlayHide takes a set
                        // sequence for a new show and would leave the node on.
                        _sequence = nullptr;
                        Call(onComplete);
                    });
}

void ToastController::KillSequences() {
    SafeKill(std::exchange(_sequence, nullptr));
}

// ---- Looks ----

void ToastController::OnOrientationChanged() {
    // The width comes first because the texts wrap to it and so decide the height.
    ConfigureLayoutWidth();
    ConfigureText();
}

void ToastController::OnLanguageChange(std::string title, std::string description) {
    Settings.TitleText = std::move(title);
    Settings.DescriptionText = std::move(description);
    ConfigureText();
}

void ToastController::ConfigureLayoutWidth() {
    if (!ScreenUtils::IsTablet()) return;
    Rect()->SetAnchors({0.5f, 1}, {0.5f, 1});
    Rect()->SetWidth(_tabletContentWidth);
}

void ToastController::ConfigureText() {
    _title->SetText(Settings.TitleText);
    _titleLocalizedTmpFont->OnFirstActivated();
    _description->SetText(Settings.DescriptionText);
    _descriptionLocalizedTmpFont->OnFirstActivated();
    auto* localization = presentation::LocalizationControllerBase::Instance();
    bool isArabic = localization && localization->IsArabic();
    for (Text* label : {_title.Get(), _description.Get()})
        presentation::TextFieldExt::FixArabicLines(label, isArabic, {});
    ConfigureLayoutHeight();
}

void ToastController::ConfigureLayoutHeight() {
    // A title of 20 is raised to 22, so the description starts at 12 + 22 + 4 = 38. If that is 60
    // high, the toast becomes 38 + 60 + 12 = 110; if it is 20 high, the sum is 70 and the minimum
    // of 90 holds.
    float titleHeight = std::max(_title->PreferredHeight(), _titleMinHeight);
    float descriptionTop = _spaceBeforeTexts + titleHeight + _spaceBetweenTexts;
    float descriptionHeight = _description->PreferredHeight();
    _title->GetRectangle()->SetHeight(titleHeight);
    _description->GetRectangle()->SetInsetAndSize(Edge::Top, descriptionTop, descriptionHeight);
    Rect()->SetHeight(std::max(_minimalHeight, descriptionTop + descriptionHeight + _spaceAfterTexts));
}

void ToastController::ConfigureColors() {
    if (!Settings.OverrideColors) return;
    const ToastColors& colors = *Settings.OverrideColors;
    _background->SetColor(colors.BackgroundColor);
    _iconOfflineBackground->SetColor(colors.BackgroundIconColor);
    _buttonCloseBackground->SetColor(colors.CloseButtonBackgroundColor);
    _iconOffline->SetColor(colors.IconOfflineColor);
    _iconClose->SetColor(colors.CloseButtonCrossIconColor);
    _title->SetColor(colors.TitleColor);
    _description->SetColor(colors.DescriptionColor);
    // The close button shows its backing only while it is pressed.
    Color pressed = colors.CloseButtonBackgroundColor, unseen = pressed.WithAlpha(0);
    _closeButton->SetColors({.Normal = unseen,
                             .Highlighted = unseen,
                             .Pressed = pressed,
                             .Selected = unseen,
                             .Disabled = unseen,
                             .FadeDuration = 0});
}

}  // namespace vellicor::ui
