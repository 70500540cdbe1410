/*
 * Lets one popup at a time open over the gallery, chosen from sources that are asked in a fixed
 * order. AttemptShowPopups holds back while a popup is open, the gallery is covered or the loading
 * window is up; otherwise AskInTurn goes through the sources. _attempt marks a popup as open until
 * its closing callback clears it, and _waitsForLoadingWindow remembers to try again once the
 * loading window hides.
 */
#include "liveops/adapters/events/ModulesPopupPriorityManager.h"

#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "app/loading/LoadingWindow.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "liveops/adapters/events/EventsAdapterApi.h"
#include "screens/main/MainWindowController.h"
#include "screens/main/tooltips/TooltipsController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::adapters {

using screens::ModulesPopupResult;

namespace {

app::ITournamentsWrapper& TournamentPopups() {
    return app::OptionalService<app::ITournamentsWrapper>();
}

// A null top window also fails the cast, so an empty stack does not count as a bare gallery.
bool IsGalleryBare(ui::IWindowsManager& windows) {
    return dynamic_cast<screens::MainWindowController*>(windows.GetTop()) &&
           !ProjectContext::GetInstance<screens::TooltipsController>()->IsAnyTooltipVisible();
}

}  // namespace

ModulesPopupPriorityManager::ModulesPopupPriorityManager(Ref<screens::MainScreenPopupsProvider> popupsProvider,
                                                         Ref<EventsAdapterApi> events,
                                                         Ref<app::LoadingWindow> loadingWindow)
    : _popupsProvider(std::move(popupsProvider)),
      _events(std::move(events)),
      _loadingWindow(std::move(loadingWindow)) {}

// An _attempt left over from before would stop AttemptShowPopups at its first check from then on.
void ModulesPopupPriorityManager::Init() {
    _attempt = nullptr;  // a popup of the last scene may have gone without a word
    _popupsProvider->ForgetFailures();
}

void ModulesPopupPriorityManager::Subscribe() {
    // Keeps a second Subscribe from delivering each request twice. It also drops a pending wait
    // for the loading window.
    Unsubscribe();
    TournamentPopups().OnRequestShowPopUp.Add(this, &ModulesPopupPriorityManager::OnPopupRequested);
    _events->ShowPopupRequest.Add(this, &ModulesPopupPriorityManager::OnPopupRequested);
    _popupsProvider->RequestShowPopup.Add(this, &ModulesPopupPriorityManager::OnPopupRequested);
    _loadingWindow->OnHide.Add(this, &ModulesPopupPriorityManager::OnLoadingWindowHidden);
}

void ModulesPopupPriorityManager::Unsubscribe() {
    TournamentPopups().OnRequestShowPopUp.RemoveAll(this);
    if (_events) _events->ShowPopupRequest.RemoveAll(this);
    if (_popupsProvider) _popupsProvider->RequestShowPopup.RemoveAll(this);
    if (_loadingWindow) _loadingWindow->OnHide.RemoveAll(this);
    _waitsForLoadingWindow = false;
}

void ModulesPopupPriorityManager::OnLoadingWindowHidden() {
    if (!_waitsForLoadingWindow) return;
    // Whoever has hidden it may go on to a level at once.
    App().GetMainThread().Post(WhileAlive(this, [this] {
        // The flag is tested again because Unsubscribe may have cleared it before this task ran.
        // It is cleared ahead of the attempt, which may need to set it once more.
        if (std::exchange(_waitsForLoadingWindow, false)) AttemptShowPopups();
    }));
}

ModulesPopupResult ModulesPopupPriorityManager::AttemptShowPopups() {
    const auto windows = ProjectContext::TryGetInstance<ui::WindowsManager>();
    // Shown is true here although this call opened nothing, so callers must not take it as proof
    // of a new popup.
    if (_attempt || !windows || !IsGalleryBare(*windows)) return {.Shown = true};
    // It hides a popup, which would then go unseen with the gallery if a level follows.
    _waitsForLoadingWindow = _loadingWindow->IsShow();
    if (_waitsForLoadingWindow) return {.Shown = true};

    // Set before the sources are asked, so a request raised while one of them opens its popup is
    // turned away. The callback is tied to this very object, so a late call from an older popup
    // cannot clear a newer attempt.
    _attempt = std::make_shared<Object>();
    const Action onClosed = WhileAlive(_attempt, [this] { _attempt = nullptr; });
    const ModulesPopupResult result = AskInTurn(*windows, onClosed);
    // No popup is left to call back, so the attempt is ended here; otherwise it would block later
    // ones until Init.
    if (!result.Shown) onClosed();
    return result;
}

ModulesPopupResult ModulesPopupPriorityManager::AskInTurn(ui::IWindowsManager& windows, const Action& onClosed) const {
    // Wraps sources that answer with a plain bool, so that they fit the same list as the
    // provider's own.
    const auto ask = [&](const void* module, const std::function<bool()>& tryShow) {
        return _popupsProvider->Ask(module, windows, [&] { return ModulesPopupResult{.Shown = tryShow()}; });
    };
    // The order is the priority: the provider's early popups, live events, tournaments, then the
    // provider's other popups. The lambdas refer to locals, so they must not outlive this call.
    const std::function<ModulesPopupResult()> sources[] = {
        [&] { return _popupsProvider->TryShowPreModulePopup(windows, onClosed); },
        [&] { return ask(&*_events, [&] { return _events->TryShowPopup(onClosed); }); },
        [&] { return ask(&TournamentPopups(), [&] { return TournamentPopups().ShowPendingPopUp(onClosed); }); },
        [&] { return _popupsProvider->TryShowPopup(windows, onClosed); }};
    ModulesPopupResult result;
    for (const auto& source : sources) {
        result = source();
        // A source may cover the gallery and still report false. If the live events did so, the
        // tournaments would not be asked, and the result returned would have Shown as false.
        if (result.Shown || !IsGalleryBare(windows)) break;
    }
    return result;
}

}  // namespace vellicor::adapters
