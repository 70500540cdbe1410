/*
 * Builds and sends the analytics events of the goals module. Each public method starts from
 * GoalsEvent, directly or through a helper, which adds the parameters common to them all; the
 * method then chains its own and ends with Send. The helpers for tasks and secret levels return
 * the unfinished event so that callers can add more. Reports of faults narrow down in steps: the
 * specific methods choose source and reason, SendDataException shortens the texts, and
 * SendGameHandledException sends them.
 */
#include "liveops/goals/TodaysGoalsAnalytics.h"

#include "core/extensions/TextExtensions.h"
#include "engine/EnumNames.h"
#include "liveops/goals/Constants.h"
#include "liveops/goals/TodaysGoalsContext.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::goals {

namespace {

using platform::TalvenorAnalytics;

// Starts an event that the caller must finish with Send. The provider may be null, and the event
// then counts as not silent: is_silent is 1 only if the provider exists and says so.
TalvenorAnalytics& GoalsEvent(const char* name) {
    const auto uiData = TodaysGoalsContext::GetInstance<TodaysGoalsUiDataProvider>();
    return TalvenorAnalytics::Create(name)
        .AddParam("is_silent", uiData && uiData->IsSilentMode() ? 1 : 0)
        .AddParam("module_ver", std::string_view(Constants::ModuleVersion));
}

// Shared by the events for a task received and a task done, so both describe a task with the same
// parameters. The segment comes in as an index: 0 is sent as 1.
TalvenorAnalytics& TaskEvent(const char* name, const std::string& taskId, int value, bool isAlt, int segment) {
    return GoalsEvent(name)
        .AddParam("task_id", taskId)
        .AddParam("value", value)
        .AddParam("is_alt", isAlt)
        .AddParam("segment", segment + 1);
}

// Adds no segment. Both callers append it themselves, so a new caller has to do the same.
TalvenorAnalytics& SecretLevelEvent(const char* name, const std::string& levelId, const std::string& difficulty,
                                    int allottedTime) {
    return GoalsEvent(name)
        .AddParam("level_id", levelId)
        .AddParam("difficulty", difficulty)
        .AddParam("allotted_time", allottedTime);
}

// Requests and pack downloads differ only in the event's name. The error is sent even when it is
// empty, unlike the optional texts of SendGameHandledException.
void SendFetchEvent(const char* name, const std::string& id, TodaysGoalsAnalytics::ContentType contentType,
                    bool success, const std::string& error) {
    GoalsEvent(name)
        .AddParam("id", id)
        .AddParam("content", EnumName(contentType))
        .AddParam("success", success ? 1 : 0)
        .AddParam("error", error)
        .Send();
}

}  // namespace

// Walks the text character by character and returns the part before the first one that would
// exceed the limit. Characters above 0xFFFF count as two units, since UTF-16 needs a surrogate
// pair for them. With a limit of 3, "ab" followed by an emoji counts 1, 2, then 4, so the result
// is "ab". A text that fits comes back whole, and a limit of 0 gives an empty one.
std::string TodaysGoalsAnalyticsUtils::Truncate(std::string_view value, int maxLength) {
    if (maxLength < 0) return std::string(value);
    std::string_view rest = value;
    for (int units = 0; !rest.empty();) {
        // Taken before TakeCharacter shortens the rest, so it is the byte offset where the current
        // character begins and a cut there keeps the characters before it intact.
        const size_t end = value.size() - rest.size();
        units += TakeCharacter(rest) > 0xFFFF ? 2 : 1;
        if (units > maxLength) return std::string(value.substr(0, end));
    }
    return std::string(value);
}

void TodaysGoalsAnalytics::SendBannerShow(int segment) {
    GoalsEvent("tdg_banner_show").AddParam("segment", segment + 1).Send();
}

void TodaysGoalsAnalytics::SendTaskGet(Text taskId, int value, bool isAlt, int segment) {
    TaskEvent("tdg_task_get", taskId, value, isAlt, segment).Send();
}

void TodaysGoalsAnalytics::SendTaskDone(Text taskId, int value, bool isAlt, int segment, int time1s) {
    TaskEvent("tdg_task_done", taskId, value, isAlt, segment).AddParam("time_1s", time1s).Send();
}

void TodaysGoalsAnalytics::SendTaskDoneAll(int segment, int time1s) {
    GoalsEvent("tdg_task_done_all").AddParam("segment", segment + 1).AddParam("time_1s", time1s).Send();
}

void TodaysGoalsAnalytics::SendSecretLevelStart(Text levelId, Text difficulty, int allottedTime, int segment) {
    SecretLevelEvent("tdg_secret_level_start", levelId, difficulty, allottedTime)
        .AddParam("segment", segment + 1)
        .Send();
}

void TodaysGoalsAnalytics::SendSecretLevelFinish(Text levelId, Text difficulty, int allottedTime, int time1s,
                                                 int segment) {
    SecretLevelEvent("tdg_secret_level_finish", levelId, difficulty, allottedTime)
        .AddParam("time_1s", time1s)
        .AddParam("segment", segment + 1)
        .Send();
}

