/*
 * Plays through levels with a simulated advert device and checks when interstitials, banners and
 * cross promotion come, and that none of them holds up the game. The fixture's Show asks for an
 * interstitial and counts its completions, and Adverts takes the advert events sent since it was
 * last called. Steps with "hours" let time go by, to get past the delay between adverts.
 */
#include <gmock/gmock.h>

#include "app/ads/CrossPromoController.h"
#include "app/ads/RewardedLoadHandler.h"
#include "app/ads/animation/AdCardAnimations.h"
#include "app/ads/animation/PreInterAnimationWrapper.h"
#include "app/ads/animation/ProgressAnimationPopUp.h"
#include "app/ads/interstitials/AdsLogs.h"
#include "app/ads/interstitials/InterStateResolver.h"
#include "app/ads/interstitials/ProgressInter.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "game/deck/DeckInputDisableReasons.h"
#include "game/window/GameTimeTracker.h"
#include "tests/app/ads/AdsGame.h"
#include "tests/support/Fields.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::app {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using tests::AdsGame;

// Two hours go by in the level, so the delay can't be what keeps the adverts away.
TEST(ShippedAdverts, NoneComesThatThePlayerDidNotAskFor) {
    AdsGame game("five-pictures");
    game.Take({"tap=Play", "board", "hours=2", "stage", "wait=0.5", "absent=AdBreak", "absent=BannerAdvert", "level",
               "screen=win_screen"});
    EXPECT_THAT(game.Sent.Take("advert"), IsEmpty());
}

struct InterstitialsTest : testing::Test {
    int Completions = 0;
    AdsGame Game{"adverts"};

    template <class Kind>
    void Show() {
        Game.Ads().ShowInterstitial<Kind>("game_screen", [this] { ++Completions; });
    }
    std::vector<std::string> Adverts() { return Game.Sent.Take("advert"); }
};

TEST_F(InterstitialsTest, ComeAtALevelsStartBetweenStagesAndAtItsEnd) {
    int shown = 0;
    Game.Ads().GameInterShown.AddCall(&Game.Ads(), [&] { ++shown; });
    Game.Take({"tap=Play", "for=Advert", "gone=Advert", "for=BannerAdvert", "board"});
    EXPECT_EQ(Game.Ads().LevelsAttempts(), 1);
    const Area banner = Game.Bounds(Game.Find("BannerAdvert/Strip"));
    // The strip is as wide as the screen: 640 wide gives 100 high.
    EXPECT_NEAR(banner.height, Game.ScreenSize().x / 6.4, 1);
    EXPECT_NEAR(banner.y, Game.Bounds(Game.Find("Column/Banner")).y, 1);  // in the room that the screen leaves for it
    EXPECT_THAT(Adverts(), ElementsAre("advert game_start"));

    // Too early for an advert: only the animation plays.
    EXPECT_FALSE(Game.Ads().IsProgressInterstitialReady(5, "gamescreen_progress"));
    Show<ProgressInter>();
    Game.Take({"for=AdBreak", "absent=BannerAdvert", "gone=AdBreak", "for=BannerAdvert"});
    EXPECT_EQ(Completions, 1);
    EXPECT_THAT(Adverts(), IsEmpty());

    // 0.01 hours are 36 seconds, enough for the delay to run out. The stage then brings the
    // announcement after more than a second, and only after that the advert.
    Game.Take({"hours=0.01", "stage", "wait=1", "absent=AdBreak", "for=AdBreak", "absent=Advert", "for=Advert"});
    EXPECT_TRUE(Game.IsMuted());
    Game.Take({"gone=Advert", "for=BannerAdvert"});
    EXPECT_FALSE(Game.IsMuted());
    EXPECT_FALSE(Game.Ads().IsProgressInterstitialReady(5, "gamescreen_progress"));
    Game.Take({"wait=2", "back", "screen=gallery_screen", "gone=Advert", "absent=BannerAdvert"});
    EXPECT_THAT(Adverts(), ElementsAre("advert gamescreen_progress", "advert gamescreen_exit"));
    // One each at the start, between stages and at the exit. The animation that played alone isn't
    // counted.
    EXPECT_EQ(shown, 3);

    Game.Take({"tap=Play", "for=Advert", "gone=Advert", "level", "screen=win_screen", "absent=BannerAdvert"});
    EXPECT_EQ(Adverts().back(), "advert game_finish");
}

