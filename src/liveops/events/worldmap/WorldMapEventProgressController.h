#pragma once

#include <memory>
#include <optional>

#include "liveops/events/worldmap/records/WorldMapBalanceData.h"
#include "liveops/events/worldmap/records/WorldMapRecords.h"

namespace vellicor::worldmap {

class WorldMapEvent;

// The points of one event's map. They may be unlocked in any order. The map is won when none is locked any more, and
// complete when all their pictures are finished.
class WorldMapEventProgressController {
public:
    explicit WorldMapEventProgressController(WorldMapEvent& event) : _event(event) {}

    // The points keep their status by position. A map of another size is refused once the player has any progress.
    void ApplyBalance(std::shared_ptr<const WorldMapBalanceData> balance);
    void ForgetBalance() { _balance.reset(); }
    const WorldMapBalanceData* Balance() const { return _balance.get(); }  // may be null

    // Pays for a locked point. Returns whether the point is open now.
    bool TryUnlock(const std::string& levelId);
    void CompletePoint(const std::string& levelId);

    PointStatus GetStatus(const std::string& levelId) const;  // an unknown point is locked
    int PointsCount() const { return _balance ? static_cast<int>(_balance->Points.size()) : 0; }
    int UnlockedCount() const { return static_cast<int>(Points().size()) - CountOf(PointStatus::Locked); }
    float UnlockedFraction() const;
    int AvailablePointsCount() const;     // those that wait to be played, and those that the tickets would buy
    uint32_t CheapestLockedCost() const;  // 0 if none is locked
    // The first whose picture waits, else the first to fly to, whatever the tickets; the last one once all are finished.
    // It is empty for an event whose data is gone.
    std::string NextLevelId() const;
    bool IsWon() const { return _balance && CountOf(PointStatus::Locked) == 0; }
    bool IsAllCompleted() const { return _balance && CountOf(PointStatus::Finished) == PointsCount(); }

private:
    std::vector<WorldMapPointProgressDataModel>& Points() const;
    int CountOf(PointStatus status) const;
    std::optional<size_t> FindPoint(const std::string& levelId) const;
    std::vector<uint32_t> LockedCosts() const;  // the cheapest first
    bool HasProgress() const;
    void TryWin();

    WorldMapEvent& _event;
    std::shared_ptr<const WorldMapBalanceData> _balance;  // while it is set, the record has an entry for each point
};

}  // namespace vellicor::worldmap
