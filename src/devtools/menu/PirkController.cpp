/*
 * Holds the menu's state in one object shared across the application and moves it between dormant
 * and active. SetActive runs the one-time set-up, activates the pages and then creates the host
 * view, whose data carry the tester's settings. Switching off and the application's exit end in
 * the same teardown. Settings are resolved anew on each call, from the tester's choice, the
 * application's default and the value in the view data. Changes requested before a host exists
 * wait in a list until CreateHost applies them.
 */
#include "devtools/menu/PirkController.h"

#include <climits>

#include "core/data/PrefsDataProvider.h"
#include "core/json/EngineJsonProvider.h"
#include "core/screen/DeviceScreen.h"
#include "devtools/menu/PirkFontController.h"
#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/menu/pages/InstallPages.h"
#include "devtools/menu/views/PirkView.h"
#include "devtools/menu/views/PirkViewFloating.h"
#include "devtools/menu/views/PirkViewMain.h"
#include "devtools/menu/views/PirkViewMainTabStyle.h"
#include "devtools/menu/views/PirkViewSmall.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "platform/config/PirkConfigResolver.h"

namespace vellicor::devtools {

namespace {

constexpr const char* IsActiveKey = "PirkController.IsActive";

struct MenuOfRun {
    PirkController::Items Pages;
    Event<IPirkItemCommon*> ItemAdded, ItemRemoved;
    Ref<PirkView> Host;
    bool IsActive = false, IsInitialized = false;
    std::shared_ptr<IDataProvider> DataProvider;
    std::vector<std::function<void(ViewData&)>> PendingChanges;
    std::shared_ptr<PirkExternalData<bool>> BannerMock;