TEST_F(InterstitialsTest, TheTimeUnderOneIsNotPlayed) {
    // Longer than the limit of 5 below, so a clock that ran on beneath the advert would be found
    // out.
    Game.Device().Seconds = 10;
    Game.Take({"tap=Play", "for=Advert", "gone=Advert", "board"});
    const auto time = [this] {
        return Game.Find("GameWindow")->GetAllInChildren<game::GameTimeTracker>().at(0)->GetTimeSpentInCurrentGame();
    };
    EXPECT_LT(time(), 5) << "the level has opened beneath it";

    Game.Take({"hours=0.01", "stage", "for=AdBreak", "for=Advert"});
    // Stored as a whole number, which drops the fraction of a second; hence the leeway of one in
    // both checks below.
    const int before = time();
    Game.Take({"gone=Advert"});
    EXPECT_LE(time(), before + 1) << "the popup before it has closed beneath it";
    Game.Seconds(4);
    EXPECT_GE(time(), before + 3);
}

TEST_F(InterstitialsTest, NoOtherAdvertComesWhileOnePlays) {
    Game.Device().Seconds = 4;
    Game.Take({"tap=Play", "for=Advert", "wait=2", "absent=BannerAdvert", "gone=Advert", "for=BannerAdvert", "board"});
    // Switched on only now, so that a promotion could come in the gallery while the exit advert
    // still plays there.
    Game.Device().CrossPromotion = true;
    Game.Take({"wait=1", "back", "for=Advert", "wait=3", "expect=Advert", "absent=CrossPromotion", "gone=Advert"});
    EXPECT_FALSE(Game.IsMuted());
}

TEST_F(InterstitialsTest, TheBannerComesAfterALateAdvertOfTheLevelBefore) {
    Game.OpenLevel();
    // The exit advert now comes only when the next level is open. That level sends no advert of
    // its own, and its banner waits until the late one is gone.
    Game.Device().Answer = AdsGame::Answer::Late;
    Game.Take({"back", "screen=gallery_screen", "tap=Play", "board", "absent=Advert", "for=Advert",
               "absent=BannerAdvert", "gone=Advert", "for=BannerAdvert"});
    EXPECT_THAT(Adverts(), ElementsAre("advert gamescreen_exit"));
}

TEST_F(InterstitialsTest, EveryAnswerCompletesOnceAndGivesTheSoundBack) {
    using enum AdsGame::Answer;
    Game.OpenLevel();
    // The last answer is none at all, so there the completion has to come without the device.
    for (AdsGame::Answer answer : {Played, Refused, Failed, Broken, Repeated, Late, Never}) {
        SCOPED_TRACE(EnumName(answer));
        Game.Device().Answer = answer;
        Completions = 0;
        Show<GameFinishInter>();
        Game.Expect("the completion", [this] { return Completions > 0; });
        // The half second after the first completion gives a second one time to show up.
        Game.Take({"wait=0.5", "absent=Advert"});
        EXPECT_EQ(Completions, 1);
        EXPECT_FALSE(Game.IsMuted());
        EXPECT_FALSE(Game.Ads().IsInterstitialShown());
    }
}

TEST_F(InterstitialsTest, TheLeadInNeitherDropsACallerNorOutlivesItsLevel) {
    Game.OpenLevel();
    Game.Take({"hours=1"});
    // Three callers ask while a single lead-in is under way. One is called back as soon as the
    // second asks, all three have been by the end, and one advert is sent for them.
    Show<ProgressInter>();
    Game.Seconds(1);
    Show<ProgressInter>();
    EXPECT_EQ(Completions, 1);
    Game.Take({"for=AdBreak"});
    Show<ProgressInter>();
    Game.Take({"for=Advert", "gone=Advert", "gone=AdBreak", "wait=3"});
    EXPECT_EQ(Completions, 3);
    EXPECT_THAT(Adverts(), ElementsAre("advert gamescreen_progress"));

    // Level 6 opens while the lead-in of a stage runs. Four seconds after its own advert nothing
    // of that lead-in has come: the sole event is that of the new level's start.
    Game.Take({"hours=1", "stage", "gone=BannerAdvert", "open=6", "for=Advert", "gone=Advert", "wait=4", "pieces=1"});
    EXPECT_THAT(Adverts(), ElementsAre("advert game_start"));
}

TEST_F(InterstitialsTest, ABrokenLeadInHoldsUpNoStage) {
    Game.OpenLevel();
    Game.Take({"hours=1"});
    using Popup = ProgressAnimationPopUpViewController;
    auto* popup = ProjectContext::GetInstance<ui::WindowsManager>()->GetController<Popup>();
    // Without the collection the popup can't play its animation; this is logged, and the advert
    // comes all the same.
    tests::SetField(popup, "animations", static_cast<ProgressAnimationsCollection*>(nullptr));
    ExpectLogged("ProgressAnimationsCollection");
    Show<ProgressInter>();
    Game.Take({"for=Advert", "gone=Advert", "wait=1", "pieces=1"});
    EXPECT_EQ(Completions, 1);
}

