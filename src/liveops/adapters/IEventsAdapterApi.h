#pragma once

#include "engine/Math.h"
#include "engine/Object.h"
#include "liveops/events/core/EventPlayRequest.h"
#include "liveops/events/core/LevelResultData.h"

namespace vellicor::liveops {

// The colours in which a live event celebrates its levels.
struct EventWinScreenData {
    Color GradientTop, GradientCenter, GradientBottom, OverlayTop, OverlayBottom, ButtonFill, Shadow;
};

// From where an event's screen is opened.
enum class OpenPlacement { g_event_winscreen = 4, g_event_gamescreen = 5 };

// The way from the game to the live events. Without them there is none.
class IEventsAdapterApi : public Object {
public:
    using Boosters = std::map<std::string, std::string>;  // the names of the used ones, and how often

    // The event level being played; none outside events.
    virtual const EventPlayRequest* CurrentRequest() { return nullptr; }
    virtual void ResetCurrentEventPlayRequest() {}
    virtual std::shared_ptr<EventWinScreenData> GetWinScreenData() { return nullptr; }
    // False when there is nothing to open.
    virtual bool OpenEventScreen(const EventPlayRequest&, OpenPlacement) { return false; }

    // Levels of the main game, by their catalogue id in decimal and the number of their type.
    virtual void AnyLevelStarted(const std::string& id, int levelType) {}
    virtual void AnyLevelCompleted(const std::string& id, int levelType, const LevelResultData& additionalData) {}
    virtual void OnTotalCompletedLevelsCountChanged() {}
    virtual void ClientTutorialCompleted() {}

    // The current request's level.
    virtual void EventLevelProgressChanged(float progress) {}
    virtual void EventLevelCompleted(int timeSec, const Boosters& boosters) {}
};

}  // namespace vellicor::liveops
