/*
 * Refreshes the colours that the calendar's day and month records share. Each theme key is paired
 * with a reference to its field, and one loop passes the pairs to the theme manager.
 */
#include "liveops/daily/data/DailyChallengeCalendarMonthData.h"

#include "liveops/daily/ThemeSettingsDaily.h"
#include "presentation/themes/ThemeManager.h"

namespace vellicor::daily {

void DailyChallengeCalendarDayColorConfig::UpdateColors() {
    using enum DailyThemeColorKey;
    // The second type has to stay a reference: with a plain Color the loop would work on copies
    // and the fields would keep their old values.
    const std::pair<DailyThemeColorKey, Color&> colors[] = {
        {calendar_day_progress_bar_back_selected, ColorProgressBarBackSelected},
        {calendar_day_progress_bar_back_default, ColorProgressBarBackDefault},
        {calendar_day_progress_bar_select, ColorProgressBarSelected},
        {calendar_day_progress_bar_default, ColorProgressBarDefault},
        {text_calendar_day_selected, ColorDaySelected},
        {text_calendar_day_locked, ColorDayLocked},
        {text_calendar_day_unlocked, ColorDayUnlocked},
        {back_calendar_month, ColorCalendarBackground},
        {text_calendar_day_short, TextCalendarDayShort},
    };
    for (const auto& [key, color] : colors) presentation::ThemeManager::GetColorStatic(key, color);
}

}  // namespace vellicor::daily
