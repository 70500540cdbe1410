/*
 * Turns calls from the tournaments module into analytics events. The helpers build the parameters
 * that several events share and return the open report, to which the public methods add their own
 * before they end the chain with Send. Events about a tournament start in TournamentReport and so
 * carry its name and the module's version. Deep links and handled exceptions have no tournament
 * and start from TalvenorAnalytics directly. Event names, keys and enumeration members all end up
 * in the data, so renaming one changes what is received.
 */
#include "liveops/tournaments/TournamentsAnalytics.h"

#include "liveops/tournaments/TournamentsConstants.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::tournaments {

namespace {

using platform::TalvenorAnalytics;

// The report is returned unsent, so each caller has to finish it with Send.
TalvenorAnalytics& TournamentReport(const char* event, const std::string& name) {
    return TalvenorAnalytics::Create(event)
        .AddParam("id", name)
        .AddParam("module_ver", std::string_view(Constants::Version));
}

std::string_view ServerModeWord(bool isOnMaintenance) {
    return isOnMaintenance ? "maintenance" : "active";
}

// The keyword `continue` can't name an enumerator, and EnumName would keep the trailing
// underscore. Every close action has to pass through here to be sent without it.
std::string CloseActionWord(TournamentsAnalytics::CloseAction action) {
    return action == TournamentsAnalytics::CloseAction::continue_ ? "continue" : EnumName(action);
}

// A place goes out as text so that a missing one can be told from a number: -1 becomes "", while 3
// becomes "3".
std::string PlaceWord(int place) {
    return place < 0 ? "" : std::to_string(place);
}

// The key varies because ordinary screens are reported under "screen" and the locked popup under
// "type". The report is still open, so that TournamentScreen can add its number.
TalvenorAnalytics& ScreenReport(const std::string& name, const char* key, const std::string& screen,
                                const std::string& from, bool isOnMaintenance) {
    return TournamentReport("tournaments_screen", name)
        .AddParam(key, screen)
        .AddParam("placement", from)
        .AddParam("mode", ServerModeWord(isOnMaintenance));
}

// Unlike ScreenReport, this sends no placement, so an action tells which screen it was taken on
// but not where the player came from.
void ReportScreenAction(const std::string& name, const std::string& screen, TournamentsAnalytics::CloseAction action,
                        bool isOnMaintenance) {
    TournamentReport("tournaments_screen_action", name)
        .AddParam("action", CloseActionWord(action))
        .AddParam("screen", screen)
        .AddParam("mode", ServerModeWord(isOnMaintenance))
        .Send();
}

// Both widget events share these parameters, so that a widget's action can be compared with its
// showing. Either place may be negative and is then sent as an empty text.
TalvenorAnalytics& WidgetReport(const char* event, const std::string& name, int placeSum, int placeBest,
                                TournamentStateAnalytics state, TournamentWidgetType widgetType, int position) {
    return TournamentReport(event, name)
        .AddParam("type", EnumName(widgetType))
        .AddParam("place_best", PlaceWord(placeBest))
        .AddParam("place_sum", PlaceWord(placeSum))
        .AddParam("state", EnumName(state))
        .AddParam("position", std::to_string(position));
}

}  // namespace

// ---- The tournament's life ----

void TournamentsAnalytics::NewTournament(Text name, Text state) {
    TournamentReport("tournaments_new", name).AddParam("state", state).Send();
}

void TournamentsAnalytics::TournamentCalibrationFinish(Text name, int gamesCount, int scoreGroup, int timezone) {
    // The score group is sent under the key "skill_group", here and in the name change event. The
    // two have to stay alike for their values to be matched.
    TournamentReport("tournaments_calibration_finish", name)
        .AddParam("loc", gamesCount)
        .AddParam("skill_group", scoreGroup)
        .AddParam("time_zone", timezone)
        .Send();
}

void TournamentsAnalytics::TournamentNameChange(Text name, int scoreGroup, int timezone) {
    TournamentReport("tournaments_name_change", name)
        .AddParam("skill_group", scoreGroup)
        .AddParam("time_zone", timezone)
        .Send();
}

void TournamentsAnalytics::TournamentFinish(Text name, Text medalSum, int positionSum, Text medalBest,
                                            int positionBest) {
    TournamentReport("tournaments_finish", name)
        .AddParam("award_sum", medalSum)
        .AddParam("place_sum", PlaceWord(positionSum))
        .AddParam("award_best", medalBest)
        .AddParam("place_best", PlaceWord(positionBest))
        .Send();
}

// ---- Screens and popups ----

void TournamentsAnalytics::TournamentScreen(Text name, PopupType type, Text from, bool isOnMaintenance, int number) {
    // The banner is reported through ShowBannerFirst and ClickBanner, which send its mode as well.
    if (type == PopupType::tr_banner) return;
    ScreenReport(name, "screen", EnumName(type), from, isOnMaintenance)
        .AddOptionalParam("number", type == PopupType::tr_calibration, std::to_string(number))
        .Send();
}

