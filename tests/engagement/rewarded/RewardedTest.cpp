/*
 * Follows requests for a reward from the call to their last state, with a simulated device that
 * plays, refuses or breaks off its videos. Each request reports to a callback that writes its
 * states into one line of text, and the tests compare that line as a whole, so order, repetition
 * and missing states all count. Game.Take plays a list of steps such as taps, waits and changes of
 * the network. Other tests watch the events sent and measure the popup's layout.
 */
#include <gmock/gmock.h>

#include "app/navigation/SceneHelper.h"
#include "app/popups/NoInternetPopupController.h"
#include "engagement/rewarded/RewardedPopupVc.h"
#include "engagement/rewarded/SceneExtensions.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/app/ads/AdsGame.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::engagement {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using tests::AdsGame;

struct RewardedTest : testing::Test {
    // Declared before Game and so destroyed after it: the callbacks hold references to these
    // strings and may still be called while the game shuts down.
    std::string Said, SaidToSecond;
    AdsGame Game{"five-pictures"};
    // Must follow Game, since the service is looked up in the running game.
    RewardedManager& Manager = AdsGame::Service<RewardedManager>();

    RewardedTest() { Manager.SetSettings(App().GetAssets().Get<RewardedManagerSettings>("ui/mockups/Rewards")); }

    // Writes states separated by spaces, with the count and a mark where reward data comes along,
    // and the code where an error does: "CompletedAd:4:free" or "Error:10004". The text is emptied
    // when the callback is made, before the request starts. Requests that share a string also
    // share its text, so a late state of an old request would spoil the comparison of the new one.
    static RewardCallback Recorder(std::string& said) {
        said.clear();
        return [&said](RewardedState state, int count, const IFallbackData* error, const RewardedAdditionalData* data) {
            said += (said.empty() ? "" : " ") + EnumName(state);
            if (data)
                said +=
                    ":" + std::to_string(count) + (data->IsFreeKey ? ":free" : "") + (data->IsFreeAfter ? ":gift" : "");
            if (error) said += ":" + std::to_string(error->GetCode());
        };
    }
    // A count of 0 leaves the amount to the item: "plain" then gives 1 and "picture" 3, while a
    // count of 4 gives 4.
    void Ask(const std::string& key, int count = 0) {
        Manager.GetReward(key, count, Recorder(Said), false, 0, nullptr);
    }
    void AskAgain(const std::string& key) { Manager.GetReward(key, Recorder(SaidToSecond), false, 0, nullptr); }
    const std::string& Outcome() {
        Game.Expect("the request's end", [this] { return Said.ends_with("FinallyDone"); });
        // Waits on after the end, so that a state reported too late or twice still gets into the
        // text.
        Game.Seconds(0.5);
        return Said;
    }
};

TEST_F(RewardedTest, WithoutAnOfferEveryAnswerEndsTheRequestOnce) {
    using enum AdsGame::Answer;
    // "plain" rewards only a video that was watched to the end, and a second completion signal
    // must not pay twice. "generous" gives its reward as a gift when no video can be shown, and
    // then no state of an advert is reported.
    const struct {
        const char* Key;
        AdsGame::Answer Answer;
        const char* States;
    } cases[] = {
        {"plain", Played, "ShownAd CompletedAd:1 ClosedAd FinallyDone"},
        {"plain", Repeated, "ShownAd CompletedAd:1 ClosedAd FinallyDone"},
        {"plain", ClosedEarly, "ShownAd ClosedAd FinallyDone"},
        {"plain", Broken, "ShownAd ClosedAd FinallyDone"},
        {"generous", Refused, "CompletedAd:1:gift FinallyDone"},
        {"generous", Failed, "CompletedAd:1:gift FinallyDone"},
        {"generous", Never, "CompletedAd:1:gift FinallyDone"},
    };
    for (const auto& [key, answer, states] : cases) {
        Game.Device().Answer = answer;
        Ask(key);
        EXPECT_EQ(Outcome(), states) << EnumName(answer);
        // The mark of a running video must be cleared after each kind of ending, or it would carry
        // over into the next case.
        EXPECT_FALSE(Game.Ads().IsRewardedShown()) << EnumName(answer);
    }
    Manager.SetFreeStatus("plain", true);
    Ask("plain", 4);
    // A free key is answered within the call itself, so there is nothing to wait for.
    EXPECT_EQ(Said, "CompletedAd:4:free ClosedAd FinallyDone");
    for (const char* broken : {"unknown", "dynamic"}) {
        Ask(broken);
        // An error is the only state here and no FinallyDone follows, so Outcome would wait in
        // vain.
        EXPECT_EQ(Said, "Error:10004");
    }
}

