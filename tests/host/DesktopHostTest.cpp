/*
 * Runs a headless application with the desktop host on a temporary folder and checks what the
 * game's platform services get from it. Start builds the application and then the host; a service
 * is made, asked for something, and usually answers in a later Frame, so the tests check before
 * and after one. Time moves only when a test steps it. Callbacks write into Events, which
 * TakeEvents reads and empties.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "core/di/ContextBase.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/assets/BundleFile.h"
#include "engine/platform/Window.h"
#include "host/DesktopHost.h"
#include "platform/ab/JexoAbController.h"
#include "platform/ads/AdsManager.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/app/JexoAppController.h"
#include "platform/config/JexoConfig.h"
#include "platform/crash/JexoCrashlytics.h"
#include "platform/helpdesk/JexoZendesk.h"
#include "platform/metrics/InAppUpdate.h"
#include "platform/metrics/JexoMetrics.h"
#include "platform/store/JexoStoreAndroid.h"
#include "platform/store/ProductsHandler.h"
#include "platform/transport/AndroidInvoker.h"
#include "platform/utils/JexoStaticUtils.h"
#include "platform/utils/JexoUtils.h"
#include "tests/platform/BridgeTest.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Files.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::host {
namespace {

using namespace platform;

struct DesktopHostTest : ::testing::Test {
    // Comes first because DataFolder is initialised from it, and because members go in reverse
    // order: the folder outlives the application and the host that use it.
    const tests::TemporaryFolder Folder;
    const std::string DataFolder = Folder.Path();
    std::shared_ptr<tests::SteppedTime> Time = std::make_shared<tests::SteppedTime>();
    std::unique_ptr<Application> App;
    std::shared_ptr<DesktopHost> Host;
    std::vector<std::string> Events;

    void SetUp() override { Start({}); }
    void TearDown() override {
        Host.reset();
        App.reset();
    }
    // A second call within a test acts as a restart: the application and the host are new, but the
    // data folder and the clock stay, so what was stored is found again. The host is dropped
    // before its application, as in TearDown.
    void Start(std::vector<std::string> arguments, std::string assetsFolder = {}) {
        Host.reset();
        App.reset();
        ApplicationOptions options;
        options.Headless = true;
        options.DataFolder = DataFolder;
        options.AssetsFolder = std::move(assetsFolder);
        options.Time = Time;
        options.Device.Languages = {"pt-BR", "zh-Hant-TW", "en"};
        options.Arguments = std::move(arguments);
        App = std::make_unique<Application>(std::move(options));
        // Keeps the log's output out of the test run; a test about that output has to switch it on
        // again.
        App->GetLog().SetQuiet(true);
        App->GetMainThread().Open();
        Host = DesktopHost::Start();
    }
    void Frame(double seconds = 0.01) {
        // The clock moves first, so the frame already sees the new time.
        Time->Pass(seconds);
        App->Frame();
    }
    template <class T>
    std::shared_ptr<T> Make(std::shared_ptr<T> service) {
        service->Initialize();
        return service;
    }
    std::string Log(const char* name) { return tests::ReadText(DataFolder + "/device/" + name); }
    // Leaves Events empty, so each check sees just what came since the last one.
    Calls TakeEvents() { return std::exchange(Events, {}); }
};

// Initialize alone must not finish a service: the four are still waiting right after it and ready
// one frame later. The folder is new, so this is session 1.
TEST_F(DesktopHostTest, AnswersWhatTheStartWaitsForInTheNextFrame) {
    auto controller = Make(std::make_shared<JexoAppController>());
    auto config = Make(std::make_shared<JexoConfig>(false));
    auto tests = Make(std::make_shared<JexoAbController>());
    auto ads = Make(std::make_shared<AdsManager>());
    std::vector<IEInitialize*> services{controller.get(), config.get(), tests.get(), ads.get()};
    for (IEInitialize* service : services) EXPECT_FALSE(service->IsInitialized());
    Frame();
    for (IEInitialize* service : services) EXPECT_TRUE(service->IsInitialized());
    EXPECT_TRUE(controller->IsConsentAccepted());
    EXPECT_EQ(controller->SessionNumber(), 1);
}

TEST_F(DesktopHostTest, AnUnreadableConfigurationLeavesTheDefaults) {
    ExpectLogged("is no JSON object");
    // The first text lacks its closing brace; the second is valid JSON, but a list. Both must
    // count as loaded, with 7, the fallback given below, coming back; a 5 would mean that the
    // broken text had been used.
    for (const char* text : {R"({"magnet_force": 5)", "[5]"}) {
        BundleWriter shipped;
        shipped.Add("File", "host/configuration/board.json", "", text);
        shipped.Save(DataFolder + "/shipped.bundle");
        // The restart points the assets folder at the place where the bundle has just been saved,
        // so the new host finds it.
        Start({}, DataFolder);
        auto config = Make(std::make_shared<JexoConfig>(false));
        Frame();
        ASSERT_TRUE(config->IsConfigLoaded()) << text;
        EXPECT_EQ(config->GetConfigValue("magnet_force", 7), 7);
    }
}

TEST_F(DesktopHostTest, AFolderInThePlaceOfItsMemoryIsPutAside) {
    const std::string state = DataFolder + "/device/state.json";
    std::filesystem::remove(state);
    // The folder has something in it, so a plain remove can't clear it away. The host has to move
    // it aside with its content and begin a new state.
    std::filesystem::create_directories(state + "/inside");
    Start({});
    const std::string id = Host->GetDevice().State().AppId;
    EXPECT_NE(id, "");
    EXPECT_TRUE(std::filesystem::exists(state + ".damaged/inside"));
    // One more restart shows that the new state was really written: an id that lived only in
    // memory would differ now.
    Start({});
    EXPECT_EQ(Host->GetDevice().State().AppId, id);
}

TEST_F(DesktopHostTest, InformationGoesToAFileAndAFullDiskIsOnePlainLine) {
    App->GetLog().SetQuiet(false);
    testing::internal::CaptureStderr();
    LogInfo("vibration Selection");
    // The same failure happens twice, yet the expected output has its line once. It has no line
    // for the information either, which goes to game.log.
    for (int i = 0; i < 2; ++i) Contain([] { throw std::system_error(ENOSPC, std::generic_category(), "state.json"); });
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "warning: the disk is full: new progress can't be saved until there is room again\n");
    EXPECT_NE(Log("game.log").find("vibration Selection"), std::string::npos);
}

TEST_F(DesktopHostTest, RemembersTheInstallation) {
    // Asks for four values through the native calls, in a fixed order: the two ids that must
    // differ, the advertising id, and the value set by SetZolm. The whole list is compared again
    // after a restart.
    auto ids = [] {
        JexoAppController controller;
        auto ask = [](const char* method) {
            return AndroidInvoker::CallStatic<std::string>(AndroidModule::Id, method, "[test]");
        };
        return Calls{ask("GetJexoAppId"), ask("GetInstallationId"), ask("GetAdvertisingId"), ask("GetZolm")};
    };
    AndroidInvoker::CallStatic(AndroidModule::Id, "SetZolm", "[test]", {"user"});
    Calls first = ids();
    EXPECT_NE(first[0], first[1]);
    EXPECT_EQ(first[3], "user");
    Start({});
    EXPECT_EQ(ids(), first);
}

TEST_F(DesktopHostTest, RewardedPlaceholderGoesThroughItsStates) {
    auto ads = Make(std::make_shared<AdsManager>());
    Frame();
    ads->SetRewardedEnable(true);
    ads->SetInterstitialEnable(true);
    auto note = [&](AdState state) { Events.push_back(EnumName(state)); };
    ads->ShowInterstitial("a", note);
    // The answer comes within the call, without a frame, and although interstitials are enabled.
    EXPECT_EQ(TakeEvents(), Calls{"noads"});
    EXPECT_TRUE(ads->IsRewardedReady("a"));
    ads->ShowRewardedVideo("a", note);
    // A second advert isn't offered while the first is up, even before its first state has been
    // told.
    EXPECT_FALSE(ads->IsRewardedReady("a"));
    Frame();
    EXPECT_EQ(TakeEvents(), (Calls{"showing", "shown"}));
    // Steps 0.1 seconds beyond the advert's length, so that it has surely run out; the states that
    // end it are read after one more frame.
    Frame(Host->GetDevice().Settings().Ads.Seconds + 0.1);
    Frame();
    EXPECT_EQ(TakeEvents(), (Calls{"completed", "closed"}));
    EXPECT_TRUE(ads->IsRewardedReady("a"));
}

// The game's focus depends on both the window and the advert: it is lost once when the advert
// opens, and comes back only when the advert is gone and the window has the focus.
TEST_F(DesktopHostTest, UnderAnAdvertTheGameHasNoFocusThoughItsWindowHasIt) {
    using Kind = WindowEvent::Kind;
    auto ads = Make(std::make_shared<AdsManager>());
    Frame();
    ads->SetRewardedEnable(true);
    App->FocusChanged.AddCall(ads.get(), [&](bool hasFocus) { Events.push_back(hasFocus ? "focus" : "no focus"); });
    // Runs a frame after each event, so that a loss and a gain of focus are handled one by one.
    auto afterEvents = [&](std::vector<Kind> kinds) {
        for (Kind kind : kinds) {
            App->GetWindow().Post({.What = kind});
            Frame();
        }
        return TakeEvents();
    };
    // The order matters. The first round ends with the focus given back; the second ends with the
    // player still away, so no focus is told until the window gains it after the loop.
    for (const bool isPlayerAway : {false, true}) {
        ads->ShowRewardedVideo("a", {});
        Frame();
        EXPECT_EQ(afterEvents({Kind::FocusLost, Kind::FocusGained}), Calls{"no focus"});
        if (isPlayerAway) afterEvents({Kind::FocusLost});
        Frame(Host->GetDevice().Settings().Ads.Seconds + 0.1);
        Frame();
        EXPECT_EQ(TakeEvents(), isPlayerAway ? Calls{} : Calls{"focus"});
    }
    EXPECT_EQ(afterEvents({Kind::FocusGained}), Calls{"focus"});
}

TEST_F(DesktopHostTest, MinimisingIsTheBackground) {
    auto controller = Make(std::make_shared<JexoAppController>());
    Frame();
    Frame();
    // The calls are added after two frames, so the states of the start itself don't get into
    // Events.
    controller->AppStateChanged.AddCall(controller.get(), [&](JexoAppState s) { Events.push_back(EnumName(s)); });
    controller->SessionStateChanged.AddCall(controller.get(),
                                            [&](JexoSessionState s) { Events.push_back(EnumName(s)); });
    // Goes to the background, lets time pass there without a frame, and returns what coming back
    // has told. After 5 seconds the old session goes on as merged; after 500 it has stopped and a
    // new one starts, which makes the session number 2.
    auto pause = [&](double seconds) {
        App->PauseChanged(true);
        Frame();
        EXPECT_EQ(TakeEvents(), (Calls{"background", "may_stop"}));
        Time->Pass(seconds);
        App->PauseChanged(false);
        Frame();
        return TakeEvents();
    };
    EXPECT_EQ(pause(5), (Calls{"foreground", "merged"}));
    EXPECT_EQ(pause(500), (Calls{"stopped", "foreground", "started"}));
    EXPECT_EQ(controller->SessionNumber(), 2);
    // Closing the game must end the session as well. The controller is held by the test, so it can
    // still report after both are gone; TearDown then finds empty pointers and does nothing more.
    Host.reset();
    App.reset();
    EXPECT_EQ(TakeEvents(), (Calls{"background", "stopped"}));
}

TEST_F(DesktopHostTest, TellsHowTheGameWasStarted) {
    Start({"vellicor://Event?id=7", "screencaster", "all", "quick"});
    EXPECT_EQ(JexoStaticUtils::GetDeeplink(), "vellicor://Event?id=7");
    // The link is kept apart from the rest. The other arguments are read as names with values:
    // "screencaster" gets "all", and "quick", with nothing after it, gets an empty text.
    EXPECT_EQ(JexoStaticUtils::GetLaunchParametersJson(), R"({"screencaster":"all","quick":""})");
    JexoStaticUtils::ResetDeeplink();
    EXPECT_EQ(JexoStaticUtils::GetDeeplink(), "");
    EXPECT_GT(JexoStaticUtils::GetDeviceScale(), 0);
    auto utils = Make(std::make_shared<JexoUtils>());
    // The order becomes language, region, script, so "zh-Hant-TW" turns into "zh_TW_Hant". Missing
    // parts leave their underscores: "pt_BR_" and "en__".
    EXPECT_EQ(utils->GetPreferredLanguages(), (Calls{"pt_BR_", "zh_TW_Hant", "en__"}));
    EXPECT_GT(utils->GetAvailableDiskMemoryBytes(), 0);
    EXPECT_FALSE(Host->IsRestartRequested());
    JexoStaticUtils::RestartApp();
    EXPECT_TRUE(Host->IsRestartRequested());
    // A requested restart ends the frame loop: Frame answers false.
    EXPECT_FALSE(App->Frame());
}

// No frame is run here, so each report has to be in its file by the time it is read back. An
// event's own parameters come before the common ones.
TEST_F(DesktopHostTest, KeepsReportsInLocalLogs) {
    TalvenorAnalytics::SetCommonParam("build", "desktop");
    TalvenorAnalytics::Create("start").AddParam("level", 1).Send();
    JexoCrashlytics::LogException("Broken: text", "trace");
    auto metrics = Make(std::make_shared<JexoMetrics>());
    metrics->IncrementMetric("wins", 2);
    EXPECT_NE(Log("analytics.log").find(R"(start {"level":1} {"build":"desktop"})"), std::string::npos);
    EXPECT_NE(Log("crashes.log").find("Broken : text. trace"), std::string::npos);
    EXPECT_NE(Log("metrics.log").find("wins += 2"), std::string::npos);
    EXPECT_FALSE(InAppUpdate::IsUpdateReadyToInstall());
}

TEST_F(DesktopHostTest, HelpDeskPagesTakeTheFocusAndGiveItBack) {
    auto controller = Make(std::make_shared<JexoAppController>());
    auto desk = Make(std::make_shared<JexoZendesk>());
    desk->ZendeskClosed.AddCall(desk.get(), [&] { Events.push_back("closed"); });
    desk->UpdateMessagesCount.AddCall(desk.get(), [&](int count) { Events.push_back(std::to_string(count)); });
    desk->StartNewRequest(0);
    // Nothing may be told from within the call itself; the closing and the count of messages
    // follow in the frames.
    EXPECT_EQ(TakeEvents(), Calls{});
    Frame();
    Frame();
    EXPECT_EQ(TakeEvents(), (Calls{"closed", "0"}));
    EXPECT_NE(Log("helpdesk.log").find("StartNewRequest {"), std::string::npos);
}

TEST_F(DesktopHostTest, StoreSellsOnlyWhenTheSettingsSaySo) {
    auto store = std::make_shared<JexoStoreAndroid>();
    store->PurchaseFailed.AddCall(store.get(), [&](const JexoStoreErrorMessage&) { Events.push_back("failed"); });
    store->PurchaseComplete.AddCall(
        store.get(), [&](const IapResultList& p) { Events.push_back("bought " + p.at(0)->StoreProductId()); });
    store->TransactionsUpdated.AddCall(
        store.get(), [&](const IapResultList& p) { Events.push_back("current " + std::to_string(p.size())); });
    auto product = std::make_shared<ProductInfo>();
    product->GooglePlayProductID = "coins";
    StoreConfigData catalogue;
    catalogue.Products = {product};
    store->Init({}, std::make_shared<ProductsHandler>(catalogue));
    // The settings are changed in the running host, so the answer to a purchase can be switched
    // between two calls of BuyProduct.
    Host->GetDevice().Settings().Purchases = HostSettings::PurchaseAnswer::Refused;
    store->BuyProduct(*product, "");
    EXPECT_EQ(TakeEvents(), Calls{});
    Frame();
    // The list of current purchases, empty here, comes before the refusal. With a purchase that
    // succeeds the order is the other way round: first the product, then the list.
    EXPECT_EQ(TakeEvents(), (Calls{"current 0", "failed"}));
    Host->GetDevice().Settings().Purchases = HostSettings::PurchaseAnswer::Bought;
    store->BuyProduct(*product, "");
    Frame();
    EXPECT_EQ(TakeEvents(), (Calls{"bought coins", "current 0"}));
    // The bought product must not stay in the host's state, which agrees with the "current 0"
    // above.
    EXPECT_TRUE(Host->GetDevice().State().Purchases.empty());
}

// A method that is missing, or takes something else, throws.
TEST_F(DesktopHostTest, HasEveryMethodThatTheGameCalls) {
    auto controller = Make(std::make_shared<JexoAppController>());
    auto utils = Make(std::make_shared<JexoUtils>());
    auto ads = Make(std::make_shared<AdsManager>());
    auto metrics = Make(std::make_shared<JexoMetrics>());
    auto desk = Make(std::make_shared<JexoZendesk>());
    Frame();

    // Results are ignored from here on: it is enough that a call finds its method and that the
    // arguments fit.
    controller->SessionNs();
    controller->SetZolm("user");
    controller->ShowPrivacyRights();
    controller->ShowPrivacyPreferences();
    controller->ShowPrivacyPolicy();
    controller->ShowTerms();
    controller->IsPrivacyPreferencesAvailable();
    controller->GetRegion();
    controller->SendEventWithConsentParams("event");
    controller->AppSettingsPressed();

    utils->SetStatusBar(StatusBarStyle::Dark);
    utils->ShowStatusBar();
    utils->HideStatusBar();
    utils->ShowRateDialog(0);
    utils->SetActiveScreenToModule("menu", true);
    utils->SecondsFromLastAnr();
    utils->SecondsFromLastCrash();
    utils->RequestPermissionForNotifications();
    utils->IsStreamMute(3);
    utils->GetStreamVolume(3);
    JexoStaticUtils::IsDarkMode();
    JexoStaticUtils::IsDebugBuild();

    // Each switch is called with both values, and some are turned on again below, before the calls
    // that belong to them.
    for (bool isEnabled : {true, false}) {
        ads->SetBannerEnable(isEnabled);
        ads->SetInterstitialEnable(isEnabled);
        ads->SetRewardedEnable(isEnabled);
        ads->SetCrossPromoEnable(isEnabled);
    }
    ads->SetBannerEnable(true);
    ads->SetBannerNormalizedRect({0, 0, 1, 0.1f}, false);
    ads->ShowBanner(JexoBannerPosition::bottom, "menu");
    ads->HideBanner();
    ads->SetInterstitialEnable(true);
    ads->IsInterstitialReady("menu");
    ads->SetCrossPromoEnable(true);
    ads->ShowCrossPromo();
    ads->SetLevelAttempt(1);
    ads->TrackUserAction();
    ads->ShowMaxMediationDebugger();
    ads->SetRemoveAdsPurchased(true);

    metrics->RegisterMetrics({Metric::Create("wins", 0, MetricType::Lifetime)});
    metrics->SetMetric("wins", 1);
    metrics->UnregisterMetric("wins");
    metrics->ResetMetrics();
    TalvenorAnalytics::SetCommonParam("build", "desktop");
    TalvenorAnalytics::RemoveCommonParam("build");
    TalvenorAnalytics::LogToFirebase("line");
    TalvenorAnalytics::SetFirebaseCustomValue("key", "value");
    InAppUpdate::TryToInstallUpdate();

    desk->ShowUserTickets(0);
    desk->ShowHelpCenter(0);
    desk->SendTicketWithoutUI(0, "text", {});
    desk->RequestUnreadMessagesCount();

    auto store = std::make_shared<JexoStoreAndroid>();
    store->Init({}, std::make_shared<ProductsHandler>(StoreConfigData()));
    store->AddProducts({});
    store->LoadProducts({});
    store->ConsumeProduct("coins");
    // Lets the work that the calls have put off run too, while the services are still alive.
    Frame();
}

// A call has to fit in name, number of arguments and their kinds: an unknown method, a missing
// argument and a number in place of a text all throw. Names are case-sensitive, so "setZolm" isn't
// found.
TEST_F(DesktopHostTest, RefusesCallsThatNoModuleHas) {
    auto call = [](const char* method, const NativeArgs& args) {
        AndroidInvoker::CallStatic(AndroidModule::Id, method, "[test]", args);
    };
    EXPECT_THROW(call("SetNothing", {}), NativeCallError);
    EXPECT_THROW(call("SetZolm", {}), NativeCallError);
    EXPECT_THROW(call("SetZolm", {5}), NativeCallError);
    EXPECT_TRUE(AndroidInvoker::IsMethodAvailable(AndroidModule::Id, "SetZolm"));
    EXPECT_FALSE(AndroidInvoker::IsMethodAvailable(AndroidModule::Id, "setZolm"));
    EXPECT_FALSE(AndroidInvoker::IsMethodAvailable(AndroidModule::Config, "GetActualDate"));
    EXPECT_THROW(AndroidInvoker::FindClass("no/such/Class"), NativeCallError);
}

}  // namespace
}  // namespace vellicor::host