// The segments are texts here and go out as given, without the shift by one that the index
// parameters get.
void TodaysGoalsAnalytics::SendSegmentGet(Text newSegment, Text oldSegment, int recalculationCount) {
    GoalsEvent("tdg_segment_get")
        .AddParam("new_seg", newSegment)
        .AddParam("old_seg", oldSegment)
        .AddParam("recalc_count", recalculationCount)
        .Send();
}

void TodaysGoalsAnalytics::SendRequestFinished(Text id, ContentType contentType, bool success, Text error) {
    SendFetchEvent("tdg_request_finish", id, contentType, success, error);
}

void TodaysGoalsAnalytics::SendDownloadPackFinished(Text id, ContentType contentType, bool success, Text error) {
    SendFetchEvent("tdg_download_pack_finish", id, contentType, success, error);
}

void TodaysGoalsAnalytics::SendSync() {
    GoalsEvent("tdg_sync").Send();
}

void TodaysGoalsAnalytics::SendRewardGet(int goalOrder, Text rewardId, int amount, int multiplier) {
    GoalsEvent("tdg_reward_get")
        .AddParam("tdgoal_order", goalOrder)
        .AddParam("id_reward", rewardId)
        .AddParam("amount", amount)
        .AddParam("multiply", multiplier)
        .Send();
}

void TodaysGoalsAnalytics::SendScreen(Text screen, Text placement) {
    GoalsEvent("tdg_screen").AddParam("screen", screen).AddParam("placement", placement).Send();
}

// The screen is fixed to the reward screen, so an action on any other screen needs a method or a
// parameter of its own.
void TodaysGoalsAnalytics::SendScreenAction(ScreenAction action) {
    GoalsEvent("tdg_screen_action")
        .AddParam("screen", std::string_view(RewardScreenId))
        .AddParam("action", EnumName(action))
        .Send();
}

// The status goes out as it is passed and only the segment is shifted, so the caller computes the
// percentage.
void TodaysGoalsAnalytics::SendBannerAction(int number, int status, int segment) {
    GoalsEvent("tdg_banner_action")
        .AddParam("number", number)
        .AddParam("status", status)
        .AddParam("segment", segment + 1)
        .Send();
}

void TodaysGoalsAnalytics::SendProgressShow(ShowBannerReason reason, int status, int segment) {
    GoalsEvent("tdg_progress_show")
        .AddParam("reason", EnumName(reason))
        .AddParam("status", status)
        .AddParam("segment", segment + 1)
        .Send();
}

// Sends the texts at full length, so callers with long ones should go through SendDataException.
// An empty subject or message is left out of the event instead of being sent as an empty value.
void TodaysGoalsAnalytics::SendGameHandledException(Text source, ExceptionReason reason, Text subject, Text message) {
    GoalsEvent("game_handled_exception")
        .AddParam("module", std::string_view(Constants::ModuleName))
        .AddParam("version", std::string_view(Constants::ModuleVersion))
        .AddParam("source", source)
        .AddParam("reason", EnumName(reason))
        .AddOptionalParam("object", !subject.empty(), subject)
        .AddOptionalParam("message", !message.empty(), message)
        .Send();
}

void TodaysGoalsAnalytics::SendDataException(Text source, ExceptionReason reason, Text subject, Text message) {
    using Utils = TodaysGoalsAnalyticsUtils;
    // Each text has its own limit, the default of 128 units, so a long message doesn't shorten the
    // source or the subject.
    SendGameHandledException(Utils::Truncate(source), reason, Utils::Truncate(subject), Utils::Truncate(message));
}

void TodaysGoalsAnalytics::SendCachedDataHandledException(Text source, Text message) {
    SendDataException(source, ExceptionReason::read_exception, "", message);
}

void TodaysGoalsAnalytics::SendExceptionNoData(ContentType contentType, Text message) {
    SendDataException(EnumName(contentType), ExceptionReason::no_data, "", message);
}

// The prefix keeps faults of a package apart from those that SendExceptionNoData reports for the
// same content: levels becomes "package_levels".
void TodaysGoalsAnalytics::SendExceptionPackageNoData(ContentType contentType, Text message) {
    SendDataException("package_" + EnumName(contentType), ExceptionReason::no_data, "", message);
}

// The source has no "package_" prefix here, so a parse error is told apart by its reason alone.
void TodaysGoalsAnalytics::SendExceptionPackageParse(ContentType contentType, Text message) {
    SendDataException(EnumName(contentType), ExceptionReason::parse_error, "", message);
}

// For a failure where the content type isn't known; the fixed source takes the place of its name.
void TodaysGoalsAnalytics::SendExceptionPackageParse(Text message) {
    SendDataException("unknown", ExceptionReason::parse_error, "", message);
}

// The reward's type goes out as the subject, while its id is part of the message. The message is
// shortened after it is joined: the fixed words before the id and the error take 35 of the 128
// units, so those two share at most 93, and a long error loses its end.
void TodaysGoalsAnalytics::SendExceptionRewardNonValid(TodaysGoalsRewardType rewardType, Text rewardId, Text message) {
    SendDataException("rewards", ExceptionReason::invalid_value, EnumName(rewardType),
                      "Non valid reward item, id " + rewardId + ", error: " + message + "}");
}

}  // namespace vellicor::goals
