/*
 * Fills one page of the calendar: the title, the weekday names, the day cells, the selection and
 * the cup. A page is reused for different months, so Init builds the cells once and SetData
 * refills them from the cell data it is given. Clicks, toasts and changes of the cup go out
 * through that cell's listener. The cup animation holds back the cup's colour until
 * EnableCupAfterCupAnimation is called.
 */
#include "liveops/daily/ui/calendar/DailyChallengeCalendarMonthBehaviour.h"

#include <fmt/format.h>

#include "core/extensions/TextMask.h"
#include "engine/drawing/Camera.h"
#include "liveops/daily/AnimationConstants.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/DailyChallengeCupsProvider.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/data/DailyChallengeCalendarDataController.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::daily {

void DailyChallengeCalendarMonthInfo::UpdateProgress(const DateTime& month, int completedDays,
                                                     bool useCustomImageForDays) {
    ShowText(*_title, FillMask(Localized(MonthTextKey(Constants::MonthForCalendar, month)), month.Year()));
    const int days = DaysInMonthOf(month), solved = std::clamp(completedDays, 0, days);
    // Arabic swaps the numbers, so 12 solved of 30 is written as 30/12. The count is clamped to
    // the month's length first.
    _progress->SetText(IsArabic() ? fmt::format("{}/{}", days, solved) : fmt::format("{}/{}", solved, days));
    // The parent takes the width of the text just set, so this can't come earlier.
    _progressParent->SetWidth(_progress->PreferredWidth());
    _starIcon->SetActive(!useCustomImageForDays);
    _imageIcon->SetActive(useCustomImageForDays);
}

// ---- Filling the page ----

void DailyChallengeCalendarMonthBehaviour::Init() {
    using Self = DailyChallengeCalendarMonthBehaviour;
    // Enough cells for the longest month are made once, and UpdateDays hides those a shorter month
    // doesn't need.
    constexpr int MostDays = 31;
    const Template& dayTemplate =
        Service<DailyChallengeController>().UseCustomImageForDays() ? *_dayImageTemplate : *_dayStarTemplate;
    for (int i = 0; i < MostDays; ++i) {
        Day& day = *_days.emplace_back(dayTemplate.Instantiate<Day>(_daysParent.Get()));
        day.OnClick.Add(this, &Self::OnDayClick);
        day.OnUpdateSelection.Add(this, &Self::OnDayLookChanged);
        _contentLayout->DaysRects.push_back(day.GetRectangle());
    }
    for (int i = 0; i < _rowLayout->ColumnCount(); ++i) {
        _daysShort.push_back(_dayShortTemplate->Instantiate<Text>(_rowLayout->GetNode()));
        _rowLayout->Rects.push_back(_daysShort.back()->GetRectangle());
    }
    _cupImage->CupImageStateChanged.Add(this, &Self::OnCupImageStateChanged);
    _cupImage->ToastRequest.AddCall(this, [this](DailyChallengeToastType type) {
        // The listener and the month are looked up when the event fires, so the handler follows
        // the page to whichever cell it shows by then.
        if (_cell->Listener) _cell->Listener->OnToastRequest(Month().MonthDate, type);
    });
    _contentLayout->UpdateButtonPosition.AddCall(this, [this](const DailyChallengePageLayout& layout) {
        if (_cell->Listener && IsActive()) _cell->Listener->OnUpdateButtonPosition(layout);
    });
}

// A new language or theme rebuilds the calendar's data, and so arrives here too.
void DailyChallengeCalendarMonthBehaviour::SetData(const std::shared_ptr<ICellData>& data) {
    _cell = std::static_pointer_cast<DailyChallengeCalendarMonthCell>(data);
    if (_days.empty()) Init();
    _contentLayout->UiSettings = Service<DailyChallengeController>().CalendarUiSettings();
    _contentLayout->FirstDayOfWeek = Month().FirstDayOfWeek;
    _contentLayout->UpdateLayout();
    UpdateWeekdays();
    // The completed date is taken out of the cell, so it selects that day once. A later refill of
    // the same cell falls back on the usual choice.
    UpdateDays(std::exchange(_cell->CompletedLevelDate, {}));
    ApplyCupImageRequired();
}

