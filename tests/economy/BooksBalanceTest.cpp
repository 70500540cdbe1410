/*
 * Kills the game after its first, second, third save and so on in the middle of a deal, starts it
 * again and checks that nobody lost or gained by it. KillAfterSaves runs an action and tells
 * whether the action got as far as that save, so most loops here raise the number until a
 * condition shows that the interesting saves are behind them. Bookkeeper works out what a deal
 * should leave in the purse and compares it with the wallet afterwards; it serves the real-money
 * test and the long random one. The other tests apply the same idea to wins, the daily picture,
 * boosts, restored hints and kept payments.
 */
#include <random>

#include "levels/flow/ClientEventsCoreLikeProviders.h"
#include "levels/flow/LevelCompletedCommand.h"
#include "levels/model/LevelModel.h"
#include "retention/streak/DailyStreakController.h"
#include "retention/streak/InstallStreak.h"
#include "savedata/player/PlayerData.h"
#include "tests/economy/EconomyGame.h"
#include "tests/liveops/daily/DailyTest.h"
#include "tests/support/Kill.h"
#include "ui/cards/wallets/JexoWalletsWidgetData.h"

namespace vellicor::economy {
namespace {

using tests::EconomyGame;
using tests::Purse;

// Keeps books of its own beside the game's, while it earns, buys and kills the game in the middle of either.
class Bookkeeper {
public:
    // The last three draw from the same items for real money and differ in the store's answer:
    // bought, pending or failed.
    enum class Deal { EarnAndCollect, Spend, TakeGift, PayMoney, PayLater, FailToPay };

    Bookkeeper() {
        _game.AwaitShop();
        _books = _game.Wallet();
    }

    // Returns whether the deal got as far as that save.
    bool Make(Deal deal, int killAfterSaves) {
        // The purse, the number of orders and the expected result are all taken before the deal,
        // which changes the game they are read from.
        const Purse before = _books;
        const int ordersBefore = _game.Device().State().Orders;
        const PurchaseItem::Pointer item = ItemFor(deal);
        const Purse after = deal == Deal::FailToPay ? before : AfterBuying(*item);
        const bool wasKilled = tests::KillAfterSaves(_game, killAfterSaves, [&] { Run(deal, item); });
        // A pending payment is settled over a restart. After a kill the game has already been
        // started again.
        if (!wasKilled && deal == Deal::PayLater) _game.KillAndRestart();
        _game.AwaitEconomy();
        // Coins that were earned but not yet collected when the game died are still stashed.
        // Without this they would be missing from the comparison.
        _game.Economy().ApplyStashedCurrencies();  // as the gallery does

        // Taken from the game and not from `after`, since a kill may rightly leave either purse,
        // and the next deal has to start from the real one.
        _books = _game.Wallet();
        if (item->PriceType == PurchaseItemCurrencyId::InApp) {
            // The store's own record says whether the money was taken.
            EXPECT_EQ(_books, _game.Device().State().Orders > ordersBefore ? after : before);
        } else {
            // Without a kill only `after` will do. It is given twice because both branches need a
            // matcher of the same type.
            EXPECT_THAT(_books, wasKilled ? testing::AnyOf(before, after) : testing::AnyOf(after, after));
        }
        // The gift and its waiting time must be saved together: the offer is open again exactly if
        // the coins did not arrive.
        if (deal == Deal::TakeGift) EXPECT_EQ(_game.Economy().IsFreeCoinsOfferAvailable(), _books == before);
        // A payment left over here could be credited once more at a later start.
        EXPECT_THAT(_game.Service<app::InAppRestoreController>().Unfinished(), testing::IsEmpty());
        return wasKilled;
    }

