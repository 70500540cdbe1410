#pragma once

#include "app/ads/interstitials/Interstitials.h"
#include "app/ads/interstitials/ProgressInterTimer.h"
#include "engine/tween/Tween.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::app {

// The interstitial between two stages of a level. It comes only after the smart delay, and an animation announces it.
class ProgressInter : public InterstitialBase {
public:
    static constexpr float LeadInSeconds = 1.5f;

    explicit ProgressInter(std::shared_ptr<IProgressInterTimer> timer);

    void Show(const std::string& screenId, Action onClosed) override;
    bool IsDue(int levelIndex) const;

    // These frame a level. An advert that has not begun by the level's end does not come any more.
    void Subscribe();
    void Unsubscribe();

protected:
    void OnShowFailed(const std::string& placement) override;
    void OnAdvertOver(bool hasAppeared) override;

private:
    void OnSessionStateChanged(platform::JexoSessionState state);
    void CancelLeadIn();
    void PlayAnimation(Action onComplete);
    void ResumeWithoutAd();

    std::shared_ptr<IProgressInterTimer> _progressInterTimer;
    std::shared_ptr<Tween> _leadIn;
    int _request = 0;  // lets the end of an animation tell whether its request is still the current one
};

}  // namespace vellicor::app
