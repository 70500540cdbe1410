#pragma once

#include "engagement/modifiers/ModifierController.h"
#include "liveops/daily/content/DailyChallengeResourceManager.h"
#include "liveops/daily/ui/DailyChallengeToast.h"
#include "liveops/daily/ui/DailyChallengeViewComponents.h"
#include "liveops/daily/ui/calendar/DailyChallengeMonthPager.h"

namespace vellicor::daily {

// Starts the level of the selected day. If its pack is not on the device, the button waits for the download, and then
// either starts the level or has the host say what went wrong.
class DailyChallengePlayButton : public Component {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengePlayButton;
        fields.template Class<Self, Component>();
        fields("button", &Self::_button);
        fields("progressBar", &Self::_progressBar);
        fields("popover", &Self::_popover);
        fields("badgeParent", &Self::_badgeParent);
        fields("pager", &Self::_pager);
        fields("toast", &Self::_toast);
        fields("widthPhone", &Self::_widthPhone);
        fields("widthTabletPortrait", &Self::_widthTabletPortrait);
        fields("widthTabletLandscape", &Self::_widthTabletLandscape);
    }

    void Show();
    void Hide();
    void Subscribe();
    void Unsubscribe();
    void Place(float distanceFromTop);
    void FitLabel() { _button->UpdateLayout(); }

    void OnPlayButtonClick();
    bool IsLoading() const { return _isLoadingActive; }
    void HideLoadingAnimation();

private:
    using Popup = DailyChallengeResourceManager::Popup;

    const DailyChallengeCalendarDayData* SelectedDay() const;  // returns null while the list has no page
    const DailyChallengeCalendarDayData* AwaitedDay() const;   // returns null unless it is loading
    void ShowLoadingAnimation();
    void ResetLoadingLook();
    Vec2 PopoverPlace(bool isShown) const;
    void OnKivDownloaded(const DailyChallengeBackendFileModel& file, bool success, bool isAttempt);
    void OnContentUpdated();
    void OnDownloadError(const Popup& popup, const Fallback& fallback);
    void Fail(DateTime date, Popup popup, Fallback fallback);
    void UpdateBadge();

    Ref<DailyChallengeAnimatedButton> _button;
    Ref<CanvasGroup> _progressBar, _popover;
    Ref<Node> _badgeParent;
    Ref<DailyChallengeMonthPager> _pager;
    Ref<DailyChallengeToast> _toast;
    float _widthPhone = 295, _widthTabletPortrait = 490, _widthTabletLandscape = 526;

    Ref<engagement::ModifierBadgeBase> _badge;
    Sequence::Pointer _loadingSequence;
    bool _isLoadingActive = false;
};

}  // namespace vellicor::daily