TEST_F(InterstitialsTest, TheHighestShowLogicWhoseConditionHoldsDecides) {
    struct Logic : IInterstitialShowLogic, IVoidCondition {
        int Calls = 0;
        bool Holds = true;
        bool Match() override { return Holds; }
        void Show(IInterstitial&, const std::string&, Action onComplete) override { ++Calls, onComplete(); }
    };
    auto low = std::make_shared<Logic>(), high = std::make_shared<Logic>(), late = std::make_shared<Logic>();
    // Larger numbers go first. A number that is taken keeps its first logic, so the second 1 is
    // ignored. The lowest possible one lies behind the game's own logic, which shows a real advert
    // once the others are removed or don't hold.
    Game.Ads().AddShowLogic(-5, low);
    Game.Ads().AddShowLogic(1, high, high);
    Game.Ads().AddShowLogic(1, late);
    Game.Ads().AddShowLogic(std::numeric_limits<int>::min(), late);
    Show<WaterSortInter>();
    // The condition no longer holds, so the next show falls to the logic at -5.
    high->Holds = false;
    Show<WaterSortInter>();
    EXPECT_THAT(Adverts(), IsEmpty());
    Game.Ads().RemoveShowLogic(-5);
    Game.Ads().GameInterShown.AddCall(&Game.Ads(), [] { ADD_FAILURE() << "an event's advert is not the game's"; });
    Show<WaterSortInter>();
    EXPECT_THAT(Adverts(), ElementsAre("advert watersort_event_screen"));
    EXPECT_THAT((std::vector{low->Calls, high->Calls, late->Calls}), ElementsAre(1, 1, 0));
}

TEST_F(InterstitialsTest, OnesThatFailKeepNobodyFromTheGame) {
    struct Broken : IInterstitialShowLogic, IPreInterAnimationController {
        // One object fails in both roles; the test puts it in as a show logic first and as the
        // animation after that.
        void Show(IInterstitial&, const std::string&, Action) override { throw std::runtime_error("a broken advert"); }
        void PlayPreInterAnimation(Action) override { throw std::runtime_error("a broken animation"); }
        bool ShouldShowAnimationWithoutAds() const override { return true; }
    };
    for (const char* failure : {"a broken advert", "a broken animation"}) ExpectLogged(failure);
    auto broken = std::make_shared<Broken>();
    Game.Ads().AddShowLogic(1, broken);
    // No advert can be shown here, yet the screens have to follow each other as usual.
    Game.Take(
        {"tap=Play", "board", "back", "screen=gallery_screen", "tap=Play", "board", "level", "screen=win_screen"});

    Game.Ads().RemoveShowLogic(1);
    Game.Service<PreInterAnimationWrapper>().SetOverride([&](auto) { return broken; });
    Game.Take({"open=6", "board", "gone=Advert", "hours=1"});
    Show<ProgressInter>();
    Game.Take({"for=Advert", "gone=Advert"});
    EXPECT_EQ(Completions, 1);
}

TEST(BannerTest, StaysAwayFromTheTutorialAndFromAConfigurationWithoutIt) {
    // A plain Tour, as this player starts on the board, while AdsGame waits for the gallery.
    tests::Tour game(tests::Player::Setup{.Scenario = "new-player", .Scale = 0.25f});
    AdsGame::Device().Banners = true;
    game.Take({"board", "wait=1", "absent=BannerAdvert"});
    EXPECT_EQ(AdsGame::Ads().LevelsAttempts(), 0);
    // The banner is there first, and the answers keep it switched on over the restart. So its
    // absence afterwards comes from the configuration.
    game.Take({"open=1", "for=BannerAdvert", R"(answers={"Ads": {"Banners": true}})",
               R"(configuration={"banner_gamescreen": 0})", "restart", "open=1", "board", "wait=1",
               "absent=BannerAdvert"});
}