TEST_F(RewardedTest, AnOfferStaysUntilItsVideoIsWatchedAndReportsEachStep) {
    Ask("picture");
    // Back leaves the offer open. The first video is closed early, which brings the player back to
    // the popup, and the second one is watched to its end; hence two ShownAd but one CompletedAd.
    Game.Take({"reads=Counter:+3", "wait=1", "back", "wait=1", "tap=Watch", "for=Advert", "tap=Advert/Close",
               "gone=Advert", "expect=RewardedPopup", "tap=Watch"});
    EXPECT_EQ(Outcome(), "PopupShown ShownAd ClosedAd ShownAd CompletedAd:3 ClosedAd ClosedPopup FinallyDone");
    const std::string item = R"("placement":"sample","element_key":"picture"})";
    EXPECT_THAT(
        Game.Sent.Take("rewarded_"),
        ElementsAre(
            R"(rewarded_popup_open {"reason":"success","is_ready":1,"type":"icon_based",)" + item,
            R"(rewarded_popup_action {"action":"action","attempt":1,"reason":"success","is_ready":1,"type":"icon_based",)" +
                item,
            HasSubstr(R"("attempt":2)"),
            R"(rewarded_popup_status {"type":"icon_based","state":1,"attempt":2,)" + item));

    // The text "x7" replaces the counter's usual "+3".
    Manager.GetReward("picture", 0, "x7", Recorder(Said), false, 0, nullptr);
    Game.Take({"reads=Counter:x7", "wait=1"});
    // A tap beside the panel, near the left edge, closes the offer without a reward and is
    // reported as state 0; a watched video is state 1.
    Game.Tap(Vec2{5, Game.ScreenSize().y / 2});
    EXPECT_EQ(Outcome(), "PopupShown ClosedPopup FinallyDone");
    EXPECT_THAT(Game.Sent.Take("rewarded_popup_status"), ElementsAre(HasSubstr(R"("state":0)")));

    Ask("special");
    // The offer's second button gives its 5 without showing a video, which is reported as state 2.
    Game.Take({"tap=Special"});
    EXPECT_EQ(Outcome(), "PopupShown CompletedAd:5 ClosedAd ClosedPopup FinallyDone");
    EXPECT_THAT(Game.Sent.Take("rewarded_popup_status"), ElementsAre(HasSubstr(R"("type":"text_based","state":2)")));
}

TEST_F(RewardedTest, ThePopupWaitsForAVideoAndCountsItsTries) {
    Game.Device().RewardedVideos = false;
    Ask("special");  // free after two tries
    // Each tap starts a search that counts its seconds down. The second one finds nothing either,
    // and the reward is given for free.
    Game.Take({"tap=Watch", "reads=Seconds:3", "reads=Seconds:1", "for=Sign/Video", "tap=Watch"});
    EXPECT_EQ(Outcome(), "PopupShown CompletedAd:1:gift ClosedPopup FinallyDone");

    Ask("plain");  // never free
    Game.Take({"for=No video right now", "reads=Watch:Try again", "tap=Watch", "reads=Watch:Try again", "tap=Watch"});
    EXPECT_EQ(Said, "PopupShown");
    // The video returns while the last try is still running, so it starts without another tap.
    // Closed early, it ends this request, whereas the offer for "picture" stays open.
    Game.Device().RewardedVideos = true;
    Game.Device().Answer = AdsGame::Answer::ClosedEarly;
    EXPECT_EQ(Outcome(), "PopupShown ShownAd ClosedAd ClosedPopup FinallyDone");

    Game.Device().RewardedVideos = false;
    // The wait lets the game notice that it is offline before the request is made; the events up
    // to then are dropped.
    Game.Take({R"(answers={"Online": false})", "wait=2"});
    Game.Sent.Take();
    Ask("plain");
    Game.Take({"for=Sign/Offline", "wait=5", R"(answers={"Online": true})", "for=Sign/Video", "tap=Cancel"});
    EXPECT_EQ(Outcome(), "PopupShown ClosedPopup FinallyDone");
    // The sign changes when the network returns, but the event keeps the reason that held when the
    // popup opened.
    EXPECT_THAT(Game.Sent.Take("rewarded_popup_open"), ElementsAre(HasSubstr(R"("reason":"no_internet")")));
}

