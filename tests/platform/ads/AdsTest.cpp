/*
 * Drives the ads manager through native messages and compares two records: the calls that reach
 * the native side and the events and callbacks that the manager raises. The manager becomes ready
 * on the frame after the native module reports itself, and its switches may be written only from
 * then on. Ad states wait for a frame as well, while status messages work at once. Tests therefore
 * step frames between sending and checking, and take a record to empty it for the next step.
 */
#include <cmath>

#include "core/screen/ScreenUtils.h"
#include "engine/Rectangle.h"
#include "engine/Scenes.h"
#include "engine/drawing/Canvas.h"
#include "engine/platform/Window.h"
#include "platform/ads/AdsManager.h"
#include "platform/ads/BannerRectHandler.h"
#include "platform/ads/DevAdsData.h"
#include "tests/platform/BridgeTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::platform {
namespace {

struct Ads : BridgeTest {
    std::shared_ptr<AdsManager> Manager;
    std::vector<std::string> Events;

    void SetUp() override {
        BridgeTest::SetUp();
        Manager = std::make_shared<AdsManager>();
        Listen(Manager->InterstitialStateChanged, "inter ");
        Listen(Manager->RewardedStateChanged, "rewarded ");
        Listen(Manager->CrossPromoStateChanged, "cross ");
        Listen(Manager->BannerShowHideCall, "banner ");
        Listen(Manager->ModuleBannerEnableChanged, "native banner ");
        Listen(Manager->ModuleInterstitialEnableChanged, "native inter ");
        Listen(Manager->ModuleRewardedEnableChanged, "native rewarded ");
        Listen(Manager->ModuleCrossPromoEnableChanged, "native cross ");
        Manager->Initialize();
        // Drops the calls made by initialization, so tests see only what they cause themselves.
        Native->TakeCalls();
    }
    void TearDown() override {
        Manager.reset();
        BridgeTest::TearDown();
    }
    template <class T>
    void Listen(Event<T>& event, std::string name) {
        event.AddCall(Manager.get(), [this, name](T value) { Events.push_back(name + Text(value)); });
    }
    // Overload resolution prefers this one for bool; other values are enumerations and print their
    // member's name.
    static std::string Text(bool value) { return value ? "on" : "off"; }
    template <class E>
    static std::string Text(E value) {
        return EnumName(value);
    }
    // Takes any state type, since cross promotion has an enumeration of its own. Its refusal
    // prints as "noAds", that of the other ads as "noads".
    auto Note(std::string name) {
        return [this, name](auto state) { Events.push_back(name + Text(state)); };
    }
    Calls TakeEvents() { return std::exchange(Events, {}); }
    // The frame has to come before the switches, which throw while the module is not ready. What
    // this causes is dropped from both records.
    void GetReady() {
        Native->Send("EASdkInitialized");
        Frame();
        for (auto set : {&AdsManager::SetBannerEnable, &AdsManager::SetInterstitialEnable,
                         &AdsManager::SetRewardedEnable, &AdsManager::SetCrossPromoEnable}) {
            (Manager.get()->*set)(true);
        }
        Native->TakeCalls();
        TakeEvents();
    }
};

TEST_F(Ads, SwitchesTellTheNativeSideOfChangesOnly) {
    EXPECT_THROW(Manager->SetBannerEnable(true), std::logic_error);
    Native->Send("EASdkInitialized");
    EXPECT_FALSE(Manager->IsInitialized());
    Frame();
    EXPECT_TRUE(Manager->IsInitialized());
    // The first "false" changes nothing and makes no call, nor does the second "true". Switching
    // cross promotion off is not told either, and switching it on again does not repeat its start.
    for (bool on : {false, true, true, false}) {
        Manager->SetBannerEnable(on);
        Manager->SetCrossPromoEnable(on);
    }
    Manager->SetCrossPromoEnable(true);
    EXPECT_EQ(Native->TakeCalls(), (Calls{"EnableBanner()", "CrossPromoInit()", "DisableBanner()"}));
}

TEST_F(Ads, StatusMessagesTellWhatIsAllowed) {
    std::string all = R"({"banner_enabled":true,"interstitial_enabled":true,"rewarded_enabled":true})";
    Native->Send("EAAdsStatusChanged", all);
    // Cross promotion is announced with the first message although that does not name it.
    EXPECT_EQ(TakeEvents(), (Calls{"native banner on", "native inter on", "native rewarded on", "native cross on"}));
    Native->Send("EAAdsStatusChanged", all);
    EXPECT_EQ(TakeEvents(), Calls{});
    Native->Send("EAAdsStatusChanged", R"({"banner_enabled":true})");
    // A missing field counts as false for interstitial and rewarded ads, while cross promotion
    // stays as it was.
    EXPECT_EQ(TakeEvents(), (Calls{"native inter off", "native rewarded off"}));
}

TEST_F(Ads, KeepsTheLastBannerRequestUntilReady) {
    // The game's subclass writes the switches when the module is ready.
    struct Game : AdsManager {
        void OnNativeModuleInitialized() override { SetBannerEnable(true); }
    };
    auto game = std::make_shared<Game>();
    Manager.reset();
    Start();
    game->Initialize();
    game->ShowBanner(JexoBannerPosition::top, "a", 5);
    // Hiding cancels the remembered request, so readiness brings the switch alone.
    game->HideBanner();
    Native->TakeCalls();
    Native->Send("EASdkInitialized");
    Frame();
    EXPECT_EQ(Native->TakeCalls(), Calls{"EnableBanner()"});

    game = std::make_shared<Game>();
    Start();
    game->Initialize();
    game->ShowBanner(JexoBannerPosition::top, "b");
    game->ShowBanner(JexoBannerPosition::top, "c", 6);
    Native->TakeCalls();
    Native->Send("EASdkInitialized");
    Frame();
    // Of two requests the later one survives with its offset. The banner must be enabled first,
    // which the game does in its override.
    EXPECT_EQ(Native->TakeCalls(), (Calls{"EnableBanner()", "ShowBanner(c|TOP|6)"}));
}

struct FixedSafeArea : ISafeAreaDetector {
    bool PauseSafeAreaUpdate() const override { return false; }
    void SetPauseSafeAreaUpdate(bool) override {}
    // The lower edge of 33.2 is no whole number, so the expected offset of 34 shows that it is
    // rounded up and not to the nearest.
    Area SafeArea(bool) override { return {0, 33.2f, 100, 100}; }
    Area SafeAreaWithoutKeyboard() override { return SafeArea(true); }
};

TEST_F(Ads, BottomBannersStandAboveTheSafeArea) {
    GetReady();
    ScreenUtils::SetSafeAreaDetector(std::make_shared<FixedSafeArea>());
    Manager->SetSafeAreaBannerEnabled(true);
    Manager->ShowBanner(JexoBannerPosition::bottom, "a");
    // Top banners ignore the lower edge and get 0. Showing a second time raises the event again.
    Manager->ShowBanner(JexoBannerPosition::top, "a");
    EXPECT_EQ(Native->TakeCalls(), (Calls{"ShowBanner(a|BOTTOM|34)", "ShowBanner(a|TOP|0)"}));
    EXPECT_TRUE(Manager->IsBannerShown());
    Manager->HideBanner();
    EXPECT_FALSE(Manager->IsBannerShown());
    EXPECT_EQ(TakeEvents(), (Calls{"banner on", "banner on", "banner off"}));
}

TEST_F(Ads, BannerHeightIsTheMostAllowedUntilTheModuleAnswers) {
    // The same share of the screen as the rectangle below, rounded to whole pixels: a height of
    // 720 gives 45.
    int most = static_cast<int>(std::nearbyint(App->Device().Height * 0.0625f));
    Native->Answers["GetBannerHeight"] = int32_t{90};
    EXPECT_EQ(Manager->GetBannerHeight(), 0);
    Manager->SetBannerNormalizedRect({0, 0, 1, 0.0625f}, false);
    EXPECT_EQ(Manager->GetBannerHeight(), most);
    Native->Send("EASdkInitialized");
    Frame();
    EXPECT_TRUE(Manager->IsInitialized());
    EXPECT_EQ(Manager->GetBannerHeight(), 90);
    // The single call shows that the native side is not asked before it is ready. It is given the
    // most allowed height, but its own answer counts.
    EXPECT_EQ(Native->TakeCalls(), Calls{"GetBannerHeight(" + std::to_string(most) + ")"});
}

TEST_F(Ads, FullScreenAdsShareOneCallbackUntilClosed) {
    // Asked before the module is ready, and not kept for later: none of the lists below holds "too
    // early". Anything heard until then is dropped by the call that follows.
    Manager->ShowInterstitial("early", Note("too early: "));
    GetReady();
    Manager->ShowInterstitial("refused", Note("refused: "));
    EXPECT_EQ(TakeEvents(), Calls{"refused: noads"});
    Native->Answers["ShowInterstitial"] = Native->Answers["ShowRewarded"] = true;
    Manager->ShowInterstitial("a", Note("first: "));
    EXPECT_TRUE(Manager->IsInterstitialShown());
    Manager->ShowRewardedVideo("b", Note("second: "));
    // The second ad is turned down because the first is still on, even though the native side
    // would accept it.
    EXPECT_EQ(TakeEvents(), (Calls{"inter showing", "first: showing", "second: noads"}));

    for (const char* state : {"shown", "noAds", "closed", "cached"}) {
        Native->Send("EAInterstitialStateChanged", std::string(R"({"state":")") + state + "\"}");
    }
    EXPECT_EQ(TakeEvents(), Calls{});
    Frame();
    // "noAds" is ignored while the ad is showing. Closing releases the callback, so "cached"
    // reaches the event alone, and the next full-screen ad may start.
    EXPECT_EQ(TakeEvents(), (Calls{"inter shown", "first: shown", "inter closed", "first: closed", "inter cached"}));
    EXPECT_FALSE(Manager->IsInterstitialShown());
    Manager->ShowRewardedVideo("b", Note("second: "));
    EXPECT_EQ(TakeEvents(), (Calls{"rewarded showing", "second: showing"}));
}

TEST_F(Ads, ARefusedAdIsAnsweredAlsoWhileAnotherIsOn) {
    GetReady();
    Native->Answers["ShowInterstitial"] = true;
    Manager->ShowInterstitial("a");
    Manager->ShowRewardedVideo("b", Note("refused: "));
    // The running ad was given no callback, and the refusal must still reach the one that came
    // with the second request.
    EXPECT_EQ(TakeEvents(), (Calls{"inter showing", "refused: noads"}));
}

TEST_F(Ads, ANativeFailureLeavesRoomForTheNextAd) {
    GetReady();
    // Shared by both methods: the first round uses up 2 and 1 and throws twice, the second finds 0
    // and goes through.
    int failures = 2;
    for (const char* method : {"ShowInterstitial", "CrossPromoShow"}) {
        Native->Answers[method] = true;
        Native->Actions[method] = [&failures](const NativeArgs&) {
            if (failures-- > 0) throw std::runtime_error("no ad, please");
        };
    }
    ExpectLogged("no ad, please");
    for (const char* attempt : {"first: ", "second: "}) {
        Manager->ShowInterstitial("a", Note(attempt));
        Manager->ShowCrossPromo(Note(attempt));
    }
    // Each failure is answered like a refusal and must not leave the manager believing that an ad
    // is on. Cross promotion also starts while the interstitial is showing.
    EXPECT_EQ(TakeEvents(), (Calls{"first: noads", "first: noAds", "inter showing", "second: showing", "cross showing",
                                   "second: showing"}));
}

TEST_F(Ads, CrossPromotionHasStatesOfItsOwn) {
    GetReady();
    Manager->ShowCrossPromo(Note("first: "));
    Native->Answers["CrossPromoShow"] = true;
    Manager->ShowCrossPromo(Note("second: "));
    for (const char* state : {"shown", "noAds", "closed"}) {
        Native->Send("ECrossPromoCallbackChanged", std::string(R"({"state":")") + state + "\"}");
    }
    Frame();
    // Unlike an interstitial, cross promotion passes "noAds" on even after "shown", and the
    // callback stays until "closed".
    EXPECT_EQ(TakeEvents(), (Calls{"first: noAds", "cross showing", "second: showing", "cross shown", "second: shown",
                                   "cross noAds", "second: noAds", "cross closed", "second: closed"}));
    EXPECT_FALSE(Manager->IsCrossPromoShown());

    // Nothing closes what has failed before it appeared.
    Manager->ShowCrossPromo(Note("third: "));
    Native->Send("ECrossPromoCallbackChanged", R"({"state":"noAds"})");
    Frame();
    EXPECT_FALSE(Manager->IsCrossPromoShown());
    TakeEvents();
    Manager->ShowCrossPromo(Note("fourth: "));
    EXPECT_EQ(TakeEvents(), (Calls{"cross showing", "fourth: showing"}));
}

TEST_F(Ads, DevelopersCanOverrideTheSwitches) {
    GetReady();
    Manager->EnableDevOverrides();
    EXPECT_TRUE(Manager->IsBannerEnable());
    DevAdsData::Instance().IsOverrideAdsSettings = true;
    DevAdsData::Instance().IsRewardedEnable = true;
    DevAdsData::Save();
    // The override replaces the manager's own switch, and its banner setting was not turned on.
    // The native side hears nothing until a switch is next written.
    EXPECT_FALSE(Manager->IsBannerEnable());
    EXPECT_EQ(Native->TakeCalls(), Calls{});
    Manager->SetBannerEnable(true);
    // The override wins over the argument, so asking for the banner disables it.
    EXPECT_EQ(Native->TakeCalls(), Calls{"DisableBanner()"});
    Manager.reset();
    Start();
    // The restart uses the same data folder, so the saved setting must come back.
    EXPECT_TRUE(DevAdsData::Instance().IsRewardedEnable);
}

TEST_F(Ads, BannerRectCountsFromTheUpperLeftOfTheScreen) {
    auto width = static_cast<float>(App->Device().Width), height = static_cast<float>(App->Device().Height);
    Node* root = App->GetScenes().Root()->AddChild("canvas");
    root->Add<Rectangle>();
    root->Add<Canvas>()->SetMode(CanvasMode::Overlay);
    Frame();
    Node* element = root->AddChild("banner");
    auto* rectangle = element->Add<Rectangle>();
    // Anchors and pivot at the lower left make positions count upwards from the bottom of the
    // screen, while the result counts down from the top.
    rectangle->SetAnchors({0, 0}, {0, 0});
    rectangle->SetPivot({0, 0});
    rectangle->SetSizeDelta({width * 0.25f, height * 0.1f});
    auto* handler = element->Add<BannerRectHandler>();
    auto expect = [&](Area wanted) {
        Area rect = handler->NormalizedRect();
        EXPECT_NEAR(rect.x, wanted.x, 0.001);
        EXPECT_NEAR(rect.y, wanted.y, 0.001);
        EXPECT_NEAR(rect.width, wanted.width, 0.001);
        EXPECT_NEAR(rect.height, wanted.height, 0.001);
    };
    // The bottom tenth begins at 1 - 0 - 0.1 = 0.9. A width of a quarter comes out as the full
    // width, whereas 0.6 below is kept.
    expect({0, 0.9f, 1, 0.1f});
    rectangle->SetAnchoredPosition({width * 0.1f, height * 0.5f});
    rectangle->SetSizeDelta({width * 0.6f, height * 0.1f});
    // The lower edge at 0.5 and the height of 0.1 put the top at 1 - 0.5 - 0.1 = 0.4.
    expect({0.1f, 0.4f, 0.6f, 0.1f});
    App->GetWindow().Minimise();
    Frame();
    // A minimised window must not change the rectangle.
    expect({0.1f, 0.4f, 0.6f, 0.1f});
    handler->Apply(*Manager);
    // The module is not ready here, so the height comes from the rectangle just applied, within
    // one pixel for rounding.
    EXPECT_NEAR(Manager->GetBannerHeight(), height * 0.1f, 1);
}

}  // namespace
}  // namespace vellicor::platform
