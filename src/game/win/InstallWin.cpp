/*
 * Registers the frame components and binds the standard services for frames and for completed
 * stages and levels. Each function stands for itself, so a context can take just the bindings it
 * needs.
 */
#include "game/win/InstallWin.h"

#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/win/GroupCompleteHandlerDefault.h"
#include "game/win/LevelBorderDefault.h"
#include "game/win/WinBorder.h"
#include "game/win/WinHandlerDefault.h"

namespace vellicor::game {

void InstallWinClasses() {
    App().GetAssets().Registry().Add<LevelBorderDefault, GameBorderMaterialChanger>();
}

void InstallGameBorder(ContextBase& context) {
    // The template is fetched at once, not when the first border is made, so the assets must be
    // ready by now.
    context.Bind<GameWindowBorderProvider>(
        std::make_shared<GameWindowBorderProvider>(App().GetAssets().Get<Template>("win/LevelBorder")));
}

void InstallWinHandlers(ContextBase& context) {
    // These two are fallbacks outside the priorities: the resolver returns them when no registered
    // handler fits.
    context.Bind<GroupWinCallbackResolver>(std::make_shared<GroupWinCallbackResolver>(
        std::make_shared<WinHandlerDefault>(std::make_shared<DefaultGameWinAnimation>()),
        std::make_shared<GroupCompleteHandlerDefault>()));
}

void InstallWinScreenBorder(ContextBase& context) {
    context.Bind<WinScreenBorderProvider>(
        std::make_shared<WinScreenBorderProvider>(std::make_shared<DefaultWinScreenBorderProvider>()));
}

}  // namespace vellicor::game
