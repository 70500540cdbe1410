#pragma once

#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"

namespace vellicor::ui {

// Dims a screen and shows a spinner while the game waits for an answer from outside (the template "ui/offer-loading").
class InAppOfferLoading : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<InAppOfferLoading, Component>();
        fields("background", &InAppOfferLoading::_background);
        fields("loading", &InAppOfferLoading::_loading);
    }

    void Initialize() { SetShown(false); }
    // Each of the three stops a running animation where it is, without calling its completion.
    void ShowLoading(Action onComplete = {});
    void HideLoading(Action onComplete = {});
    void CancelShow() { SafeKill(std::exchange(_animation, nullptr)); }

private:
    void SetShown(bool isShown);

    Ref<Image> _background;
    Ref<Image> _loading;  // its LoaderRotationAnimation turns it while it is active
    Sequence::Pointer _animation;
};

}  // namespace vellicor::ui
