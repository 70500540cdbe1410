/*
 * Runs the store controller against a fake native store, from the catalogue and its details
 * through buying and delivery to consuming. The overrides of Shop and the subscriptions in Begin
 * write into one list, Events, so a test sees the order across both; the calls to the store are
 * checked separately. Purchases arrive in two messages: Finished for those just made and Current
 * for a list of those the store holds. Consumed ones are saved, and a restart by releasing the
 * controller, then Start and Begin, must still know them.
 */
#include <gmock/gmock.h>

#include <cerrno>
#include <filesystem>

#include "core/data/IDataProvider.h"
#include "core/json/JsonValue.h"
#include "core/utils/ApplicationUtils.h"
#include "platform/store/JexoStoreProjectController.h"
#include "platform/store/SavedTransactions.h"
#include "platform/transport/WrapperContext.h"
#include "tests/platform/BridgeTest.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Kill.h"

namespace vellicor::platform {
namespace {

// The types 0, 1 and 2 are consumable, nonconsumable and subscription. "twin" shares its store id
// with "coins", which comes first and wins, so the id is asked for once and delivered as coins.
// "elsewhere" has no id for this store and is left out of the calls.
constexpr const char* Catalogue = R"({"Products":[
    {"ProductId":"coins","GooglePlayProductID":"s.coins","StoreProductType":0,"ProductAmount":50},
    {"ProductId":"noads","GooglePlayProductID":"s.noads","StoreProductType":1},
    {"ProductId":"vip","GooglePlayProductID":"s.vip","StoreProductType":2,"IsTrial":true},
    {"ProductId":"club","GooglePlayProductID":"s.club","StoreProductType":2},
    {"ProductId":"twin","GooglePlayProductID":"s.coins","StoreProductType":1},
    {"ProductId":"elsewhere"}]})";

struct Shop : JexoStoreProjectController {
    // Must be set before Initialize, because the overrides write through it without a check.
    std::vector<std::string>* Events = nullptr;

protected:
    std::shared_ptr<StoreConfigData> LoadConfig() override {
        return std::make_shared<StoreConfigData>(FromJson<StoreConfigData>(Catalogue));
    }
    void OnPurchaseComplete(const std::shared_ptr<ProductInfo>& product, int quantity) override {
        Events->push_back("deliver " + product->ProductId + " " + std::to_string(quantity));
    }
    void OnPurchaseUpdated(const IIapResultItem& purchase) override {
        Events->push_back("current " + purchase.StoreProductId());
    }
};

struct Store : BridgeTest {
    std::shared_ptr<Shop> Controller;
    std::vector<std::string> Events;

    void SetUp() override {
        BridgeTest::SetUp();
        // Buying is refused without a network, so the tests start with one.
        ApplicationUtils::SetInternetReachability(NetworkReachability::ViaLocalNetwork);
        Begin();
    }
    void TearDown() override {
        Controller.reset();
        BridgeTest::TearDown();
    }
    void Begin() {
        Controller = std::make_shared<Shop>();
        Shop* shop = Controller.get();
        shop->Events = &Events;
        shop->PurchaseBegan.AddCall(shop,
                                    [this](const auto& product) { Events.push_back("begin " + product->ProductId); });
        shop->PurchaseComplete.AddCall(shop, [this](const ProductList& products) {
            Events.push_back("complete " + std::to_string(products.size()));
        });
        shop->PurchaseFailed.AddCall(shop, [this](const JexoStoreErrorMessage& error) {
            Events.push_back("failed " + std::to_string(error.errorCode) + " " + error.errorDescription);
        });
        shop->TransactionsUpdated.AddCall(shop, [this](const IapResultList& purchases) {
            Events.push_back("purchases " + std::to_string(purchases.size()));
        });
        shop->Initialize();
    }
    Calls TakeEvents() { return std::exchange(Events, {}); }
    // The default answer covers all four store ids, but only the coins have a price.
    void SendDetails(
        const std::string& products = R"({"productId":"s.coins","oneTimePurchaseOfferDetails":{"formattedPrice":"1 €"}},
        {"productId":"s.noads"},{"productId":"s.vip"},{"productId":"s.club"})") {
        Native->Send("ESProductsRequestFinished", R"({"products":[)" + products + "]}");
    }
    // Makes one JSON object; several are joined with commas for SendPurchases. The order and time
    // together tell purchases apart.
    static std::string Purchase(const std::string& id, int state, const std::string& order, int time = 1) {
        return R"({"productId":")" + id + R"(","purchaseState":)" + std::to_string(state) + R"(,"orderId":")" + order +
               R"(","purchaseTime":)" + std::to_string(time) + R"(,"quantity":1})";
    }
    void SendPurchases(const char* message, const std::string& purchases) {
        Native->Send(message, R"({"purchases":[)" + purchases + "]}");
    }
};