void DailyChallengeCalendarMonthBehaviour::UpdateWeekdays() {
    int weekday = static_cast<int>(
        DailyChallengeCalendarDataController::GetFirstDayOfWeek(Service<presentation::LocalizationControllerBase>()));
    for (const Ref<Text>& label : _daysShort) {
        // The keys end in 1 to 7 and wrap around: a first weekday of 1 gives 2, 3, 4, 5, 6, 7, 1
        // over seven columns.
        ShowText(*label, Localized(Constants::DayShort + std::to_string(weekday++ % 7 + 1)));
        label->SetColor(Month().ColorConfig->TextCalendarDayShort);
    }
    _rowLayout->UpdateLayout(IsArabic());
}

void DailyChallengeCalendarMonthBehaviour::UpdateDays(const DateTime& completedLevelDate) {
    const DateTime today = DailyChallengeTimeManager::Today();
    const auto& days = Month().Days;
    // This is an index into the days, or -1 if no day qualifies, in which case the selection is
    // hidden.
    const int chosen = ChooseDay(completedLevelDate, today);
    for (int i = 0; i < std::ssize(_days); ++i) {
        _days[i]->GetNode()->SetActive(i < std::ssize(days));
        if (i < std::ssize(days)) _days[i]->SetData(days[i], today, i == chosen);
    }
    _selectedDay = chosen >= 0 ? _days[chosen] : nullptr;
    _selection->SetEnabled(chosen >= 0);
    if (_selectedDay) MoveSelectionTo(*_selectedDay, true);

    const auto solved = std::ranges::count_if(days, [](const auto& day) { return IsComplete(day->Progress); });
    _monthInfo->UpdateProgress(Month().MonthDate, static_cast<int>(solved),
                               Service<DailyChallengeController>().UseCustomImageForDays());
}

// ---- The selection ----

// It is the day that has just been solved, or else the latest that is left to play, or else the latest of all.
int DailyChallengeCalendarMonthBehaviour::ChooseDay(const DateTime& completedLevelDate, const DateTime& today) const {
    const DailyChallengeCalendarMonthData& month = Month();
    if (GetMonthDate(completedLevelDate) == month.MonthDate) return completedLevelDate.Day() - 1;
    const bool isCaughtUp = month.IsCompletedMonth || month.IsCompletedAllAvailableDays;
    int index = static_cast<int>(month.Days.size()) - 1;
    // Skips future days, and then looks for an open day, or for a solved one once the player has
    // caught up. If today is the 10th, with the 9th and 10th solved and the 8th open, it stops at
    // index 7. A month wholly in the future runs down to -1.
    while (index >= 0 && (month.Days[index]->Date > today || IsComplete(month.Days[index]->Progress) != isCaughtUp)) {
        --index;
    }
    return index;
}

void DailyChallengeCalendarMonthBehaviour::OnDayClick(Day& day) {
    // Taps are ignored while nobody listens to the page or the listener is not taking input.
    if (!_cell->Listener || !_cell->Listener->GetSubscribeState()) return;
    if (const Ref<Day> before = std::exchange(_selectedDay, &day)) before->SetSelected(false);
    day.SetSelected(true);
    MoveSelectionTo(day, true);
    PlayClick();
}

