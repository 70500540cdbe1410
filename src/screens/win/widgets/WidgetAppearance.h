#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Tween.h"
#include "screens/win/widgets/IWinScreenWidgetAdapter.h"

namespace vellicor::screens {

// One card's entrance: it waits a moment, then slides down into its slot and fades in. However the entrance ends, the
// next card is started once, and the wallets' completion runs once at most.
class WidgetAppearance : public Object {
public:
    WidgetAppearance(WidgetAppearAnimationParams params, WidgetContainer& container)
        : _params(std::move(params)), _container(&container) {}

    void Play(Rectangle& card, CanvasGroup& group);
    // For a card that has nothing to show.
    void Skip();
    // For a card that is gone: whatever waited for it goes on.
    void Terminate();
    void Pause();
    void Resume();
    void Kill();
    void CompleteWallets() { Call(std::exchange(_params.OnWalletsAnimationComplete, {})); }

private:
    void PlayMoveAnimation(Rectangle& card);
    void ShowNextWidget() { Call(std::exchange(_params.NextWidgetShow, {})); }

    WidgetAppearAnimationParams _params;
    Ref<WidgetContainer> _container;
    Tween::Pointer _appearAnimation, _moveAnimation;
};

}  // namespace vellicor::screens
