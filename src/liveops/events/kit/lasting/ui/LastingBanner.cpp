/*
 * Refreshes an active banner from the event's mode, its win and its packages, around what the base
 * class fills in.
 */
#include "liveops/events/kit/lasting/ui/LastingBanner.h"

namespace vellicor::events {

void LastingBanner::FillActive() {
    auto& event = _event->As<LastingEvent>();
    if (_currency) _currency->GetNode()->SetActive(event.Mode() == LevelsMode::Currency && !event.IsWon());
    EventBanner::FillActive();

    // Without a text of its own for the won name, a won event keeps the play text.
    const bool offersToOpen = event.IsWon() && !event.Texts().Own(_wonName).empty();
    if (_buttonText) _buttonText->SetNewKey(event.Info().Texts.Prefix + (offersToOpen ? _wonName : _playName));

    const bool isLoaded = event.Packages().IsAllPackagesLoaded();
    event.BannerAnalytics().SetBannerState(isLoaded ? EventShowState::ready : EventShowState::loading);
}

}  // namespace vellicor::events
