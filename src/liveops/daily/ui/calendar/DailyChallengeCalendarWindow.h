#pragma once

#include "liveops/daily/ui/calendar/DailyChallengeCalendarBackdrop.h"
#include "liveops/daily/ui/calendar/DailyChallengePlayButton.h"
#include "liveops/daily/ui/calendar/DailyChallengeStarFlight.h"
#include "ui/windows/core/AbstractWindowViewController.h"
#include "ui/windows/templates/TabBarController.h"

namespace vellicor::daily {

// The screen of the daily challenge. It leads its parts (pages, backdrop, Play button, toast, tab bar) through each
// showing. A showing begins with what the player is owed, and takes no input until all of that is over: the star of a
// level that was just solved, and then the cup of every complete month.
class DailyChallengeCalendarWindow : public ui::AbstractWindowViewController,
                                     public ui::IOpen<DailyChallengeCalendarWindowSettings>,
                                     public ui::IShowAnimation,
                                     public ui::IHideAnimation,
                                     public IDailyChallengeMonthListener {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeCalendarWindow;
        fields.template Class<Self, AbstractWindowViewController>();
        fields("pager", &Self::_pager);
        fields("backdrop", &Self::_backdrop);
        fields("playButton", &Self::_playButton);
        fields("starFlight", &Self::_starFlight);
        fields("toast", &Self::_toast);
        fields("tabBarRoot", &Self::_tabBarRoot);
        fields("fadeImage", &Self::_fadeImage);
        fields("inputBlocker", &Self::_inputBlocker);
    }

    std::string ScreenId() const override;
    void Open(DailyChallengeCalendarWindowSettings settings) override { _settings = std::move(settings); }
    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

    DailyChallengeMonthPager& Pager() const { return *_pager; }
    DailyChallengePlayButton& PlayButton() const { return *_playButton; }

    bool GetSubscribeState() const override { return IsSubscribed() && !_isCelebrating; }
    void OnToastRequest(const DateTime& month, DailyChallengeToastType type) override;
    void OnCupImageStateChanged(const DateTime& month) override;
    void OnUpdateButtonPosition(const DailyChallengePageLayout& layout) override;

    void OnDestroyed() override;

protected:
    void OnInit() override;
    void ShowLogic(Action onComplete) override;
    void ApplyLocalization(const std::string& languageCode) override;
    void OnSubscribe() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnUnsubscribe() override;
    void HideLogic(Action onComplete) override;

private:
    Tween::Pointer Fade(float from, float to);
    void BlockInput();
    void TakeInput();
    Routine AfterSubscribe();
    void OpenTutorial();
    void OnTabBarClick(ui::TabBarButtonType type);
    void ReturnIfNothingOpened();
    void OnBackEscape();
    void OnCalendarDataChanged();
    void OnFocusChanged();
    bool IsInFocus(const DateTime& month) const;
    void UpdateFlares();

    // ---- DailyChallengeCalendarCelebration.cpp ----
    Routine UpdateDataAndShowAnimations(std::optional<DateTime> solvedDay);
    Routine AwardCup(int monthIndex);
    bool OpenCupWindow(DateTime month, const Corners& cupCorners);
    void ReportShown();
    void EndCelebration();
    void StopCelebration();

    Ref<DailyChallengeMonthPager> _pager;
    Ref<DailyChallengeCalendarBackdrop> _backdrop;
    Ref<DailyChallengePlayButton> _playButton;
    Ref<DailyChallengeStarFlight> _starFlight;
    Ref<DailyChallengeToast> _toast;
    Ref<Node> _tabBarRoot, _inputBlocker;
    Ref<Image> _fadeImage;

    DailyChallengeCalendarWindowSettings _settings;
    Ref<ui::TabBarController> _tabBar;
    Tween::Pointer _fade;
    RoutineHandle _afterSubscribe, _celebration;
    Action _onShown;  // what the navigation is still owed for this showing
    bool _isCelebrating = false;
    bool _isLevelCompleted = false;  // the cup of its month doesn't shine before it has been awarded
    bool _isDataStale = false;       // it changed during the celebration
    bool _isCupTaken = false, _isCupWindowClosed = false;
};

}  // namespace vellicor::daily
