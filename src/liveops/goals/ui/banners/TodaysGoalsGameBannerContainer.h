#pragma once

#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "liveops/goals/TodaysGoalsHost.h"
#include "liveops/goals/ui/banners/TodaysGoalsGameBanner.h"

namespace vellicor::goals {

// Holds the banner of the configured kind on a game screen, and decides when it is wanted: after a goal is reached,
// after the bar has crossed a block, and after a long time without one. The host chooses the moment.
class TodaysGoalsGameBannerContainer : public Component {
public:
    static constexpr float ShowBannerTimeout = 2;  // seconds after the host's answer

    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsGameBannerContainer, Component>();
        fields("toastParent", &TodaysGoalsGameBannerContainer::_toastParent);
        fields("tongueParent", &TodaysGoalsGameBannerContainer::_tongueParent);
    }

    void Initialize();  // waits for the module and its data if it must
    // These two do nothing while there is no banner.
    void Subscribe();
    void Unsubscribe();

private:
    void CreateBanner();
    const TodaysGoalsGameBannerSettings& Settings() const { return _uiDataProvider->UiSettings().GameBannerSettings; }
    void OnDataChanged();
    void RequestBanner(TodaysGoalsAnalytics::ShowBannerReason reason);
    void RestartTimer();
    void OnShowPendingGameBanner();
    void ShowBanner();
    void OnBannerHide();

    Ref<Node> _toastParent, _tongueParent;

    Ref<TodaysGoalsUiDataProvider> _uiDataProvider;
    Ref<ITodaysGoalsUiAdapter> _uiAdapter;
    Ref<TodaysGoalsGameBanner> _banner;
    Tween::Pointer _showDelay, _intervalTimer;
    TodaysGoalsAnalytics::ShowBannerReason _reason{};
    bool _isSubscribed = false;
    bool _isExtraShowRequested = false;  // while the banner was visible
};

}  // namespace vellicor::goals