void TournamentsAnalytics::TournamentScreenWithStep(Text name, PopupType type, Text from, int step,
                                                    bool isOnMaintenance) {
    if (type != PopupType::tr_onboarding) return;
    // The step is joined to the screen's name without a separator, so step 2 of the tutorial is
    // sent as "tr_onboarding2".
    ScreenReport(name, "screen", EnumName(type) + std::to_string(step), from, isOnMaintenance).Send();
}

void TournamentsAnalytics::TournamentScreenAction(Text name, PopupType type, CloseAction action, bool isOnMaintenance) {
    ReportScreenAction(name, EnumName(type), action, isOnMaintenance);
}

void TournamentsAnalytics::TournamentScreenActionWithStep(Text name, PopupType type, CloseAction action, int step,
                                                          bool isOnMaintenance) {
    // The name is built as in TournamentScreenWithStep, so that the action on a step matches its
    // showing. The type is not checked here: whatever screen is passed gets the step as its
    // suffix.
    ReportScreenAction(name, EnumName(type) + std::to_string(step), action, isOnMaintenance);
}

void TournamentsAnalytics::TournamentLockedPopupShow(Text name, Text from, bool isOnMaintenance) {
    ScreenReport(name, "type", Constants::Screens::GradualLocked, from, isOnMaintenance).Send();
}

void TournamentsAnalytics::TournamentLockedPopupAction(Text name, Text from, CloseAction action, bool isOnMaintenance) {
    // ReportScreenAction doesn't fit here, because this popup goes under "type" and its action
    // also carries the placement.
    TournamentReport("tournaments_screen_action", name)
        .AddParam("type", std::string_view(Constants::Screens::GradualLocked))
        .AddParam("placement", from)
        .AddParam("action", CloseActionWord(action))
        .AddParam("mode", ServerModeWord(isOnMaintenance))
        .Send();
}

// ---- The ways in ----

void TournamentsAnalytics::ShowBannerFirst(Text name, Text bannerMode) {
    TournamentReport("tournaments_show_banner", name).AddParam("mode", bannerMode).Send();
}

void TournamentsAnalytics::ClickBanner(Text name, Text bannerMode) {
    // A click on the banner has a single meaning, so the action is fixed to "play" and the caller
    // supplies only the mode.
    TournamentReport("tournaments_banner_click", name)
        .AddParam("action", EnumName(CloseAction::play))
        .AddParam("mode", bannerMode)
        .AddParam("screen", EnumName(PopupType::tr_banner))
        .Send();
}

void TournamentsAnalytics::WidgetShow(Text name, int placeSum, int placeBest, TournamentStateAnalytics state,
                                      TournamentWidgetType widgetType, int position) {
    WidgetReport("tournaments_widget", name, placeSum, placeBest, state, widgetType, position).Send();
}

void TournamentsAnalytics::WidgetAction(Text name, int placeSum, int placeBest, TournamentStateAnalytics state,
                                        TournamentWidgetType widgetType, TournamentWidgetAction action, int position) {
    WidgetReport("tournaments_widget_action", name, placeSum, placeBest, state, widgetType, position)
        .AddParam("action", EnumName(action))
        .Send();
}

TournamentsWidgetPlacement TournamentsAnalytics::ConvertWidgetTypeToPlacement(TournamentWidgetType widgetType) {
    using enum TournamentsWidgetPlacement;
    // Only the progress widget has a placement of its own. The locked widget counts as tr_promo,
    // just like the promo widget, and so would any type added later.
    return widgetType == TournamentWidgetType::progress ? tr_progress : tr_promo;
}

void TournamentsAnalytics::Deeplink(Text url, bool hasTournament) {
    // A link may lead to no tournament, so no id is sent. The result is 1 if there was a
    // tournament and 0 if not.
    TalvenorAnalytics::Create("tournaments_deeplink")
        .AddParam("url", url)
        .AddParam("result", int{hasTournament})
        .Send();
}

// ---- Failures ----

void TournamentsAnalytics::DownLoadError(Text name, Text message) {
    TournamentReport("tournaments_download_error", name)
        .AddParam("content", "resources")
        .AddParam("message", message)
        .Send();
}

void TournamentsAnalytics::ContentError(Text name) {
    TournamentReport("tournaments_content_error", name).AddParam("content", "resources").Send();
}

void TournamentsAnalytics::GameHandledException(Text source, ExceptionReason reason, Text subject, Text message) {
    // The version goes under "version" here, not under "module_ver" as in the tournament events.
    // An empty subject or message leaves its parameter out instead of sending an empty text.
    TalvenorAnalytics::Create("game_handled_exception")
        .AddParam("source", source)
        .AddParam("reason", EnumName(reason))
        .AddParam("module", std::string_view(Constants::ModuleName))
        .AddParam("version", std::string_view(Constants::Version))
        .AddOptionalParam("object", !subject.empty(), subject)
        .AddOptionalParam("message", !message.empty(), message)
        .Send();
}

}  // namespace vellicor::tournaments
