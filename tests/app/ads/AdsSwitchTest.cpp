/*
 * Checks three ways to steer adverts from outside: a feature for a player who has bought them
 * away, the configuration, and a variant that replaces the animation before an advert. Each test
 * runs the whole game. Show counts completions, since whoever asks for an interstitial has to be
 * called back whether one comes or not.
 */
#include <gmock/gmock.h>

#include "app/ads/animation/PreInterAnimationWrapper.h"
#include "app/ads/interstitials/ProgressInter.h"
#include "app/features/FeatureWrapper.h"
#include "tests/app/ads/AdsGame.h"

namespace vellicor::app {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct AdsSwitchTest : testing::Test {
    std::vector<bool> Announced;
    int Completed = 0;
    tests::AdsGame Game{"adverts"};

    // Replaces the features by one that offers videos also to players without adverts.
    void UpdateFeature(FeatureState state) {
        auto config = std::make_shared<FeatureConfig>(std::vector<FeatureInfo>{{Feature::FinishFx, state, true}});
        Game.Service<FeatureWrapper>().Initialize(config, std::make_shared<IConfigValueProvider>(), nullptr);
        Game.Service<IConfigValueProvider>().ConfigUpdated();
    }
    template <class Kind>
    void Show() {
        Game.Ads().ShowInterstitial<Kind>("game_screen", [this] { ++Completed; });
    }
};

TEST_F(AdsSwitchTest, AFeatureKeepsOnlyTheVideosOfAPlayerWithoutAdverts) {
    AdsVellicorManager& ads = Game.Ads();
    Game.Answers().Purchases = host::HostSettings::PurchaseAnswer::Bought;
    Game.Take({"buy=vellicor_noads", "wait=0.5"});
    // Added after the purchase, so that only changes made by the feature are gathered.
    ads.AdsStateUpdated.AddCall(&ads, [this](bool isEnabled) { Announced.push_back(isEnabled); });
    UpdateFeature(FeatureState::AlwaysDisabled);
    EXPECT_FALSE(ads.IsRewardedReady("game_hint"));
    EXPECT_THAT(Announced, IsEmpty());

    UpdateFeature(FeatureState::AlwaysEnabled);
    EXPECT_TRUE(ads.IsRewardedReady("game_hint"));
    EXPECT_FALSE(ads.IsAdsEnabled() || ads.IsBannerEnable() || ads.IsInterstitialEnable() || ads.IsCrossPromoEnable());
    // The one announcement says false: adverts stay off for this player, though the videos are
    // back.
    EXPECT_THAT(Announced, ElementsAre(false));

    UpdateFeature(FeatureState::AlwaysDisabled);
    EXPECT_FALSE(ads.IsRewardedReady("game_hint"));
}

TEST_F(AdsSwitchTest, TheConfigurationSwitchesOffTheAdvertBetweenStages) {
    Game.Take({R"(configuration={"gsinter_state": 0})", "restart", "screen=gallery_screen"});
    Game.Device().CrossPromotion = false;
    // The advert at the level's start has to be over, its event taken and an hour gone by. Then
    // neither that advert nor the delay can explain why the next one doesn't come.
    Game.Take({"open=5", "for=Advert", "gone=Advert", "board", "hours=1"});
    Game.Sent.Take("advert");
    EXPECT_TRUE(Game.Ads().IsInterstitialReady("gamescreen_progress"));
    EXPECT_FALSE(Game.Ads().IsProgressInterstitialReady(5, "gamescreen_progress"));
    Show<ProgressInter>();
    Game.Seconds(5);
    EXPECT_EQ(Completed, 1);
    EXPECT_THAT(Game.Sent.Take("advert"), IsEmpty());
}

TEST_F(AdsSwitchTest, AVariantReplacesTheAnimationBeforeTheAdvert) {
    struct Variant : IPreInterAnimationController {
        // Holds the callback instead of calling it, so the test decides when the animation ends.
        Action Finish;
        void PlayPreInterAnimation(Action onComplete) override { Finish = std::move(onComplete); }
        bool ShouldShowAnimationWithoutAds() const override { return false; }
    };
    auto variant = std::make_shared<Variant>();
    Game.Service<PreInterAnimationWrapper>().SetOverride([&](auto) { return variant; });
    Game.OpenLevel();
    Show<ProgressInter>();  // too early for an advert
    EXPECT_EQ(Completed, 1);

    Game.Take({"hours=1"});
    Show<ProgressInter>();
    // Three seconds pass with neither the usual animation nor the advert: the show waits for
    // Finish.
    Game.Take({"wait=3", "absent=AdBreak", "absent=Advert"});
    ASSERT_TRUE(variant->Finish);
    variant->Finish();
    Game.Take({"for=Advert", "gone=Advert"});
    EXPECT_EQ(Completed, 2);
}

}  // namespace
}  // namespace vellicor::app
