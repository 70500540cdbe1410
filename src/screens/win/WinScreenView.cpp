#include "screens/win/WinScreenView.h"

#include "engine/tween/Tween.h"

namespace vellicor::screens {

namespace {

constexpr float FadeSeconds = 0.5f;
constexpr float TitleStartScale = 0.6f;

void Fade(const Ref<CanvasGroup>& group, float alpha) {
    Tween::KillAll(group.Get());
    Tween::FadeTo(group, alpha, FadeSeconds)->SetId(group.Get())->SetEase(Ease::OutCubic)->SetLink(group);
}

}  // namespace

void WinScreenView::Init() {
    AbstractWindowView::Init();
    _buttons->SetAlpha(0);
    _buttons->SetInteractable(false);
    _shadow->SetAlpha(0);
}

void WinScreenView::Initialize(const std::string& titleKey, const std::string& nextKey) {
    _title->SetKey(titleKey);
    _nextText->SetKey(nextKey);
}

void WinScreenView::PlayAnimations() {
    _title->GetNode()->SetScale(TitleStartScale);
    Tween::ScaleTo(_title->GetNode(), 1, FadeSeconds)->SetEase(Ease::OutBack)->SetLink(_title->GetNode());
    _confetti->ShapeScale.x = GetRectangle()->Size().x;
    _confetti->Play();
    _buttons->SetInteractable(true);
    Fade(_buttons, 1);
}

void WinScreenView::ShowShadow() {
    Fade(_shadow, 1);
}

void WinScreenView::HideButtons() {
    _buttons->SetInteractable(false);
    Fade(_buttons, 0);
    Fade(_shadow, 0);
}

}  // namespace vellicor::screens
