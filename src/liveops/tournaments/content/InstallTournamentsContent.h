#pragma once

namespace vellicor::tournaments {

// Registers the bundle's root assets, the themed controls, the leaderboards and the promo popups.
void InstallTournamentsContentClasses();

}  // namespace vellicor::tournaments
