/*
 * A scripted event type for the tests of the events framework. It implements the providers and
 * three optional features in one object: queries are answered from public fields that a test sets,
 * and notable calls go through Note, which adds a line to the journal shared with the fixture.
 * Traits hold what must be known before the framework initializes the type, while the public
 * fields may change at any time afterwards. Setting Fails turns the calls that would write a line
 * into exceptions.
 */
#pragma once

#include <fmt/format.h>

#include <set>

#include "liveops/events/core/IEventTypeController.h"
#include "liveops/events/core/common/EventDeeplink.h"
#include "net/kiv/HashValue.h"

namespace vellicor::tests {

// An event type that writes down what it is told, each line beginning with its id, and answers what the test has set.
class SampleEventType : public events::EventTypeControllerBase,
                        public events::IEventTypeProviderUi,
                        public events::IEventTypeProviderLevels,
                        public events::IEventTypeProviderEventsStates,
                        public events::IEventTypeFeatureAnyLevels,
                        public events::IEventTypeFeatureDeeplink,
                        public events::IEventTypeFeatureNotifications {
public:
    struct Traits {
        uint32_t Id = 0;
        bool IsOn = true;
        bool RefusesTheCache = false;
        // Works once: SetEvents switches it off as it throws, so the next call succeeds.
        bool ThrowsOnEvents = false;
    };

    // Keeps a reference to the journal, which has to outlive the type.
    SampleEventType(Traits traits, std::vector<std::string>& journal) : _traits(traits), _journal(journal) {}

    std::vector<events::MasterConfigEvent> Events;
    std::vector<events::EventPlayInfo> Infos;
    std::vector<events::EventNotificationData> Reminders;
    storage::Bytes Catalog;
    std::set<uint32_t> EventsOver;
    uint32_t EventsWon = 0;
    // Used up by the next TryShowPopup, whether or not that call then throws.
    bool HasPopup = false;
    bool Fails = false;  // in whatever it would write down
    // What the framework passed with the last popup. The popup counts as open until the test calls
    // it.
    Action ClosePopup;

    std::string EventTypeName() const override { return fmt::format("type{}", _traits.Id); }
    uint32_t EventTypeId() const override { return _traits.Id; }
    std::string Version() const override { return "1.0"; }
    std::string ModuleDirectory() const override { return "sample"; }
    events::IEventTypeProviderUi& ProviderUi() override { return *this; }
    events::IEventTypeProviderLevels& ProviderLevels() override { return *this; }
    events::IEventTypeProviderEventsStates& ProviderEventsStates() override { return *this; }

    // Stores and writes down the events before it may throw, so a refused call still leaves both
    // behind. For type 111 and the events 5 and 6 the line is "111 events [5,6]".
    void SetEvents(const std::vector<events::MasterConfigEvent>& events) override {
        Events = events;
        Note(fmt::format("events [{}]", fmt::join(GetCachedEvents(), ",")));
        if (std::exchange(_traits.ThrowsOnEvents, false)) throw std::runtime_error("no events, please");
    }
    std::vector<uint32_t> GetCachedEvents() override {
        std::vector<uint32_t> ids;
        for (const auto& event : Events) ids.push_back(event.Id());
        return ids;
    }

    bool IsLevelsValidated(uint32_t) override { return true; }
    std::vector<events::EventPlayInfo> GetEventsInfos() override { return Infos; }
    uint32_t GetFinishedEventsCount(events::EventFinishFilter) override { return EventsWon; }
    bool IsOverForGood(uint32_t eventId) override { return EventsOver.contains(eventId); }

    std::string GetEventTitle(uint32_t eventId) override { return fmt::format("title {}", eventId); }
    std::shared_ptr<events::EventWinScreenData> GetWinScreenData(uint32_t) override { return nullptr; }
    std::shared_ptr<events::EventActionSheetData> GetActionSheetData(uint32_t) override { return nullptr; }
    // Offers one popup for each time that HasPopup is set. Note's result makes the answer true.
    bool TryShowPopup(Action onPopupClosed) override {
        if (!std::exchange(HasPopup, false)) return false;
        ClosePopup = onPopupClosed;
        return Note("popup");
    }
    // Writes the call down and then answers false, by negating Note's constant true.
    bool OpenEventScreen(uint32_t eventId, const std::string& placement, bool) override {
        return !Note(fmt::format("open {} from {}", eventId, placement));
    }

    // Serves Catalog under the hash of the name "catalog" whatever the first argument is. Other
    // names give empty bytes.
    storage::Bytes GetBytesFromLevelPack(uint32_t, uint32_t fileHash) override {
        return fileHash == net::HashValue::Hash("catalog") ? Catalog : storage::Bytes();
    }
    void EventLevelStarted(const events::EventPlayRequest& request) override { Note("started own " + request.LevelId); }
    void EventLevelCompleted(const events::EventPlayRequest& request, const events::EventLevelResult&) override {
        Note("completed own " + request.LevelId);
    }
    void AnyLevelStarted(const events::AnyLevel& level) override { Note(fmt::format("started mode {}", level.Mode)); }
    void AnyLevelCompleted(const events::AnyLevel& level, const events::AnyLevelResult& result) override {
        Note(fmt::format("completed mode {} with {} points", level.Mode, result.Score));
    }

    bool TryOpenByDeeplink(const events::EventDeeplink& link) override {
        // The target is compared first, so a link to another type leaves no line. Type 111 accepts
        // the target "type111".
        return link.Target == EventTypeName() && Note("link " + link.OriginalDeeplink);
    }
    std::vector<events::EventNotificationData> GetNotifications() override { return Reminders; }
    // Accepts whatever intent it is given, unlike the deeplink above, which has to name this type.
    bool TryOpenFromNotification(const events::EventNotificationIntent& intent) override {
        return Note("reminder " + intent.Data);
    }

protected:
    bool CheckIsEnabled() override { return _traits.IsOn; }
    void OnInitialize(bool& needClearConfig) override {
        needClearConfig = _traits.RefusesTheCache;
        // The pointer doesn't own the type, or the type would keep itself alive.
        const std::shared_ptr<SampleEventType> self(std::shared_ptr<void>(), this);
        // The pointer is not null but counts no owners, so the registered features are valid just
        // as long as this object lives.
        AddFeature<events::IEventTypeFeatureAnyLevels>(self);
        AddFeature<events::IEventTypeFeatureDeeplink>(self);
        AddFeature<events::IEventTypeFeatureNotifications>(self);
    }

private:
    // Throws before writing, so a failed call leaves no line. Otherwise it returns true, which
    // lets callers return it directly or chain it behind a condition.
    bool Note(const std::string& what) {
        if (Fails) throw std::runtime_error("not this event, please");
        _journal.push_back(fmt::format("{} {}", _traits.Id, what));
        return true;
    }

    Traits _traits;
    std::vector<std::string>& _journal;
};

}  // namespace vellicor::tests
