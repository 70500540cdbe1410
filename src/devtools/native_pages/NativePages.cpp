/*
 * Builds the two pages of the native modules and publishes native values to the menu. The first
 * Activate of the developer's page registers one function for each service with WrapperContext;
 * given its service, that function publishes entries under PirkMessages keys. An entry answers
 * from its cache, which is refreshed by an event, by an accepted write or, for
 * PirkFromWrapperUpdatable, by polling. The pages themselves are a fast menu with a main view
 * added to its node.
 */
#include "devtools/native_pages/NativePages.h"

#include <fmt/format.h>

#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/native_pages/DeveloperViews.h"
#include "devtools/native_pages/PirkFromWrapper.h"
#include "devtools/native_pages/SyncCloudDebugVc.h"
#include "devtools/native_pages/TesterViews.h"
#include "devtools/native_pages/WrapperSmallViewSettings.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "platform/app/IJexoAppController.h"
#include "platform/transport/JexoDispatcher.h"
#include "platform/transport/WrapperContext.h"
#include "platform/utils/IJexoUtils.h"

namespace vellicor::devtools {

using namespace platform;

namespace {

// The dispatcher owns the entry.
template <class Entry = PirkFromWrapper>
PirkFromWrapper* Publish(const char* key, std::function<std::any()> getter) {
    // SetGetter reads the value and then shares the entry with the dispatcher. That share keeps
    // the returned raw pointer valid once the temporary from make_shared is gone.
    PirkFromWrapper* entry = std::make_shared<Entry>(key)->SetGetter(std::move(getter));
    PirkDispatcher::ForceDataChanged(key);  // a page may be open already
    return entry;
}

// Makes a setter that logs and returns false, so SetData reports failure and doesn't read the
// value again.
auto Refuse(const char* name) {
    return [name](const std::any&) {
        LogWarning(fmt::format("{} Set {} is available in DEV mode only", WrapperContext::Tag, name));
        return false;
    };
}

// Catches the exception here so that the entry holds the number 0; left to the entry's own
// handling, the value would be empty.
int SessionNsOf(IJexoAppController& app) {
    try {
        return app.SessionNs();
    } catch (const std::exception& error) {
        LogError(fmt::format("{} Get SessionNs is unsupported in ads API: {}", WrapperContext::Tag, error.what()));
        return 0;
    }
}

void PublishAppValues(Ref<IJexoAppController> app) {
    using Key = PirkMessages;
    Publish(Key::AppVersion, [] { return App().Options().Version; });
    Publish(Key::AdsVersion, &JexoDispatcher::ModuleVersion);
    PirkFromWrapper* session = Publish(Key::SessionNumber, [app] { return app->SessionNumber(); });
    session->SetSetter(Refuse("SessionNumber"));
    // This entry isn't polled, so the cached number has to be read anew when a session starts.
    app->SessionStateChanged.AddCall(session, [session](JexoSessionState state) {
        if (state == JexoSessionState::started) session->DataChanged();
    });
    Publish<PirkFromWrapperUpdatable>(Key::SessionNs, [app] {
        return SessionNsOf(*app);
    })->SetSetter(Refuse("SessionNs"));
    Publish(Key::InstallDate, [app] { return app->InstallDate(); })->SetSetter(Refuse("InstallDate"));
    Publish(Key::Adfv, [app] { return app->InstallationId(); });
    Publish(Key::AdvertisingId, [app] { return app->AdvertisingId(); });
    Publish(Key::Qorv, [app] { return app->Qorv(); })->SetSetter(Refuse("QORV"));
    Publish(Key::Zolm, [app] { return app->Zolm(); })->SetSetter([app](const std::any& data) {
        // The pointer form of any_cast gives null instead of throwing. Data of another type, even
        // a const char*, is refused; after a std::string, SetData reads the value back from the
        // app.
        const auto* userId = std::any_cast<std::string>(&data);
        if (userId) app->SetZolm(*userId);
        return userId != nullptr;
    });
}

void PublishDeviceValues(Ref<IJexoUtils> utils) {
    Publish(PirkMessages::IsStorageFull, [utils] {
        // True only at exactly 0 bytes; a single free byte already gives false.
        return utils->GetAvailableDiskMemoryBytes() == 0;
    })->SetSetter(Refuse("IsStorageFull"));
    Publish(PirkMessages::CurrentLocale, [utils] {
        const std::vector<Language> languages = utils->GetDevicePreferredLanguages();
        return languages.empty() ? std::string() : languages.front().ToString();
    });
}

void PublishAdValues(Ref<IAdsManager> ads) {
    // Free means that this kind of advert is disabled. When enabled, it is Cached if the current
    // test placement is ready and Empty if not.
    Publish<PirkFromWrapperUpdatable>(PirkMessages::RewardedAdState, [ads] {
        if (!ads->IsRewardedEnable()) return PirkAdState::Free;
        return ads->IsRewardedReady(TestPlacements::Current().Rewarded) ? PirkAdState::Cached : PirkAdState::Empty;
    });
    Publish<PirkFromWrapperUpdatable>(PirkMessages::InterstitialAdState, [ads] {
        if (!ads->IsInterstitialEnable()) return PirkAdState::Free;
        return ads->IsInterstitialReady(TestPlacements::Current().Interstitial) ? PirkAdState::Cached
                                                                                : PirkAdState::Empty;
    });
    PirkFromWrapper* banner =
        Publish<PirkFromWrapperUpdatable>(PirkMessages::IsHasBanner, [ads] { return ads->IsBannerShown(); });
    // Polling would catch the change too, but the event reports it at once.
    ads->BannerShowHideCall.AddCall(banner, [banner](bool) { banner->DataChanged(); });
}

template <class MainView>
Node* CreateNativePage(Node* parent, const std::string& name) {
    // The menu has to be on the node before the view is shown, since the view finds it there.
    Node* page = PirkUiTemplates::GetFastMenuInstance(parent, name)->GetNode();
    PirkWrapperView::Show(page, ComponentTypeOf<MainView>());
    return page;
}

}  // namespace

void InstallNativePagesClasses() {
    App().GetAssets().Registry().Add<PirkWrapperTopPanel, WrapperUiSettingsView, SyncCloudDebugVc, SyncDebugSaveItem>();
}

Node* PirkWrappersDev::CreateView(Node* parent) {
    return CreateNativePage<PirkWrapperMainDevView>(parent, GetItemName());
}

void PirkWrappersDev::Activate() {
    // std::exchange returns the old flag: false on the first call, true on later ones, which
    // therefore don't publish everything twice.
    if (std::exchange(_isInitialized, true)) return;
    WrapperContext::AddCallback<IJexoAppController>(&PublishAppValues);
    WrapperContext::AddCallback<IJexoUtils>(&PublishDeviceValues);
    WrapperContext::AddCallback<IAdsManager>(&PublishAdValues);
}

Node* PirkWrappersQA::CreateView(Node* parent) {
    return CreateNativePage<PirkWrapperMainQAView>(parent, GetItemName());
}

}  // namespace vellicor::devtools
