#pragma once

#include <memory>

#include "screens/main/MainScreenPopupsProvider.h"

namespace vellicor::app {
class LoadingWindow;
}

namespace vellicor::adapters {

class EventsAdapterApi;

// Lets one popup at a time greet the player, and only on the bare gallery. The game's urgent popups come first, then
// those of the live events, of the tournaments, and the game's other ones.
class ModulesPopupPriorityManager : public screens::IModulesPopupPriorityManager {
public:
    ModulesPopupPriorityManager(Ref<screens::MainScreenPopupsProvider> popupsProvider, Ref<EventsAdapterApi> events,
                                Ref<app::LoadingWindow> loadingWindow);

    void Init() override;
    void Subscribe() override;
    void Unsubscribe() override;
    // The result also says "shown" while the gallery is covered, so that nothing else shows either.
    screens::ModulesPopupResult AttemptShowPopups() override;

private:
    screens::ModulesPopupResult AskInTurn(ui::IWindowsManager& windows, const Action& onClosed) const;
    void OnPopupRequested() { AttemptShowPopups(); }
    void OnLoadingWindowHidden();

    Ref<screens::MainScreenPopupsProvider> _popupsProvider;
    Ref<EventsAdapterApi> _events;
    Ref<app::LoadingWindow> _loadingWindow;
    bool _waitsForLoadingWindow = false;
    std::shared_ptr<Object> _attempt;  // lives while its popup is open; the close action of an older one does nothing
};

}  // namespace vellicor::adapters
