#pragma once

#include <algorithm>
#include <vector>

#include "engine/Event.h"
#include "engine/Log.h"
#include "screens/main/MainWindowServices.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::screens {

// A feature that greets the player with a popup over the gallery.
class IPopupProvider {
public:
    virtual ~IPopupProvider() = default;
    Event<> RequestShowPopup;  // it has something to show
    // A provider that shows a popup owes one call of onClosed; no other popup comes until then.
    virtual ModulesPopupResult TryShowPopup(ui::IWindowsManager& windowsManager, const Action& onClosed) = 0;
};

// Says whether a feature is asked before or after the live events and tournaments.
enum class ModulePopupOptions { None = 0, AfterModulePopups = 1, BeforeModulePopups = 2 };

// The registry of the game's own popups. A feature adds its provider when it starts, and keeps it alive.
class MainScreenPopupsProvider : public Object, public IPopupProvider {
public:
    void AddProvider(const Ref<IPopupProvider>& provider, ModulePopupOptions options = ModulePopupOptions::None) {
        (options == ModulePopupOptions::BeforeModulePopups ? _before : _after).push_back(provider);
        provider->RequestShowPopup.AddCall(this, [this] { RequestShowPopup(); });
    }

    void RemoveProvider(const Ref<IPopupProvider>& provider) {
        std::erase(_before, provider);
        std::erase(_after, provider);
        provider->RequestShowPopup.RemoveAll(this);
    }

    // These ask the providers of one group in the order in which they were added, until one shows a popup.
    ModulesPopupResult TryShowPreModulePopup(ui::IWindowsManager& windowsManager, const Action& onClosed) {
        return AskEach(_before, windowsManager, onClosed);
    }
    ModulesPopupResult TryShowPopup(ui::IWindowsManager& windowsManager, const Action& onClosed) override {
        return AskEach(_after, windowsManager, onClosed);
    }

private:
    using Providers = std::vector<Ref<IPopupProvider>>;

    static ModulesPopupResult AskEach(Providers providers, ui::IWindowsManager& windows, const Action& onClosed) {
        const auto* gallery = windows.GetTop();
        for (const Ref<IPopupProvider>& provider : providers) {
            if (!provider) continue;
            ModulesPopupResult result;
            // One that fails doesn't silence the next, unless it has covered the gallery already.
            Contain([&] { result = provider->TryShowPopup(windows, onClosed); });
            if (result.Shown || windows.GetTop() != gallery) return result;
        }
        return {};
    }

    Providers _before, _after;
};

}  // namespace vellicor::screens
