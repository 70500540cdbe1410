#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::variants {

// The variants of the deck, of the screen's design and of the board's rules, and the timers of the adverts in a level.
void InstallBoardVariantClasses();

void InstallDeckParams(core::ContextBase& context);
void StartDeckParams(core::ContextBase& context);

void InstallTabletDesign(core::ContextBase& context);
void StartTabletDesign(core::ContextBase& context);  // after the deck's start, since it builds on that layout

void InstallSoftPieces(core::ContextBase& context);
void StartSoftPieces(core::ContextBase& context);

void InstallMagnetGrid(core::ContextBase& context);
void StartMagnetGrid(core::ContextBase& context);

void InstallFirstInterstitial(core::ContextBase& context);
void StartFirstInterstitial(core::ContextBase& context);

void InstallPauseTimer(core::ContextBase& context);

}  // namespace vellicor::variants
