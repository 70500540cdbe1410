/*
 * Turns what happens in the daily challenge into analytics events. A public method creates a named
 * event, chains its parameters and ends in SendWithVersion, which adds the module version and
 * sends. Small helpers add the parameters that several events share, so the day and the result are
 * reported in the same way everywhere. The handled exception at the end goes its own way and sends
 * itself. No state is kept between calls.
 */
#include "liveops/daily/DailyChallengeAnalytics.h"

#include <fmt/format.h>

#include "engine/EnumNames.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::daily {

using platform::TalvenorAnalytics;

namespace {

// Covers the whole message of an error event, the number in front included.
constexpr size_t MaxCharactersForExceptionMessage = 32;

// Has to be the last step, because the event is sent here and a later parameter would miss it.
void SendWithVersion(TalvenorAnalytics& event) {
    // A plain const char* converts to bool more readily than to a string class, so the string_view
    // picks the text overload explicitly.
    event.AddParam("module_ver", std::string_view(Constants::PackageVersion)).Send();
}

std::string LoadingStateText(LoadingState state) {
    // The local state goes out as an empty text; the parameter itself is still sent.
    return state == LoadingState::local ? "" : EnumName(state);
}

std::string SourceText(PlayClickSource source) {
    // A source without a name in the table is sent as its number, so a value such as 7 arrives as
    // "7" and isn't lost.
    const std::string* name = EnumTableOf<PlayClickSource>().NameOf(static_cast<int>(source));
    return name ? *name : std::to_string(static_cast<int>(source));
}

std::string DayStateText(float progress) {
    // Tested first, because a solved day is also above zero. 0 gives new, 0.4 gives inprogress and
    // 1 gives completed.
    if (IsComplete(progress)) return "completed";
    return progress > 0 ? "inprogress" : "new";
}

TalvenorAnalytics& AddDay(TalvenorAnalytics& event, const DateTime& date) {
    // Date() drops the time of day, so whole calendar days are compared. Today gives 0 and
    // current, yesterday gives -1 and past.
    const int dayDiff = (date.Date() - DailyChallengeTimeManager::Today()).Days();
    return event.AddParam("day", std::string_view(dayDiff == 0 ? "current" : "past"))
        .AddParam("day_diff", std::to_string(dayDiff));
}

TalvenorAnalytics& ResultScreenEvent(const char* name, const DailyChallengeAnalytics::WidgetNames& widgets) {
    // Tells a result screen with widgets from one without; the names themselves are added by
    // AddResult.
    return TalvenorAnalytics::Create(name).AddParam("type", std::string_view(widgets.empty() ? "default" : "widget"));
}

TalvenorAnalytics& AddResult(TalvenorAnalytics& event, const DailyChallengeAnalytics::WidgetNames& widgets,
                             const std::string& levelId, const DateTime& date) {
    // Two widgets a and b become "a/b", and none become an empty text. The 01 in the month's
    // format is literal, so any day of March 2024 gives 2024-03-01.
    return AddDay(event.AddParam("widgets", fmt::format("{}", fmt::join(widgets, "/")))
                      .AddParam("level_id", levelId)
                      .AddParam("month", date.Format("yyyy-MM-01")),
                  date);
}

}  // namespace

void DailyChallengeAnalytics::DailyChallengeCalendarShow(ShowCalendarPlacement placement, LoadingState state) {
    // The placement is sent by its enum name, so renaming an enumerator changes what the reports
    // receive.
    SendWithVersion(TalvenorAnalytics::Create("dc_calendar_show")
                        .AddParam("from", EnumName(placement))
                        .AddParam("state", LoadingStateText(state)));
}

void DailyChallengeAnalytics::DailyChallengeCalendarInfoShow() {
    SendWithVersion(TalvenorAnalytics::Create("dc_calendar_info_show"));
}

void DailyChallengeAnalytics::DailyChallengeMonthShow(const DateTime& month, CalendarMoving by) {
    SendWithVersion(TalvenorAnalytics::Create("dc_calendar_month_show")
                        .AddParam("month", month.Format("yyyy_MM"))
                        .AddParam("by", EnumName(by)));
}

void DailyChallengeAnalytics::DailyChallengeCalendarPlay(const CalendarPlay& play) {
    const DateTime today = DailyChallengeTimeManager::Today();
    // Zero means the month being played is the current one, which decides the available share
    // below.
    const int monthDiff = DailyChallengeTimeManager::MonthDifference(play.Date, today);
    const auto shareOfMonth = [&](int days) {
        // The cast avoids a division of integers, which would give 0 for each unfinished month. 15
        // days of 30 give "0.50" and 10 of 31 give "0.32".
        return fmt::format("{:.2f}", static_cast<double>(days) / DaysInMonthOf(play.Date));
    };
    // On the 10th of a current month with 31 days, available is 0.32, since later days are not
    // open yet; for another month it is 1.00. State and type both rest on IsComplete, so a
    // completed day is always a restart.
    SendWithVersion(AddDay(TalvenorAnalytics::Create("dc_calendar_play"), play.Date)
                        .AddParam("month", play.Date.Format("yyyy_MM-01"))
                        .AddParam("month_diff", std::to_string(monthDiff))
                        .AddParam("state", DayStateText(play.LevelProgress))
                        .AddParam("progress", shareOfMonth(play.CompletedDays))
                        .AddParam("available", shareOfMonth(monthDiff == 0 ? today.Day() : DaysInMonthOf(play.Date)))
                        .AddParam("user_level", play.UserLevel)
                        .AddParam("level_id", play.LevelId)
                        .AddParam("source", SourceText(play.Source))
                        .AddParam("type", std::string_view(IsComplete(play.LevelProgress) ? "restart" : "start")));
}

