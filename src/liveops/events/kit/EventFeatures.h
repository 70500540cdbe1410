#pragma once

#include "liveops/events/core/EventTypeFeatures.h"
#include "liveops/events/kit/EventTypeInfo.h"

// The features that every type offers to the framework. Each follows the type's rules, and asks the events' hooks.
namespace vellicor::events {

class KitController;
class KitEvent;

// Lets the levels of the main game reach the events, if their mode counts.
class AnyLevelFeature : public IEventTypeFeatureAnyLevels, public IEventTypeFeatureScorePoints {
public:
    explicit AnyLevelFeature(KitController& controller) : _controller(controller) {}

    using Data = const std::shared_ptr<Object>&;
    void AnyLevelStarted(const AnyLevel& level) override { Hear(LevelMoment::Started, level, nullptr); }
    void AnyLevelCompleted(const AnyLevel& level, Data data) override { Hear(LevelMoment::Won, level, data); }
    void AnyLevelPreLose(const AnyLevel& level, Data data) override { Hear(LevelMoment::PreLose, level, data); }
    void AnyLevelLose(const AnyLevel& level, Data data) override { Hear(LevelMoment::Lost, level, data); }
    void LevelScorePointsAchieved(const AnyLevel& level, uint32_t points, Data data) override {
        Hear(LevelMoment::Scored, level, data, points);
    }

private:
    void Hear(LevelMoment moment, const AnyLevel& level, Data data, uint32_t points = 0) const;
    bool Counts(LevelMoment moment, int mode) const;

    KitController& _controller;
};

class ReminderFeature : public IEventTypeFeatureNotifications {
public:
    explicit ReminderFeature(KitController& controller) : _controller(controller) {}

    std::vector<EventNotificationData> GetNotifications() override;

private:
    KitController& _controller;
};

// Opens the event that a link names by its id, or else the first one that opens.
class DeeplinkFeature : public IEventTypeFeatureDeeplink {
public:
    explicit DeeplinkFeature(KitController& controller);

    bool TryOpenByDeeplink(const EventDeeplink& deeplink) override;

private:
    struct Outcome {
        std::shared_ptr<KitEvent> Event;  // that is named in the report
        bool IsOpened = false;
    };

    Outcome OpenById(uint32_t eventId) const;
    Outcome OpenAny() const;
    bool IsReady(const KitEvent& event) const;
    bool IsUnlocked(const KitEvent& event) const;
    bool Open(KitEvent& event) const;

    KitController& _controller;
    const DeeplinkRules& _rules;
};

}  // namespace vellicor::events
