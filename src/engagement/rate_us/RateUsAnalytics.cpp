/*
 * Builds the module's analytics events and sends them. The display, failed and action events grow
 * from one funnel event that carries the success counter, while the four resource failures share
 * one sender. The reason of the last display is kept in state shared through the application, so a
 * prompt's display event has to go out before that of the feedback window which repeats its
 * reason.
 */
#include "engagement/rate_us/RateUsAnalytics.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/EnumNames.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::engagement::rate_us {

namespace {

// The default is what a feedback display reports if no other display came before it.
struct LastDisplay {
    RateUsAnalytics::Reason ReasonType = RateUsAnalytics::Reason::planned;
};

// Returns the event unsent: the caller adds its own parameters and must end the chain with Send.
platform::TalvenorAnalytics& FunnelEvent(const char* name, int successCounter) {
    return platform::TalvenorAnalytics::Create(name).AddParam("game_number_complete", std::to_string(successCounter));
}

// Sorts by the order of declaration, not by name, so one set of reasons gives one text however it
// was collected: {anr, crash} becomes "crash,anr". The list is a copy, duplicates stay, and an
// empty list gives an empty string.
std::string FormatReasons(std::vector<RateUsAnalytics::RateFailedReason> reasons) {
    std::ranges::sort(reasons);
    std::string names;
    for (auto reason : reasons) names += (names.empty() ? "" : ",") + EnumName(reason);
    return names;
}

// The window tells only five stars from fewer, so stars1 covers one to four. The other actions go
// by their enumerator's name.
std::string ActionName(RateUsAnalytics::PopupAction action) {
    if (action == RateUsAnalytics::PopupAction::stars1) return "1-4 stars";
    return action == RateUsAnalytics::PopupAction::stars5 ? "5 stars" : EnumName(action);
}

void SendResourceFailure(const char* event, const char* reason, const std::string& source, const std::string& message) {
    platform::TalvenorAnalytics::Create(event)
        .AddParam("module", std::string(RateUsAnalytics::ModuleName))
        .AddParam("version", std::string(RateUsAnalytics::Version))
        .AddParam("source", source)
        .AddParam("reason", std::string(reason))
        .AddParam("message", message)
        .Send();
}

}  // namespace

void RateUsAnalytics::SendDisplayEvent(int successCounter, Type type, Placement placement, Reason reason) {
    // A feedback display passes through here too, but it writes back the value it has just read,
    // so the reason survives several feedback windows in a row.
    App().Shared<LastDisplay>().ReasonType = reason;
    FunnelEvent("rate_us_display", successCounter)
        .AddParam("type", EnumName(type))
        .AddParam("placement", EnumName(placement))
        .AddParam("module_ver", std::string(Version))
        .AddParam("reason", EnumName(reason))
        .Send();
}

void RateUsAnalytics::SendFailedEvent(int successCounter, Type type, Placement placement,
                                      std::vector<RateFailedReason> reasons) {
    FunnelEvent("rate_us_failed", successCounter)
        .AddParam("reason", FormatReasons(std::move(reasons)))
        .AddParam("type", EnumName(type))
        .AddParam("placement", EnumName(placement))
        .AddParam("module_ver", std::string(Version))
        .Send();
}

void RateUsAnalytics::SendActionEvent(int successCounter, Type type, Placement placement, PopupAction action,
                                      const std::string& scenario) {
    FunnelEvent("rate_us_action", successCounter)
        .AddParam("type", EnumName(type))
        .AddParam("action", ActionName(action))
        .AddParam("placement", EnumName(placement))
        .AddParam("module_ver", std::string(Version))
        .AddParam("scenario", scenario)
        .Send();
}

void RateUsAnalytics::SendFeedbackDisplayEvent(int successCounter) {
    SendDisplayEvent(successCounter, Type::feedback, Placement::filter, App().Shared<LastDisplay>().ReasonType);
}

// The scenario is the one that the filtered window gives a low rating, so both steps carry the
// same mark.
void RateUsAnalytics::SendFeedbackActionEvent(int successCounter, PopupAction action) {
    SendActionEvent(successCounter, Type::feedback, Placement::filter, action, "feedback");
}

// Read failures go out as game_handled_exception and failed downloads as download_error; the
// message tells a localization file from a font.
void RateUsAnalytics::SendLocalizationReadFailedEvent(const std::string& source) {
    SendResourceFailure("game_handled_exception", "read_exception", source,
                        "Failed to read RateUs localization file " + source);
}

void RateUsAnalytics::SendLocalizationDownloadFailedEvent(const std::string& source) {
    SendResourceFailure("download_error", "download_error", source, "Failed to download RateUs localization file");
}

void RateUsAnalytics::SendFontReadFailedEvent(const std::string& source) {
    SendResourceFailure("game_handled_exception", "read_exception", source,
                        "Failed to read RateUs font file from " + source);
}

void RateUsAnalytics::SendFontDownloadFailedEvent(const std::string& source) {
    SendResourceFailure("download_error", "download_error", source, "Failed to download RateUs font file " + source);
}

}  // namespace vellicor::engagement::rate_us
