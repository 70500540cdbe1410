#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Sequence.h"

namespace vellicor::ui {

// Fades a popup in while it grows to its size, and out while it shrinks again.
class PopupFadeAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PopupFadeAnimation, Component>();
        fields("canvasGroup", &PopupFadeAnimation::_canvasGroup);
        fields("popup", &PopupFadeAnimation::_popup);
        fields("initialScale", &PopupFadeAnimation::_initialScale);
        fields("scaleShowEasing", &PopupFadeAnimation::_scaleShowEasing);
        fields("scaleHideEasing", &PopupFadeAnimation::_scaleHideEasing);
        fields("fadeShowEasing", &PopupFadeAnimation::_fadeShowEasing);
        fields("fadeHideEasing", &PopupFadeAnimation::_fadeHideEasing);
    }

    // Starts from the opposite end, whatever ran before.
    void Play(bool toShow, float duration, Action endCallback);

private:
    Ref<CanvasGroup> _canvasGroup;
    Ref<Node> _popup;
    float _initialScale = 0.7f;
    Ease _scaleShowEasing = Ease::OutBack, _scaleHideEasing = Ease::InCubic;
    Ease _fadeShowEasing = Ease::OutCubic, _fadeHideEasing = Ease::InCubic;
    std::shared_ptr<Sequence> _sequence;
};

}  // namespace vellicor::ui