TEST_F(RewardedTest, EachOfTwoRequestsHearsOnlyItsOwnStates) {
    // While the video plays, the first keeps its reward.
    Ask("plain");
    Game.WaitFor("Advert");
    AskAgain("picture");
    EXPECT_EQ(Outcome(), "ShownAd CompletedAd:1 ClosedAd FinallyDone");
    // A second request during a video is turned away: it hears only the end, and the first still
    // gets its reward.
    EXPECT_EQ(SaidToSecond, "FinallyDone");

    // An offer gives way, even while it is still coming in.
    Ask("picture");
    AskAgain("special");
    // The first offer closes within the second call, before a frame has passed.
    EXPECT_EQ(Said, "PopupShown ClosedPopup FinallyDone");
    Game.Take({"tap=Special", "gone=RewardedPopup", "wait=0.5"});
    EXPECT_EQ(SaidToSecond, "PopupShown CompletedAd:5 ClosedAd ClosedPopup FinallyDone");
    EXPECT_EQ(Said, "PopupShown ClosedPopup FinallyDone");

    Ask("picture");
    Game.Take({"tap=Watch", "for=Advert", "wait=0.2"});
    // Ends video and popup together, the video first. No CompletedAd may follow, which the half
    // second below gives time to show.
    Manager.Abort();
    Game.Take({"gone=RewardedPopup", "gone=Advert", "wait=0.5"});
    EXPECT_EQ(Said, "PopupShown ShownAd ClosedAd ClosedPopup FinallyDone");
}

TEST_F(RewardedTest, AChangeOfSceneEndsAnOfferButNotItsVideo) {
    // Makes the advert long enough to be still running when the level opens.
    Game.Device().Seconds = 4;
    Ask("picture");
    Game.Take({"tap=Watch", "for=Advert", "wait=0.2"});
    auto level = AdsGame::Service<levels::MainModel>().GetLevels().TryGetLevelModelByGeneralIndex(5);
    AdsGame::Service<levels::ILevelOpener>().OpenGame(level, "test");
    // The popup closes with its scene, but the video plays on and still pays, so CompletedAd comes
    // after ClosedPopup here.
    EXPECT_EQ(Outcome(), "PopupShown ShownAd ClosedPopup CompletedAd:3 ClosedAd FinallyDone");

    Ask("picture");
    Game.Take({"wait=1"});
    app::SceneHelper::LoadScene(app::ProjectScenes::Menu);
    EXPECT_EQ(Outcome(), "PopupShown ClosedPopup FinallyDone");
}

TEST_F(RewardedTest, AnOfferThatAFullWindowHasCoveredDoesNotComeBack) {
    auto& windows = AdsGame::Service<ui::WindowsManager>();
    Ask("picture");
    Game.Seconds(1);
    windows.Open<app::NoInternetPopupController>(app::NoInternetPopupConfig{}, false);
    EXPECT_EQ(Outcome(), "PopupShown ClosedPopup FinallyDone");
    // The request has already ended, so the offer must stay away when the covering window closes,
    // and also when the player goes on into a level.
    Game.Take({"tap=OK", "wait=2", "absent=RewardedPopup", "tap=Play", "board"});
    EXPECT_EQ(Said, "PopupShown ClosedPopup FinallyDone");
}

