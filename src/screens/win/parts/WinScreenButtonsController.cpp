/*
 * Creates the win screen's buttons from their configs and passes input state and fades on to them.
 * The controller remembers whether it is subscribed and interactable, so these may be set before
 * or after the buttons exist.
 */
#include "screens/win/parts/WinScreenButtonsController.h"

#include "engine/tween/Tween.h"

namespace vellicor::screens {

void WinScreenButton::Initialize(WinScreenButtonConfig config) {
    _config = std::move(config);
    _text->SetColor(_config.TextColor);
    _localizedText->SetKey(_config.TextLocKey);
    _background->SetColor(_config.BackgroundColor);
    _shadow->GetNode()->SetActive(_config.ShadowEnabled);
    _shadow->SetColor(_config.ShadowColor);
    _rewardedIcon->GetNode()->SetActive(_config.HasRewardedIcon);
    _rewardedIcon->SetColor(_config.TextColor);
}

void WinScreenButton::OnClick() {
    // Runs a copy, as the action may lead to the button's end while it is still running.
    if (const WinScreenButtonAction action = _config.Action) action(true, {});
}

// Adds to the buttons already there, so call UnInitialize before showing another set.
void WinScreenButtonsController::Initialize(const std::vector<WinScreenButtonConfig>& configs) {
    for (const WinScreenButtonConfig& config : configs) {
        auto* button = _buttonTemplate->Instantiate<WinScreenButton>(_layoutGroup->GetNode());
        button->Initialize(config);
        button->SetInteractable(_interactable);
        if (_subscribed) button->Subscribe();
        _buttonInstances.emplace_back(button);
    }
}

void WinScreenButtonsController::UnInitialize() {
    // The list is emptied before the first button is destroyed, so it never holds a destroyed one.
    for (const auto& button : std::exchange(_buttonInstances, {})) button->GetNode()->Destroy();
}

void WinScreenButtonsController::Subscribe() {
    // A second call does nothing, so no button is subscribed twice.
    if (std::exchange(_subscribed, true)) return;
    for (const auto& button : _buttonInstances) button->Subscribe();
}

void WinScreenButtonsController::Unsubscribe() {
    if (!std::exchange(_subscribed, false)) return;
    for (const auto& button : _buttonInstances) button->Unsubscribe();
}

void WinScreenButtonsController::SetInteractable(bool interactable) {
    _interactable = interactable;
    for (const auto& button : _buttonInstances) button->SetInteractable(interactable);
}

void WinScreenButtonsController::Fade(float targetAlpha, float duration) {
    // A fade still running would go on changing the alpha against the new one.
    Tween::KillAll(_canvasGroup);
    if (duration <= 0) return _canvasGroup->SetAlpha(targetAlpha);
    Tween::FadeTo(_canvasGroup, targetAlpha, duration)->SetEase(Ease::OutCubic)->SetLink(this);
}

float WinScreenButtonsController::GetContainerHeight() const {
    if (_buttonInstances.empty()) return 0;
    // There is one gap fewer than buttons, so the sum starts a gap below zero. Two buttons of
    // height 100 with spacing 20 give -20 + 120 + 120 = 220.
    float height = -_layoutGroup->Spacing();
    for (const auto& button : _buttonInstances) height += button->GetSize().y + _layoutGroup->Spacing();
    return height;
}

}  // namespace vellicor::screens
