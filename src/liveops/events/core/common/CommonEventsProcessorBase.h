#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "liveops/events/core/EventTypeProviders.h"
#include "liveops/events/core/records/MasterConfig.h"

namespace vellicor::events {

// One event of a type, as its processor and its screen opener see it.
class ICommonEventInstance : public Object {
public:
    virtual uint32_t EventId() const = 0;
    virtual bool IsLevelsValid() const = 0;
    virtual bool IsCanShowBanner() const = 0;
    virtual bool IsCanShowFullUi() const = 0;  // all packages are there and valid, so the screen can open
    Event<> CanShowFullUi;                     // raised when that becomes true

    virtual void Initialize() = 0;
    virtual void UpdateConfig(const MasterConfigEvent& config) = 0;  // also called with an unchanged one
};

// What a type has stored about an event that the configuration names.
enum class StoredEventState {
    Present,        // it is new, running, or over but still to be shown
    Removed,        // it was marked as removed when an earlier configuration lacked it
    FullyFinished,  // it was cleared away, and is not marked as removed
};

// Keeps the events of one type. For each event of a configuration it decides whether to skip, restore, update or create
// it. It never drops an event by itself: an event ends by asking for MoveToFullyFinished.
template <class T>
class CommonEventsProcessorBase : public Object, public IEventTypeProviderEventsStates {
public:
    explicit CommonEventsProcessorBase(uint32_t eventTypeId) : _eventTypeId(eventTypeId) {}

    uint32_t EventTypeId() const { return _eventTypeId; }
    Event<> OnEventCollectionModified;

    // Returns a copy, in the order of creation, since an event may end while the caller walks the list.
    std::vector<std::shared_ptr<T>> Events() const { return _events; }

    std::shared_ptr<T> GetEvent(uint32_t eventId) const {
        const auto found = std::ranges::find(_events, eventId, [](const auto& event) { return event->EventId(); });
        return found == _events.end() ? nullptr : *found;
    }

    void SetEvents(const std::vector<MasterConfigEvent>& configs) {
        OnBeforeSetEvents();
        MarkEventsFinishedAsRemoved(configs);
        for (const MasterConfigEvent& config : configs) SetEvent(config);
    }

    void MoveToFullyFinished(T& event) {
        const std::shared_ptr<T> held = GetEvent(event.EventId());
        MoveEventToFullyFinished(event);
        std::erase(_events, held);
        OnEventCollectionModified();
    }

    void InvokeLaunched(uint32_t eventId, uint32_t segment) const { EventLaunched(_eventTypeId, eventId, segment); }
    void InvokeFinished(uint32_t eventId, uint32_t segment) const { EventFinished(_eventTypeId, eventId, segment); }
    void InvokeLevelsValidated(uint32_t eventId, uint32_t segment) const {
        EventLevelsValidated(_eventTypeId, eventId, segment);
    }

    bool IsLevelsValidated(uint32_t eventId) override {
        const std::shared_ptr<T> event = GetEvent(eventId);
        return event && event->IsLevelsValid();
    }

    std::vector<EventPlayInfo> GetEventsInfos() override {
        std::vector<EventPlayInfo> infos;
        for (const std::shared_ptr<T>& event : Events()) {
            if (const std::optional<EventPlayInfo> info = GetEventInfo(*event)) infos.push_back(*info);
        }
        return infos;
    }

protected:
    virtual std::optional<EventPlayInfo> GetEventInfo(T& event) = 0;  // nothing if it can't be played now
    virtual void OnBeforeSetEvents() {}
    // Marks the stored events that the list lacks. The list is empty if the configuration has no event of the type.
    virtual void MarkEventsFinishedAsRemoved(const std::vector<MasterConfigEvent>& presentedConfigs) = 0;
    virtual bool IsConfigValid(const MasterConfigEvent& config) = 0;
    virtual void WorkWithInvalidConfig(const MasterConfigEvent& config) {}
    virtual StoredEventState GetStoredState(const MasterConfigEvent& config) = 0;
    virtual void RestoreRemovedEvent(const MasterConfigEvent& config) = 0;
    virtual std::shared_ptr<T> CreateEventInstance(const MasterConfigEvent& config) = 0;
    virtual void MoveEventToFullyFinished(T& event) = 0;

private:
    void SetEvent(const MasterConfigEvent& config) {
        if (!IsConfigValid(config)) return WorkWithInvalidConfig(config);
        const StoredEventState stored = GetStoredState(config);
        if (stored == StoredEventState::FullyFinished) return;
        if (stored == StoredEventState::Removed) RestoreRemovedEvent(config);
        if (const std::shared_ptr<T> known = GetEvent(config.Id())) return known->UpdateConfig(config);

        const std::shared_ptr<T> created = CreateEventInstance(config);
        _events.push_back(created);
        created->Initialize();
        OnEventCollectionModified();
    }

    const uint32_t _eventTypeId;
    std::vector<std::shared_ptr<T>> _events;
};

}  // namespace vellicor::events