constexpr const char* Finished = "ESPaymentTransactionFinished";
constexpr const char* Current = "ESUpdateTransactionsFinished";

TEST_F(Store, AsksForTheDetailsOfItsCatalogue) {
    // Only the last two calls are compared: the store must be initialized before the details are
    // loaded.
    Calls calls = Native->TakeCalls();
    EXPECT_EQ(Calls(calls.end() - 2, calls.end()),
              (Calls{R"(JexoStoreInit({"consumable":["s.coins"],"nonconsumable":["s.noads"],"subs":["s.club"],)"
                     R"("trialSubs":["s.vip"],"alerts":true,"logs":false,"sandbox":false}))",
                     R"(JexoStoreLoad({"productIds":["s.coins","s.noads","s.vip","s.club"]}))"}));
    // The load begun by Initialize is still open, so asking for a price gives an empty text and
    // starts no second one.
    EXPECT_EQ(Controller->GetPrice("coins", true), "");
    EXPECT_EQ(Native->TakeCalls(), Calls{});
    SendDetails();
    EXPECT_EQ(Controller->GetPrice("coins", true), "1 €");
    // A product whose details came without a price isn't loaded again either.
    EXPECT_EQ(Controller->GetPrice("noads", true), "");
    EXPECT_EQ(Native->TakeCalls(), Calls{});
    EXPECT_TRUE(Controller->IsProductsLoaded());

    auto more =
        FromJson<ProductList>(R"([{"ProductId":"new","GooglePlayProductID":"s.new"},{"GooglePlayProductID":"s.vip"}])");
    // Of the two products only "new" is sent, with the absent type read as consumable; s.vip is
    // already known. Adding the same list again causes no call.
    Controller->AddProducts(more);
    Controller->AddProducts(more);
    EXPECT_EQ(Native->TakeCalls(),
              Calls{R"(JexoStoreAddProducts({"consumable":["s.new"],"nonconsumable":[],"subs":[],"trialSubs":[]}))"});
    EXPECT_TRUE(Controller->GetProductInfo("new"));
    // The product is known, but none of its details have arrived, and the purchase is refused.
    EXPECT_FALSE(Controller->BuyProduct("new"));
}

TEST_F(Store, FindsThePriceWhereverTheStorePutsIt) {
    // The first of two entries for one id stays. An empty offer leads on to the list of offers,
    // and a subscription takes the first phase with an amount, skipping the free one. Null, empty
    // and unknown entries must not disturb the others.
    SendDetails(R"({"productId":"s.coins","oneTimePurchaseOfferDetails":{"formattedPrice":"first"}},
        {"productId":"s.coins","oneTimePurchaseOfferDetails":{"formattedPrice":"again"}},
        {"productId":"s.noads","oneTimePurchaseOfferDetails":{},"oneTimePurchaseOfferDetailsList":[{"formattedPrice":"listed"}]},
        {"productId":"s.club","subscriptionOfferDetails":[{"pricingPhases":[{"formattedPrice":"free"},
            {"priceAmountMicros":5,"formattedPrice":"paid"}]}]},null,{},{"productId":"unknown"})");
    EXPECT_EQ(Controller->GetPrice("coins", false), "first");
    EXPECT_EQ(Controller->GetPrice("noads", false), "listed");
    EXPECT_EQ(Controller->GetPrice("club", false), "paid");
}

