/*
 * Plays purchases against a simulated store and checks what the game makes of the answers. A test
 * sets the answer, lets the game buy, and reads the outcome from the controller's two events, from
 * the messages the game sends or from whether adverts are enabled. Restarts tell what is
 * remembered from what holds for the current run.
 */
#include <gmock/gmock.h>

#include "app/store/StoreController.h"
#include "tests/app/ads/AdsGame.h"

namespace vellicor::app {
namespace {

using tests::AdsGame;
using PurchaseAnswer = host::HostSettings::PurchaseAnswer;

TEST(StoreControllerTest, EveryAnswerOfTheStoreReachesTheGame) {
    // Declared before the game, so that it outlives the callbacks that write to it.
    std::string said;
    AdsGame game("five-pictures");
    auto& store = game.Service<StoreController>();
    store.PurchaseComplete.AddCall(&store, [&](const platform::ProductList& bought) { said += bought[0]->ProductId; });
    store.PurchaseFailed.AddCall(
        &store, [&](const platform::JexoStoreErrorMessage& error) { said += std::to_string(error.errorCode); });
    using enum PurchaseAnswer;
    // Step is what follows the start of the purchase: the player's tap, a check that no sheet
    // appears, or a wait of five seconds. Said is the product id of a completed purchase or the
    // error code of a failed one; for Never no event is expected.
    const struct {
        PurchaseAnswer Answer;
        const char *Step, *Said;
    } cases[] = {
        {Ask, "tap=Buy", "vellicor_hints_pack1"}, {Ask, "tap=Cancel", "1"},
        {Refused, "absent=StoreSheet", "3"},      {Failed, "absent=StoreSheet", "6"},
        {Late, "wait=5", "vellicor_hints_pack1"}, {Never, "wait=5", ""},
        {Pending, "absent=StoreSheet", "15004"},
    };
    for (const auto& [answer, step, expected] : cases) {
        game.Answers().Purchases = answer;
        game.Take({"buy=vellicor_hints_pack1", step, "wait=0.5"});
        // Emptying the text keeps the cases apart, and two events for one purchase would show as
        // joined texts.
        EXPECT_EQ(std::exchange(said, {}), expected) << EnumName(answer);
    }
    EXPECT_TRUE(store.IsAdsEnabled());
}

TEST(StoreControllerTest, BuyingTheAdvertsAwayHoldsForGoodAndMakesHintsFree) {
    AdsGame game("adverts");
    game.Answers().Purchases = PurchaseAnswer::Bought;
    EXPECT_EQ(game.Sent.Take("g_ad_status").back(), R"(g_ad_status {"hasAds":1,"placement":"init"})");
    game.Take({"buy=vellicor_noads", "wait=0.5"});
    // Take has already handed over the statuses from the start, so just the one caused by the
    // purchase is left.
    EXPECT_THAT(game.Sent.Take("g_ad_status"), testing::ElementsAre(R"(g_ad_status {"hasAds":0,"placement":"store"})"));
    bool isFree = false;
    // The data may be null, and |= keeps a true that an earlier call has set.
    game.Ads().ShowRewarded("game_hint", [&](auto, int, auto*, auto* data) { isFree |= data && data->IsFreeKey; });
    EXPECT_TRUE(isFree);

    host::Device& device = host::DesktopHost::Running().GetDevice();
    device.State().Purchases.clear();  // a store that has forgotten it takes nothing back
    device.SaveState();
    game.Take({"restart", "screen=gallery_screen", "wait=2", "absent=CrossPromotion", "tap=Play", "board", "wait=1",
               "absent=BannerAdvert"});
    // The store's list was emptied before the restart, so the game itself must have remembered the
    // purchase.
    EXPECT_FALSE(game.Ads().IsAdsEnabled());
    EXPECT_THAT(game.Sent.Take("advert"), testing::IsEmpty());
}

TEST(StoreControllerTest, APaymentThatArrivesLaterCountsAtTheNextStart) {
    AdsGame game("five-pictures");
    game.Answers().Purchases = PurchaseAnswer::Pending;
    game.Take({"buy=vellicor_noads", "wait=0.5"});
    // A pending payment grants nothing in this run; the restart, without another purchase, turns
    // the adverts off. The service is asked for anew because the restart replaces the run it came
    // from.
    EXPECT_TRUE(game.Service<StoreController>().IsAdsEnabled());
    game.Take({"restart", "screen=gallery_screen"});
    EXPECT_FALSE(game.Service<StoreController>().IsAdsEnabled());
}

}  // namespace
}  // namespace vellicor::app
