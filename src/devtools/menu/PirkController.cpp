#include "devtools/menu/PirkController.h"

#include <fmt/format.h>

#include <climits>

#include "app/common/ProjectSettings.h"
#include "core/data/PrefsDataProvider.h"
#include "core/json/EngineJsonProvider.h"
#include "core/screen/DeviceScreen.h"
#include "core/utils/ApplicationUtils.h"
#include "core/web/WebRequest.h"
#include "devtools/menu/PirkFontController.h"
#include "devtools/menu/pages/InstallPages.h"
#include "devtools/menu/views/PirkViewFloating.h"
#include "devtools/menu/views/PirkViewMain.h"
#include "devtools/menu/views/PirkViewMainTabStyle.h"
#include "devtools/menu/views/PirkViewSmall.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/text/Utf8.h"
#include "platform/config/PirkConfigResolver.h"

namespace vellicor::devtools {

namespace {

constexpr const char* IsActiveKey = "PirkController.IsActive";
constexpr const char* EmailKey = "PirkController.Email";

// What a phone may speak. The codes are those of the device's languages, without country and script.
constexpr std::pair<std::string_view, const char*> LanguageNames[] = {
    {"af", "Afrikaans"}, {"ar", "Arabic"},     {"be", "Belarusian"}, {"bg", "Bulgarian"},  {"bn", "Bengali"},
    {"ca", "Catalan"},   {"cs", "Czech"},      {"da", "Danish"},     {"de", "German"},     {"el", "Greek"},
    {"en", "English"},   {"es", "Spanish"},    {"et", "Estonian"},   {"eu", "Basque"},     {"fa", "Persian"},
    {"fi", "Finnish"},   {"fil", "Filipino"},  {"fr", "French"},     {"he", "Hebrew"},     {"hi", "Hindi"},
    {"hr", "Croatian"},  {"hu", "Hungarian"},  {"id", "Indonesian"}, {"is", "Icelandic"},  {"it", "Italian"},
    {"ja", "Japanese"},  {"ka", "Georgian"},   {"kk", "Kazakh"},     {"ko", "Korean"},     {"lt", "Lithuanian"},
    {"lv", "Latvian"},   {"ms", "Malay"},      {"nb", "Norwegian"},  {"nl", "Dutch"},      {"no", "Norwegian"},
    {"pl", "Polish"},    {"pt", "Portuguese"}, {"ro", "Romanian"},   {"ru", "Russian"},    {"sk", "Slovak"},
    {"sl", "Slovenian"}, {"sr", "Serbian"},    {"sv", "Swedish"},    {"sw", "Swahili"},    {"ta", "Tamil"},
    {"th", "Thai"},      {"tr", "Turkish"},    {"uk", "Ukrainian"},  {"vi", "Vietnamese"}, {"zh", "Chinese"},
};

std::string SystemLanguageName() {
    const std::vector<std::string>& languages = App().Device().Languages;
    if (languages.empty()) return "Unknown";
    const std::string code = languages.front().substr(0, languages.front().find_first_of("-_"));
    const auto* found = std::ranges::find(LanguageNames, code, &std::pair<std::string_view, const char*>::first);
    return found == std::end(LanguageNames) ? languages.front() : found->second;
}

struct MenuOfRun {
    PirkController::Items Pages;
    Event<IPirkItemCommon*> ItemAdded, ItemRemoved;
    Ref<PirkView> Host;
    bool IsActive = false, IsInitialized = false;
    std::shared_ptr<IDataProvider> DataProvider;
    std::vector<std::function<void(ViewData&)>> PendingChanges;
    std::shared_ptr<PirkExternalData<bool>> BannerMock;
    std::string Email;

