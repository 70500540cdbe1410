/*
 * Tells the event's logic whether its screen is busy, and builds the ranked list of members.
 */
#include "liveops/events/teamgoal/TeamGoalEventUiDataProvider.h"

#include <tuple>

namespace vellicor::teamgoal {

namespace {

// More jewels rank higher, then the earlier last jewel, then the smaller id.
bool RanksLower(const TeamGoalEventPlayerDataModel& x, const TeamGoalEventPlayerDataModel& y) {
    return std::tie(x.JewelsFound, y.JewelsFoundTime, y.Id) < std::tie(y.JewelsFound, x.JewelsFoundTime, x.Id);
}

}  // namespace

bool TeamGoalEventUiDataProvider::IsScreenBusy() const {
    const ITeamGoalEventScreen* screen = EventScreenController.Get();
    // Without a screen there is nothing to wait for, so this is false.
    return screen && (screen->IsAnyAnimationPlaying() || !screen->IsLevelReady());
}

TeamGoalEventUiDataProvider::Players TeamGoalEventUiDataProvider::Leaderboard(const TeamGoalEventDataModel& data) {
    Players players = data.HasNames() ? data.Players : Players();
    std::ranges::sort(players, RanksLower);
    // The sort puts the lowest member first, so places count down from the size: four members get
    // 4, 3, 2, 1.
    for (size_t place = players.size(); auto& player : players) {
        player.PlaceRuntime = static_cast<TeamGoalPlayerPlace>(place--);
    }
    return players;
}

}  // namespace vellicor::teamgoal
