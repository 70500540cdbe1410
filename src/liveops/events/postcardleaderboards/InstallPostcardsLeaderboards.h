#pragma once

namespace vellicor::postcardleaderboards {

// Registers the classes that the type's settings and packages name.
void InstallPostcardsLeaderboardsClasses();

}  // namespace vellicor::postcardleaderboards
