/*
 * Tests a balance against the rules that the map relies on, such as nonzero costs and unique ids,
 * and finds a point's place by its level.
 */
#include "liveops/events/worldmap/records/WorldMapBalanceData.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

namespace vellicor::worldmap {

namespace {

// Name ids end up in text keys, so only small Latin letters, digits and underscores pass:
// "old_town2" is valid, while "Old town" and an empty text are not.
bool IsValidNameId(const std::string& nameId) {
    return !nameId.empty() && nameId.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") == std::string::npos;
}

}  // namespace

std::string WorldMapBalanceData::Fault() const {
    if (TicketsPerWin == 0) return "tickets-per-win-zero";
    if (TicketsPerRewarded == 0) return "tickets-per-rewarded-zero";
    if (Points.empty()) return "points-empty";
    if (Points.size() > MostPoints) return "points-too-many";
    std::set<std::string> levelIds, nameIds;
    for (size_t i = 0; i < Points.size(); ++i) {
        const auto& [levelId, cost, nameId] = Points[i];
        if (levelId.empty()) return fmt::format("level-id-empty[{}]", i);
        // insert() gives false for an id that is already in the set, so the later of two equal
        // points is reported: the same level at indexes 0 and 3 gives index 3. GetPointNumber()
        // relies on this rule, as it finds only the first match.
        if (!levelIds.insert(levelId).second) return fmt::format("level-id-duplicate[{}]: {}", i, levelId);
        if (cost == 0) return fmt::format("cost-zero[{}]", i);
        if (!IsValidNameId(nameId)) return fmt::format("name-id-invalid[{}]: '{}'", i, nameId);
        if (!nameIds.insert(nameId).second) return fmt::format("name-id-duplicate[{}]: {}", i, nameId);
    }
    return {};
}

uint32_t WorldMapBalanceData::GetPointNumber(const std::string& levelId) const {
    const auto found = std::ranges::find(Points, levelId, &WorldMapBalancePoint::LevelId);
    // The distance from the start is an index from 0, so the third point gives 2 + 1 = 3, and 0
    // stays free for a missing level.
    return found == Points.end() ? 0 : static_cast<uint32_t>(found - Points.begin()) + 1;
}

}  // namespace vellicor::worldmap