TEST_F(Store, PurchaseWaitsForTheDetails) {
    Native->TakeCalls();
    EXPECT_FALSE(Controller->BuyProduct("nothing"));
    // The purchase is accepted while the details are loading, but the store is called only when
    // they arrive. "begin" is told once, not again at that moment.
    EXPECT_TRUE(Controller->BuyProduct("coins"));
    EXPECT_EQ(Native->TakeCalls(), Calls{});
    SendDetails();
    EXPECT_EQ(Native->TakeCalls(), Calls{R"(JexoStoreBuy({"productId":"s.coins"}))"});
    EXPECT_EQ(TakeEvents(), Calls{"begin coins"});
    EXPECT_TRUE(Controller->BuyProduct("coins"));
    EXPECT_EQ(Native->TakeCalls(), Calls{R"(JexoStoreBuy({"productId":"s.coins"}))"});
}

TEST_F(Store, PurchaseFailsWithItsLoadAndAfterAFewInVain) {
    Controller->BuyProduct("coins");
    // A failed load also fails the purchase that waits for it, with the code and text of the load.
    Native->Send("ESProductsRequestFailed", R"({"errorCode":7,"errorDescription":"down"})");
    EXPECT_EQ(TakeEvents(), (Calls{"begin coins", "failed 7 down"}));
    Native->TakeCalls();
    Controller->BuyProduct("coins");
    // None of these answers contains the coins. The purchase starts one load and the first two
    // answers start one each, which makes three calls; the third answer ends the waiting with an
    // error.
    for (int i = 0; i < 3; ++i) SendDetails(R"({"productId":"s.vip"})");
    EXPECT_EQ(Native->TakeCalls().size(), 3u);
    EXPECT_EQ(TakeEvents(), (Calls{"begin coins", "failed 15006 Empty products result"}));
}

TEST_F(Store, APurchaseThatCantBeginOfflineIsForgotten) {
    // Covers a refusal during an open load and one after the load has failed.
    for (const bool isRequestOpen : {true, false}) {
        SCOPED_TRACE(isRequestOpen);
        if (!isRequestOpen) Native->Send("ESProductsRequestFailed", "{}");
        ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable);
        EXPECT_FALSE(Controller->BuyProduct("coins"));
        ApplicationUtils::SetInternetReachability(NetworkReachability::ViaCarrier);
        // Back online, this asks for a load if none is open, so that the answer below has a
        // request to belong to.
        Controller->GetPrice("noads", true);
        Native->TakeCalls();
        // A purchase still remembered would show in either case: without the coins in the answer
        // it would load again, and with them it would buy, although the caller was told false.
        isRequestOpen ? SendDetails(R"({"productId":"s.vip"})") : SendDetails();
        EXPECT_EQ(Native->TakeCalls(), Calls{});
    }
    EXPECT_TRUE(Controller->BuyProduct("coins"));
}

TEST_F(Store, DeliversWhatWasBoughtAndReportsTheRest) {
    // State 0 is delivered, 4 is pending, and s.x isn't in the catalogue. Each problem is reported
    // without holding up the others, and "complete" counts just the one delivered.
    SendPurchases(Finished,
                  Purchase("s.coins", 0, "1") + "," + Purchase("s.noads", 4, "2") + "," + Purchase("s.x", 1, "3"));
    EXPECT_EQ(TakeEvents(), (Calls{"deliver coins 1", "failed 15004 Pending Purchase: s.noads",
                                   "failed 15002 ProductInfo not found. id: s.x", "complete 1"}));
    SendPurchases(Finished, Purchase("s.coins", 2, "4"));
    // With nothing delivered there is no "complete" event.
    EXPECT_EQ(TakeEvents(), Calls{"failed 15004 Pending Purchase: s.coins"});
}

TEST_F(Store, NoConsumableIsDeliveredTwice) {
    SendPurchases(Finished, Purchase("s.coins", 1, "1"));
    TakeEvents();
    Controller.reset();
    Start();
    ApplicationUtils::SetInternetReachability(NetworkReachability::ViaLocalNetwork);
    Begin();
    Native->TakeCalls();
    // The first purchase was consumed before the restart and drops out. The second has the same
    // order but another time, so it counts as new. The pending one is among the 3 purchases but
    // isn't announced as current.
    SendPurchases(Current, Purchase("s.coins", 1, "1") + "," + Purchase("s.coins", 1, "1", 2) + "," +
                               Purchase("s.coins", 2, "5") + "," + Purchase("s.noads", 1, "6"));
    EXPECT_EQ(TakeEvents(), (Calls{"current s.coins", "current s.noads", "purchases 3"}));
    EXPECT_EQ(Native->TakeCalls(), Calls{R"(JexoStoreConsume({"productId": "s.coins"}))"});
}