TEST_F(RewardedTest, ScenesAreKnownByTheirNames) {
    EXPECT_TRUE(SceneExtensions::IsSceneExists("Game"));
    EXPECT_FALSE(SceneExtensions::IsSceneExists("Rewarded"));
}

TEST(RewardedForcedAttemptTest, ThePopupPressesItsButtonWhenTheNetworkReturns) {
    // The restart makes the game start with the new configuration. Nothing is tapped after the
    // network returns: the popup has to start the video by itself, and it pays one hint.
    AdsGame game("no-hints");
    game.Take({R"(configuration={"immediate_cash_attempt": 1})", "restart", "screen=gallery_screen", "tap=Play",
               "board", R"(answers={"Online": false})", "wait=1", "tap=NavBar/Hint", "for=Sign/Offline", "wait=1",
               R"(answers={"Online": true, "Ads": {"RewardedVideos": true}})", "for=Advert", "hints=1"});
}

TEST_F(RewardedTest, ArabicTextsHaveTheDigitsOfTheirLanguage) {
    presentation::LocalizationControllerBase::Instance()->SetLanguage("ar");
    auto rewards = std::make_shared<RewardedManagerSettings>();
    // Copies the item out of the asset, so that the new keys do not change the settings that other
    // tests load.
    rewards->RewardedItems = {
        *App().GetAssets().Get<RewardedManagerSettings>("ui/mockups/Rewards")->GetItemByKey("picture")};
    rewards->RewardedItems[0].TitleKey = rewards->RewardedItems[0].DescriptionLocalizationKey =
        RewardedLocalizationKeys::RewardsCountMask;  // "+{0}"
    Manager.SetSettings(rewards);
    Ask("picture");
    Game.Seconds(1);
    for (const char* label : {"Inner/Title", "Parts/Description"}) {
        EXPECT_THAT(Game.Find(label)->GetInChildren<Text>()->GetText(), HasSubstr("0"));
    }
}

TEST_F(RewardedTest, ThePanelIsAsHighAsWhatItStacks) {
    auto height = [&](const char* path) { return Game.Find(path)->GetRectangle()->Size().y; };
    Ask("picture");
    Game.Seconds(1);
    // The height of the text is measured, not written down, since it depends on the font and on
    // how the lines break.
    EXPECT_NEAR(height("Content/Parts"), 32 + 125 + 24 + height("Parts/Description") + 32, 0.01);
    EXPECT_NEAR(height("RewardedPopup/Panel"), 32 + height("Inner/Title") + height("Content/Parts") + 110 + 16, 0.01);

    // Takes the place of the open offer, so nothing has to be closed in between. Without a title
    // both its height and the 32 above it fall away: 189 + 110 + 16 = 315.
    Ask("custom");  // without a title
    Game.Seconds(1);
    EXPECT_NEAR(height("RewardedPopup/Panel"), 189 + 110 + 16, 0.01);

    Ask("bottom");  // the picture counts with its own height, and a cross replaces the last row
    Game.Seconds(1);
    EXPECT_NEAR(height("Content/Parts"), 8 + 84 + 16 + height("Parts/Description") + 16, 0.01);
    // The last row now takes 50 + 30 = 80 instead of 110 + 16 = 126.
    EXPECT_NEAR(height("RewardedPopup/Panel"), 32 + height("Inner/Title") + height("Content/Parts") + 50 + 30, 0.01);

    Node* target = Game.Find("Content/Parts/Picture/Icon");
    App().GetScenes().Find<RewardedMask>()->UpdateBackground(target->GetRectangle());
    const Area hole = Game.Bounds(target), top = Game.Bounds(Game.Find("Background/Top"));
    // The dark parts leave a hole around the target: the top one begins at the hole's upper edge,
    // and the left one is as wide as the hole is far from the left side of the screen.
    EXPECT_NEAR(top.y, hole.y + hole.height, 0.1);
    EXPECT_NEAR(Game.Bounds(Game.Find("Background/Left")).width, hole.x, 0.1);
}

}  // namespace
}  // namespace vellicor::engagement