    // Gives 0 to count - 1, so count must be above zero.
    int Draw(int count) { return static_cast<int>(_chance() % count); }

private:
    PurchaseItem::Pointer ItemFor(Deal deal) {
        const PurchaseItemConstructor& items = _game.Items();
        if (deal == Deal::EarnAndCollect) {
            // Nothing is bought here. The coins of a win are dressed up as an item, so that
            // AfterBuying can add them like any other content.
            auto earning = std::make_shared<PurchaseItem>();
            earning->Content.Items = {{PurchaseItemCurrencyId::Coin, _game.Economy().GetCoinsPerLevel()}};
            return earning;
        }
        if (deal == Deal::TakeGift) return items.GetFreeCoinsItem();
        // Fixed balances, not the player's own, so items come up that the real wallet can't pay
        // for. AfterBuying allows for that.
        const BalanceSnapshot coinsOnly{{{PurchaseItemCurrencyId::Coin, 1000}}};
        const BalanceSnapshot skipitsOnly{{{PurchaseItemCurrencyId::Skipit, 1}}};
        const std::vector<PurchaseItem::Pointer> fromTheWallet = {
            items.GetContentHintShopHintSingle(coinsOnly), items.GetContentHintShopHintSingle(skipitsOnly),
            items.GetContentShopCoinsItem("coins_video", skipitsOnly), items.GetContentSkipitsPopup(),
            items.GetContentFocusPassPopup()};
        const std::vector<PurchaseItem::Pointer> forMoney = {
            items.GetContentHintShopBundle(), items.GetContentStarterPack(1, {}, 24),
            items.GetContentHintShopHintsRow()[0], items.GetContentShopSkipits()[0],
            items.GetContentShopCoinsItem("coins_1", {})};
        // Both lists have five items. One added to either would not be drawn unless this number
        // grows too.
        return (deal == Deal::Spend ? fromTheWallet : forMoney)[Draw(5)];
    }

    Purse AfterBuying(const PurchaseItem& item) const {
        Purse purse = _books;
        // The number of the currency is the index: 1 for coins up to 4 for focus passes, with
        // nothing at 0. A new currency needs a place here in the same order.
        int* const amounts[] = {nullptr, &purse.Coins, &purse.Hints, &purse.Skipits, &purse.FocusPasses};
        // Takes the price off and looks at what is left: 60 coins less 100 gives -40, so the
        // purchase must be refused and the books stay as they were. Only prices in a wallet
        // currency are taken off.
        if (IsWalletCurrency(item.PriceType) && (*amounts[int(item.PriceType)] -= item.Price) < 0) return _books;
        for (const auto [id, amount] : item.Content.Items) *amounts[int(id)] += amount;
        return purse;
    }

    void Run(Deal deal, const PurchaseItem::Pointer& item) {
        using enum EconomyGame::PurchaseAnswer;
        if (deal == Deal::EarnAndCollect) {
            // Earning and collecting are two steps, so a kill can fall between them.
            _game.Economy().AddCoinsForCompletedLevel();
            return _game.Economy().ApplyStashedCurrencies();
        }
        // One second more than the waiting time, so that it is surely over: a cooldown of 30 skips
        // 1801.
        if (deal == Deal::TakeGift) _game.Skip(item->Cooldown * 60 + 1);
        // Set before the purchase, so that the store already knows its answer when it is asked.
        _game.Device().Settings().Purchases = deal == Deal::PayLater    ? Pending
                                              : deal == Deal::FailToPay ? Failed
                                                                        : Bought;
        const PurchaseTask::Pointer task = _game.Buy(item);
        if (item->PriceType != PurchaseItemCurrencyId::InApp) return;
        // Waiting inside the deal keeps the saves that follow the store's answer within reach of
        // the kill.
        _game.WaitUntil("the store's answer", [&] { return task->Result().has_value(); });
        _game.Frames(3);  // the order is consumed
    }

