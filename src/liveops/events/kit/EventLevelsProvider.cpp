/*
 * Passes level requests from events to the game, stamped with the event's identity, and routes the
 * game's reports back by the event id in the request. An event may be gone by the time a report
 * arrives, so each report looks it up again. A lost start or completion is told to the controller,
 * while lost progress or a lost defeat is dropped.
 */
#include "liveops/events/kit/EventLevelsProvider.h"

#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/kit/KitController.h"

namespace vellicor::events {

void EventLevelsProvider::RequestLevel(const KitEvent& event, EventPlayRequest request) const {
    request.EventType = event.Info().Id;
    request.EventId = event.EventId();
    request.EventAnalyticsId = event.Report().Meta().AnalyticsId;
    // A request for any level keeps the segment that the caller has set.
    if (!request.UseAnyLevel()) request.Segment = event.Segment();
    const OwnLevelWords& words = event.Info().OwnLevels;
    request.AnalyticsMode = words.Mode;
    // The prefix \"ev\" and level 7 give \"ev7\". Without a prefix the caller's own value stays.
    if (!words.NumPrefix.empty()) request.AnalyticsNum = words.NumPrefix + std::to_string(request.LevelNum);
    RequestLevelStart(request);
}

storage::Bytes EventLevelsProvider::GetBytesFromLevelPack(uint32_t eventId, uint32_t fileHash) {
    const auto event = _controller.FindKitEvent(eventId);
    const auto package = event ? event->Package(EventPackageType::Levels) : std::nullopt;
    // An unknown event, an event without a level package and a file that isn't in the package all
    // give empty bytes.
    if (!package) return {};
    return _controller.Core().Packages->GetKivResourceBytes(*package, fileHash).value_or(storage::Bytes{});
}

void EventLevelsProvider::EventLevelStarted(const EventPlayRequest& request) {
    const auto event = _controller.FindKitEvent(request.EventId);
    if (!event) return _controller.OnLevelWithoutEvent("EventLevelStarted", request.EventId);
    event->OnEventLevelStarted(request);
}

void EventLevelsProvider::EventLevelProgressChanged(const EventPlayRequest& request, float progress) {
    if (const auto event = _controller.FindKitEvent(request.EventId)) event->OnEventLevelProgress(request, progress);
}

void EventLevelsProvider::EventLevelCompleted(const EventPlayRequest& request, const EventLevelResult& result) {
    const auto event = _controller.FindKitEvent(request.EventId);
    if (!event) return _controller.OnLevelWithoutEvent("EventLevelCompleted", request.EventId);
    event->OnEventLevelCompleted(request, result);
}

void EventLevelsProvider::EventLevelLose(const EventPlayRequest& request, const EventLevelResult& result) {
    if (const auto event = _controller.FindKitEvent(request.EventId)) event->OnEventLevelLost(request, result);
}

void EventLevelsProvider::ClearEventsLevelsProgress(bool onlyLevelsInProgress) {
    // Each event clears its own progress; the flag is passed on unchanged.
    for (const auto& event : _controller.KitEvents()) event->ClearLevelsProgress(onlyLevelsInProgress);
}

}  // namespace vellicor::events
