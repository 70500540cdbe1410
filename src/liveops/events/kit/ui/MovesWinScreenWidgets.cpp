/*
 * Turns the report of a widget into the arguments of an analytics event. Showing and acting share
 * one builder, and differ in the boosters word that they hand to it.
 */
#include "liveops/events/kit/ui/MovesWinScreenWidgets.h"

namespace vellicor::events {

namespace {

platform::EventArgs GetWidgetAdditions(KitEvent& event, const WidgetReport& report, std::string boosters) {
    using enum EventState;
    // Winning is looked at only once the event is finished, so a finished event that was not won
    // counts as time_out.
    const EventState state = !event.IsFinished() ? active : event.IsWon() ? completed : time_out;
    platform::EventArgs args = {{"type", EnumName(report.Type)},
                                {"stage", event.ReportedStage(ReportKind::Screen)},
                                {"state", state},
                                {"position", std::to_string(report.Position)},
                                {"currency_count", event.Wallet().Balance()}};
    // A negative amount means that there is none, and the argument is left out. Zero is still
    // sent.
    if (report.Amount >= 0) args.emplace_back("value", report.Amount);
    if (report.IsRewarded) args.emplace_back("boosters", std::move(boosters));
    return args;
}

}  // namespace

void MovesWinScreenWidgets::ReportShow(KitEvent& event, const WidgetReport& report) {
    event.Report().WidgetShow(GetWidgetAdditions(event, report, "rewarded"));
}

void MovesWinScreenWidgets::ReportAction(KitEvent& event, const AnalyticsWord& action, const WidgetReport& report) {
    event.Report().WidgetAction(action, GetWidgetAdditions(event, report, "double_currency"));
}

}  // namespace vellicor::events
