#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/EnumNames.h"
#include "liveops/events/core/Constants.h"
#include "liveops/events/core/OpenPlacement.h"
#include "liveops/events/core/records/EventRecords.h"
#include "liveops/events/core/records/MasterConfig.h"
#include "platform/analytics/HandledReasons.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::events {

// Analytics sends the names of these.
enum class EventState { wait = 1, active, completed, time_out, disappeared, terminated };  // and NewEventState
enum class EventShowState { ready, loading };
enum class EventFinishReason { win, time };
enum class EventScreenType {
    g_event_reward,
    g_event_tutorial,
    g_event_time_over,
    g_event_win,
    g_event_no_connection,
    g_event_smth_wrong,
    g_event_full_storage,
    ge_screen,
    lo_avatar_prom,
    lo_avatar_reward,
    g_promo_popup,
    g_locked_popup,
};
enum class ScreenActionType { play, ok = 2, back, contact_us, tutorial, apply, later, close };  // and ContinueAction
enum class WidgetActionType { open };
using ExceptionReason = platform::GameHandledReason;

// These two can't be enumerators, since their names are keywords.
inline constexpr const char* NewEventState = "new";
inline constexpr const char* ContinueAction = "continue";

// A parameter that is given as a member of one of the enumerations above, or as a word of an event type's own.
struct AnalyticsWord {
    AnalyticsWord() = default;
    AnalyticsWord(std::string text) : Text(std::move(text)) {}
    AnalyticsWord(const char* text) : Text(text) {}
    template <class E>
        requires std::is_enum_v<E>
    AnalyticsWord(E member) : Text(EnumName(member)) {}

    std::string Text;
};

// Who an analytics event is about. The default is the framework itself.
struct AnalyticsEventMeta {
    uint32_t EventId = 0;
    std::string EventTypeName = CoreModule::Name;
    std::string ModuleVersion = CoreModule::Version;
    std::string AnalyticsId;

    static AnalyticsEventMeta Of(const MasterConfigEventMeta& meta, std::string typeName, std::string version) {
        return {meta.EventId, std::move(typeName), std::move(version), meta.AnalyticsId};
    }
};

// The analytics of all live events, so that every type reports the same names with the same parameters. The additions
// of a caller come last, and never replace a parameter.
struct EventsCoreAnalytics {
    using Meta = AnalyticsEventMeta;
    using Additions = platform::EventArgs;
    using Text = const std::string&;
    using Word = const AnalyticsWord&;

    // ---- Failures ----
    static void GameHandledException(Text module, Text version, Text source, Word reason, Text subject, Text message);
    static void GameHandledExceptionInternal(Text source, ExceptionReason reason, Text subject, Text message);
    static void DownloadError(const Meta& meta, Text subject, Word reason, Text message, Text url,
                              const Additions& additions = {});
    static void ValidationError(const Meta& meta, Text subject, Text message, const Additions& additions = {});

    // ---- The framework ----
    static void DownloadSuccess(const Meta& meta, uint32_t timeS, float spaceMb, Text url, EventPackageType category,
                                bool isUpdate);
    static void ShowLoading(const Meta& meta);
    static void AvailabilityChanged(const Meta& type, bool isEnabled, bool tempDisabled, bool allowsNewEvents);

    // ---- The life of an event ----
    static void EventStateChanged(const Meta& meta, uint32_t segment, Word state, Text message = {},
                                  const Additions& additions = {});
    static void EventStart(const Meta& meta, uint32_t segment, const Additions& additions = {});
    static void EventRestart(const Meta& meta, uint32_t segment, uint32_t attempt, const Additions& additions = {});
    static void EventFinish(const Meta& meta, uint32_t segment, Word reason, uint32_t stage,
                            const Additions& additions = {});
    static void StageFinish(const Meta& meta, uint32_t segment, uint32_t stage, uint32_t timeS,
                            const Additions& additions = {});
    static void ProgressChanged(const Meta& meta, uint32_t segment, const Additions& additions = {});
    // The claimed things are pairs of a name and a number, such as "award" and its id, or "Hints" and their amount.
    using Claimed = std::vector<std::pair<std::string, uint32_t>>;
    static Claimed ClaimedOf(std::optional<uint32_t> awardId, const std::vector<EventsReward>& rewards = {});
    static void RewardClaim(const Meta& meta, uint32_t segment, uint32_t timeS, const Claimed& claimed,
                            const Additions& additions = {});

    // ---- Levels ----
    static void LevelStart(const EventPlayRequest& request, const Meta& meta, uint32_t segment, uint32_t stage,
                           const Additions& additions = {});
    static void LevelFinish(const EventPlayRequest& request, const Meta& meta, uint32_t segment, uint32_t stage,
                            const Boosters& boosters, uint32_t timeS, const Additions& additions = {});
    static void LevelLose(const EventPlayRequest& request, const Meta& meta, uint32_t segment, uint32_t stage,
                          const Boosters& boosters, uint32_t timeS, const Additions& additions = {});

    // ---- What the player sees and does ----
    static void Screen(const Meta& meta, uint32_t segment, Word type, Word placement, const Additions& additions = {});
    static void ScreenAction(const Meta& meta, uint32_t segment, Word type, Word action,
                             const Additions& additions = {});
    // An empty banner type is sent as "standard".
    static void ShowBanner(const Meta& meta, uint32_t segment, Word state, Text bannerType = {},
                           const Additions& additions = {});
    static void ClickBanner(const Meta& meta, uint32_t segment, Word state, Text bannerType = {},
                            const Additions& additions = {});
    static void WidgetShow(const Meta& meta, const Additions& additions = {});
    static void WidgetAction(const Meta& meta, Word action, const Additions& additions = {});
    static void Deeplink(const Meta& meta, Text url, bool isAccepted, const Additions& additions = {});
    static void Onboarding(const Meta& meta, Text step, uint16_t totalSteps, const Additions& additions = {});
};

// Reports that a banner is shown: once in a session, when it first has the focus.
class CommonEventBannerAnalytics : public Object {
public:
    CommonEventBannerAnalytics(AnalyticsEventMeta meta, std::function<uint32_t()> getSegment,
                               std::function<platform::EventArgs()> getAdditions = {});

    virtual void ResetSessionFlag();  // a new session has begun
    virtual void OnFocusChanged(bool isFocus);
    virtual void SetBannerState(const AnalyticsWord& state) { _state = state; }
    virtual void SetBannerType(std::string bannerType) { _bannerType = std::move(bannerType); }
    virtual void SendBannerShow();

private:
    AnalyticsEventMeta _meta;
    std::function<uint32_t()> _getSegment;
    std::function<platform::EventArgs()> _getAdditions;
    AnalyticsWord _state;
    std::string _bannerType;
    bool _isSentInThisSession = false, _isFocus = false;
};

}  // namespace vellicor::events
