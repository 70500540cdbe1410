#include "screens/win/WinScreenView.h"

#include "engine/tween/Tween.h"

namespace vellicor::screens {

namespace {

constexpr float FadeSeconds = 0.5f, CoverSeconds = 0.95f;
constexpr float TitleStartScale = 0.6f;

void Fade(const Ref<CanvasGroup>& group, float alpha) {
    Tween::KillAll(group.Get());
    Tween::FadeTo(group, alpha, FadeSeconds)->SetId(group.Get())->SetEase(Ease::OutCubic)->SetLink(group);
}

}  // namespace

void WinScreenView::Init() {
    AbstractWindowView::Init();
    _buttons->SetAlpha(0);
    _shadow->SetAlpha(0);
}

void WinScreenView::Initialize(const std::string& titleKey, const std::string& nextKey) {
    _title->SetKey(titleKey);
    _nextText->SetKey(nextKey);
}

void WinScreenView::PlayAnimations() {
    _title->OnFirstActivated();
    Node* title = _title->GetNode();
    const float side = title->Scale().x < 0 ? -1.0f : 1.0f;  // texts turn themselves back in mirrored windows
    title->SetScale({side * TitleStartScale, TitleStartScale, 1});
    Tween::ScaleTo(title, {side, 1, 1}, FadeSeconds)->SetEase(Ease::OutBack)->SetLink(title);
    _confetti->ShapeScale.x = GetRectangle()->Size().x;
    _confetti->Play();
    _buttons->SetAlpha(1);  // where the game screen had its button: the player sees one that changes its words
}

void WinScreenView::ShowShadow() {
    Fade(_shadow, 1);
}

void WinScreenView::PlayLeaving() {
    _buttons->SetInteractable(false);
    Fade(_buttons, 0);
    Fade(_shadow, 0);
    Tween::FadeTo(_cover, 1, CoverSeconds)->SetEase(Ease::InOutSine)->SetLink(_cover);
}

}  // namespace vellicor::screens
