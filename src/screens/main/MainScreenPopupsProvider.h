#pragma once

#include <set>
#include <vector>

#include "engine/Event.h"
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
    MainScreenPopupsProvider();

    void AddProvider(const Ref<IPopupProvider>& provider, ModulePopupOptions options = ModulePopupOptions::None);
    void RemoveProvider(const Ref<IPopupProvider>& provider);

    // Asks a source of popups, unless it or its popup has failed before in this gallery: it would be due again at once.
    ModulesPopupResult Ask(const void* source, ui::IWindowsManager& windowsManager,
                           const std::function<ModulesPopupResult()>& tryShow);
    void ForgetFailures() { _failed.clear(); }  // with every new gallery

    // These ask the providers of one group in the order in which they were added, until one shows a popup.
    ModulesPopupResult TryShowPreModulePopup(ui::IWindowsManager& windowsManager, const Action& onClosed) {
        return AskEach(_before, windowsManager, onClosed);
    }
    ModulesPopupResult TryShowPopup(ui::IWindowsManager& windowsManager, const Action& onClosed) override {
        return AskEach(_after, windowsManager, onClosed);
    }

private:
    using Providers = std::vector<Ref<IPopupProvider>>;

    ModulesPopupResult AskEach(Providers providers, ui::IWindowsManager& windows, const Action& onClosed);

    Providers _before, _after;
    std::set<const void*> _failed;
    const void* _lastSource = nullptr;
    const ui::IWindowController* _lastPopup = nullptr;  // only to compare with
};

}  // namespace vellicor::screens
