/*
 * Turns the configured conditions of an event into objects that watch for them, and reports when
 * all are met. SubControllerStartConditions creates one object for each key it knows, and
 * CommonEventStartConditions starts them and counts on their Reached events. A condition checks
 * its fact at the start and, if that doesn't hold yet, waits for a timer or a game event. As
 * everything may already hold, Reached can be raised inside Start, so listeners have to be added
 * before it.
 */
#include "liveops/events/core/common/StartConditions.h"

#include <algorithm>
#include <functional>

#include "engagement/gradual/IGradualController.h"
#include "liveops/events/core/IntegrationInterfaces.h"
#include "liveops/events/core/common/EventsTimerBehaviour.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::events {

// ---- One condition ----

void EventStartConditionBase::Start() {
    if (!std::exchange(_isStarted, true)) OnStart();
}

// A reached condition has already stopped watching in Reach, and one that never started has
// nothing to stop.
void EventStartConditionBase::Abort() {
    if (_isStarted && !_isReached) OnStop();
}

void EventStartConditionBase::Reach() {
    // The flag is set before the event is raised, because OnOneReached asks IsReached of every
    // condition while handling it.
    if (std::exchange(_isReached, true)) return;
    OnStop();
    Reached();
}

namespace {

constexpr int StartHour = 7;
constexpr uint32_t MostDays = 100 * 365;  // later than any event, and still a date

// Waits until the device's clock shows a date, which is worked out at the start.
class ConditionOfTime : public EventStartConditionBase {
public:
    // Takes a function and not a date, so that the install date and the UTC offset are read only
    // when the condition starts.
    ConditionOfTime(std::function<DateTime()> date, bool isStartDate)
        : _date(std::move(date)), _isStartDate(isStartDate) {}

    std::optional<DateTime> TryGetStartDate() const override { return _isStartDate ? _required : std::nullopt; }

private:
    void OnStart() override {
        _required = _date();
        // If the date has passed, Reach runs inside this call. OnStop then finds _timer still
        // null, and null is also what gets assigned.
        _timer = EventsTimerBehaviour::SetupTimer(*_required, this, [this] { Reach(); });
    }
    void OnStop() override { EventsTimerBehaviour::StopTimer(_timer); }

    std::function<DateTime()> _date;
    const bool _isStartDate;
    std::optional<DateTime> _required;
    EventsTimerBehaviour::Timer _timer;
};

// Waits for a fact of the game. If it doesn't hold at the start, each raise of an event is tested.
template <class... Args>
class ConditionOfFact : public EventStartConditionBase {
public:
    ConditionOfFact(std::function<bool()> holds, Ref<Object> source, Event<Args...>& changed,
                    std::function<bool(Args...)> holdsAfter)
        : _holds(std::move(holds)), _source(std::move(source)), _changed(changed), _holdsAfter(std::move(holdsAfter)) {}

private:
    void OnStart() override { _holds() ? Reach() : _changed.Add(this, &ConditionOfFact::OnChanged); }
    void OnStop() override {
        _isStopped = true;
        // _changed is a plain reference into the source, so it may be touched only while the
        // source lives.
        if (_source) _changed.Remove(this, &ConditionOfFact::OnChanged);
    }
    void OnChanged(Args... args) {
        // Tests the raised arguments, not the state of the source.
        if (!_isStopped && _holdsAfter(args...)) Reach();
    }

    std::function<bool()> _holds;
    Ref<Object> _source;  // owns the event
    Event<Args...>& _changed;
    std::function<bool(Args...)> _holdsAfter;
    bool _isStopped = false;
};

// Never calls Reach, so a list that contains it is never reached.
class ImpossibleCondition : public EventStartConditionBase {
    void OnStart() override {}
};

}  // namespace

// ---- All of them ----

void CommonEventStartConditions::Start() {
    if (std::exchange(_isStarted, true)) return;
    // A handler of Reached may release the last reference to this object while the loop still
    // runs.
    const auto heldDuringCall = weak_from_this().lock();
    // Without conditions nothing would ever call back, so the empty list is reached here: all_of
    // holds for an empty range.
    if (_conditions.empty()) return OnOneReached();
    // Loops over a copy, as a handler that runs during a condition's Start may replace _conditions
    // through Restart.
    for (const auto& condition : StartConditionList(_conditions)) {
        condition->Reached.Add(this, &CommonEventStartConditions::OnOneReached);
        condition->Start();
    }
}

// _isStarted stays set, so a later Start does nothing. Only Restart, with a new list, gets going
// again.
void CommonEventStartConditions::Abort() {
    if (!_isStarted || _isReached) return;
    for (const auto& condition : _conditions) {
        condition->Reached.RemoveAll(this);
        condition->Abort();
    }
}

