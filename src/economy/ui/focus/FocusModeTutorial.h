#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"

namespace vellicor::economy {

// A remark that rises into its place, stays for a while and sinks away.
class FocusModeTooltip : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<FocusModeTooltip, Component>();
        fields("tooltipCanvasGroup", &FocusModeTooltip::_tooltipCanvasGroup);
        fields("startYPosition", &FocusModeTooltip::_startYPosition);
        fields("animationDuration", &FocusModeTooltip::_animationDuration);
        fields("disappearDelay", &FocusModeTooltip::_disappearDelay);
    }

    bool IsTooltipShown() const { return _state != State::Hidden; }
    void ShowTooltip();
    void HideTooltip();
    void HideImmediate();

private:
    enum class State { Hidden, Shown, Hiding };

    Sequence::Pointer Move(float alpha, float y, Ease moveEase);

    Ref<CanvasGroup> _tooltipCanvasGroup;  // its node moves
    float _startYPosition = -20, _animationDuration = 0.4f, _disappearDelay = 3;
    State _state = State::Hidden;
    Sequence::Pointer _sequence;
};

// A hand that taps the lotus again and again, with a word of explanation.
class FocusModeTutorial : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<FocusModeTutorial, Component>();
        fields("handImage", &FocusModeTutorial::_handImage);
        fields("area", &FocusModeTutorial::_area);
        fields("tutorialTooltip", &FocusModeTutorial::_tutorialTooltip);
    }

    void Init();
    void Show();
    void Hide();
    void HideTooltipOnly() { _tutorialTooltip->HideTooltip(); }

    void OnLateUpdate() override;

private:
    void StartLoop();

    Ref<Image> _handImage;
    Ref<Image> _area;  // spreads where the hand taps
    Ref<FocusModeTooltip> _tutorialTooltip;
    Sequence::Pointer _sequence;
    std::optional<float> _startAreaOpacity;
};

}  // namespace vellicor::economy