    EconomyGame _game{R"({"starter_pack_duration_hours": 0})"};
    Purse _books;
    // A fixed seed makes each run draw the same deals, so a failing step can be repeated.
    std::mt19937 _chance{20260314};
};

TEST(BooksBalanceTest, AKillAfterEachSaveOfAPurchaseWithRealMoney) {
    Bookkeeper books;
    int saves = 1;
    while (books.Make(Bookkeeper::Deal::PayMoney, saves) && !testing::Test::HasFailure()) ++saves;
    // The loop stops at the first number that is not reached, so 6 means at least five saves, the
    // ones named here.
    EXPECT_GE(saves, 6) << "store, kept payment, order, wallet, kept payment";
}

TEST(BooksBalanceTest, AKillAfterEachSaveOfAWinPaysOnceForEachCompletedPicture) {
    EconomyGame game(R"({"starting_coins": 0, "starter_pack_duration_hours": 0})");
    game.AwaitGallery();
    // Asks the game for its service each time, as a kill and restart come between the calls.
    auto completed = [&] { return game.Service<savedata::PlayerData>().CompletedLevelsCount(); };
    const int completedBefore = completed();
    int saves = 1;
    for (; !testing::Test::HasFailure(); ++saves) {
        game.Take({"open=" + std::to_string(completed()), "screen=game_screen"});
        if (!tests::KillAfterSaves(game, saves, [] { std::make_shared<levels::LevelCompletedCommand>()->Execute(); }))
            break;
        game.AwaitGallery();
        // 75 coins for each completed picture, so two make 150. A kill before the win was recorded
        // must leave no coins either, and the same picture is played again.
        EXPECT_EQ(game.Wallet().Coins, 75 * (completed() - completedBefore)) << "after save " << saves;
    }
    EXPECT_GE(saves, 3) << "the player's records and the wallet";
}

TEST(BooksBalanceTest, AKillNeverSeparatesTheDaysPictureFromItsCoinsAndItsStreak) {
    EconomyGame game(R"({"starting_coins": 0, "starter_pack_duration_hours": 0})");
    game.GetScenario().Configuration.Patch(JsonValue::Parse(R"({"daily_streak": 1})"));
    game.AwaitGallery();
    // The tutorial is finished once up front, so that in the loop the button leads straight to the
    // calendar.
    game.Take({"tap=Daily", "screen=dc_tutorial", "tap=Continue", "wait=1", "tap=Continue", "wait=1", "tap=OK",
               "screen=dc_calendar"});
    game.Restart();
    game.AwaitGallery();
    const DateTime today = core::ETime::Now().Date();
    const auto win = [] { std::make_shared<levels::LevelCompletedCommand>()->Execute(); };
    int saves = 0;
    // Goes on until a save leaves the day's picture solved. Every kill before that must leave no
    // coins and no streak, and the day can be played again.
    for (bool isSolved = false; !isSolved && !testing::Test::HasFailure();) {
        game.Take({"tap=Daily", "screen=dc_calendar", "tap=Play/Button", "screen=game_screen"});
        // Each round has to end in a kill. A win that ran through would say nothing about its
        // saves.
        ASSERT_TRUE(tests::KillAfterSaves(game, ++saves, win));
        game.AwaitGallery();
        isSolved = daily::ProgressStore().GetProgressForDay(today) >= 1;
        EXPECT_EQ(game.Wallet().Coins, isSolved ? 75 : 0) << "after save " << saves;
        EXPECT_EQ(game.Service<retention::DailyStreakWrapper>().Controller()->StreakCompletedToday(), isSolved);
    }
    // At least three earlier saves were tried that left the day unsolved.
    EXPECT_GT(saves, 3);
}

TEST(BooksBalanceTest, NoKillSeparatesABoostFromItsSkipit) {
    EconomyGame game;
    game.AwaitGallery();
    const auto level = levels::LevelModel::CreateForProgressionLevel(5, 5);
    level->Data->IsFirstComplete = true;
    auto boost = [&] {
        game.Economy().NoteLevelWithCoins(*level->Data);
        const auto wallets =
            game.Service<levels::ClientEventsCoreLikeWalletProvider>().GetWinScreenEntries(*level->Data);
        ui::cards::JexoWalletData& wallet = *wallets->front()->Data;
        wallet.RewardedMultiplier = 2;
        // The reward is collected inside the payment with one skipit, and the test wants both in
        // the same save.
        game.Wrapper().GetWalletsWidgetSkipIt(1)->Apply([&] { wallet.WalletCollectReward(wallet); });
    };
    const Purse before = game.Wallet();
    // Stops at the first save after which the wallet differs at all. A save with only one half of
    // the exchange would end the loop as well and fail the check below.
    for (int saves = 1; game.Wallet() == before; ++saves) {
        ASSERT_TRUE(tests::KillAfterSaves(game, saves, boost));
        game.AwaitGallery();
    }
    // The boost brings 75 coins and costs the one skipit. The hint is untouched.
    EXPECT_EQ(game.Wallet(), (Purse{.Coins = 375 + 75, .Hints = 1, .Skipits = 0}));
}

TEST(BooksBalanceTest, NoKillGivesRestoredHintsWithoutNotingIt) {
    EconomyGame game;
    game.AwaitGallery();
    auto hints = [&] { return game.Service<savedata::PlayerData>().GetBoosterCount(savedata::BoosterType::Hint); };
    const int before = hints();
    for (int saves = 1; hints() == before; ++saves) {
        ASSERT_TRUE(tests::KillAfterSaves(game, saves, [&] { game.Service<savedata::PlayerData>().RestoreHints(4); }));
        game.AwaitGallery();
    }
    // The first save that holds the new hints must also hold the note that four were restored, or
    // they could be given again.
    EXPECT_EQ(game.Service<savedata::PlayerData>().RestoredHintsCountCache(), 4);
}

TEST(BooksBalanceTest, NoKillHasAPaymentCreditedByASecondFeature) {
    EconomyGame game;
    JsonValue& type = game.GetScenario().Configuration["iap_economy"]["iap_economy"];
    auto hints = [&] { return game.Service<savedata::PlayerData>().GetBoosterCount(savedata::BoosterType::Hint); };
    int saves = 0;
    for (bool wasKilled = true; wasKilled && !testing::Test::HasFailure();) {
        game.AwaitEconomy();
        const int before = hints();
        // Each round is a new order, so that it can't be mistaken for one already credited.
        const std::string order = "order " + std::to_string(++saves);
        wasKilled = tests::KillAfterSaves(game, saves, [&] {
            game.Service<app::InAppRestoreController>().KeepUnfinished({"vellicor_hints_pack1", order});
            type = 0;  // at the next start only the hint offer is there to ask
        });
        game.AwaitEconomy();
        // The pack is worth 10 hints. If a second feature credited the same payment, there would
        // be 20.
        EXPECT_EQ(hints(), before + 10) << "after save " << saves;
        // Puts the setting back for the next round, and the restart makes the game read it.
        type = 2;
        game.Restart();
    }
    EXPECT_GT(saves, 4);
}

TEST(BooksBalanceTest, ALongRandomRunOfEarningBuyingAndKilling) {
    // More saves than any deal makes, so the deal runs to its end.
    constexpr int Never = 1000;
    using enum Bookkeeper::Deal;
    // Repeated entries are weights: of ten draws about four spend, two earn and two pay money.
    constexpr Bookkeeper::Deal Deals[] = {EarnAndCollect, EarnAndCollect, Spend,    Spend,    Spend,
                                          Spend,          TakeGift,       PayMoney, PayMoney, FailToPay};
    Bookkeeper books;
    int kills = 0;
    for (int step = 0; step < 300 && !testing::Test::HasFailure(); ++step) {
        const Bookkeeper::Deal deal = books.Draw(60) == 0 ? PayLater : Deals[books.Draw(std::size(Deals))];
        // Four of five deals go undisturbed. The others die after save 1 to 9 for a payment and 1
        // to 3 for the rest, and may be over before that save comes.
        const int killAfter = books.Draw(5) > 0 ? Never : 1 + books.Draw(deal == PayMoney ? 9 : 3);
        SCOPED_TRACE(testing::Message() << "step " << step << ": " << EnumName(deal) << ", save " << killAfter);
        kills += books.Make(deal, killAfter);
    }
    // About 60 of the 300 steps try a kill, and at least 20 must hit, or the run would have proved
    // little.
    EXPECT_GE(kills, 20);
}

}  // namespace
}  // namespace vellicor::economy
