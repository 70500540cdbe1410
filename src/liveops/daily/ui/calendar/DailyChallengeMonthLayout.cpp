/*
 * Computes where a month's page puts its cup, month info, weekday labels, days and Play button.
 * The row controller turns the width into columns, and the content controller uses the same
 * columns for the days. UpdateLayout gives fixed heights their share first and splits the rest
 * into equal gaps, which also decide how far days may grow. It ends by raising
 * UpdateButtonPosition, so listeners get the finished measures.
 */
#include "liveops/daily/ui/calendar/DailyChallengeMonthLayout.h"

#include "core/screen/ScreenUtils.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"

namespace vellicor::daily {

float ForDevice(float phone, float tabletPortrait, float tabletLandscape) {
    if (!ScreenUtils::IsTablet()) return phone;
    return ScreenUtils::IsLandscape() ? tabletLandscape : tabletPortrait;
}

// ---- The columns ----

float DailyChallengeCalendarRowLayoutController::Padding() const {
    return ScreenUtils::IsTablet() ? _paddingsTablet : _paddingsPhone;
}

// What is left after paddings and columns, shared between the columns; it needs at least two. At
// width 375, padding 20 and seven columns of 34, it is (375 - 40 - 238) / 6, about 16.2.
float DailyChallengeCalendarRowLayoutController::Gap() const {
    return (GetRectangle()->Size().x - 2 * Padding() - _rectWidth * _rectsCount) / (_rectsCount - 1);
}

float DailyChallengeCalendarRowLayoutController::StartOf(int column) const {
    return Padding() + (Gap() + _rectWidth) * column;
}

void DailyChallengeCalendarRowLayoutController::UpdateLayout(bool isRtl) {
    _isRtl = isRtl;
    for (int column = 0; column < std::ssize(Rects); ++column) {
        Rectangle& label = *Rects[column];
        label.SetAnchoredPosition({StartOf(column) + _rectWidth / 2, 0});
        label.GetNode()->SetScale({isRtl ? -1.f : 1.f, 1, 1});
    }
}

// ---- The page ----

void DailyChallengeMonthContentLayoutController::OnResized() {
    // Nothing is laid out before there are days, nor when the height is the one already used.
    if (!DaysRects.empty() && GetRectangle()->Size().y != _height) UpdateLayout();
}

void DailyChallengeMonthContentLayoutController::UpdateLayout() {
    _height = GetRectangle()->Size().y;
    if (_height <= 0) return;
    const bool isTablet = ScreenUtils::IsTablet();
    const DailyChallengeMonthContentLayoutSettings& settings = isTablet ? _settingsTablet : _settingsPhone;
    const float width = ForDevice(_widthPhone, _widthTabletPortrait, _widthTabletLandscape);
    // TopContentSizeInPercents is a fraction of one. With 0.4, a height of 700 gives the calendar
    // 420, while 600 would give 360 and is raised to the minimum of 382, at the cup's expense.
    const float calendarHeight = std::max(_height * (1 - UiSettings.TopContentSizeInPercents), _minRectHeight);
    _rectCalendar->SetSize({width, calendarHeight});
    _rectCup->SetSize({width, _height - calendarHeight});

    // A short screen goes without the weekdays' names.
    Rectangle& header = *_monthsShort->GetRectangle();
    const bool showsHeader = calendarHeight > _minRectHeight + header.Size().y;
    const float infoHeight = _monthInfoRect->Size().y;
    const float aboveGrid = infoHeight + (showsHeader ? settings.SpaceAfterMonthInfo + header.Size().y : 0) +
                            settings.SpaceAfterMonthShortPanel;
    const float rowsHeight = _monthsShort->ColumnWidth() * _rowsCount;
    const float tabBarHeight = isTablet ? UiSettings.TabBarHeightTablet : UiSettings.TabBarHeightPhone;
    // With all multipliers at 1 and six rows there are 1 + 2 + 5 = 8 units. If 420 must hold a tab
    // bar of 50, a button of 40, 60 above the grid and rows of 204, 66 remains and the gap is
    // 8.25.
    const float gap = (calendarHeight - tabBarHeight - settings.ButtonHeight - aboveGrid - rowsHeight) /
                      (settings.TopPaddingMultiplier + 2 * settings.BottomPaddingsMultiplier +
                       settings.BetweenRowsMultiplier * (_rowsCount - 1));

    const float top = settings.TopPaddingMultiplier * gap;
    const float gridHeight = rowsHeight + gap * (_rowsCount - 1);
    _monthInfoRect->SetInsetAndSize(Edge::Top, top, infoHeight);
    header.SetInsetAndSize(Edge::Top, top + infoHeight + settings.SpaceAfterMonthInfo, header.Size().y);
    header.Get<CanvasGroup>()->SetAlpha(showsHeader ? 1 : 0);
    _monthContent->SetInsetAndSize(Edge::Top, top + aboveGrid, gridHeight);
    PlaceDays(gap, settings.MaxDayScale);
    UpdateButtonPosition({.TopContentSize = _height - calendarHeight,
                          .BottomContentSize = calendarHeight,
                          .ButtonPosition = top + aboveGrid + gridHeight + gap * settings.BottomPaddingsMultiplier});
}

void DailyChallengeMonthContentLayoutController::PlaceDays(float rowGap, float maxScale) {
    constexpr float LeastGap = 6;
    const float size = _monthsShort->ColumnWidth();
    // Days grow until 6 is left of the narrower gap: 8.25 gives 1 + 2.25 / 34, about 1.07. Gaps of
    // 6 or less keep scale 1, and maxScale must not be below 1.
    const float scale = std::clamp(1 + (std::min(rowGap, _monthsShort->Gap()) - LeastGap) / size, 1.f, maxScale);
    const Vec3 dayScale{IsArabic() ? -scale : scale, scale, 1};
    const int columns = _monthsShort->ColumnCount();
    for (int day = 0; day < std::ssize(DaysRects); ++day) {
        // With FirstDayOfWeek 3 and seven columns, day 0 lands in column 3 of row 0, and day 4, as
        // cell 7, starts row 1.
        const int cell = day + FirstDayOfWeek;
        DaysRects[day]->SetInsetAndSize(Edge::Left, _monthsShort->StartOf(cell % columns), size);
        DaysRects[day]->SetInsetAndSize(Edge::Top, (rowGap + size) * (cell / columns), size);
        DaysRects[day]->GetNode()->SetScale(dayScale);
    }
}

}  // namespace vellicor::daily