void DailyChallengeAnalytics::DailyChallengeCupGot(int count, int monthDiff, const std::string& monthYear,
                                                   const std::string& userLevel) {
    // The month comes as finished text and is passed on unchanged, so its format is up to the
    // caller.
    SendWithVersion(TalvenorAnalytics::Create("dc_calendar_cupGot")
                        .AddParam("count", std::to_string(count))
                        .AddParam("month_diff", std::to_string(monthDiff))
                        .AddParam("month", monthYear)
                        .AddParam("user_level", userLevel));
}

void DailyChallengeAnalytics::DailyChallengeBanner(LoadingState state) {
    SendWithVersion(TalvenorAnalytics::Create("dc_banner").AddParam("state", LoadingStateText(state)));
}

void DailyChallengeAnalytics::DailyChallengeToastShow(ToastScreen screen, DailyChallengeToastType type) {
    SendWithVersion(TalvenorAnalytics::Create("dc_toast_show")
                        .AddParam("screen", EnumName(screen))
                        .AddParam("type", EnumName(type)));
}

void DailyChallengeAnalytics::DailyChallengeWinScreen(const WidgetNames& widgets, const std::string& levelId,
                                                      const DateTime& date) {
    // The inner call sets the type and AddResult the rest, both from the same widgets, so type and
    // list can't disagree.
    SendWithVersion(AddResult(ResultScreenEvent("dc_win_screen", widgets), widgets, levelId, date));
}

void DailyChallengeAnalytics::DailyChallengeLoseScreen(const WidgetNames& widgets, int completedPercent,
                                                       const std::string& levelId, const DateTime& date) {
    // AddParam returns the event itself, so the reference can be carried on into AddResult. The
    // percentage is passed as a number, while day_diff goes as text.
    TalvenorAnalytics& event = ResultScreenEvent("dc_lose_screen", widgets).AddParam("issue", completedPercent);
    SendWithVersion(AddResult(event, widgets, levelId, date));
}

void DailyChallengeAnalytics::DailyChallengeLoseScreenClose(const WidgetNames& widgets, LoseScreenAction action) {
    // Skips AddResult, so closing reports only the type and the action, without level or day.
    SendWithVersion(ResultScreenEvent("dc_lose_screen_close", widgets).AddParam("action", EnumName(action)));
}

void DailyChallengeAnalytics::DailyChallengeDownloadCatalogFinished(const DateTime& from, const DateTime& to,
                                                                    bool success, const std::string& error) {
    // The range is reported by month, so the days in both dates are dropped. Success goes as 1 or
    // 0, and the error is sent even after a success, with whatever text the caller gave.
    SendWithVersion(TalvenorAnalytics::Create("dc_download_catalog_finish")
                        .AddParam("from", from.Format("yyyy_MM"))
                        .AddParam("to", to.Format("yyyy_MM"))
                        .AddParam("success", success ? 1 : 0)
                        .AddParam("error", error));
}

void DailyChallengeAnalytics::DailyChallengeDownloadPackStart(uint32_t id) {
    // Carries the same id as the finish event, which lets the two be matched.
    SendWithVersion(TalvenorAnalytics::Create("dc_download_pack_start").AddParam("id", id));
}

void DailyChallengeAnalytics::DailyChallengeDownloadPackFinish(uint32_t id, bool success, const std::string& error) {
    SendWithVersion(TalvenorAnalytics::Create("dc_download_pack_finish")
                        .AddParam("id", id)
                        .AddParam("success", success ? 1 : 0)
                        .AddParam("error", error));
}

void DailyChallengeAnalytics::DailyChallengeNoContent(PopupReason reason) {
    // The reason is sent as the name of its enumerator.
    SendWithVersion(TalvenorAnalytics::Create("dc_no_content").AddParam("reason", EnumName(reason)));
}

void DailyChallengeAnalytics::DailyChallengeError(ErrorCode errorCode, const std::string& context,
                                                  ErrorType errorType) {
    // The precision counts characters, so the cut never splits one.
    const std::string message = fmt::format("{}:{}", static_cast<int>(errorCode), context);
    // The inner braces take the precision from the next argument. With code 12 the prefix "12:"
    // uses 3 characters, so 29 of the context remain.
    SendWithVersion(TalvenorAnalytics::Create("dc_error")
                        .AddParam("type", EnumName(errorType))
                        .AddParam("message", fmt::format("{:.{}}", message, MaxCharactersForExceptionMessage)));
}

void Analytics::SendGameHandledException(const std::string& source, GameHandledException reason,
                                         platform::TextOrNone object, platform::TextOrNone message) {
    // Does not use SendWithVersion: the version has another parameter name here and the module is
    // named beside it. Object and message are left out when null, whereas the error texts above
    // are sent even when empty.
    TalvenorAnalytics::Create("game_handled_exception")
        .AddParam("module", std::string_view(Constants::PackageName))
        .AddParam("version", std::string_view(Constants::PackageVersion))
        .AddParam("source", source)
        .AddParam("reason", EnumName(reason))
        .AddParamIfNotNull("object", object)
        .AddParamIfNotNull("message", message)
        .Send();
}

}  // namespace vellicor::daily
