/*
 * Connects the tools that know this game to the rest: window classes to the asset registry, the
 * overrider of tunable values to the context, and the game's pages to the debug menu.
 */
#include "devtools/InstallGameTools.h"

#include "app/config/VellicorAbController.h"
#include "core/di/ContextBase.h"
#include "devtools/ab/OverrideAbParamsWindow.h"
#include "devtools/cheats/CheatsController.h"
#include "devtools/cheats/EditorOnly.h"
#include "devtools/cheats/VellicorDbgPirkItem.h"
#include "devtools/events/PostcardPirkItem.h"
#include "devtools/menu/PirkController.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"

namespace vellicor::devtools {

void InstallGameToolsClasses() {
    App().GetAssets().Registry().Add<OverrideAbParamsWindow, EditorBanner>();
}

void InstallAbParamsOverrider(core::ContextBase& context) {
    // The overrider works on this controller, so the context must be able to supply it by now.
    // Users ask for the interface, under which the overrider is bound.
    const auto controller = context.GetInstance<app::VellicorAbController>();
    context.BindWithImplementation<app::IAbParamsOverrider>(std::make_shared<AbParamsOverrider>(controller));
}

void AddGamePages() {
    PirkController::Add(std::make_shared<VellicorDbgPirkItem>());
    PirkController::Add(std::make_shared<CheatsController>());
    PirkController::Add(std::make_shared<PostcardPirkItem>());
}

}  // namespace vellicor::devtools