TEST_F(InterstitialsTest, CrossPromotionComesOnlyOverTheGalleryAndMutesIt) {
    auto& promotion = Game.Service<CrossPromoController>();
    Game.Take({"wait=1"});
    Game.Device().CrossPromotion = true;
    promotion.ShowCrossPromoOnStartGame();
    Game.Take({"wait=0.8", "absent=CrossPromotion", "for=CrossPromotion", "wait=0.1"});
    EXPECT_TRUE(promotion.IsShown() && Game.IsMuted());
    Game.Take({"tap=CrossPromotion/Card/Close", "gone=CrossPromotion"});
    EXPECT_FALSE(promotion.IsShown() || Game.IsMuted());

    // The start has had its promotion, so this second call brings none. The one for the foreground
    // is asked for in the gallery, but must not come over the level that opens.
    promotion.ShowCrossPromoOnStartGame();
    Game.Take({"wait=1.5", "absent=CrossPromotion"});
    promotion.ShowCrossPromoOnForeground();
    Game.Take({"open=5", "wait=2", "absent=CrossPromotion"});
}

TEST_F(InterstitialsTest, WatchersTellWhenAnAdvertIsReady) {
    std::vector<bool> changes;
    auto resolver = std::make_shared<InterStateResolver>(&Game.Ads(), "game_start");
    resolver->InterReadyStateChanged.AddCall(resolver.get(), [&](bool isReady) { changes.push_back(isReady); });
    // Nothing is ready at first, and that counts as no change, so the resolver stays silent.
    Game.Device().Interstitials = Game.Device().RewardedVideos = false;
    int loaded = 0;
    RewardedLoadHandler waiting(&Game.Ads(), "game_hint", [&] { ++loaded; });
    // Adds 10, so that a call after Dispose can't be taken for the other handler's 1.
    RewardedLoadHandler disposed(&Game.Ads(), "game_hint", [&] { loaded += 10; });
    Game.Seconds(2.5);
    EXPECT_THAT(changes, IsEmpty());
    EXPECT_FALSE(waiting.IsRewardedReady());

    disposed.Dispose();
    Game.Device().Interstitials = Game.Device().RewardedVideos = true;
    Game.Seconds(2.5);
    EXPECT_EQ(loaded, 1);
    EXPECT_TRUE(waiting.IsRewardedReady());

    AdsLogs::Show(true);
    Game.Seconds(1.1);
    EXPECT_THAT(Game.Find("AdsLogs/Text")->Get<Text>()->GetText(),
                testing::EndsWith("gamescreen_exit module: True \r\ndelay: 1s / 20s"));

    // Turning adverts off is a change too, the second after the one from loading.
    Game.Ads().UpdateAdsState(false);
    EXPECT_THAT(changes, ElementsAre(true, false));
}

TEST_F(InterstitialsTest, AnnouncementsCountDownAndDoNotRepeatThemselves) {
    std::set<std::string> greetings;
    // Fourteen draws give fourteen different keys, so none comes back before the others have had
    // their turn. The fifteenth is one of them again.
    for (int i = 0; i < 14; ++i) greetings.insert(ProgressAnimationsCollection::TakeGreetingKey());
    EXPECT_EQ(greetings.size(), 14u);
    EXPECT_TRUE(greetings.contains(ProgressAnimationsCollection::TakeGreetingKey()));

    Node* windows = Game.Service<ui::WindowsManager>().GetNode();
    auto source = [](const char* name) { return App().GetAssets().Get<Template>(name); };
    auto isOnScreen = [&](const char* path) { return Game.Bounds(Game.Find(path)).y > 0; };
    source("ads/CentralCounter")->Instantiate<AdCentralCounterAnimation>(windows)->Play(4);
    source("ads/UpCounter")->Instantiate<AdUpCounterAnimation>(windows)->Play(4);
    auto* picture = source("ads/PictureCard")->Instantiate<AdDownPopupAnimation>(windows);
    EXPECT_FALSE(isOnScreen("PictureCard/Card"));
    std::shared_ptr<Sprite> last;
    for (int i = 0; i < 6; ++i) {
        picture->Play();
        auto next = Game.Find("PictureCard/Card/Picture")->Get<Image>()->GetSprite();
        // There is no last picture in the first round, so this also checks that a sprite is set at
        // all; later rounds compare with the one before.
        EXPECT_NE(std::exchange(last, next), next);
    }
    Game.Take({"reads=CentralCounter/Count:2", "reads=UpCounter/Card/Count:1"});
    EXPECT_NEAR(Game.Find("CentralCounter/Fill")->Get<Image>()->FillAmount(), 0.48, 0.05);
    EXPECT_TRUE(isOnScreen("PictureCard/Card") && isOnScreen("UpCounter/Card"));
    // The count ends first; the 1.2 seconds after it leave the upper card time to go.
    Game.Take({"reads=CentralCounter/Count:0", "wait=1.2"});
    EXPECT_FALSE(isOnScreen("UpCounter/Card"));
}

}  // namespace
}  // namespace vellicor::app
