/*
 * Dims, clears and resets a modal at the request of ModalWindowTransition, which decides when each
 * fade runs. The background goes through PlayBlackout, while the two canvas groups share one fade
 * between fully clear and fully opaque. The canvas fades run in unscaled time, so a slowed or
 * stopped game clock doesn't hold them up.
 */
#include "ui/windows/transitions/ModalWindow.h"

#include "core/screen/ScreenUtils.h"
#include "engine/tween/Tween.h"

namespace vellicor::ui {

namespace {

void PlayFadeForCanvasGroup(CanvasGroup& group, JexoTransitionType type, float duration, const Curve& curve,
                            bool withReset) {
    if (type != JexoTransitionType::Forward && type != JexoTransitionType::Back) throw std::out_of_range("type");
    bool isForward = type == JexoTransitionType::Forward;
    group.SetAlpha(isForward ? 0 : 1);
    auto fade = Tween::FadeTo(&group, isForward ? 1 : 0, duration)->SetEase(curve)->SetUnscaled()->SetLink(&group);
    // The content blackout ends clear even after Forward: it climbs to 1 and then drops to 0,
    // while the full blackout stays at 1 until Back.
    if (withReset) fade->OnComplete(&group, [group = &group] { group->SetAlpha(0); });
}

}  // namespace

void ModalWindowBehaviour::PlayBackgroundFade(JexoTransitionType type, float duration, const Curve& curve) {
    // On a tablet the background stays on after Forward; elsewhere, and after Back, it is switched
    // off at the end.
    PlayBlackout(*_background, type, duration, curve, ScreenUtils::IsTablet());
}

void ModalWindowBehaviour::PlayModalFullBlackout(JexoTransitionType type, float duration, const Curve& curve) {
    PlayFadeForCanvasGroup(*_modalFullBlackoutCanvasGroup, type, duration, curve, false);
}

void ModalWindowBehaviour::PlayModalContentBlackout(JexoTransitionType type, float duration, const Curve& curve) {
    PlayFadeForCanvasGroup(*_modalContentBlackoutCanvasGroup, type, duration, curve, true);
}

void ModalWindowBehaviour::SetMask(bool isOn) {
    if (_maskGraphic) _maskGraphic->SetEnabled(isOn);
    if (_mask) _mask->SetEnabled(isOn);
}

void ModalWindowBehaviour::OnDisabled() {
    // A modal may be switched off while covered, so shrunk and dark; without this it would come
    // back that way.
    if (_contentRect) _contentRect->GetNode()->SetScale(1);
    if (_modalContentBlackoutCanvasGroup) _modalContentBlackoutCanvasGroup->SetAlpha(0);
    if (_modalFullBlackoutCanvasGroup) _modalFullBlackoutCanvasGroup->SetAlpha(0);
}

}  // namespace vellicor::ui
