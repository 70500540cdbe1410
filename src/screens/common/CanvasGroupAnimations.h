/*
 * Declares two fade components that are set up through their described fields and driven by calls
 * with callbacks. Each holds one sequence at a time, so a new call replaces the fade that is
 * running. The groups must be assigned before OnCreated, which puts them into their starting
 * state.
 */
#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Tween.h"

namespace vellicor::screens {

// Fades a group out and in again, so that its content can be changed unseen.
class CanvasGroupFadeInOutAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<CanvasGroupFadeInOutAnimation, Component>();
        // The string is separate from the member's name, so renaming the member does not change
        // it.
        fields("targetCanvasGroup", &CanvasGroupFadeInOutAnimation::_targetCanvasGroup);
        fields("fadeInDuration", &CanvasGroupFadeInOutAnimation::_fadeInDuration);
        fields("fadeOutDuration", &CanvasGroupFadeInOutAnimation::_fadeOutDuration);
        fields("showEasing", &CanvasGroupFadeInOutAnimation::_showEasing);
        fields("hideEasing", &CanvasGroupFadeInOutAnimation::_hideEasing);
    }

    void DoFadeOutIn(Action onFadeOut, Action onFadeIn);
    void OnCreated() override;

private:
    Ref<CanvasGroup> _targetCanvasGroup;
    // With these defaults the content can change 0.1 after the start, and the whole run takes 0.2.
    float _fadeInDuration = 0.1f, _fadeOutDuration = 0.1f;
    Ease _showEasing = Ease::Unset, _hideEasing = Ease::Unset;
    Tween::Pointer _sequence;
};

// Fades one of two groups out and then the other in. Only the one that is shown takes touches.
class CanvasGroupSwitchAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<CanvasGroupSwitchAnimation, Component>();
        fields("main", &CanvasGroupSwitchAnimation::_main);
        fields("secondary", &CanvasGroupSwitchAnimation::_secondary);
        fields("fadeDuration", &CanvasGroupSwitchAnimation::_fadeDuration);
        fields("showEasing", &CanvasGroupSwitchAnimation::_showEasing);
        fields("hideEasing", &CanvasGroupSwitchAnimation::_hideEasing);
    }

    // There is no check for which group is shown. Asking for the visible one again still runs both
    // fades before endCallback.
    void ToMain(Action endCallback) { StartAnimation(_main, _secondary, std::move(endCallback)); }
    void ToSecondary(Action endCallback) { StartAnimation(_secondary, _main, std::move(endCallback)); }
    void OnCreated() override;

private:
    void StartAnimation(const Ref<CanvasGroup>& toShow, const Ref<CanvasGroup>& toHide, Action endCallback);

    Ref<CanvasGroup> _main, _secondary;
    // Used for each half, so a switch takes twice this value.
    float _fadeDuration = 0.1f;
    Ease _showEasing = Ease::Unset, _hideEasing = Ease::Unset;
    Tween::Pointer _sequence;
};

}  // namespace vellicor::screens
