/*
 * Joins the balance, which knows the ids and costs of the points, with the event's record, which
 * knows their status. The two are matched by position, and ApplyBalance brings them into line
 * before any point can be found. Unlocking spends tickets and may win the map, and finishing the
 * last picture completes it. Without a balance no point is found, so nothing can be unlocked or
 * finished.
 */
#include "liveops/events/worldmap/WorldMapEventProgressController.h"

#include <fmt/format.h>

#include "liveops/events/worldmap/WorldMapEvent.h"

namespace vellicor::worldmap {

// The points belong to the event's record, so even a const method gets them open to change.
// Whoever changes them has to see to the save.
std::vector<WorldMapPointProgressDataModel>& WorldMapEventProgressController::Points() const {
    return _event.Data().Points;
}

// ---- Changes ----

void WorldMapEventProgressController::ApplyBalance(std::shared_ptr<const WorldMapBalanceData> balance) {
    const size_t count = balance->Points.size();
    // An empty record, or one without progress, takes on the new size. With 10 points recorded, 12
    // in the balance and 3 tickets in the wallet, the new balance is refused and the one before
    // it, if any, stays in use.
    if (!Points().empty() && Points().size() != count && HasProgress()) {
        const uint32_t id = _event.EventId();
        return _event.Info().ReportFailure(
            "progress", LogicErrorReason, fmt::format("ev_{}_points_count", id),
            fmt::format("ev {}. progress points {} != balance points {}", id, Points().size(), count));
    }
    _balance = std::move(balance);
    // Compared before the resize, since afterwards the sizes always agree.
    bool isChanged = Points().size() != count;
    Points().resize(count);
    for (size_t i = 0; i < count; ++i) {
        const std::string& levelId = _balance->Points[i].LevelId;
        // Writes the new id and compares the old one with it. The |= has no short circuit, so
        // every id is written even after a change was found. The status stays with the position,
        // whatever its new id.
        isChanged |= std::exchange(Points()[i].LevelId, levelId) != levelId;
    }
    if (isChanged) _event.SaveProgress();
    // A game that stopped after the last point was saved, but before the win was, gets its award
    // here in the next run.
    TryWin();
}

bool WorldMapEventProgressController::TryUnlock(const std::string& levelId) {
    const std::optional<size_t> index = FindPoint(levelId);
    if (!index) return false;
    // A point that is already open costs nothing more.
    if (Points()[*index].Status != PointStatus::Locked) return true;
    const uint32_t cost = _balance->Points[*index].Cost;
    // Exactly enough will do: 30 tickets buy a point that costs 30. As this is tested first, the
    // status never changes for a point that can't be paid for.
    if (_event.Wallet().Balance() < cost) return false;
    // Set before the tickets are spent. The other way round, a game that stops after the save
    // would have taken the tickets and left the point locked.
    Points()[*index].Status = PointStatus::Unlocked;
    _event.Wallet().TrySpend(cost);  // its one save holds the point too
    TryWin();
    return true;
}

void WorldMapEventProgressController::CompletePoint(const std::string& levelId) {
    const std::optional<size_t> index = FindPoint(levelId);
    // Marks the point and looks at its old status in one step. A picture that is played again
    // returns here, so it neither saves nor completes the map a second time.
    if (!index || std::exchange(Points()[*index].Status, PointStatus::Finished) == PointStatus::Finished) return;
    _event.SaveProgress();
    if (IsAllCompleted()) _event.Lifecycle().OnCompleted();
}

// The award comes before the flag: claiming it twice changes nothing, but a flag without it would lose it for good.
void WorldMapEventProgressController::TryWin() {
    if (!IsWon() || _event.Meta().HasFlag(WorldMapEventFlags::Won)) return;
    _event.Awards().Claim();
    _event.Meta().SetFlag(WorldMapEventFlags::Won);
    _event.SaveFlags();
    // Comes last, so the event already counts as won for whatever this sets off.
    _event.OnWon();
}

// ---- Questions ----

PointStatus WorldMapEventProgressController::GetStatus(const std::string& levelId) const {
    const std::optional<size_t> index = FindPoint(levelId);
    return index ? Points()[*index].Status : PointStatus::Locked;
}

float WorldMapEventProgressController::UnlockedFraction() const {
    // Without a balance the count of points is 0, so the test also prevents a division by zero.
    // With 4 of 10 points open this is 0.4.
    return _balance ? static_cast<float>(UnlockedCount()) / static_cast<float>(PointsCount()) : 0;
}

int WorldMapEventProgressController::AvailablePointsCount() const {
    if (!_balance) return 0;
    int count = CountOf(PointStatus::Unlocked);
    uint64_t total = 0;
    // Buys in thought from the cheapest up, which gives the most points. With 16 tickets and costs
    // of 5, 10 and 20 the totals are 5, 15 and 35, so two are added. The total has 64 bits, so
    // large costs can't wrap it.
    for (uint32_t cost : LockedCosts()) count += (total += cost) <= _event.Wallet().Balance();
    return count;
}

uint32_t WorldMapEventProgressController::CheapestLockedCost() const {
    const std::vector<uint32_t> costs = LockedCosts();
    return costs.empty() ? 0 : costs.front();
}

std::string WorldMapEventProgressController::NextLevelId() const {
    // The whole map is searched for an unlocked point before any locked one is considered. For
    // finished, locked, unlocked the answer is the third point.
    for (PointStatus status : {PointStatus::Unlocked, PointStatus::Locked}) {
        const auto point = std::ranges::find(Points(), status, &WorldMapPointProgressDataModel::Status);
        if (point != Points().end()) return point->LevelId;
    }
    return Points().empty() ? "" : Points().back().LevelId;
}

std::vector<uint32_t> WorldMapEventProgressController::LockedCosts() const {
    std::vector<uint32_t> costs;
    // The count is 0 without a balance, so the balance is not touched then.
    for (int i = 0; i < PointsCount(); ++i) {
        if (Points()[i].Status == PointStatus::Locked) costs.push_back(_balance->Points[i].Cost);
    }
    std::ranges::sort(costs);
    return costs;
}

int WorldMapEventProgressController::CountOf(PointStatus status) const {
    return static_cast<int>(std::ranges::count(Points(), status, &WorldMapPointProgressDataModel::Status));
}

std::optional<size_t> WorldMapEventProgressController::FindPoint(const std::string& levelId) const {
    // Point numbers start at 1, and 0 stands for no such point. Number 3 is index 2.
    const uint32_t number = _balance ? _balance->GetPointNumber(levelId) : 0;
    return number > 0 ? std::optional<size_t>(number - 1) : std::nullopt;
}

bool WorldMapEventProgressController::HasProgress() const {
    // Tickets may all be spent, so the present amount alone proves nothing. This reads the record
    // and not the balance, so it also works before the first one is applied.
    return _event.Data().Tickets > 0 || _event.Data().TicketsEarnedEver || UnlockedCount() > 0;
}

}  // namespace vellicor::worldmap
