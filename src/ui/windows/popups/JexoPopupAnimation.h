#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"
#include "ui/windows/core/IWindowController.h"

namespace vellicor::ui {

// How popups come and go: the background dims, the panel springs up; both go quickly. One movement ends the other, and
// what comes next begins from the looks that the template gave.
class JexoPopupAnimation : public Component, public IShowAnimation, public IHideAnimation {
public:
    static constexpr float BackAnimationDuration = 0.3f;
    static constexpr float ShowAnimationDuration = 0.4f;
    static constexpr float StartScale = 0.785f;
    static constexpr Ease FadeEase = Ease::InOutCirc;
    static constexpr Ease ScaleEase = Ease::OutBack;
    static constexpr Ease HideEase = Ease::OutCubic;

    static void Describe(auto& fields) {
        fields.template Class<JexoPopupAnimation, Component>();
        fields("back", &JexoPopupAnimation::_back);
        fields("content", &JexoPopupAnimation::_content);
        fields("overshoot", &JexoPopupAnimation::ScaleFactor);
        fields("hideDuration", &JexoPopupAnimation::HideAnimationDuration);
    }

    float ScaleFactor = 2;  // by which the panel overshoots; the ease's usual one is 1.70158
    float HideAnimationDuration = 0.2f;

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

private:
    std::shared_ptr<Sequence> Start(Action onComplete);
    void EndRunning();
    void Rest();

    Ref<Image> _back;
    Ref<CanvasGroup> _content;
    std::shared_ptr<Sequence> _running;
    float _backAlpha = 0;  // at rest
    Action _onComplete;    // what the running movement still owes
};

}  // namespace vellicor::ui
