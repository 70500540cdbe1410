#pragma once

namespace vellicor::tournaments {

// Registers the components and assets of the banner, the cards, the popups and the calibration screen.
void InstallTournamentsUiClasses();

}  // namespace vellicor::tournaments