void DailyChallengeCalendarMonthBehaviour::MoveSelectionTo(Day& day, bool animate) {
    const bool isBehind = day.UseDefaultSelection();
    _selection->SetEnabled(true);
    _selection->SetSprite(isBehind ? _selectionDefaultSprite : _selectionImageSprite);
    // As a child of the day's node the mark moves with the cell, and its place among the siblings
    // puts it behind the day or in front of its picture.
    _selection->GetNode()->SetParent(day.GetNode(), false);
    _selection->GetNode()->SetSiblingIndex(isBehind ? 0 : -1);
    // Without animation the sprite and the place change at once, and a fade that is already
    // running goes on.
    if (!animate) return;
    SafeKill(_selectionFade);
    _selectionFade = Tween::FadeTo(_selection, 1, AnimationConstants::DaySelectedDayFadeDuration)
                         ->From(0.f)
                         ->SetEase(AnimationConstants::DaySelectedDayFadeEase);
}

Corners DailyChallengeCalendarMonthBehaviour::GetDayCorners(const DateTime& date) const {
    if (GetMonthDate(date) != Month().MonthDate) return {};
    return DailyChallengeUiUtils::GetRectCorners(*_days[date.Day() - 1]->GetRectangle(), Camera::Main(), IsArabic());
}

// ---- The cup ----

void DailyChallengeCalendarMonthBehaviour::ApplyCupImageRequired() {
    if (!_cell->CupImageRequired) return UnloadCupSprite();
    // The award is recorded before the cup window opens, so recolouring during the animation would
    // show the won cup too early.
    if (!_isCupAnimation) UpdateCupColor();
    _cupImage->LoadCupSprite(Month().MonthDate);
    Service<DailyChallengeCupsProvider>().CacheHResCupForMonth(Month().MonthDate);
}

void DailyChallengeCalendarMonthBehaviour::UnloadCupSprite() {
    _isCupAnimation = false;
    _cell->CupImageState = false;
    _cupImage->ClearCupSprite();
}

void DailyChallengeCalendarMonthBehaviour::UpdateCupColor() {
    // A complete month whose cup has not been handed out yet keeps the locked colour.
    const bool isWon = Month().IsCompletedMonth && Month().IsAwardReceived;
    _cupImage->SetColor(ThemeColor(isWon ? DailyThemeColorKey::cup_unlocked : DailyThemeColorKey::cup_locked));
}

void DailyChallengeCalendarMonthBehaviour::OnCupImageStateChanged(bool isShown) {
    // The state is stored first, because the listener is told just the month and may read the
    // state from the cell.
    _cell->CupImageState = isShown;
    if (_cell->Listener) _cell->Listener->OnCupImageStateChanged(Month().MonthDate);
}

Corners DailyChallengeCalendarMonthBehaviour::GetCupCorners() const {
    return DailyChallengeUiUtils::GetRectCorners(*_cupImage->Picture().GetRectangle(), Camera::Main(), false);
}

Routine DailyChallengeCalendarMonthBehaviour::CupAnimation() {
    constexpr float Seconds = AnimationConstants::DayShowAnimationDuration;
    _isCupAnimation = true;
    // The loop runs over a copy of the references, since it is suspended between days. It covers
    // the hidden cells too, so the delay adds up over 31 cells in a short month as well.
    for (const Ref<Day>& day : std::vector(_days)) {
        co_await Wait(AnimationConstants::DayShowAnimationDelay);
        day->ShowWinAnimation(Seconds);
        // The mark has a size of its own, so it needs its own pulse to swell together with the
        // selected day.
        if (day == _selectedDay) Pulse(Tween::SizeTo(_selection, _winAnimationDaySelectSize, Seconds / 2));
    }
    // Gives the last pulse time to finish before the caller goes on to open the cup window.
    co_await Wait(Seconds);
}

void DailyChallengeCalendarMonthBehaviour::EnableCupAfterCupAnimation() {
    _isCupAnimation = false;
    UpdateCupColor();
    // The page may have stopped needing its cup while the window was open, so the cup comes back
    // only if the cell still asks for it.
    _cupImage->SetCupObjectActive(_cell->CupImageRequired);
}

}  // namespace vellicor::daily
