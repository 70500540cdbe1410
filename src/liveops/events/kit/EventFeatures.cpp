/*
 * Connects the framework's level, reminder and link calls to the events of one type, as the type's
 * rules direct. Levels are filtered by moment and game mode before the controller hears of them.
 * Reminders are planned over all willing events together, then given their texts. A link is
 * matched by target, tried on one event or on several in turn, and reported whether or not a
 * screen opened.
 */
#include "liveops/events/kit/EventFeatures.h"

#include "liveops/events/core/common/EventDeeplink.h"
#include "liveops/events/core/common/EventsTimerBehaviour.h"
#include "liveops/events/kit/KitController.h"

namespace vellicor::events {

void AnyLevelFeature::Hear(LevelMoment moment, const AnyLevel& level, Result result, uint32_t points) const {
    if (Counts(moment, level.Mode)) _controller.OnMainLevel({level, moment, result, points});
}

bool AnyLevelFeature::Counts(LevelMoment moment, int mode) const {
    const AnyLevelRules& rules = _controller.Info().Levels;
    // A moment that the type doesn't list is dropped here, whatever the mode, so HearsEveryStart
    // has no effect unless Started is listed too.
    if (std::ranges::count(rules.Hears, moment) == 0) return false;
    if (moment == LevelMoment::Started && rules.HearsEveryStart) return true;
    const KitSetup& setup = _controller.Setup();
    const std::vector<int>& modes = moment == LevelMoment::Scored ? setup.ScoreGameModes : setup.CountedGameModes;
    // With the modes 2 and 5, a level of mode 5 counts and one of mode 3 doesn't. With no modes at
    // all, the rule decides for every level alike.
    return modes.empty() ? rules.NoModesMeansAll : std::ranges::count(modes, mode) > 0;
}

std::vector<EventNotificationData> ReminderFeature::GetNotifications() {
    std::vector<std::shared_ptr<KitEvent>> events = _controller.KitEvents();
    // Filter before the subjects are built: a planned reminder refers to its subject by index, and
    // that index must fit both lists.
    std::erase_if(events, [](const auto& event) { return !event->WantsReminders(); });
    std::vector<ReminderSubject> subjects;
    for (const auto& event : events) {
        subjects.push_back({FromUnixTimestamp(event->StartDate()), FromUnixTimestamp(event->FinishDate()),
                            event->HasFlag(EventFlag::ScreenShown), event->HasProgress()});
    }
    std::vector<EventNotificationData> notifications;
    for (const PlannedReminder& planned : PlanReminders(_controller.Info().Reminders, subjects, DateTime::Now())) {
        KitEvent& event = *events[planned.Subject];
        // The system draws these texts, and shapes Arabic itself.
        notifications.push_back({.NotificationId = planned.Row->Id,
                                 .TimeUnixSec = ToUnixTimestamp(planned.Time),
                                 .Title = event.Texts().Get(planned.Row->TitleKey, {.Fix = false}),
                                 .Text = event.Texts().Get(planned.Row->TextKey, {.Fix = false}),
                                 .EventType = event.Info().Id,
                                 .EventId = event.EventId()});
    }
    return notifications;
}

DeeplinkFeature::DeeplinkFeature(KitController& controller)
    : _controller(controller), _rules(controller.Info().Deeplink) {}

bool DeeplinkFeature::TryOpenByDeeplink(const EventDeeplink& deeplink) {
    // A link for another target leaves no report, so that another feature's link isn't counted as
    // a failure here.
    if (!deeplink.IsValid || deeplink.Target != _rules.Target) return false;
    const std::optional<uint32_t> eventId = deeplink.EventIdParameter();
    const Outcome outcome = eventId ? OpenById(*eventId) : OpenAny();
    // An event in the outcome doesn't mean success: a refused or unopened event may be named here
    // with IsOpened false. Without an event the report carries the id 0.
    if (outcome.Event) {
        outcome.Event->Report().Deeplink(deeplink.OriginalDeeplink, outcome.IsOpened);
    } else {
        EventsCoreAnalytics::Deeplink(_controller.Info().AnalyticsMeta(0), deeplink.OriginalDeeplink, false);
    }
    return outcome.IsOpened;
}

DeeplinkFeature::Outcome DeeplinkFeature::OpenById(uint32_t eventId) const {
    const std::shared_ptr<KitEvent> event = _controller.FindKitEvent(eventId);
    if (event && IsReady(*event) && IsUnlocked(*event)) return {event, Open(*event)};
    // IsOpened stays false. The event is null if the id is unknown, or if the type doesn't name
    // refused events.
    return {_rules.ReportsRefusedEvent ? event : nullptr};
}

DeeplinkFeature::Outcome DeeplinkFeature::OpenAny() const {
    for (const std::shared_ptr<KitEvent>& event : _controller.KitEvents()) {
        if (!IsReady(*event)) continue;
        if (!IsUnlocked(*event)) {
            // If the first event is locked and the second is open, this rule decides whether the
            // second is tried at all.
            if (_rules.LockedEndsSearch) break;
        } else if (Open(*event)) {
            // This contact is made only after a screen has opened, and only when the link named no
            // event.
            if (_rules.Onboarding == DeeplinkRules::Contact::AfterSearch) {
                event->Onboarding().On(OnboardingTrigger::DeeplinkClick);
            }
            return {event, true};
        }
    }
    return {};
}

bool DeeplinkFeature::IsReady(const KitEvent& event) const {
    if (_rules.NeedsLaunch && !event.IsCanShowFullUi()) return false;
    // The finish second itself is already too late.
    if (_rules.NeedsTimeLeft && LocalNowUnix() >= event.FinishDate()) return false;
    return event.CanOpenByLink();
}

bool DeeplinkFeature::IsUnlocked(const KitEvent& event) const {
    using enum DeeplinkRules::Unlock;
    // Passed is the stricter demand, as it asks the gate for a pass; otherwise it is enough that
    // the gate isn't locked.
    if (_rules.NeedsUnlock == Passed) return event.Gradual().IsPassed();
    return _rules.NeedsUnlock == NotNeeded || !event.Gradual().IsLocked();
}

bool DeeplinkFeature::Open(KitEvent& event) const {
    // This contact comes before the attempt, so it is made even if the screen then fails to open.
    if (_rules.Onboarding == DeeplinkRules::Contact::BeforeOpening) {
        event.Onboarding().On(OnboardingTrigger::DeeplinkClick);
    }
    return _controller.Screens().TryOpenEventScreen(event, _rules.Placement);
}

}  // namespace vellicor::events
