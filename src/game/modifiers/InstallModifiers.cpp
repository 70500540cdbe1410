/*
 * Binds new, empty registries for the modifiers of play, setup, opening and analytics, and
 * separately the wrapper for live ones. InstallBoard binds the same four registry types with
 * objects of its own.
 */
#include "game/modifiers/InstallModifiers.h"

#include "core/di/ContextBase.h"
#include "game/modifiers/AnalyticsModifierCollection.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/modifiers/ModifiersWrapper.h"
#include "game/modifiers/OpenGameModifiers.h"
#include "game/modifiers/SetupModifiers.h"

namespace vellicor::game {

void InstallModifiers(ContextBase& context) {
    context.Bind<GameplayModifiersProvider>(std::make_shared<GameplayModifiersProvider>());
    context.Bind<SetupModifiersProvider>(std::make_shared<SetupModifiersProvider>());
    context.Bind<OpenGameModifiersProvider>(std::make_shared<OpenGameModifiersProvider>());
    context.Bind<AnalyticsModifierCollection>(std::make_shared<AnalyticsModifierCollection>());
}

void InstallLiveModifiers(ContextBase& context) {
    // Binding alone doesn't make the controller: the wrapper's ModifierController() stays null
    // until its OnInitialize has run.
    context.Bind<ModifiersWrapper>(std::make_shared<ModifiersWrapper>());
}

}  // namespace vellicor::game