void CommonEventStartConditions::Restart(StartConditionList conditions) {
    if (_isReached) return;
    // The old conditions must be silenced before the list is replaced, or they would go on calling
    // OnOneReached.
    Abort();
    _conditions = std::move(conditions);
    _isStarted = false;
    Start();
}

void CommonEventStartConditions::OnOneReached() {
    // The exchange is evaluated only once all conditions hold, so the flag isn't set early. With
    // three conditions, the first two calls stop at all_of and the third raises Reached.
    if (std::ranges::all_of(_conditions, &EventStartConditionBase::IsReached) && !std::exchange(_isReached, true)) {
        Reached();
    }
}

// Conditions that name no date, or haven't started, are passed over. If none names one, the result
// is empty.
std::optional<DateTime> CommonEventStartConditions::TryGetStartDate() const {
    std::optional<DateTime> earliest;
    for (const auto& condition : _conditions) {
        const std::optional<DateTime> date = condition->TryGetStartDate();
        if (date && (!earliest || *date < *earliest)) earliest = date;
    }
    return earliest;
}

// ---- Making them ----

void SubControllerStartConditions::Initialize(Ref<platform::IJexoAppInfo> appController,
                                              Ref<IEventsAdapterTutorial> adapterTutorial,
                                              Ref<IEventsAdapterLevels> adapterLevels,
                                              Ref<engagement::IGradualController> gradualController) {
    // Has to run before GetConditions: Create uses the app controller and both adapters directly.
    // Only the gradual controller may be null.
    _appController = std::move(appController);
    _adapterTutorial = std::move(adapterTutorial);
    _adapterLevels = std::move(adapterLevels);
    _gradualController = std::move(gradualController);
}

StartConditionList SubControllerStartConditions::GetConditions(const EventConditions& input, bool useGradual,
                                                               EventConditions* unknown) const {
    const bool isGradual = useGradual && _gradualController && _gradualController->IsControllerActive();
    StartConditionList conditions;
    for (const auto& [key, value] : input) {
        const auto kind = static_cast<EventConditionType>(key);
        // A skipped Levels key is not reported as unknown. If it was the only key, the list is
        // empty and counts as reached at once.
        if (kind == EventConditionType::Levels && isGradual) continue;
        if (auto condition = Create(kind, value)) {
            conditions.push_back(std::move(condition));
        } else if (unknown) {
            (*unknown)[key] = value;
        }
    }
    return conditions;
}

std::shared_ptr<EventStartConditionBase> SubControllerStartConditions::Create(EventConditionType kind,
                                                                              uint32_t value) const {
    using platform::JexoSessionState;
    switch (kind) {
        case EventConditionType::DateLocal:
            return std::make_shared<ConditionOfTime>([value] { return FromUnixTimestamp(value); }, true);
        case EventConditionType::DateUtc:
            // The timer compares with the device's clock, so the offset is added: at UTC+2, 12:00
            // UTC becomes 14:00.
            return std::make_shared<ConditionOfTime>([value] { return FromUnixTimestamp(value) + LocalUtcOffset(); }, true);
        case EventConditionType::Days: {
            const auto date = [app = _appController, days = std::min(value, MostDays)] {
                // Counts from 7:00 on the day of the install, whatever its hour. Installed on 3
                // March at 22:40, a value of 2 gives 5 March, 7:00, while 0 gives a time already
                // past, which is reached at once.
                return app->InstallDate().Date().AddHours(StartHour).AddDays(days);
            };
            return std::make_shared<ConditionOfTime>(date, false);
        }
        case EventConditionType::Levels:
            return std::make_shared<ConditionOfFact<uint32_t>>(
                [levels = _adapterLevels, value] { return levels->CompletedLevelsCount() >= value; }, _adapterLevels,
                _adapterLevels->CompletedLevelsCountChanged, [value](uint32_t count) { return count >= value; });
        case EventConditionType::Sessions: {
            const auto holds = [app = _appController, value] { return app->SessionNumber() >= int64_t{value}; };
            return std::make_shared<ConditionOfFact<JexoSessionState>>(
                holds, dynamic_cast<Object*>(_appController.Get()), _appController->SessionStateChanged,
                [holds](JexoSessionState state) { return state == JexoSessionState::started && holds(); });
        }
        case EventConditionType::Tutorial:
            return std::make_shared<ConditionOfFact<>>(
                [tutorial = _adapterTutorial] { return tutorial->IsTutorialCompleted(); }, _adapterTutorial,
                _adapterTutorial->TutorialCompleted, [] { return true; });
        case EventConditionType::ImpossibleToLaunch:
            return std::make_shared<ImpossibleCondition>();
    }
    // Tells GetConditions that the key is of no known kind.
    return nullptr;
}

}  // namespace vellicor::events
