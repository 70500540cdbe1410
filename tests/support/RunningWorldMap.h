#pragma once

#include "liveops/events/worldmap/WorldMapController.h"

namespace vellicor::tests {

// Returns the newest world map event that has launched, or null.
inline std::shared_ptr<worldmap::WorldMapEvent> RunningWorldMap() {
    const worldmap::WorldMapController* type = worldmap::WorldMapController::Instance();
    std::shared_ptr<worldmap::WorldMapEvent> newest;
    if (!type) return nullptr;
    for (const auto& event : type->Events()) newest = event->IsCanShowFullUi() ? event : newest;
    return newest;
}

// Visits the first points of its map without playing them, and leaves the tickets as they are.
inline void VisitPoints(worldmap::WorldMapEvent& event, size_t count) {
    for (const worldmap::WorldMapBalancePoint& point : std::span(event.Balance()->Points).first(count)) {
        if (event.Progress().GetStatus(point.LevelId) == worldmap::PointStatus::Locked) {
            event.Wallet().Set(event.Wallet().Balance() + point.Cost);
        }
        event.Progress().TryUnlock(point.LevelId);
        event.Progress().CompletePoint(point.LevelId);
    }
}

}  // namespace vellicor::tests
