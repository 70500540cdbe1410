/*
 * Declares the component that animates the rewarded popup's opening and closing through the show
 * and hide interfaces. The flag for a bottom popup chooses the movement in both directions, so it
 * must be set before the popup is shown and kept until it is hidden.
 */
#pragma once

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Sequence.h"
#include "ui/windows/core/IWindowController.h"

namespace vellicor::engagement {

// A centred rewarded popup springs up like every other popup; a bottom popup slides in from below.
class RewardedPopupAnimation : public Component, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardedPopupAnimation, Component>();
        fields("background", &RewardedPopupAnimation::_background);
        fields("content", &RewardedPopupAnimation::_content);
        fields("bottomOffsetForBottomContent", &RewardedPopupAnimation::_bottomOffsetForBottomContent);
    }

    void SetIsBottom(bool isBottomPopup) { _isBottomPopup = isBottomPopup; }
    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

private:
    Sequence& Begin(Action onComplete);

    Ref<CanvasGroup> _background, _content;
    // Added to the y of the safe area to get the resting position of a bottom panel.
    float _bottomOffsetForBottomContent = 4;
    bool _isBottomPopup = false;
    std::shared_ptr<Sequence> _sequence;
};

}  // namespace vellicor::engagement
