/*
 * Follows a focus pass from its announcement in the gallery, through the offer before a level, to
 * a level without interstitials. FocusGame brings the player to the point where the announcement
 * is due, and most tests first claim its pass to get on to the gallery. Some then remove or break
 * windows of the live WindowsManager, to show that a popup which can't open doesn't block what
 * comes after it. The pass itself is counted in the wallet, while IsFocusMode tells whether a
 * given level is covered.
 */
#include "app/ads/AdsVellicorManager.h"
#include "economy/focus/FocusModeHooks.h"
#include "economy/ui/focus/FocusModeOpenGameWindow.h"
#include "economy/ui/focus/FocusModeUnlocked.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "tests/economy/EconomyGame.h"
#include "tests/support/BrokenWindow.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::economy {
namespace {

using tests::EconomyGame;

// A game whose player has seen an interstitial over a finished picture, and is back in the gallery.
struct FocusGame : EconomyGame {
    // The interstitial is reported against the current level, so a level is set first. The restart
    // then makes the announcement due and begins the second run, which the tests with
    // starter_pack_start_session 2 count on. It waits for the shop and not for the gallery, as the
    // announcement may already cover the gallery.
    explicit FocusGame(const char* params = "{}") : EconomyGame(params) {
        AwaitGallery();
        Service<levels::MainModel>().CurrentLevelModel = levels::LevelModel::CreateForProgressionLevel(4, 4);
        Service<app::AdsVellicorManager>().GameInterShown();
        Restart();
        AwaitShop();
    }
    // The game must have a current level, since the pointer is followed unchecked.
    static levels::LevelModel& Level() { return *Service<levels::MainModel>().CurrentLevelModel; }
};

// A restart without claiming brings the announcement back, and a restart after claiming doesn't.
// The wait of 2 leaves a late popup time to appear before its absence is checked.
TEST(FocusModeTest, TheAnnouncementComesBackUntilItsPassIsTaken) {
    FocusGame game;
    game.Take({"screen=focus_mode_unlocked", "restart", "screen=focus_mode_unlocked", "tap=Panel/Claim",
               "screen=animate_purchase_window", "gone=FocusUnlocked", "screen=gallery_screen", "restart",
               "screen=gallery_screen", "wait=2", "absent=FocusUnlocked"});
    EXPECT_EQ(game.Wallet().FocusPasses, 1);
}

TEST(FocusModeTest, OtherPopupsFollowTheAnnouncement) {
    FocusGame game(R"({"starter_pack_start_session": 2})");
    game.Take({"screen=focus_mode_unlocked", "tap=Panel/Claim", "screen=starter_pack_popup"});
}

// Nobody can take the pass of an announcement that can't be shown, so it would be due again at once.
TEST(FocusModeTest, ABrokenAnnouncementComesOnceInAGalleryAndHoldsUpNoOther) {
    // The first announcement opens intact and is closed without claiming, so it is due again on
    // the return to the gallery. Just that second one is counted and broken, because the listener
    // is added after the first has opened.
    FocusGame game(R"({"starter_pack_start_session": 2})");
    game.Take({"screen=focus_mode_unlocked", "wait=1"});
    int openings = 0;
    ui::WindowsManager* windows = game.Economy().WindowsManager();
    windows->OpenWindow.AddCall(windows, [&](ui::IWindowController* window) {
        if (!dynamic_cast<FocusModeUnlockedController*>(window)) return;
        ++openings;
        // The window is broken while it is being opened, so the failure strikes in the middle of
        // showing it.
        tests::BreakWindow<FocusModeUnlockedView>(*windows, "claimButton");
    });
    windows->Back();
    // The starter pack must still get its turn. After the wait a repeated attempt would have
    // raised the count, and the tap on Play shows that the gallery still responds.
    game.Take({"screen=starter_pack_popup", "tap=Close", "screen=gallery_screen", "wait=2", "tap=Play"});
    EXPECT_EQ(openings, 1);
}

TEST(FocusModeTest, PopupsThatTheBundleLacksHoldUpNoOther) {
    FocusGame game;
    ExpectLogged("FocusModeUnlockedView");
    ExpectLogged("StarterPackPopupView");
    const std::shared_ptr<Node> node = Node::Make("Windows");
    // This manager has no windows of its own, so both popups must report that they were not shown,
    // rather than fail in some other way.
    auto* windows = node->Add<ui::WindowsManager>();
    windows->Initialize(nullptr);
    EXPECT_FALSE(game.Economy().OpenFocusModeUnlockedPopup(*windows, {}).Shown);
    EXPECT_FALSE(game.Economy().OpenStarterPackPopup(*windows, {}).Shown);
}

TEST(FocusModeTest, LevelsOpenThoughTheirOfferIsMissingOrBroken) {
    for (bool isMissing : {true, false}) {
        SCOPED_TRACE(isMissing);
        FocusGame game;
        // The announcement is settled first, so that the tap on Play leads to the offer and not to
        // another popup.
        game.Take({"screen=focus_mode_unlocked", "tap=Panel/Claim", "gone=FocusUnlocked", "screen=gallery_screen"});
        ui::WindowsManager* windows = game.Economy().WindowsManager();
        isMissing ? tests::RemoveWindow<FocusModeOpenGameWindowView>(*windows) : tests::BreakWindow<FocusModeOpenGameWindowView>(*windows, "lotusButton");
        game.Take({"tap=Play", "board"});
    }
}

TEST(FocusModeTest, TryingOpensTheNextPictureEvenAfterLevelsOutsideTheGallery) {
    FocusGame game;
    game.Service<savedata::PlayerData>().CompleteLevel(false, true, 5000);
    // The tutorial's hand belongs to the first offer. It has to stay away from the second one,
    // although the first was closed without playing.
    game.Take({"screen=focus_mode_unlocked", "tap=Panel/Try", "screen=pre_level_focus_popup", "for=Picture 6",
               "for=Tutorial/Hand", "tap=Panel/Close", "screen=gallery_screen", "tap=Play",
               "screen=pre_level_focus_popup", "wait=2", "absent=Tutorial/Hand"});
}

// One pass must last for the whole level, through leaving it, a kill and coming back, with no
// second offer and no second payment.
TEST(FocusModeTest, APassBuysOneLevelWithoutInterstitialsHoweverOftenItIsLeft) {
    FocusGame game;
    // Three taps leave the switch on: on, off, on. The pass must be taken once and not once for
    // each tap.
    game.Take({"tap=Panel/Try", "screen=pre_level_focus_popup", R"(answers={"Ads": {"Interstitials": true}})",
               "tap=Offer/Switch", "tap=Offer/Switch", "tap=Offer/Switch", "tap=Panel/Play", "board"});
    EXPECT_TRUE(game.Wrapper().IsFocusMode(game.Level()));
    game.Take({"pieces=1", "back", "screen=gallery_screen", "kill", "screen=gallery_screen", "tap=Play", "level",
               "tap=Continue", "tap=Collect", "tap=Next", "screen=gallery_screen"});
    EXPECT_THAT(game.Sent.Take("advert"), testing::IsEmpty());
    EXPECT_EQ(game.Wallet().FocusPasses, 0);
    EXPECT_FALSE(game.Economy().IsFocusMode(*levels::LevelModel::CreateForProgressionLevel(5, 5)));

    // The counterpart: with the switch left alone an interstitial does come, so the empty advert
    // list above isn't due to adverts being unavailable.
    game.Take({"tap=Play", "screen=pre_level_focus_popup", "tap=Panel/Play", "for=Advert"});
}

TEST(FocusModeTest, APassThatCannotBePaidLeadsToTheShop) {
    FocusGame game(R"({"starting_coins": 199})");
    game.Take({"tap=Panel/Claim", "gone=FocusUnlocked", "screen=gallery_screen"});
    // The claimed pass is taken away again so that the switch finds none and opens the purchase
    // popup. As 199 coins don't cover the price, Buy leads on to the shop and the purse keeps its
    // coins.
    game.Economy().RemoveCurrency(PurchaseItemCurrencyId::FocusPass, 1, {});
    game.Take({"tap=Play", "for=Count/Plus", "tap=Offer/Switch", "screen=buy_focus_popup", "tap=FocusPass/Panel/Buy",
               "screen=inapp_store", "expect=FocusPass"});
    EXPECT_EQ(game.Wallet(), (tests::Purse{199, 1, 1, 0}));
}

TEST(FocusModeTest, ThePictureThatTheGameOpensByItselfComesWithoutTheOffer) {
    FocusGame game;
    game.Take({"screen=focus_mode_unlocked", "tap=Panel/Claim", "gone=FocusUnlocked", "screen=gallery_screen"});
    // Only the player's progress is deleted, so the game opens a picture as it does for a
    // newcomer, while the economy's records still hold the claimed pass. ForgetRecords leaves the
    // game stopped, hence the Start.
    game.ForgetRecords("player_data");
    game.Start();
    game.Take({"board"});
    EXPECT_EQ(game.Wallet().FocusPasses, 1);
}

// The switched-off feature outweighs the 3 starting passes, which must not reach the wallet.
TEST(FocusModeTest, WithoutTheFeatureThereAreNeitherPassesNorWindows) {
    FocusGame game(R"({"focus_mode_enabled": 0, "starting_focus_pass": 3})");
    game.Take({"screen=gallery_screen", "wait=2", "absent=FocusUnlocked", "tap=Play", "board"});
    EXPECT_EQ(game.Wallet().FocusPasses, 0);
}

}  // namespace
}  // namespace vellicor::economy
