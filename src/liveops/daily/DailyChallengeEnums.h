#pragma once

// The analytics send all of these by name.
namespace vellicor::daily {

// From where the calendar is opened.
enum class ShowCalendarPlacement { banner, start_screen, game_screen, win_screen, awards, me };
// From where a level is started. The host may pass further values of its own.
enum class PlayClickSource { action_sheet, banner, calendar, win_screen, lose_screen };

enum class LoadingState { loading, ready, local, error };
enum class PopupReason { no_internet, no_content, incorrect_date };
enum class CalendarMoving { swipe, arrow_tap, show_calendar };
enum class LoseScreenAction { restart, calendar, back };
enum class ToastScreen { cup, calendar };
enum class DailyChallengeToastType { error, offline };

}  // namespace vellicor::daily