    // The application's defaults.
    std::optional<Vec2> ButtonPosition;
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
    if (PirkView* host = std::exchange(TheMenu().Host, nullptr).Get()) {
        Contain([&] { host->Unload(); });
        host->GetNode()->Destroy();
    }
    ForActivatedPages([](IPirkItemActivated& page) { Contain([&] { page.Deactivate(); }); });
}

// A page may own threads and listeners, which must end before the application does.
void TearDownAtExit() {
    if (std::exchange(TheMenu().IsActive, false)) TearDown();
}

void SetUpOnce() {
    if (std::exchange(TheMenu().IsInitialized, true)) return;
    using Pixels = PirkExternalDataUpdatable<int>;
    std::make_shared<Pixels>(PirkMessages::ResolutionWidth, &DeviceScreen::Width)->AttachToDispatcher();
    std::make_shared<Pixels>(PirkMessages::ResolutionHeight, &DeviceScreen::Height)->AttachToDispatcher();
    App().Quitting.Add(&TearDownAtExit);
    PirkFontController::PreloadFont();
    AddBuiltInPages();
}

void ApplyDefaultButtonPosition() {
    const MenuOfRun& menu = TheMenu();
    if (menu.Host && menu.ButtonPosition && !menu.Host->Data().ButtonPositionChanged) {
        menu.Host->InitButtonPosition(*menu.ButtonPosition);
    }
}

void CreateHost() {
    MenuOfRun& menu = TheMenu();
    menu.Host = PirkUiTemplates::CreateItem<PirkView>(App().GetScenes().PersistentRoot(), "PirkView");
    menu.Host->Initialize(menu.DataProvider);
    if (!menu.PendingChanges.empty()) {
        for (const auto& change : std::exchange(menu.PendingChanges, {})) change(menu.Host->Data());
        menu.Host->SaveData();
    }
    PirkController::ForceTrimLogsToCountLimit();
    ApplyDefaultButtonPosition();
}

IPirkLogControl* FindLogPage() {
    const std::vector<IPirkLogControl*> logs = PirkController::GetItemsWithType<IPirkLogControl>();
    return logs.empty() ? nullptr : logs.front();
}

const char* ReachabilityName() {
    switch (ApplicationUtils::InternetReachability()) {
        case NetworkReachability::ViaCarrier:
            return "ReachableViaCarrierDataNetwork";
        case NetworkReachability::ViaLocalNetwork:
            return "ReachableViaLocalAreaNetwork";
        default:
            return "NotReachable";
    }
}

}  // namespace

bool PirkController::IsActive() {
    return TheMenu().IsActive;
}

void PirkController::SetActive(bool isActive) {
    MenuOfRun& menu = TheMenu();
    if (isActive == menu.IsActive) return;
    try {
        SetUpOnce();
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
    if (!page || std::ranges::count(menu.Pages, page) > 0) return;
    menu.Pages.push_back(page);
    if (auto* activated = dynamic_cast<IPirkItemActivated*>(page.get()); activated && menu.IsActive) {
        activated->Activate();
    }
    menu.ItemAdded(page.get());
}

void PirkController::Remove(const IPirkItem* page) {
    MenuOfRun& menu = TheMenu();
    const auto found = std::ranges::find(menu.Pages, page, &std::shared_ptr<IPirkItem>::get);
    if (found == menu.Pages.end()) return;
    const std::shared_ptr<IPirkItem> removed = *found;
    menu.Pages.erase(found);
    if (auto* activated = dynamic_cast<IPirkItemActivated*>(removed.get()); activated && menu.IsActive) {
        activated->Deactivate();
    }
    menu.ItemRemoved(removed.get());
}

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
    Open(IsTabStyleUI() ? ClassOf<PirkViewMainTabStyle>() : ClassOf<PirkViewMain>());
}

void PirkController::ShowFullscreenLog(const std::string& text) {
    PirkViewBase* current = HostView() ? HostView()->CurrentView() : nullptr;
    if (auto* view = dynamic_cast<PirkViewFullScreenLog*>(current)) view->ShowZoomedLog(text);
}

// ---- Settings ----

IDataProvider& PirkController::DataProvider() {
    std::shared_ptr<IDataProvider>& provider = TheMenu().DataProvider;
    if (!provider) provider = std::make_shared<PrefsDataProvider>(std::make_shared<EngineJsonProvider>());
    return *provider;
}

void PirkController::SetDataProvider(std::shared_ptr<IDataProvider> provider) {
    if (provider) TheMenu().DataProvider = std::move(provider);
}

void PirkController::ChangeViewData(std::function<void(ViewData&)> change) {
    PirkView* host = HostView();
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
    if (!data || !data->IsLogOn) return false;
    return data->IsChangedAutoLogFileDefaults ? data->IsLogToFile : TheMenu().AutoLogToFile.value_or(data->IsLogToFile);
}

int PirkController::AutoLogToFileTimeout() {
    const ViewData* data = HostData();
    if (data && data->IsChangedAutoLogFileDefaults) return data->LogToFileTimeout;
    return TheMenu().AutoLogTimeout.value_or(data ? data->LogToFileTimeout : ViewData().LogToFileTimeout);
}

int PirkController::LogsLimit() {
    const ViewData* data = HostData();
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
    if (HostView()) ChangeViewData([isSandbox](ViewData& data) { data.IsAbTestsSandbox = isSandbox; });
}

void PirkController::SetIsLogOn(bool isOn) {
    ChangeViewData([isOn](ViewData& data) { data.IsLogOn = isOn; });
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
    if (seconds >= 1 && seconds <= 60) TheMenu().AutoLogTimeout = seconds;
}

void PirkController::SetInitialButtonPosition(float x, float y) {
    TheMenu().ButtonPosition = Vec2{x, y};
    ApplyDefaultButtonPosition();
}

void PirkController::SetInitialFavorites(const std::vector<const IPirkItem*>& pages) {
    ViewData* data = HostData();
    if (!data || data->IsFavoritesChanged) return;
    data->Favorites.clear();
    for (const IPirkItem* page : pages) {
        if (page) data->Favorites.push_back(PirkItemExtensions::FullName(page));
    }
    HostView()->Items().Invalidate();
}

void PirkController::RefreshButtonPosition() {
    if (PirkView* host = HostView()) host->InitButtonPosition(host->Data().ButtonPosition.ToVec2());
}

// ---- The log page ----

void PirkController::ForceTrimLogsToCountLimit() {
    if (IPirkLogControl* log = FindLogPage()) log->TrimToCountLimit();
}

void PirkController::ForceStopAutoLogToFileThread() {
    if (IPirkLogControl* log = FindLogPage()) log->StopAutoLogToFileThread();
}

// ---- Reports ----

std::string PirkController::TestEmail() {
    std::string& email = TheMenu().Email;
    if (email.empty()) {
        const auto settings = App().GetAssets().Get<app::ProjectSettings>(app::ProjectSettings::Shipped);
        email = DataProvider().GetValue(EmailKey, settings->ReportAddress);
    }
    return email;
}

void PirkController::SetTestEmail(const std::string& address) {
    TheMenu().Email = address;
    DataProvider().SetValue(EmailKey, address);
}

void PirkController::MailTo(const std::string& title, const std::string& message) {
    ApplicationUtils::OpenURL({}, MailLink(title, message));
}

std::string PirkController::MailLink(const std::string& title, const std::string& message) {
    // The address is escaped too, so that it can't add recipients or fields. Only its at sign stays.
    std::string address = EscapeUrl(TestEmail());
    if (const size_t at = address.find("%40"); at != std::string::npos) address.replace(at, 3, "@");
    return "mailto:" + address + "?subject=" + EscapeUrl(title) + "&body=" + EscapeUrl(AddGeneralInfo(message));
}

void PirkController::ShareTo(const std::string& message) {
    constexpr size_t Longest = 8000;
    std::u32string text = DecodeUtf8(message);
    if (text.size() > Longest) text = U"..." + text.substr(text.size() - Longest);
    MailTo("Debug report", EncodeUtf8(text));
}

std::string PirkController::AddGeneralInfo(const std::string& message) {
    const ApplicationOptions& options = App().Options();
    return fmt::format(
        "Bundle: {}\nVersion:{}\nInstall Mode:DeveloperBuild\nInternet: {}\nSystem Language: {}\nEngine: {}\n\nData: "
        "{}",
        options.PackageId, options.Version, ReachabilityName(), SystemLanguageName(),
        ApplicationOptions::BuildVersion(), message);
}

void PirkController::SetBannerShown(bool isShown) {
    std::shared_ptr<PirkExternalData<bool>>& mock = TheMenu().BannerMock;
    if (mock) mock->DetachFromDispatcher();
    mock = std::make_shared<PirkExternalDataUpdatable<bool>>(
        PirkMessages::IsHasBanner, [isShown] { return isShown; }, [] { return false; });
    mock->AttachToDispatcher();
}

void PirkController::SetCustomExtendedParams(const std::optional<std::string>& json) {
    platform::PirkConfigResolver().SetCustom(json);
}

}  // namespace vellicor::devtools
