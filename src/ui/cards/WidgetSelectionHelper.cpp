/*
 * Chooses the kind of card for an event from the module's setup, the game mode and the event's
 * state. Each kind is first checked against its own list of modes, then the provider mode decides
 * which of the admitted kinds wins.
 */
#include "ui/cards/WidgetSelectionHelper.h"

#include <algorithm>

namespace vellicor::ui::cards {

WidgetSelectionHelper::WidgetType WidgetSelectionHelper::GetWidgetType(const JexoWidgetSetup* setup, int gameMode,
                                                                       bool eventHasProgress, bool isLocked) {
    using enum WidgetType;
    if (!setup) return None;
    auto admits = [&](const JexoWidgetSetup::GameModes& modes) {
        return !modes || std::ranges::count(*modes, gameMode) > 0;
    };
    // A locked event whose mode is not listed is treated like an open one: with the list {2} and
    // mode 1, the choice falls through to progress or promo.
    bool locked = isLocked && admits(setup->GameModeForLockedWidget);
    bool progress = admits(setup->GameModeForProgressWidget);
    bool promo = admits(setup->GameModeForPromoWidget);
    switch (setup->WidgetProviderMode) {
        case WidgetProviderMode::ForcePromo:
            return promo ? Promo : None;
        case WidgetProviderMode::ForceProgress:
            return progress ? Progress : None;
        case WidgetProviderMode::CheckGameMode:
            if (locked) return Locked;
            if (progress) return Progress;
            return promo ? Promo : None;
        case WidgetProviderMode::CheckEventProgress:
            if (locked) return Locked;
            // The progress list governs both outcomes here, and the promo list is not consulted.
            if (!progress) return None;
            return eventHasProgress ? Progress : Promo;
    }
    return None;
}

}  // namespace vellicor::ui::cards
