/*
 * Exercises the developer menu's pages for platform services: published values, analytics, help
 * desk, adverts, configuration, store and cloud saves. Most tests first set how the simulated
 * device answers, then click through a page and check the effect in the service, the device's
 * state or the texts on screen. Services are taken from the shared contexts, so a change made on a
 * page is visible to the test without passing anything along. Pauses after clicks give windows and
 * answers time to arrive before the next step.
 */
#include "core/di/ProjectContext.h"
#include "core/utils/Clipboard.h"
#include "devtools/menu/PirkValues.h"
#include "devtools/menu/views/PirkView.h"
#include "devtools/native_pages/DeveloperViews.h"
#include "devtools/native_pages/WrapperSmallViewSettings.h"
#include "engine/Application.h"
#include "engine/Preferences.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "host/DesktopHost.h"
#include "platform/ads/DevAdsData.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/PirkConfigResolver.h"
#include "platform/store/JexoStoreController.h"
#include "platform/transport/WrapperContext.h"
#include "savedata/player/PlayerData.h"
#include "savedata/sync/ISyncPermission.h"
#include "tests/devtools/pages/PageTest.h"
#include "tests/support/SentEvents.h"

namespace vellicor::devtools {
namespace {

using platform::WrapperContext;
using testing::Contains;
using testing::HasSubstr;

struct DebugNativePages : PageTest {
    template <class T>
    static T Published(const char* key) {
        // The update has to come before the read, so that the value is not the one from an earlier
        // call.
        PirkDispatcher::Update(key);
        return PirkExternalValue<T>(key).GetValue();
    }
    static void Answer(const char* settings) {
        host::DesktopHost::Running().GetDevice().ChangeSettings(JsonValue::Parse(settings));
    }
    // Fetched at each call and not stored, so that after a restart the test talks to the new
    // application's manager.
    static Ref<platform::IAdsManager> Ads() { return WrapperContext::GetInstance<platform::IAdsManager>(); }
};

TEST_F(DebugNativePages, PublishedValuesFollowTheDevice) {
    const int session = Published<int>(PirkMessages::SessionNumber);
    const Vec2 size = ScreenSize();
    // An hour at zero size counts as time away, so restoring the window begins the next session.
    // The size was saved first because it can't be asked for afterwards.
    Resize(0, 0);
    Skip(3600);
    Resize(static_cast<int>(size.x), static_cast<int>(size.y));
    Frames(3);
    EXPECT_EQ(Published<int>(PirkMessages::SessionNumber), session + 1);

    EXPECT_TRUE(PirkDispatcher::SetData(PirkMessages::Zolm, std::string("tester-7")));
    EXPECT_EQ(WrapperContext::GetInstance<platform::IJexoAppController>()->Zolm(), "tester-7");
    EXPECT_EQ(Published<std::string>(PirkMessages::Zolm), "tester-7");

    EXPECT_EQ(Published<PirkAdState>(PirkMessages::RewardedAdState), PirkAdState::Cached);
    // The state goes from Cached to Empty when the device has no videos, and then to Free once
    // rewarded adverts are switched off, although there are still none to show.
    Answer(R"({"Ads": {"RewardedVideos": false}, "FreeDiskBytes": 0})");
    EXPECT_EQ(Published<PirkAdState>(PirkMessages::RewardedAdState), PirkAdState::Empty);
    Ads()->SetRewardedEnable(false);
    EXPECT_EQ(Published<PirkAdState>(PirkMessages::RewardedAdState), PirkAdState::Free);

    // The disk has been full since the answer above, yet the old value is still published:
    // updating alone doesn't renew it until its cache is reset.
    EXPECT_FALSE(Published<bool>(PirkMessages::IsStorageFull));
    PirkDispatcher::ResetGetterDataCache(PirkMessages::IsStorageFull);
    EXPECT_TRUE(Published<bool>(PirkMessages::IsStorageFull));
}

TEST_F(DebugNativePages, TheDevelopersViewsCallTheirServices) {
    tests::SentEvents events(*this);
    OpenPage("DevWrappers");
    // Remembered to check at the end that closing the views returns to the list at the same scroll
    // position.
    const Vec2 firstRow = Place(Find("Ads"));
    Click("Analytics");
    // The parameter must be added before the event is sent, as the event is expected to carry it.
    Click("Add Global Param");
    Click("Event");
    EXPECT_THAT(events.Take("game_handled_exception", true),
                Contains(AllOf(HasSubstr("test event message"), HasSubstr("test_global_param"))));
    Click("TopPanel/Close");
    Click("Zendesk");
    Click("Send Ticket Without UI");
    EXPECT_THAT(tests::ReadText(DataFolder() / "device/helpdesk.log"), HasSubstr("Test description"));
    for (const auto& [button, page] : {std::pair{"Show Help Center", "Help centre"},
                                       {"Show User Tickets", "Your requests"},
                                       {"Start New Request", "New request"}}) {
        Click(button);
        EXPECT_TRUE(Shows(page));
        Back();
        // The page that was opened needs time to go away before the next button can be clicked.
        Seconds(0.6);
    }
    Click("TopPanel/Close");

    Click("Utils");
    // These are mainly clicked to show that each can be called here; just one kind of result is
    // looked for afterwards.
    for (const char* query :
         {"IsHapticSupported", "GetDevicePreferredLanguages", "GetScreenSizePoints", "GetDeviceScale",
          "GetAvailableDiskMemoryBytes", "IsDebugBuild", "IsDebugModuleApi", "GetAdjustDeeplink", "GetDeeplink",
          "GetLaunchParametersJson", "SecondsFromLastAnr", "SecondsFromLastFreezing", "Haptic", "HideStatusBar",
          "RegisterForRemoteNotifications", "IsDarkMode"}) {
        Click(query);
    }
    EXPECT_TRUE(Shows("Value: False"));
    Click("Token");
    EXPECT_TRUE(Shows("Method GetRemoteNotificationsToken is not implemented for current platform."));
    Click("Show Rate");
    EXPECT_TRUE(Shows("Rate Vellicor"));
    Back();
    Seconds(0.6);
    Click("TopPanel/Close");

    Click("ServerTime");
    // The clock's text isn't known beforehand, so the test looks for a time that was not among the
    // texts a moment ago.
    const std::vector<std::string> before = Texts();
    Seconds(1.1);
    EXPECT_THAT(Texts(),
                Contains(AllOf(testing::StartsWith("2026-03-14 10:00"), testing::Not(testing::AnyOfArray(before)))));
    Click("TopPanel/Close");
    EXPECT_NEAR(Place(Find("Ads")).y, firstRow.y, 1);
}

TEST_F(DebugNativePages, AdvertsAreShownAndOverridden) {
    // Both sides have to agree before a banner can appear: the device must offer it and the
    // manager must have it enabled.
    Answer(R"({"Ads": {"Banners": true, "Interstitials": true, "CrossPromotion": true}})");
    Ads()->SetBannerEnable(true);
    OpenPage("DevWrappers");
    Click("Ads");
    // One button does both, showing the banner at the first click and hiding it at the second.
    for (const bool isShown : {true, false}) {
        Click("Banner");
        EXPECT_EQ(PirkExternalValue<bool>(PirkMessages::IsHasBanner).GetValue(), isShown);
    }
    for (const auto& [button, close] : {std::pair{"Inter", "Advert/Close"},
                                        {"Rewarded", "Advert/Close"},
                                        {"CrossPromo", "CrossPromotion/Card/Close"}}) {
        Click(button);
        Seconds(0.5);
        Tap(close);
        Seconds(1);
    }
    // "twelve" is no number, so the field returns to the last valid entry, 12.
    for (const char* typed : {"12", "twelve"}) {
        Fill("LevelAttempt", typed);
        EXPECT_EQ(Control<TextInput>("LevelAttempt")->GetText(), "12");
    }
    Fill("Rewarded Placement", "hints");
    EXPECT_EQ(TestPlacements::Current().Rewarded, "hints");

    OpenPage("QAWrappers");
    Click("Ads");
    // Without the override the toggle only mirrors the setting in force and is locked.
    EXPECT_TRUE(Control<Toggle>("IsRewardedEnable")->IsOn());
    EXPECT_FALSE(IsEnabled("IsRewardedEnable"));
    // Switching the override on changes nothing by itself; it begins with the values in force.
    Click("IsOverrideAdsSettings");
    EXPECT_TRUE(Ads()->IsRewardedEnable());
    Click("IsRewardedEnable");
    EXPECT_FALSE(Ads()->IsRewardedEnable());
    // The override has to survive a restart, so it is checked on the new application's manager.
    Restart();
    WaitForScreen("gallery_screen");
    EXPECT_FALSE(Ads()->IsRewardedEnable());
}

TEST_F(DebugNativePages, ACustomConfigurationIsStoredOnlyWhileItIsValidAndWanted) {
    const auto resolver = WrapperContext::GetInstance<platform::IPirkConfigResolver>();
    OpenPage("QAWrappers");
    Click("Extended Params");
    EXPECT_FALSE(IsEnabled("extended_params"));
    Click("Use Custom");
    // A custom configuration starts as a copy of the original, so switching it on alters nothing
    // yet.
    EXPECT_EQ(resolver->GetCustom(), resolver->GetOriginal());

    Clipboard::Set(R"({"magnet_force": 3})");
    Click("Replace All");
    // Text that can't be parsed is reported and not stored; the last valid configuration stays.
    Fill("extended_params", "{oops");
    EXPECT_TRUE(Shows("Cannot apply custom config: failed to parse JSON."));
    EXPECT_EQ(resolver->GetCustom(), R"({"magnet_force": 3})");

    Click("Use Custom");
    // Switching it off removes the stored text entirely, and the field shows the original again.
    EXPECT_EQ(resolver->GetCustom(), std::nullopt);
    EXPECT_EQ(Control<TextInput>("extended_params")->GetText(), resolver->GetOriginal());
}

TEST_F(DebugNativePages, AProductIsBoughtAndConsumed) {
    const auto store = WrapperContext::GetInstance<platform::JexoStoreController>();
    const std::string product =
        store->GetProductByStoreType(platform::StoreProductType::NonConsumable).at(0)->StoreId();
    // A reference to the live state, so the purchases counted below are the current ones each
    // time.
    const host::DeviceState& device = host::DesktopHost::Running().GetDevice().State();
    Answer(R"({"Purchases": "Bought"})");
    OpenPage("QAWrappers");
    Click("InApps");
    EXPECT_EQ(Control<TextInput>("ProductId:")->GetText(), product);
    Control<TextInput>("ProductId:")->SetText({});  // so that the text below finds the row
    Click(product);
    Seconds(0.5);
    EXPECT_EQ(device.Purchases.size(), 1u);
    Fill("ProductId:", product);
    Click("Consume");
    EXPECT_EQ(device.Purchases.size(), 0u);
}

TEST_F(DebugNativePages, TheSmallViewsSettingsAreStoredAtEachChange) {
    // The view is placed directly into the menu's host, without opening a page.
    App()
        .GetAssets()
        .Get<Template>("devtools/pages/small-view-settings")
        ->Instantiate(PirkController::HostView()->GetNode());
    Frames(2);
    Click("InstallDate");
    // One click stores all five settings together, not just the one that was changed.
    EXPECT_EQ(
        App().GetPreferences().Text(WrapperSmallViewSettings::Key),
        R"({"_interstitial":true,"_rewarded":true,"_session":true,"_daysAfterInstall":true,"_installDate":true})");
}

TEST_F(DebugNativePages, TheSyncWindowSignsInUploadsAndListsTheSaves) {
    OpenPage("Sync");
    Click("Cloud Saves");
    WaitForScreen("sync_debug");
    Seconds(0.6);
    // Before signing in, the window can only report that the cloud is out of reach.
    EXPECT_THAT(Texts(), Contains(HasSubstr("The cloud can't be reached")));

    Click("Sign In");
    Seconds(2.5);
    EXPECT_THAT(Texts(), Contains(HasSubstr("Signed in: Yes")));
    // Granted directly through the service; it comes before the requests because syncing depends
    // on this permission.
    ProjectContext::GetInstance<savedata::ISyncPermission>()->SetSyncPermission(true);
    // The order matters: the saves are fetched and synced before the refresh lists them.
    for (const char* button : {"RequestFetch", "RequestSync", "Refresh"}) {
        Click(button);
        Seconds(1.5);
    }
    EXPECT_TRUE(Shows("CloudProfileBinaryData.levels_data"));
    EXPECT_THAT(Texts(), Contains(testing::MatchesRegex("[0-9]{2}/[0-9]{2}/[0-9]{4} [0-9:]{8}")));
    Keep("debug-sync");

    Back();
    WaitForScreen("gallery_screen");
    Seconds(0.6);
    OpenPage("Sync");
    Click("Cloud Saves");
    Seconds(0.6);
    // Kept for a second visit because applying leaves the window and leads back to the gallery,
    // where nothing more could be clicked in it.
    Click("RequestApply");
    WaitForScreen("gallery_screen");
}

}  // namespace
}  // namespace vellicor::devtools
