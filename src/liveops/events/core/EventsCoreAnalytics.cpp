/*
 * Turns what happens in live events into named analytics events with a list of arguments. Most
 * public methods put their own arguments in a list and pass it to SendAbout, which adds the
 * event's id and type, and then to SendWithVersion, which adds the module version and the caller's
 * additions and sends the result. Handled exceptions bypass both helpers, as they are not about
 * one live event. CommonEventBannerAnalytics sits on top and limits how often a banner's show is
 * reported within a session.
 */
#include "liveops/events/core/EventsCoreAnalytics.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/extensions/TextExtensions.h"
#include "platform/analytics/ShortText.h"

namespace vellicor::events {

namespace {

using Args = platform::EventArgs;

// Takes args by value, since it extends them. The order of the result is the event's own
// arguments, then module_ver, then the additions.
void SendWithVersion(const char* name, const AnalyticsEventMeta& meta, Args args, const Args& additions = {}) {
    args.emplace_back("module_ver", meta.ModuleVersion);
    for (const auto& addition : additions) {
        // An addition never replaces an argument with the same name: if the event already has
        // "stage", an added "stage" is dropped. The check also sees additions appended earlier in
        // this loop, so of two with one name the first wins. The same holds for "module_ver",
        // which is in the list before the loop starts.
        if (std::ranges::count(args, addition.first, &Args::value_type::first) == 0) args.push_back(addition);
    }
    platform::TalvenorAnalytics::SendEvent(name, args);
}

// Nearly every event begins with who it is about.
void SendAbout(const char* name, const AnalyticsEventMeta& meta, const Args& own, const Args& additions = {}) {
    // With no arguments of its own, an event still carries uid, lo_type and module_ver;
    // ShowLoading relies on this.
    Args args{{"uid", meta.EventId}, {"lo_type", meta.EventTypeName}};
    args.insert(args.end(), own.begin(), own.end());
    SendWithVersion(name, meta, std::move(args), additions);
}

// Works for any range of name and value pairs whose parts fmt can print, so boosters and claimed
// rewards share one format.
template <class Pairs>
std::string FormatToString(const Pairs& pairs) {
    std::string text;
    // The comma goes before each pair but the first, which is known by the text still being empty.
    // Pairs a=1 and b=2 give "a:1,b:2", and an empty range gives an empty text. Names are not
    // escaped, so a name with a comma or a colon would make the text ambiguous.
    for (const auto& [name, value] : pairs) text += fmt::format("{}{}:{}", text.empty() ? "" : ",", name, value);
    return text;
}

// Levels are reported under the id of the event that the request names, whatever id the caller's
// meta holds. The change is made to a copy, so the caller's meta stays as it was.
AnalyticsEventMeta OfRequest(AnalyticsEventMeta meta, const EventPlayRequest& request) {
    meta.EventId = request.EventId;
    return meta;
}

// Shared by LevelFinish and LevelLose, so a won and a lost level carry the same arguments and
// differ only in the event's name. The segment is the one the caller passes, not request.Segment.
Args LevelEndArgs(const EventPlayRequest& request, uint32_t segment, uint32_t stage, const Boosters& boosters,
                  uint32_t timeS) {
    return {{"time_1s", timeS},
            {"level_num", request.LevelNum},
            {"level_id", request.LevelId},
            {"boosters", FormatToString(boosters)},
            {"segment_id", segment},
            {"stage", stage},
            {"difficulty_level", request.Difficulty}};
}

Args BannerArgs(uint32_t segment, const AnalyticsWord& state, const std::string& bannerType) {
    // An empty banner type is reported as "standard". Shows and clicks both get their arguments
    // here, so they can be matched by the same values.
    return {{"segment_id", segment}, {"state", state.Text}, {"type", bannerType.empty() ? "standard" : bannerType}};
}

}  // namespace

// ---- Failures ----

void EventsCoreAnalytics::GameHandledException(Text module, Text version, Text source, Word reason, Text subject,
                                               Text message) {
    // The list is sent directly, without uid, lo_type or module_ver. The version comes from the
    // caller, because the failure may belong to a module other than this one.
    Args args{
        {"module", module}, {"version", version}, {"source", platform::EndOfText(source)}, {"reason", reason.Text}};
    // An empty subject or message is left out altogether instead of being sent as an empty value.
    if (!subject.empty()) args.emplace_back("object", subject);
    if (!message.empty()) args.emplace_back("message", platform::StartOfText(message));
    platform::TalvenorAnalytics::SendEvent("game_handled_exception", args);
}

// For failures of the framework itself: fills in its module name and version, so callers pass only
// what went wrong.
void EventsCoreAnalytics::GameHandledExceptionInternal(Text source, ExceptionReason reason, Text subject,
                                                       Text message) {
    GameHandledException(CoreModule::Name, CoreModule::Version, source, reason, subject, message);
}

void EventsCoreAnalytics::DownloadError(const Meta& meta, Text subject, Word reason, Text message, Text url,
                                        const Additions& additions) {
    SendAbout("lo_download_error", meta,
              {{"object", subject}, {"reason", reason.Text}, {"message", message}, {"url", url}}, additions);
}

void EventsCoreAnalytics::ValidationError(const Meta& meta, Text subject, Text message, const Additions& additions) {
    SendAbout("lo_validation_error", meta, {{"object", subject}, {"message", message}}, additions);
}

// ---- The framework ----

void EventsCoreAnalytics::DownloadSuccess(const Meta& meta, uint32_t timeS, float spaceMb, Text url,
                                          EventPackageType category, bool isUpdate) {
    // NameOf gives null for a value that is not in the table. The category is then sent as its
    // number, so the report of a download isn't lost; a known name is sent in lower case.
    const std::string* categoryName = EnumTableOf<EventPackageType>().NameOf(static_cast<long long>(category));
    SendAbout("lo_package_download_success", meta,
              {{"time_1s", timeS},
               {"disk_space", spaceMb},
               {"url", url},
               {"category", categoryName ? ToLowerInvariant(*categoryName) : std::to_string(uint32_t(category))},
               {"update", isUpdate ? "true" : "false"}});
}

void EventsCoreAnalytics::ShowLoading(const Meta& meta) {
    SendAbout("lo_show_loading", meta, {});
}

// Describes an event type, not a single event. It therefore skips SendAbout and sends no uid.
void EventsCoreAnalytics::AvailabilityChanged(const Meta& type, bool isEnabled, bool tempDisabled,
                                              bool allowsNewEvents) {
    // A type that is not enabled is "off" even if it is also temporarily disabled. Whether new
    // events are allowed is reported separately: an enabled, temporarily disabled type that allows
    // them gives state "off_temp" and result "on".
    const char* state = !isEnabled ? "off" : tempDisabled ? "off_temp" : "on";
    SendWithVersion("lo_availability", type,
                    {{"lo_type", type.EventTypeName}, {"state", state}, {"result", allowsNewEvents ? "on" : "off"}});
}

// ---- The life of an event ----

void EventsCoreAnalytics::EventStateChanged(const Meta& meta, uint32_t segment, Word state, Text message,
                                            const Additions& additions) {
    // Lists uid and lo_type itself, because here the state comes first, while SendAbout would put
    // it after them.
    SendWithVersion("lo_state", meta,
                    {{"state", state.Text},
                     {"uid", meta.EventId},
                     {"lo_type", meta.EventTypeName},
                     {"segment_id", segment},
                     {"message", message}},
                    additions);
}

void EventsCoreAnalytics::EventStart(const Meta& meta, uint32_t segment, const Additions& additions) {
    SendAbout("lo_start", meta, {{"segment_id", segment}}, additions);
}

void EventsCoreAnalytics::EventRestart(const Meta& meta, uint32_t segment, uint32_t attempt,
                                       const Additions& additions) {
    SendAbout("lo_restart", meta, {{"segment_id", segment}, {"attempt_num", attempt}}, additions);
}

void EventsCoreAnalytics::EventFinish(const Meta& meta, uint32_t segment, Word reason, uint32_t stage,
                                      const Additions& additions) {
    SendAbout("lo_finish", meta, {{"reason", reason.Text}, {"stage", stage}, {"segment_id", segment}}, additions);
}

void EventsCoreAnalytics::StageFinish(const Meta& meta, uint32_t segment, uint32_t stage, uint32_t timeS,
                                      const Additions& additions) {
    SendAbout("lo_stage_finish", meta, {{"time_1s", timeS}, {"segment_id", segment}, {"stage", stage}}, additions);
}

void EventsCoreAnalytics::ProgressChanged(const Meta& meta, uint32_t segment, const Additions& additions) {
    SendAbout("lo_progress", meta, {{"segment_id", segment}}, additions);
}

// Sums the rewards by the name of their type and keeps the order in which the types first appear.
// With award id 7 and rewards of 50 and 20 of one type and 1 of another, the result has three
// entries: award with 7, the first type with 70, the second with 1. Without an award id there is
// no award entry, and no rewards then give an empty list.
EventsCoreAnalytics::Claimed EventsCoreAnalytics::ClaimedOf(std::optional<uint32_t> awardId,
                                                            const std::vector<EventsReward>& rewards) {
    Claimed claimed;
    if (awardId) claimed.emplace_back("award", *awardId);
    for (const EventsReward& reward : rewards) {
        const std::string name = EnumName(reward.RewardType);
        auto entry = std::ranges::find(claimed, name, &Claimed::value_type::first);
        // The new entry starts at 0, so the addition below serves new and known types alike. The
        // iterator is taken from emplace because growing the container can invalidate the old one.
        if (entry == claimed.end()) entry = claimed.emplace(entry, name, 0);
        entry->second += reward.Amount;
    }
    return claimed;
}

// Sends the claimed list as one text in message, such as "award:7" for an award without rewards.
// Callers can build the list with ClaimedOf.
void EventsCoreAnalytics::RewardClaim(const Meta& meta, uint32_t segment, uint32_t timeS, const Claimed& claimed,
                                      const Additions& additions) {
    SendAbout("lo_reward_claim", meta,
              {{"time_1s", timeS}, {"segment_id", segment}, {"message", FormatToString(claimed)}}, additions);
}

// ---- Levels ----

void EventsCoreAnalytics::LevelStart(const EventPlayRequest& request, const Meta& meta, uint32_t segment,
                                     uint32_t stage, const Additions& additions) {
    // The event id comes from the request, through OfRequest, but the segment and the stage come
    // from the caller. A start has no time or boosters to report, which is why LevelEndArgs is not
    // used.
    SendAbout("lo_level_start", OfRequest(meta, request),
              {{"level_num", request.LevelNum},
               {"level_id", request.LevelId},
               {"segment_id", segment},
               {"stage", stage},
               {"difficulty_level", request.Difficulty}},
              additions);
}

void EventsCoreAnalytics::LevelFinish(const EventPlayRequest& request, const Meta& meta, uint32_t segment,
                                      uint32_t stage, const Boosters& boosters, uint32_t timeS,
                                      const Additions& additions) {
    SendAbout("lo_level_finish", OfRequest(meta, request), LevelEndArgs(request, segment, stage, boosters, timeS),
              additions);
}

void EventsCoreAnalytics::LevelLose(const EventPlayRequest& request, const Meta& meta, uint32_t segment, uint32_t stage,
                                    const Boosters& boosters, uint32_t timeS, const Additions& additions) {
    SendAbout("lo_level_lose", OfRequest(meta, request), LevelEndArgs(request, segment, stage, boosters, timeS),
              additions);
}

// ---- What the player sees and does ----

void EventsCoreAnalytics::Screen(const Meta& meta, uint32_t segment, Word type, Word placement,
                                 const Additions& additions) {
    SendAbout("lo_screen", meta, {{"type", type.Text}, {"placement", placement.Text}, {"segment_id", segment}},
              additions);
}

void EventsCoreAnalytics::ScreenAction(const Meta& meta, uint32_t segment, Word type, Word action,
                                       const Additions& additions) {
    SendAbout("lo_screen_action", meta, {{"type", type.Text}, {"action", action.Text}, {"segment_id", segment}},
              additions);
}

void EventsCoreAnalytics::ShowBanner(const Meta& meta, uint32_t segment, Word state, Text bannerType,
                                     const Additions& additions) {
    SendAbout("lo_show_banner", meta, BannerArgs(segment, state, bannerType), additions);
}

void EventsCoreAnalytics::ClickBanner(const Meta& meta, uint32_t segment, Word state, Text bannerType,
                                      const Additions& additions) {
    SendAbout("lo_banner_click", meta, BannerArgs(segment, state, bannerType), additions);
}

void EventsCoreAnalytics::WidgetShow(const Meta& meta, const Additions& additions) {
    SendAbout("lo_widget", meta, {}, additions);
}

void EventsCoreAnalytics::WidgetAction(const Meta& meta, Word action, const Additions& additions) {
    SendAbout("lo_widget_action", meta, {{"action", action.Text}}, additions);
}

// The result is sent as the number 1 or 0, unlike the "on" and "off" of lo_availability.
void EventsCoreAnalytics::Deeplink(const Meta& meta, Text url, bool isAccepted, const Additions& additions) {
    SendAbout("lo_deeplink", meta, {{"url", url}, {"result", isAccepted ? 1 : 0}}, additions);
}

void EventsCoreAnalytics::Onboarding(const Meta& meta, Text step, uint16_t totalSteps, const Additions& additions) {
    SendAbout("lo_onboarding", meta, {{"step", step}, {"total_steps", totalSteps}}, additions);
}

// ---- CommonEventBannerAnalytics ----

CommonEventBannerAnalytics::CommonEventBannerAnalytics(AnalyticsEventMeta meta, std::function<uint32_t()> getSegment,
                                                       std::function<platform::EventArgs()> getAdditions)
    : _meta(std::move(meta)), _getSegment(std::move(getSegment)), _getAdditions(std::move(getAdditions)) {}

// To be called when a new session begins. A banner in focus at that moment is reported at once and
// counts as sent. One out of focus clears the flag, so it is reported when it next gains focus.
void CommonEventBannerAnalytics::ResetSessionFlag() {
    _isSentInThisSession = _isFocus;
    if (_isFocus) SendBannerShow();
}

void CommonEventBannerAnalytics::OnFocusChanged(bool isFocus) {
    _isFocus = isFocus;
    // The exchange runs only when focus is gained, so losing focus doesn't use up the session's
    // report. The first gain finds false, sets true and sends; further gains find true and send
    // nothing until ResetSessionFlag clears the flag.
    if (isFocus && !std::exchange(_isSentInThisSession, true)) SendBannerShow();
}

// The segment and the additions are asked for at each send, so they are current even if they
// changed after construction. _getSegment must hold a function, as calling an empty one throws;
// _getAdditions may be empty and then adds nothing.
void CommonEventBannerAnalytics::SendBannerShow() {
    EventsCoreAnalytics::ShowBanner(_meta, _getSegment(), _state, _bannerType,
                                    _getAdditions ? _getAdditions() : Args());
}

}  // namespace vellicor::events
