/*
 * Puts the loading window together in separate steps: the component classes go into the registry,
 * the text aggregator and the window into a container, and the window is then joined to the
 * objects that draw it. StartLoadingWindow() fetches the window from the container, so
 * InstallLoadingWindow() has to come first.
 */
#include "app/loading/InstallLoading.h"

#include "app/loading/LoadingTextProviderAggregator.h"
#include "app/loading/LoadingWindow.h"
#include "app/loading/LoadingWindowViewController.h"
#include "app/loading/ScreenDissolve.h"
#include "core/di/ContextBase.h"
#include "core/localization/ILocalizationListener.h"
#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::app {

void InstallLoadingClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<LoadingWindowViewController, LoadingTextView, LoadingTextOffsets, ScreenDissolve>();
}

void InstallLoadingTexts(ContextBase& context) {
    context.Bind<LoadingTextProviderAggregator>(std::make_shared<LoadingTextProviderAggregator>());
}

void InstallLoadingWindow(ContextBase& context) {
    context.Bind<LoadingWindow>(std::make_shared<LoadingWindow>());
}

void StartLoadingWindow(ContextBase& context) {
    Node* application = App().GetScenes().PersistentRoot();
    auto* windows = application->GetInChildren<ui::WindowsManager>(true);
    // The persistent root must hold a windows manager, as it is used unchecked here. A
    // ScreenDissolve may be missing: LoadingWindow then changes without one.
    windows->Initialize(context.GetInstance<ILocalizationListener>().Get());
    context.GetInstance<LoadingWindow>()->Init(windows, application->GetInChildren<ScreenDissolve>(true));
}

}  // namespace vellicor::app
