/*
 * Presents several providers as one by joining their lists, and passes on their requests to
 * refresh the badges. Nothing is cached: each query asks the providers again.
 */
#include "engagement/modifiers/ModifierController.h"

#include <algorithm>
#include <iterator>

namespace vellicor::engagement {

ModifierController::ModifierController(std::vector<std::shared_ptr<IModifierProvider>> modifierProviders,
                                       std::vector<std::shared_ptr<IModifierUiProvider>> modifierUiProviders,
                                       std::vector<std::shared_ptr<IModifierProgressController>> progressControllers)
    : _modifierProviders(std::move(modifierProviders)),
      _modifierUiProviders(std::move(modifierUiProviders)),
      _progressControllers(std::move(progressControllers)) {
    // Walks the member, because the parameter has been moved from and is no longer usable.
    for (const auto& provider : _modifierUiProviders) {
        provider->ModifierBadgesUpdateRequired.Add(this, &ModifierController::OnBadgesUpdateRequired);
    }
}

std::vector<ModifierData> ModifierController::GetModifiers(const JexoId& moduleId) {
    std::vector<ModifierData> all;
    for (const auto& provider : _modifierProviders) {
        // Duplicates are kept, and the order matters to ModifiersApplier: on 10, adding 5 and then
        // doubling gives 30, while doubling first gives 25.
        std::ranges::copy(provider->GetModifiers(moduleId), std::back_inserter(all));
    }
    return all;
}

std::vector<ModifierBadgeDataPair> ModifierController::GetAllModifierBadges() {
    std::vector<ModifierBadgeDataPair> all;
    for (const auto& provider : _modifierUiProviders) {
        std::ranges::copy(provider->GetAllModifierBadges(), std::back_inserter(all));
    }
    return all;
}

}  // namespace vellicor::engagement
