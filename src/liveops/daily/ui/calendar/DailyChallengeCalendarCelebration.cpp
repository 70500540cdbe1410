#include "core/threading/Contained.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/DailyChallengeSoundController.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/data/DailyChallengeCalendarDataController.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "liveops/daily/ui/DailyChallengeCupWindow.h"
#include "liveops/daily/ui/calendar/DailyChallengeCalendarWindow.h"

// The part of the calendar's window that hands out stars and cups.
namespace vellicor::daily {

// A star or a cup that fails must not keep the player in the calendar.
Routine DailyChallengeCalendarWindow::UpdateDataAndShowAnimations(std::optional<DateTime> solvedDay) {
    // The data collects the owed cups anew at every change, so this showing takes them for itself.
    const std::vector<int> owed =
        std::exchange(Service<DailyChallengeCalendarDataController>().MonthIndicesForAnimation, {});
    if (solvedDay) co_await Contained(_starFlight->Play(*solvedDay, _settings.StarCorners));
    Contain([this] { _starFlight->Complete(); });
    co_await EndOfFrame();

    for (auto month = owed.rbegin(); month != owed.rend(); ++month) co_await Contained(AwardCup(*month));
    _celebration = {};
    EndCelebration();
}

// A month whose page can't be shown stays owed.
Routine DailyChallengeCalendarWindow::AwardCup(int monthIndex) {
    if (monthIndex != _pager->FocusedIndex()) _pager->MoveToCurrentSlide(monthIndex);
    while (_pager->IsJumpActive()) co_await EndOfFrame();
    Ref<DailyChallengeCalendarMonthBehaviour> page = _pager->PageAt(monthIndex);
    if (!page || !page->Month().IsCompletedMonth || page->Month().IsAwardReceived) co_return;
    const DateTime month = page->Month().MonthDate;
    _toast->Forbid();
    Service<DailyChallengeSoundController>().PlaySound(DailyChallengeSoundType::CalendarMonthAnimation);
    co_await page->CupAnimation();
    ReportShown();
    co_await EndOfFrame();

    // A turn of the screen may give the month another page at any time.
    page = _pager->PageAt(monthIndex);
    if (!page || !OpenCupWindow(month, page->GetCupCorners())) co_return;
    while (!_isCupTaken && !_isCupWindowClosed) co_await EndOfFrame();
    if ((page = _pager->PageAt(monthIndex))) page->DisableCupForCupAnimation();
    while (!_isCupWindowClosed) co_await EndOfFrame();
    if ((page = _pager->PageAt(monthIndex))) page->EnableCupAfterCupAnimation();
    co_await EndOfFrame();
}

bool DailyChallengeCalendarWindow::OpenCupWindow(DateTime month, const Corners& cupCorners) {
    auto& data = Service<DailyChallengeDataController>();
    data.UpdateAwardStateForMonth(month, true);
    DailyChallengeAnalytics::DailyChallengeCupGot(
        data.GetCompletedCupsCount(),
        -DailyChallengeTimeManager::MonthDifference(DailyChallengeTimeManager::Today(), month), month.Format("yyyy_MM"),
        Service<IDailyChallengeAppStateSender>().UserLevel());

    _isCupTaken = _isCupWindowClosed = false;
    DailyChallengeCupWindowSettings settings{.Month = month,
                                             .CupRectCorners = cupCorners,
                                             .OnHideCup = WhileAlive(this, [this] { _isCupTaken = true; }),
                                             .OnCloseWindow = WhileAlive(this, [this] { _isCupWindowClosed = true; })};
    return _manager->Open<DailyChallengeCupWindow>(std::move(settings), true) != nullptr;
}

void DailyChallengeCalendarWindow::ReportShown() {
    Call(std::exchange(_onShown, {}));
}

void DailyChallengeCalendarWindow::EndCelebration() {
    _isCelebrating = _isLevelCompleted = false;
    Service<DailyChallengeController>().EnableAutorotation();
    IsSubscribed() ? TakeInput() : ReportShown();
    UpdateFlares();
    if (std::exchange(_isDataStale, false) && IsShown()) OnCalendarDataChanged();
}

// The window is hidden or shown anew, so nobody waits for the end of this showing any more.
void DailyChallengeCalendarWindow::StopCelebration() {
    if (!std::exchange(_isCelebrating, false)) return;
    _celebration.Stop();
    _onShown = {};
    _isLevelCompleted = _isDataStale = false;
    _starFlight->Complete();
    Service<DailyChallengeController>().EnableAutorotation();
}

}  // namespace vellicor::daily
