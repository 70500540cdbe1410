#pragma once

namespace vellicor::daily {

// Tells the assets about the components of the daily challenge's screens.
void InstallDailyChallengeUiClasses();

}  // namespace vellicor::daily