TEST_F(Store, APurchaseThatAFullDiskRefusedIsDeliveredAgainByTheNextStart) {
    AllowLogged("");
    Native->TakeCalls();
    // Saves fail from here on as on a full disk, so the delivery can't be recorded. Without that
    // record the purchase must not be consumed, or a restart would find it neither on disk nor in
    // the store.
    tests::FailSaves(ENOSPC);
    SendPurchases(Finished, Purchase("s.coins", 1, "1"));
    SendPurchases(Current, Purchase("s.coins", 1, "1"));
    EXPECT_THAT(Native->TakeCalls(), testing::Not(testing::Contains(testing::HasSubstr("JexoStoreConsume"))))
        << "the store would forget it";
    tests::FailSaves(0);
    Controller.reset();
    Start();
    Begin();
    Native->TakeCalls();
    TakeEvents();
    // The disk works again and the store still holds the purchase, so it is announced and this
    // time consumed.
    SendPurchases(Current, Purchase("s.coins", 1, "1"));
    EXPECT_EQ(TakeEvents(), (Calls{"current s.coins", "purchases 1"}));
    EXPECT_EQ(Native->TakeCalls(), Calls{R"(JexoStoreConsume({"productId": "s.coins"}))"});
}

TEST_F(Store, ConsumesOneAtATimeAndWaitsAfterFailures) {
    Native->TakeCalls();
    auto consumed = [](const char* id) { return "JexoStoreConsume({\"productId\": \"" + std::string(id) + "\"})"; };
    // The ids wait in a queue with one call out at a time; the second "a" is already in it and
    // isn't added.
    for (const char* id : {"a", "b", "a"}) Controller->ConsumeProduct(id);
    EXPECT_EQ(Native->TakeCalls(), Calls{consumed("a")});
    // The wait doubles with each failure: 1, 2, then 4 seconds. Nothing is sent 0.1 seconds before
    // its end, and the same id is sent again 0.1 after it.
    for (double wait : {1, 2, 4}) {
        Native->Send("ESConsumeTransactionFailed");
        Frame(wait - 0.1);
        EXPECT_EQ(Native->TakeCalls(), Calls{});
        Frame(0.2);
        EXPECT_EQ(Native->TakeCalls(), Calls{consumed("a")});
    }
    Native->Send("ESConsumeTransactionFinished");
    EXPECT_EQ(Native->TakeCalls(), Calls{consumed("b")});
    Native->Send("ESConsumeTransactionFinished");
    // One answer more than there were calls: the queue is empty, so nothing is sent.
    Native->Send("ESConsumeTransactionFinished");
    EXPECT_EQ(Native->TakeCalls(), Calls{});
}

TEST_F(Store, TakesOverTheFormerRecordOfConsumedPurchases) {
    Controller.reset();
    // Removes the present record, so that what is known after the restart can come only from the
    // former one, stored under its key.
    std::filesystem::remove_all(ApplicationUtils::SaveDirectory());
    WrapperContext::GetDataProvider().SetValue("JexoStore.Consumed",
                                               R"({"purchases":[)" + Purchase("s.coins", 1, "old") + "]}");
    Start();
    Begin();
    // The former record is removed once it is taken over, and its purchase counts as consumed: it
    // is neither announced nor counted.
    EXPECT_FALSE(WrapperContext::GetDataProvider().HasKey("JexoStore.Consumed"));
    TakeEvents();
    SendPurchases(Current, Purchase("s.coins", 1, "old"));
    EXPECT_EQ(TakeEvents(), Calls{"purchases 0"});
}

TEST_F(Store, AppliedTransactionsAreKept) {
    SavedTransactions().AddTransactionId("a");
    SavedTransactions transactions;
    // An empty id isn't kept, and adding a known one again does no harm.
    for (const char* id : {"b", "", "a"}) transactions.AddTransactionId(id);
    // New objects see the ids while the one that added them still lives, so an id is stored when
    // it is added and not at destruction.
    EXPECT_TRUE(SavedTransactions().HasTransactionId("a"));
    EXPECT_TRUE(SavedTransactions().HasTransactionId("b"));
    EXPECT_FALSE(SavedTransactions().HasTransactionId(""));
}

}  // namespace
}  // namespace vellicor::platform
