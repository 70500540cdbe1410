#pragma once

namespace vellicor::leaderboards {

// Registers the parts that the leaderboards of tournaments and of postcard events share.
void InstallLeaderboardClasses();

}  // namespace vellicor::leaderboards
