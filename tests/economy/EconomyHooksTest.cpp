/*
 * Plays whole runs of the game and compares what the economy pays with what other screens show of
 * it. A test sets up a scenario and parameters, waits until the gallery or at least the shop's
 * bundle is there, and then drives the game with Take commands. The wallet holds the true amounts,
 * while header and win screen have counters that catch up by animation, so several tests check
 * both. With untouched parameters the purse starts at 375 coins, and the first completion of a
 * picture adds 75.
 */
#include "economy/focus/FocusModeHooks.h"
#include "economy/hooks/WinScreenHooks.h"
#include "economy/prices/PriceButtons.h"
#include "economy/ui/header/StoreCurrencyHeader.h"
#include "levels/model/LevelModel.h"
#include "tests/economy/EconomyGame.h"

namespace vellicor::economy {
namespace {

using testing::HasSubstr;
using tests::EconomyGame;
using tests::Purse;

// Each row starts its own game, since scenario and parameters have to be fixed before the first
// frame. Without a shop the gallery's head shows a title in place of the counters, so exactly one
// of the two must be found.
TEST(EconomyHooksTest, TheFourTypesDifferInSkipitsAndInTheBoost) {
    using enum ui::cards::JexoWalletWidgetRewardedMode;
    // The last row is economy-2 again with a shop for hints only. It keeps its skipit container
    // but may no longer skip, so HasContainer is compared with the scenario and CanSkip with the
    // row.
    const struct {
        const char *Scenario, *Params;
        bool HasShop, CanSkip, HasBoost;
    } cases[] = {{"economy-1", "{}", true, false, true},
                 {"economy-2", "{}", true, true, true},
                 {"economy-3", "{}", true, false, true},
                 {"economy-4", "{}", true, false, false},
                 {"economy-2", R"({"hints_only_shop": 1})", false, false, true}};
    for (const auto& [scenario, params, hasShop, canSkip, hasBoost] : cases) {
        SCOPED_TRACE(std::string(scenario) + params);
        EconomyGame game(params, "{}", {.Scenario = scenario, .Scale = 0.25f});
        game.AwaitGallery();
        IapEconomyWrapper& economy = game.Wrapper();
        EXPECT_EQ(game.TryFind("Counters/Coins") != nullptr, hasShop);
        EXPECT_EQ(game.TryFind("Head/Title") != nullptr, !hasShop);
        EXPECT_EQ(game.TryFind("Counters/Skipits") != nullptr, canSkip);
        EXPECT_EQ(game.Items().HasContainer(ContainerId::skipit), scenario == std::string("economy-2"));
        EXPECT_EQ(economy.GetWalletsWidgetSkipIt(1)->CanSkip(), canSkip);
        EXPECT_EQ(economy.IsWinScreenRewardedDisabled(), !hasBoost);
        EXPECT_EQ(economy.GetWalletsAnimationStyle(), hasShop ? DoubleAll : Default);
    }
}

// The kill comes while Continue is still waiting to be tapped, so the 75 coins must have been
// stored on completion and not on collecting: 375 + 75 = 450. The start event still tells of 375
// because it was sent before the win.
TEST(EconomyHooksTest, CoinsOfAWonPictureSurviveAKillAndAReplayEarnsNone) {
    EconomyGame game;
    game.AwaitGallery();
    game.Take({"open=5", "level", "for=Continue", "kill"});
    game.AwaitGallery();
    EXPECT_EQ(game.Wallet().Coins, 450);
    EXPECT_EQ(game.Economy().GetOrCreateStoreHeader()->CoinsItem().DisplayedValue(), 450);
    EXPECT_THAT(game.Sent.Take("g_game_start"), testing::ElementsAre(HasSubstr(R"("coins_volume":375)")));

    // Picture 4 goes from Continue straight to the win screen, with no collect window between
    // them, and the wallet stays at 450.
    game.Take({"open=4", "pieces=26", "tap=Continue", "screen=win_screen", "for=Counters/Coins",
               "absent=Counters/Skipits", "wait=1", "tap=Next", "screen=gallery_screen"});
    EXPECT_EQ(game.Wallet().Coins, 450);
}

// The shop arrives between the end of the picture and the tap on Continue. The picture was played
// without an economy, so no collect window may come up and the counter has to stay at 375.
TEST(EconomyHooksTest, APictureThatWasFinishedBeforeTheShopArrivedPromisesNoCoins) {
    EconomyGame game("{}", R"({"Online": false})");
    game.Take({"screen=gallery_screen", "open=5", "level", "for=Continue", R"(answers={"Online": true})"});
    game.AwaitShop();
    game.Take({"tap=Continue", "screen=win_screen", "reads=Counters/Coins:375", "tap=Next", "screen=gallery_screen",
               "reads=Counters/Coins:375"});
    EXPECT_EQ(game.Wallet().Coins, 375);
}

// The tablet is turned just after the tap, which leaves out the flight.
TEST(EconomyHooksTest, CoinsCanBeSpentOnTheWinScreenHoweverTheyGotThere) {
    EconomyGame game("{}", "{}", {.Scenario = "economy-1", .Device = "tablet", .Scale = 0.25f});
    game.AwaitGallery();
    game.Take({"open=5", "level", "tap=Continue", "screen=g_wallets_collect", "tap=Collect"});
    // A few frames let the tap on Collect take effect before the turn rebuilds the layout.
    game.Frames(3);
    game.Turn();
    game.Take({"screen=win_screen", "reads=Counters/Coins:450"});
    EXPECT_EQ(game.Wallet().Coins, 450);
}

// Both types end with 375 + 75 = 450 coins, and the video of type one adds another 75 to make 525.
// Type four needs no tap on Collect, as its window goes on by itself.
TEST(EconomyHooksTest, TypeFourCollectsWithoutABoostAndTypeOneBoostsWithAVideo) {
    for (const bool hasBoost : {false, true}) {
        EconomyGame game("{}", "{}", {.Scenario = hasBoost ? "economy-1" : "economy-4", .Scale = 0.25f});
        game.AwaitGallery();
        game.Take({"open=5", "level", "tap=Continue", "screen=g_wallets_collect"});
        if (hasBoost) game.Take({"tap=TwoButtons/Boost", "for=Advert", "gone=Advert", "wait=3", "tap=Collect"});
        game.Take({hasBoost ? "reads=Counters/Coins:525" : "reads=Counters/Coins:450", "screen=win_screen"});
    }
}

TEST(EconomyHooksTest, ABoostAddsItsShareRoundedUpAndNeverTakesAway) {
    EconomyGame game(R"({"starting_coins": 0})");
    game.AwaitGallery();
    const auto level = levels::LevelModel::CreateForProgressionLevel(5, 5);
    // The level is marked as a first completion, because a replay earns no coins.
    level->Data->IsFirstComplete = true;
    for (const auto [multiplier, extra] : {std::pair{2.f, 75}, {1.5f, 38}, {1.f, 0}, {0.f, 0}, {-3.f, 0}}) {
        const int before = game.Wallet().Coins;
        game.Economy().NoteLevelWithCoins(*level->Data);
        const auto wallets =
            game.Service<levels::ClientEventsCoreLikeWalletProvider>().GetWinScreenEntries(*level->Data);
        ui::cards::JexoWalletData& wallet = *wallets->front()->Data;
        game.Economy().AddCoinsForCompletedLevel();
        wallet.RewardedMultiplier = multiplier;
        wallet.WalletCollectReward(wallet);
        // A purchase on the win screen must not make the counter end short of the wallet.
        game.Economy().AddCurrency(PurchaseItemCurrencyId::Coin, 10, {});
        game.Wrapper().GetWalletsWidgetSkipIt(1)->PlayCollectAnimation();
        // The counter gets time to finish its animation, as it is compared with the wallet right
        // after this.
        game.Seconds(1.5);
        EXPECT_EQ(game.Wallet().Coins, before + 10 + 75 + extra) << multiplier;
        EXPECT_EQ(game.Economy().GetOrCreateStoreHeader()->CoinsItem().DisplayedValue(), game.Wallet().Coins);
    }
}

TEST(EconomyHooksTest, WithoutAdvertsTheShopGoesButHintsAreStillSold) {
    EconomyGame game;
    game.AwaitGallery();
    // The first tap on the hint button uses up the one hint of a new purse, so the second tap
    // finds none left and opens the hint shop, although the coin counters have gone.
    game.Take({"buy=vellicor_noads", "wait=0.5", "tap=Play", "board", "absent=Counters/Coins", "wait=1",
               "tap=NavBar/Hint", "hints=0", "pieces=1", "wait=1", "tap=NavBar/Hint", "tap=Line/Close", "gone=HintShop",
               "wait=1", "back", "screen=gallery_screen", "expect=Head/Title", "absent=Counters/Coins"});
    EXPECT_EQ(game.Wallet().Hints, 0);
}

TEST(EconomyHooksTest, AnAutomaticPriceSpinsUntilTheStoreCanBeReached) {
    EconomyGame game(R"({"starter_pack_start_session": 1})");
    // The bundle has to be loaded once while online. After the offline restart the popup is drawn
    // from the stored copy, and just its price has to wait for the store.
    game.AwaitShop();
    game.Take({R"(answers={"Online": false})", "restart", "screen=starter_pack_popup", "for=Buy/Spinner",
               "absent=Buy/Price", R"(answers={"Online": true})", "reads=Buy/Price:$2.99", "absent=Buy/Spinner"});
}

}  // namespace
}  // namespace vellicor::economy
