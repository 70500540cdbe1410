/*
 * Asks for a hint in exchange for a video and checks what each of the device's answers pays.
 * Afterwards the deck must take input, the sound must be back and the safe area must update again,
 * which ExpectNothingLeftBehind checks for every test. The fixture opens a level first, as the
 * hint button stands on the game screen.
 */
#include <gtest/gtest.h>

#include "app/navigation/ScreenManager.h"
#include "core/screen/ScreenUtils.h"
#include "game/deck/DeckInputDisableReasons.h"
#include "levels/model/MainModel.h"
#include "tests/app/ads/AdsGame.h"

namespace vellicor::app {
namespace {

using tests::AdsGame;

struct HintVideoTest : testing::Test {
    AdsGame Game{"adverts"};

    HintVideoTest() { Game.OpenLevel(); }

    void ExpectNothingLeftBehind() {
        EXPECT_TRUE(game::DeckInputDisableReasons::Get().IsEnabled());
        EXPECT_FALSE(Game.IsMuted());
        EXPECT_FALSE(ScreenUtils::SafeAreaDetector().PauseSafeAreaUpdate());
    }
};

TEST_F(HintVideoTest, NoAnswerPaysTwiceOrLeavesAnythingLocked) {
    using enum AdsGame::Answer;
    // Steps are what the player does between the tap on the hint and the return of the banner.
    // Closing the advert early pays nothing, an answer given twice pays once, and so does a second
    // touch while a late one is awaited.
    const struct {
        AdsGame::Answer Answer;
        std::vector<std::string> Steps;
        int Hints;
    } cases[] = {
        {Played, {"for=Advert"}, 1},
        {Played, {"for=Advert", "tap=Advert/Close"}, 0},
        {Played, {"for=Advert", "back"}, 0},
        {Repeated, {"for=Advert"}, 1},
        {Late, {"wait=1", "touch=NavBar/Hint", "for=Advert"}, 1},
        {ClosedEarly, {"for=Advert"}, 0},
        {Broken, {"for=Advert"}, 0},
        {Refused, {"tap=Cancel"}, 0},
        {Failed, {"reads=Watch:Try again", "tap=Cancel"}, 0},
        {Never, {"tap=Cancel"}, 0},
    };
    for (const auto& [answer, steps, hints] : cases) {
        SCOPED_TRACE(EnumName(answer));
        // Every case starts from no hints, so the count at its end is what that answer paid.
        Game.Service<savedata::PlayerData>().SetBoosterValue(savedata::BoosterType::Hint, 0);
        Game.Device().Answer = answer;
        Game.Take({"tap=NavBar/Hint", "gone=BannerAdvert"});
        Game.Take(steps);
        Game.Take({"for=BannerAdvert", "wait=1"});
        EXPECT_EQ(Game.Hints(), hints);
        ExpectNothingLeftBehind();
    }
    // After all ten answers a piece can still be placed.
    Game.Take({"pieces=1"});
}

TEST_F(HintVideoTest, AVideoThatOutlastsItsLevelStillPays) {
    // Four seconds leave time to go back to the gallery while the video still plays.
    Game.Device().Seconds = 4;
    Game.Take({"tap=NavBar/Hint", "for=Advert", "wait=0.2"});
    EXPECT_TRUE(Game.IsMuted());
    Game.Service<ScreenManager>().BackFromGameScreen(*Game.Service<levels::MainModel>().CurrentLevelModel, {});
    Game.Take({"screen=gallery_screen", "expect=Advert", "gone=Advert", "wait=0.5", "absent=BannerAdvert"});
    EXPECT_EQ(Game.Hints(), 1);
    ExpectNothingLeftBehind();
}

TEST_F(HintVideoTest, AnUnknownRewardResumesTheSafeArea) {
    Game.Ads().ShowRewarded("unknown", {});
    ExpectNothingLeftBehind();
}

}  // namespace
}  // namespace vellicor::app