    // The application's defaults.
    std::optional<Vec2> ButtonPosition;
    // An empty optional means that the application set no default, which differs from a default of
    // false.
    std::optional<bool> TabUI, PreserveTabViews, VerticalScrollBar, AutoLogToFile;
    std::optional<int> AutoLogTimeout;
};

MenuOfRun& TheMenu() {
    return App().Shared<MenuOfRun>();
}

// Returns null while the menu is off.
ViewData* HostData() {
    return TheMenu().Host ? &TheMenu().Host->Data() : nullptr;
}

// Before the tester has changed the settings, an application default of true beats a false in the
// view data. Once IsSettingsChanged is set, that false wins. While the menu is off the answer is
// false, whatever the default.
bool ResolveViewSetting(bool ViewData::*chosen, std::optional<bool> byDefault) {
    const ViewData* data = HostData();
    if (!data) return false;
    return data->IsSettingsChanged ? data->*chosen : byDefault.value_or(data->*chosen);
}

// Works on a copy, because a page may add or remove pages.
void ForActivatedPages(const std::function<void(IPirkItemActivated&)>& call) {
    for (const auto& page : PirkController::Items(TheMenu().Pages)) {
        if (auto* activated = dynamic_cast<IPirkItemActivated*>(page.get())) call(*activated);
    }
}

// What fails here must not keep the others active, since nothing would end them any more.
void TearDown() {
    // The host is cleared first, so code called during the unload already finds the menu without a
    // view.
    if (PirkView* host = std::exchange(TheMenu().Host, nullptr).Get()) {
        Contain([&] { host->Unload(); });
        host->GetNode()->Destroy();
    }
    // After a failed start this also reaches pages whose Activate threw or was never called, so
    // Deactivate must cope with that.
    ForActivatedPages([](IPirkItemActivated& page) { Contain([&] { page.Deactivate(); }); });
}

// A page may own threads and listeners, which must end before the application does.
void TearDownAtExit() {
    // The exchange skips the teardown if the menu is already off.
    if (std::exchange(TheMenu().IsActive, false)) TearDown();
}

void SetUpOnce() {
    // The flag is set before the work, so a nested call returns at once and a set-up that throws
    // is not repeated.
    if (std::exchange(TheMenu().IsInitialized, true)) return;
    using Pixels = PirkExternalDataUpdatable<int>;
    // No pointer is kept here, because the dispatcher owns its getters.
    std::make_shared<Pixels>(PirkMessages::ResolutionWidth, &DeviceScreen::Width)->AttachToDispatcher();
    std::make_shared<Pixels>(PirkMessages::ResolutionHeight, &DeviceScreen::Height)->AttachToDispatcher();
    App().Quitting.Add(&TearDownAtExit);
    PirkFontController::PreloadFont();
    // The menu is not yet marked active, so Register only lists these pages. SetActive activates
    // them afterwards, together with the application's own.
    AddBuiltInPages();
}

void ApplyDefaultButtonPosition() {
    const MenuOfRun& menu = TheMenu();
    // A button that the tester has moved stays where it is. Both CreateHost and
    // SetInitialButtonPosition come here, so the default may be set before or after the menu is
    // switched on.
    if (menu.Host && menu.ButtonPosition && !menu.Host->Data().ButtonPositionChanged) {
        menu.Host->InitButtonPosition(*menu.ButtonPosition);
    }
}

void CreateHost() {
    MenuOfRun& menu = TheMenu();
    menu.Host = PirkUiTemplates::CreateItem<PirkView>(App().GetScenes().PersistentRoot(), "PirkView");
    // SetActive has called DataProvider() by now, which creates the standard provider if the
    // application gave none.
    menu.Host->Initialize(menu.DataProvider);
    if (!menu.PendingChanges.empty()) {
        // The changes run in the order of their requests. The list is emptied first, and the host
        // is already set, so a change that calls ChangeViewData is applied directly and not queued
        // again.
        for (const auto& change : std::exchange(menu.PendingChanges, {})) change(menu.Host->Data());
        menu.Host->SaveData();
    }
    // Without a host LogsLimit is INT_MAX, so a log page activated before this point may hold more
    // than the tester's limit.
    PirkController::ForceTrimLogsToCountLimit();
    ApplyDefaultButtonPosition();
}

IPirkLogControl* FindLogPage() {
    const std::vector<IPirkLogControl*> logs = PirkController::GetItemsWithType<IPirkLogControl>();
    return logs.empty() ? nullptr : logs.front();
}

}  // namespace

bool PirkController::IsActive() {
    return TheMenu().IsActive;
}

void PirkController::SetActive(bool isActive) {
    MenuOfRun& menu = TheMenu();
    // Repeating the present state does nothing, so pages are not activated twice.
    if (isActive == menu.IsActive) return;
    try {
        SetUpOnce();
        // Set before the pages are activated. If one of them registers another page, Register
        // activates that one itself, as the loop below runs over a copy and would miss it.
        menu.IsActive = isActive;
        DataProvider().SetValue(IsActiveKey, isActive ? 1 : 0);
        if (!isActive) return TearDown();
        ForActivatedPages([](IPirkItemActivated& page) { page.Activate(); });
        CreateHost();
    } catch (...) {
        // A broken tool must not disturb the game. Nor may its pages go on capturing the log without a view.
        if (std::exchange(menu.IsActive, false)) TearDown();
    }
}

PirkView* PirkController::HostView() {
    return TheMenu().Host.Get();
}

// ---- Pages ----

void PirkController::Register(std::shared_ptr<IPirkItem> page) {
    MenuOfRun& menu = TheMenu();
    // Null and pages already listed are ignored, without an event. Add still returns the pointer
    // it was given.
    if (!page || std::ranges::count(menu.Pages, page) > 0) return;
    menu.Pages.push_back(page);
    // While the menu is off the page is only listed, and SetActive activates it later.
    if (auto* activated = dynamic_cast<IPirkItemActivated*>(page.get()); activated && menu.IsActive) {
        activated->Activate();
    }
    // Raised last, so that listeners find the page listed and, if the menu is on, activated.
    menu.ItemAdded(page.get());
}

void PirkController::Remove(const IPirkItem* page) {
    MenuOfRun& menu = TheMenu();
    const auto found = std::ranges::find(menu.Pages, page, &std::shared_ptr<IPirkItem>::get);
    if (found == menu.Pages.end()) return;
    // This copy keeps the page alive through Deactivate and the event, after the list has let go
    // of it.
    const std::shared_ptr<IPirkItem> removed = *found;
    menu.Pages.erase(found);
    if (auto* activated = dynamic_cast<IPirkItemActivated*>(removed.get()); activated && menu.IsActive) {
        activated->Deactivate();
    }
    menu.ItemRemoved(removed.get());
}

// This is the live list. Copy it before a loop that may add or remove pages.
const PirkController::Items& PirkController::GetItems() {
    return TheMenu().Pages;
}

Event<IPirkItemCommon*>& PirkController::ItemAdded() {
    return TheMenu().ItemAdded;
}

Event<IPirkItemCommon*>& PirkController::ItemRemoved() {
    return TheMenu().ItemRemoved;
}

// ---- Views ----

void PirkController::Open(const ClassInfo& viewKind) {
    if (PirkView* host = HostView()) host->Open(viewKind);
}

void PirkController::OpenMinimalView() {
    Open<PirkViewTiny>();
}

void PirkController::OpenCompactView() {
    Open<PirkViewSmall>();
}

void PirkController::OpenFullView() {
    // The style is resolved at each opening, so a changed setting shows the next time.
    Open(IsTabStyleUI() ? ClassOf<PirkViewMainTabStyle>() : ClassOf<PirkViewMain>());
}

void PirkController::ShowFullscreenLog(const std::string& text) {
    PirkViewBase* current = HostView() ? HostView()->CurrentView() : nullptr;
    // Nothing happens if the current view is of another kind.
    if (auto* view = dynamic_cast<PirkViewFullScreenLog*>(current)) view->ShowZoomedLog(text);
}

// ---- Settings ----

IDataProvider& PirkController::DataProvider() {
    // Fetch the provider when it is needed and do not keep the reference, since SetDataProvider
    // may replace the object behind it.
    std::shared_ptr<IDataProvider>& provider = TheMenu().DataProvider;
    if (!provider) provider = std::make_shared<PrefsDataProvider>(std::make_shared<EngineJsonProvider>());
    return *provider;
}

void PirkController::SetDataProvider(std::shared_ptr<IDataProvider> provider) {
    // CreateHost hands the provider to the host, so set it before switching the menu on.
    if (provider) TheMenu().DataProvider = std::move(provider);
}

void PirkController::ChangeViewData(std::function<void(ViewData&)> change) {
    PirkView* host = HostView();
    // A queued change runs long after this call has returned, so it must capture its values by
    // copy.
    if (!host) return TheMenu().PendingChanges.push_back(std::move(change));
    change(host->Data());
    host->SaveData();
}

bool PirkController::IsTabStyleUI() {
    return ResolveViewSetting(&ViewData::IsTabUI, TheMenu().TabUI);
}

bool PirkController::IsPreserveTabViews() {
    return ResolveViewSetting(&ViewData::IsPreserveTabViews, TheMenu().PreserveTabViews);
}

bool PirkController::IsVerticalScrollBar() {
    return ResolveViewSetting(&ViewData::IsVerticalScrollBar, TheMenu().VerticalScrollBar);
}

bool PirkController::IsAutoLogToFile() {
    const ViewData* data = HostData();
    // With logging off there is nothing to write, so neither the tester's choice nor the default
    // counts.
    if (!data || !data->IsLogOn) return false;
    // The file settings have their own changed flag, apart from the IsSettingsChanged that guards
    // the view settings.
    return data->IsChangedAutoLogFileDefaults ? data->IsLogToFile : TheMenu().AutoLogToFile.value_or(data->IsLogToFile);
}

int PirkController::AutoLogToFileTimeout() {
    const ViewData* data = HostData();
    if (data && data->IsChangedAutoLogFileDefaults) return data->LogToFileTimeout;
    // With a default of 30 and a view value of 10, the result is 30 until the tester changes the
    // file settings, and 10 afterwards. With the menu off and no default, a fresh ViewData
    // supplies the number.
    return TheMenu().AutoLogTimeout.value_or(data ? data->LogToFileTimeout : ViewData().LogToFileTimeout);
}

int PirkController::LogsLimit() {
    const ViewData* data = HostData();
    // INT_MAX stands for no limit while there are no settings to read.
    return data ? data->LogsLimit : INT_MAX;
}

bool PirkController::IsApplyLogsLimitToError() {
    const ViewData* data = HostData();
    return data && data->IsApplyLimitToError;
}

bool PirkController::IsAbTestsSandbox() {
    const ViewData* data = HostData();
    return data && data->IsAbTestsSandbox;
}

void PirkController::SetAbTestsSandbox(bool isSandbox) {
    // Unlike the other changes, this one is dropped and not queued while the menu is off.
    if (HostView()) ChangeViewData([isSandbox](ViewData& data) { data.IsAbTestsSandbox = isSandbox; });
}

void PirkController::SetIsLogOn(bool isOn) {
    ChangeViewData([isOn](ViewData& data) { data.IsLogOn = isOn; });
    // The flag is only a setting, so a file thread that is already running is told to stop here.
    if (!isOn) ForceStopAutoLogToFileThread();
}

// ---- The application's defaults ----

void PirkController::SetInitialTabUI(bool isOn) {
    TheMenu().TabUI = isOn;
}

void PirkController::SetInitialPreserveTabViews(bool isOn) {
    TheMenu().PreserveTabViews = isOn;
}

void PirkController::SetInitialVerticalScrollBar(bool isOn) {
    TheMenu().VerticalScrollBar = isOn;
}

void PirkController::SetAutoLogToFile(bool isOn) {
    TheMenu().AutoLogToFile = isOn;
}

void PirkController::SetAutoLogTimeout(int seconds) {
    // The limits 1 and 60 are accepted. A rejected value such as 0 or 61 leaves an earlier default
    // in place.
    if (seconds >= 1 && seconds <= 60) TheMenu().AutoLogTimeout = seconds;
}

void PirkController::SetInitialButtonPosition(float x, float y) {
    TheMenu().ButtonPosition = Vec2{x, y};
    ApplyDefaultButtonPosition();
}

void PirkController::SetInitialFavorites(const std::vector<const IPirkItem*>& pages) {
    ViewData* data = HostData();
    // This default is not remembered, so a call while the menu is off is lost. Call it after
    // switching on. Favorites that the tester has changed are left alone.
    if (!data || data->IsFavoritesChanged) return;
    data->Favorites.clear();
    for (const IPirkItem* page : pages) {
        if (page) data->Favorites.push_back(PirkItemExtensions::FullName(page));
    }
    // The host's items must be invalidated, because the favorites were written straight into its
    // data.
    HostView()->Items().Invalidate();
}

void PirkController::RefreshButtonPosition() {
    // Goes back to the position in the view data, not to the application's default.
    if (PirkView* host = HostView()) host->InitButtonPosition(host->Data().ButtonPosition.ToVec2());
}

// ---- The log page ----

void PirkController::ForceTrimLogsToCountLimit() {
    if (IPirkLogControl* log = FindLogPage()) log->TrimToCountLimit();
}

void PirkController::ForceStopAutoLogToFileThread() {
    if (IPirkLogControl* log = FindLogPage()) log->StopAutoLogToFileThread();
}

void PirkController::SetBannerShown(bool isShown) {
    std::shared_ptr<PirkExternalData<bool>>& mock = TheMenu().BannerMock;
    // The old mock must go before the new one is attached. The dispatcher removes a getter by its
    // key, so detaching afterwards would remove the new one.
    if (mock) mock->DetachFromDispatcher();
    mock = std::make_shared<PirkExternalDataUpdatable<bool>>(
        PirkMessages::IsHasBanner, [isShown] { return isShown; }, [] { return false; });
    mock->AttachToDispatcher();
}

void PirkController::SetCustomExtendedParams(const std::optional<std::string>& json) {
    platform::PirkConfigResolver().SetCustom(json);
}

}  // namespace vellicor::devtools
