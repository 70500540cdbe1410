/*
 * Keeps the popup providers in two ordered lists and asks them one by one until a popup appears.
 * Every question goes through Ask, which skips sources that have failed and notes who was asked
 * last, so that a window that breaks later can still be blamed on its source.
 */
#include "screens/main/MainScreenPopupsProvider.h"

#include <algorithm>

#include "engine/Log.h"
#include "ui/windows/core/BrokenWindow.h"

namespace vellicor::screens {

MainScreenPopupsProvider::MainScreenPopupsProvider() {
    ui::WindowBroke().AddCall(this, [this](const ui::IWindowController* window) {
        // A window can break after its source has returned, so the source is found by comparing
        // pointers.
        if (window == _lastPopup) _failed.insert(_lastSource);
    });
}

// None counts as after: only BeforeModulePopups selects the first list.
void MainScreenPopupsProvider::AddProvider(const Ref<IPopupProvider>& provider, ModulePopupOptions options) {
    (options == ModulePopupOptions::BeforeModulePopups ? _before : _after).push_back(provider);
    provider->RequestShowPopup.AddCall(this, [this] { RequestShowPopup(); });
}

void MainScreenPopupsProvider::RemoveProvider(const Ref<IPopupProvider>& provider) {
    std::erase(_before, provider);
    std::erase(_after, provider);
    provider->RequestShowPopup.RemoveAll(this);
}

ModulesPopupResult MainScreenPopupsProvider::Ask(const void* source, ui::IWindowsManager& windowsManager,
                                                 const std::function<ModulesPopupResult()>& tryShow) {
    if (_failed.contains(source)) return {};
    ModulesPopupResult result;
    try {
        // If this throws, the result keeps its defaults: nothing shown, cross promotion allowed.
        result = tryShow();
    } catch (...) {
        LogCurrentException();
        _failed.insert(source);
    }
    _lastSource = source;
    _lastPopup = windowsManager.GetTop();
    return result;
}

// The list is taken by value, so a provider may add or remove providers while it is asked without
// upsetting the loop.
ModulesPopupResult MainScreenPopupsProvider::AskEach(Providers providers, ui::IWindowsManager& windows,
                                                     const Action& onClosed) {
    const auto* gallery = windows.GetTop();
    for (const Ref<IPopupProvider>& provider : providers) {
        if (!provider) continue;
        const ModulesPopupResult result =
            Ask(provider.Get(), windows, [&] { return provider->TryShowPopup(windows, onClosed); });
        // One that fails doesn't silence the next, unless it has covered the gallery already.
        if (result.Shown || windows.GetTop() != gallery) return result;
    }
    return {};
}

}  // namespace vellicor::screens
