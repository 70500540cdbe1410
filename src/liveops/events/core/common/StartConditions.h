#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/DateTime.h"
#include "engine/Event.h"
#include "liveops/events/core/records/MasterConfig.h"

namespace vellicor::engagement {
class IGradualController;
}
namespace vellicor::platform {
class IJexoAppInfo;
}

namespace vellicor::events {

class IEventsAdapterLevels;
class IEventsAdapterTutorial;

// Watches one fact that an event needs for its launch. It starts only once, even if it was aborted.
class EventStartConditionBase : public Object {
public:
    Event<> Reached;  // may be raised inside Start

    void Start();
    void Abort();
    bool IsStarted() const { return _isStarted; }
    bool IsReached() const { return _isReached; }

    // A condition that names a date returns it once started, on the device's clock.
    virtual std::optional<DateTime> TryGetStartDate() const { return std::nullopt; }

protected:
    virtual void OnStart() = 0;  // calls Reach, or begins to watch
    virtual void OnStop() {}     // stops watching: the condition was reached or aborted
    void Reach();

private:
    bool _isStarted = false, _isReached = false;
};
using StartConditionList = std::vector<std::shared_ptr<EventStartConditionBase>>;

// Is reached when all of its conditions are, and then stays so.
class CommonEventStartConditions : public Object {
public:
    explicit CommonEventStartConditions(StartConditionList conditions) : _conditions(std::move(conditions)) {}

    Event<> Reached;  // may be raised inside Start and Restart

    void Start();
    void Abort();
    void Restart(StartConditionList conditions);  // does nothing once reached
    bool IsStarted() const { return _isStarted; }
    bool IsReached() const { return _isReached; }
    std::optional<DateTime> TryGetStartDate() const;  // the earliest that a condition names

private:
    void OnOneReached();

    StartConditionList _conditions;
    bool _isStarted = false, _isReached = false;
};

// Turns the start conditions of a configuration into objects.
class SubControllerStartConditions : public Object {
public:
    void Initialize(Ref<platform::IJexoAppInfo> appController, Ref<IEventsAdapterTutorial> adapterTutorial,
                    Ref<IEventsAdapterLevels> adapterLevels, Ref<engagement::IGradualController> gradualController);

    // With `useGradual`, an active gradual launch takes the place of the Levels condition. Keys of no known kind are
    // left out, and copied to `unknown`.
    StartConditionList GetConditions(const EventConditions& input, bool useGradual = false,
                                     EventConditions* unknown = nullptr) const;

private:
    std::shared_ptr<EventStartConditionBase> Create(EventConditionType kind, uint32_t value) const;

    Ref<platform::IJexoAppInfo> _appController;
    Ref<IEventsAdapterTutorial> _adapterTutorial;
    Ref<IEventsAdapterLevels> _adapterLevels;
    Ref<engagement::IGradualController> _gradualController;
};

}  // namespace vellicor::events
