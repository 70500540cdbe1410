/*
 * Keeps the index of the month in focus in step with a recycling list, the two arrows and the
 * calendar's data. Arrow taps and drags go through Step, which clamps the target, and then
 * JumpToDataIndex, which changes the focus at once and starts the scroll. JumpCompleted ends the
 * move, and until then new moves are refused. OpeningMonthIndex is read when the months are put
 * in, and written back then and after a move.
 */
#include "liveops/daily/ui/calendar/DailyChallengeMonthPager.h"

#include "liveops/daily/AnimationConstants.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/data/DailyChallengeCalendarDataController.h"

namespace vellicor::daily {

void DailyChallengeMonthPager::OnCreated() {
    _dragListener->DragEnded.Add(this, &DailyChallengeMonthPager::OnDragEnded);
    List().Scrolled.Add(this, &DailyChallengeMonthPager::OnScrolled);
    _buttonPrev->Clicked.AddCall(this, [this] { MoveToPreviousSlide(CalendarMoving::arrow_tap); });
    _buttonNext->Clicked.AddCall(this, [this] { MoveToNextSlide(CalendarMoving::arrow_tap); });
}

// ---- The list ----

void DailyChallengeMonthPager::SetDataToScroll(IDailyChallengeMonthListener& listener) {
    auto& calendar = Service<DailyChallengeCalendarDataController>();
    // Read before the JumpTo below, because JumpCompleted writes the old focus into the same
    // field.
    const int openingIndex = calendar.OpeningMonthIndex;
    if (_isJumpActive) List().JumpTo(_focus);

    // The scroll controller shares ownership of the old cells, so those on screen outlive this
    // until Reload passes on the new set.
    _cells.clear();
    for (const auto& month : calendar.GetMonthsData()) {
        Cell& cell = *_cells.emplace_back(std::make_shared<Cell>());
        cell.Month = month;
        cell.Listener = &listener;
        if (calendar.IsLevelCompleted) cell.CompletedLevelDate = calendar.CurrentLevelDate;
    }
    // Everything below indexes _cells by the focus, so an empty calendar must leave here.
    if (_cells.empty()) return Reload();
    // With 15 months and a maximum of 12 the first reachable index is 3; with 5 months it is 0. A
    // maximum below 1 counts as 1, so the latest month can still be reached.
    _minPossibleIndex = EnableMaxMonthsCount ? std::max(Count() - std::max(MaxMonthsCount, 1), 0) : 0;
    // A negative opening index means the latest month. Others are clamped: with a first reachable
    // index of 3, an opening index of 1 becomes 3.
    _focus = openingIndex < 0 ? Count() - 1 : std::clamp(openingIndex, _minPossibleIndex, Count() - 1);
    calendar.OpeningMonthIndex = _focus;
    _cells[_focus]->CupImageRequired = true;
    UpdateArrows(0);
    FocusChanged();
    Reload();
    DailyChallengeAnalytics::DailyChallengeMonthShow(_cells[_focus]->Month->MonthDate, CalendarMoving::show_calendar);
}

void DailyChallengeMonthPager::Reload() {
    _pageSize = GetRectangle()->Size();
    for (const auto& cell : _cells) cell->ElementWidth = _pageSize.x;
    // With 5 months and index 3 the position is 3 / 4 = 0.75. A single month would divide by zero.
    const float position = Count() > 1 ? static_cast<float>(_focus) / (Count() - 1) : 0;
    _scrollController->SetData({_cells.begin(), _cells.end()}, position, false);
}

// A page is as wide as the list, whichever way the screen is turned.
void DailyChallengeMonthPager::OnResized() {
    if (_cells.empty() || Approximately(GetRectangle()->Size().x, _pageSize.x)) return;
    if (_isJumpActive) List().JumpTo(_focus);
    Reload();
}

void DailyChallengeMonthPager::UnloadCupSprites() {
    for (int index = 0; index < Count(); ++index) SetCupImageRequired(index, false);
}

void DailyChallengeMonthPager::SetCupImageRequired(int index, bool isRequired) {
    // The cell keeps the flag even when its page is not on screen; a page that is there is told
    // only when the flag changes.
    if (std::exchange(_cells[index]->CupImageRequired, isRequired) == isRequired) return;
    if (Page* page = PageAt(index)) page->ApplyCupImageRequired();
}

DailyChallengeMonthPager::Cell* DailyChallengeMonthPager::CellAt(int index) const {
    return index >= 0 && index < Count() ? _cells[index].get() : nullptr;
}

DailyChallengeMonthPager::Page* DailyChallengeMonthPager::PageAt(int index) const {
    return dynamic_cast<Page*>(List().CellAt(index));
}

// ---- Moving ----

void DailyChallengeMonthPager::OnDragEnded() {
    // The distance from the place where the focused page rests; its sign gives the direction. At
    // either end Step clamps to the same index, and the jump then brings the list back.
    const float dragged = List().ScrollPosition() - List().PositionOf(_focus);
    constexpr float Rounding = 0.01f;
    if (std::abs(dragged) > Rounding) Step(dragged > 0 ? 1 : -1, CalendarMoving::swipe);
}

void DailyChallengeMonthPager::OnScrolled() {
    const float first = List().PositionOf(_minPossibleIndex);
    if (_minPossibleIndex == 0 || List().ScrollPosition() >= first) return;
    List().SetScrollPosition(first);
    // Without this the remaining speed would go on pushing the list below the first reachable
    // month.
    List().SetVelocity(0);
}

void DailyChallengeMonthPager::Step(int direction, CalendarMoving by) {
    if (_isJumpActive || _cells.empty()) return;
    PlayerMoves();
    JumpToDataIndex(std::clamp(_focus + direction, _minPossibleIndex, Count() - 1), by);
}

// An index below the reachable range is refused, but one past the end becomes the last month.
// PlayerMoves is not raised here.
void DailyChallengeMonthPager::MoveToCurrentSlide(int index) {
    if (_isJumpActive || _cells.empty() || index < _minPossibleIndex) return;
    JumpToDataIndex(std::min(index, Count() - 1), CalendarMoving::show_calendar);
}

void DailyChallengeMonthPager::JumpToDataIndex(int index, CalendarMoving by) {
    // Set before FocusChanged, so a handler that tries to move the pager is turned away.
    _isJumpActive = true;
    // A jump to the page already in focus still scrolls, but makes no click and reports nothing.
    if (std::exchange(_focus, index) != index) {
        FocusChanged();
        PlayClick();
        DailyChallengeAnalytics::DailyChallengeMonthShow(_cells[index]->Month->MonthDate, by);
    }
    SetCupImageRequired(index, true);
    UpdateArrows(AnimationConstants::CalendarPagesMovingTweenDuration);
    Service<DailyChallengeController>().DisableAutorotation();
    List().JumpTo(index, AnimationConstants::CalendarPagesMovingDuration,
                  WhileAlive(this, &DailyChallengeMonthPager::JumpCompleted));
}

void DailyChallengeMonthPager::JumpCompleted() {
    _isJumpActive = false;
    // The other cups go only now, so the page being left keeps its picture while it slides out.
    for (int index = 0; index < Count(); ++index) {
        if (index != _focus) SetCupImageRequired(index, false);
    }
    Service<DailyChallengeController>().EnableAutorotation();
    auto& calendar = Service<DailyChallengeCalendarDataController>();
    calendar.OpeningMonthIndex = _focus;
    calendar.OpeningMonthIndexChanged();
}

// An arrow that has faded out still takes taps, which lead to the same page.
void DailyChallengeMonthPager::UpdateArrows(float seconds) {
    SafeKill(_arrowsFade);
    // A null sequence tells the lambda below to set the alpha at once instead of fading.
    _arrowsFade = seconds > 0 ? Sequence::Make() : nullptr;
    const auto show = [&](const Button& arrow, bool leadsOn) {
        auto* group = arrow.Get<CanvasGroup>();
        if (!_arrowsFade) return group->SetAlpha(leadsOn);
        _arrowsFade->Join(
            Tween::FadeTo(group, leadsOn, seconds)->SetEase(AnimationConstants::CalendarPagesMovingTweenEase));
    };
    show(*_buttonPrev, _focus > _minPossibleIndex);
    show(*_buttonNext, _focus < Count() - 1);
}

}  // namespace vellicor::daily
