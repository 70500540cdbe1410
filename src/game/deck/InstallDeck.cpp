/*
 * Adds the deck's component classes to the application's asset registry, so the application and
 * its assets must exist by then.
 */
#include "game/deck/InstallDeck.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/analytics/DeckSwipeAnalyticsController.h"
#include "game/deck/StandardDeck.h"

namespace vellicor::game {

void InstallDeckClasses() {
    App().GetAssets().Registry().Add<StandardDeck, DeckSwipeAnalyticsController>();
}

}  // namespace vellicor::game
