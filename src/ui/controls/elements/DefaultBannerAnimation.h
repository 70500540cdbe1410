#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Sequence.h"

namespace vellicor::ui::elements {

class IBannerAnimation {
public:
    virtual ~IBannerAnimation() = default;
    virtual void Show(bool animated, Action callback) = 0;
    virtual void Hide(bool animated, Action callback) = 0;
    virtual void DoFinalize() = 0;  // takes what runs to its end
};

// A banner shrinks into place as it fades in, and fades out. Each call first completes the one before it.
class DefaultBannerAnimation : public Object, public IBannerAnimation {
public:
    static constexpr float AnimationHideLoadingBanner = 0.8f, AnimationShowBanner = 0.8f;

    // Without a group, the first one below the banner is used, if there is one.
    DefaultBannerAnimation(Node* banner, CanvasGroup* canvasGroup);

    void Show(bool animated, Action callback) override;
    void Hide(bool animated, Action callback) override;
    void DoFinalize() override { SafeKill(std::exchange(_sequence, nullptr), true); }
    // Fades out, swaps the two views and fades in again. It needs a group.
    void ChangeView(Node* from, Node* to, Action activateToObject, Action callback);

private:
    std::shared_ptr<Sequence> StartSequence();
    void ShowEnd(bool isShown);

    Ref<Node> _banner;
    Ref<CanvasGroup> _canvasGroup;
    std::shared_ptr<Sequence> _sequence;
};

}  // namespace vellicor::ui::elements
