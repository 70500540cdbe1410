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

    using Result = const AnyLevelResult&;
    void AnyLevelStarted(const AnyLevel& level) override { Hear(LevelMoment::Started, level, {}); }
    void AnyLevelCompleted(const AnyLevel& level, Result result) override { Hear(LevelMoment::Won, level, result); }
    void AnyLevelPreLose(const AnyLevel& level, Result result) override { Hear(LevelMoment::PreLose, level, result); }
    void AnyLevelLose(const AnyLevel& level, Result result) override { Hear(LevelMoment::Lost, level, result); }
    void LevelScorePointsAchieved(const AnyLevel& level, uint32_t points, Result result) override {
        Hear(LevelMoment::Scored, level, result, points);
    }

private:
    void Hear(LevelMoment moment, const AnyLevel& level, Result result, uint32_t points = 0) const;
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
