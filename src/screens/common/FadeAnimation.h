/*
 * Declares a component that serves as both the show and the hide animation of a window. Each
 * direction has its own duration, easing, switch and tween, while both work on one canvas group.
 */
#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Tween.h"
#include "ui/windows/core/IWindowController.h"

namespace vellicor::screens {

// A window that fades in and out.
class FadeAnimation : public Component, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        fields.template Class<FadeAnimation, Component>();
        fields("durationShow", &FadeAnimation::_durationShow);
        fields("durationHide", &FadeAnimation::_durationHide);
        fields("enableShow", &FadeAnimation::_enableShow);
        fields("enableHide", &FadeAnimation::_enableHide);
        fields("canvasGroup", &FadeAnimation::_canvasGroup);
        fields("showEasing", &FadeAnimation::_showEasing);
        fields("hideEasing", &FadeAnimation::_hideEasing);
    }

    // The window takes input from the start of its fade, not from its end.
    void Initialize(bool subscribeImmediate) { _subscribeImmediate = subscribeImmediate; }
    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;
    // Stops a running show at its current alpha and drops its callback, unlike the finishing kills
    // in PlayHide and OnDestroyed.
    void KillShow() { SafeKill(std::exchange(_showTween, nullptr)); }

    void OnCreated() override { FindGroup(); }
    void OnDestroyed() override;

private:
    void FindGroup();

    // In seconds.
    float _durationShow = 0.3f, _durationHide = 0.3f;
    // With a switch off, that direction calls its logic and then onComplete at once, without a
    // tween.
    bool _enableShow = true, _enableHide = true;
    Ref<CanvasGroup> _canvasGroup;  // the own one unless set
    Ease _showEasing = Ease::OutCubic, _hideEasing = Ease::OutCubic;
    // If set, PlayShow calls onComplete when the fade begins.
    bool _subscribeImmediate = false;
    // Each is cleared when its fade ends.
    std::shared_ptr<Tween> _showTween, _hideTween;
};

}  // namespace vellicor::screens
