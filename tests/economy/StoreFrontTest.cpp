/*
 * Checks how a store document becomes the items that the shop's screens list, and how the game
 * gets, keeps and replaces that document. The first tests hand texts straight to a StoreFront and
 * read the result through a PurchaseItemConstructor built on it. The later ones restart a whole
 * game against a server whose reply they choose, because the saved copy and its tag matter only
 * from one run to the next. Most documents are one small base text with a patch laid over it.
 */
#include <filesystem>
#include <fstream>

#include "core/json/LibraryJsonProvider.h"
#include "economy/storefront/StoreFront.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "services/server/Server.h"
#include "tests/economy/EconomyGame.h"

namespace vellicor::economy {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using tests::EconomyGame;
using Currency = PurchaseItemCurrencyId;

// A store front that is only handed texts.
struct OfflineStoreFront {
    // The reader is a parameter so that a test can choose how the text is turned into a
    // configuration. The JSON provider comes from the project's context, which is why the tests
    // start a game before they call this.
    template <class Reader = DefaultStoreFrontConfigReader>
    static OfflineStoreFront With() {
        const Ref<IJsonProvider> json = ProjectContext::GetInstance<IJsonProvider>();
        auto front = std::make_shared<StoreFront>(
            StoreFront::Services{.Json = json, .ConfigReader = std::make_shared<Reader>(json)});
        return {front, std::make_shared<PurchaseItemConstructor>(front, nullptr)};
    }

    std::shared_ptr<StoreFront> Front;
    std::shared_ptr<PurchaseItemConstructor> Items;
};

// Returns a document whose coin section lists the items c, a and b, changed by a patch.
std::string StoreDocument(const std::string& patch = "{}") {
    // The list is untidy on purpose: c stands first, a stands twice and nowhere is no item. The
    // section still reads "a b c", so the order is that of store_items, a repeated id counts once
    // and an unknown one is passed over.
    JsonValue document = JsonValue::Parse(R"({"version": 1, "brolt_id_prefix": "iap_economy",
        "store_items": [{"si_id": "a"}, {"si_id": "b"}, {"si_id": "c"}],
        "placements": [{"id": "coins_grid", "items": ["c", "a", "nowhere", "b", "a"]}],
        "containers": [{"id": "coins", "placements": ["coins_grid"]}, {"id": "bundles"}]})");
    // A list in the patch replaces the whole list of the base: with store_items holding just b,
    // the coin section becomes "b", although the placement still names a and c.
    document.Patch(JsonValue::Parse(patch));
    return document.ToText();
}

template <class Item>
std::string IdsOf(const ItemList<Item>& items) {
    std::string ids;
    for (const auto& item : items) ids += (ids.empty() ? "" : " ") + item->ProductId;
    return ids;
}

std::string CoinSectionOf(const PurchaseItemConstructor& items) {
    return IdsOf(items.GetContentShopCoins({}, {}));
}

TEST(StoreFrontTest, ARejectedTextIsReportedAndLeavesTheConfiguration) {
    EconomyGame game;
    game.AwaitEconomy();
    const auto store = OfflineStoreFront::With();
    ASSERT_TRUE(store.Front->SetConfig(StoreDocument()));
    // Each text breaks one rule. The version is checked before the rest, so the second case
    // reports its version and not the malformed items. An unknown container id is refused, and so
    // is 4000000000, which is above the 2147483647 that a 32-bit int can hold.
    const std::pair<std::string, const char*> cases[] = {
        {StoreDocument(R"({"version": null})"), "required version: 1. Actual version: 0"},
        {StoreDocument(R"({"version": 2, "store_items": "of another form"})"), "Actual version: 2"},
        {"null", "StoreFrontConfig version mismatch, required version: 1"},
        {"<html>", "Config version check failed: "},
        {StoreDocument(R"({"brolt_id_prefix": ""})"), "StoreBroltResources cannot be null or empty"},
        {StoreDocument(R"({"store_items": []})"), "StoreItems cannot be null or empty"},
        {StoreDocument(R"({"placements": null})"), "Placements cannot be null or empty"},
        {StoreDocument(R"({"containers": []})"), "Containers cannot be null or empty"},
        {StoreDocument(R"({"containers": [{"id": "attic"}]})"), "attic"},
        {StoreDocument(R"({"store_items": [{"si_content": [{"vc_value": 4000000000}]}]})"), "4000000000"},
    };
    for (const auto& [text, report] : cases) {
        ExpectLogged(report);
        EXPECT_FALSE(store.Front->SetConfig(text)) << text;
        // The same store front takes all the cases in turn, so a text that was applied even in
        // part would show here.
        EXPECT_EQ(CoinSectionOf(*store.Items), "a b c") << text;
    }
}

TEST(StoreFrontTest, WithoutFocusModeNothingSellsPasses) {
    EconomyGame game;
    game.AwaitEconomy();
    const auto store = OfflineStoreFront::With<FocusModeDisabledConfigReader>();
    ExpectLogged("bundle content empty after focus strip");
    // The reader strips currency 3. Item a has nothing left and is dropped, b stays as an empty
    // bundle and is logged, and c keeps its 9 coins. The focus_pass placement goes as well: a
    // section reads its first placement, so "b c" can come from coins_grid only if nothing stands
    // before it.
    ASSERT_TRUE(store.Front->SetConfig(StoreDocument(R"({
        "store_items": [{"si_id": "a", "si_content": [{"vc_id": 3, "vc_value": 1}]},
                        {"si_id": "b", "si_content": [{"vc_id": 3, "vc_value": 1}], "si_kind": "bundle"},
                        {"si_id": "c", "si_content": [{"vc_id": 3, "vc_value": 1}, {"vc_id": 0, "vc_value": 9}]}],
        "placements": [{"id": "coins_grid", "items": ["a", "b", "c"]}, {"id": "focus_pass", "items": ["c"]}],
        "containers": [{"id": "coins", "placements": ["focus_pass", "coins_grid"]},
                       {"id": "focus_quick_popup", "placements": ["coins_grid"]}]})")));
    const auto coins = store.Items->GetContentShopCoins({}, {});
    ASSERT_EQ(IdsOf(coins), "b c");
    EXPECT_THAT(coins[0]->Content.Items, ElementsAre());
    EXPECT_THAT(coins[1]->Content.Items, ElementsAre(PurchaseItemCurrencyValue{Currency::Coin, 9}));
    EXPECT_FALSE(store.Items->GetContentFocusPassPopup());
}

TEST(StoreFrontTest, OnePriceIsChosenByWhatThePlayerHas) {
    EconomyGame game;
    game.AwaitEconomy();
    const auto store = OfflineStoreFront::With();
    const std::string coins = R"({"type": "internal", "vc_id": 0, "vc_value": 100})",
                      skipit = R"({"type": "internal", "vc_id": 2, "vc_value": 1})", video = R"({"type": "rewarded"})";
    // The poor balance is one coin short of the price of 100, and the rich one meets it exactly,
    // so having just enough counts as enough.
    const BalanceSnapshot poor{{{Currency::Coin, 99}}}, rich{{{Currency::Coin, 100}, {Currency::Skipit, 1}}};
    const struct {
        std::string Prices;
        BalanceSnapshot Balance;
        const char* Chosen;
    } cases[] = {
        {coins + "," + video, rich, "Coin 100 "},
        {coins + "," + video, poor, "Rewarded 0 skip_rewarded_store"},
        {coins + "," + video, {rich.Amounts, false}, "Rewarded 0 skip_rewarded_store"},
        {video + "," + coins + "," + skipit, {{{Currency::Skipit, 1}}}, "Skipit 1 "},
        {coins, poor, "Coin 100 "},
        {coins + "," + skipit, poor, "Coin 100 "},  // not free for the poor
        {coins + R"(, {"type": "store", "iap_id": "x"})", rich, "InApp 0 "},
        {coins + R"(, {"type": "free"})", poor, "Free 0 "},
        {"", poor, "Free 0 "},
        {R"({"type": "internal", "vc_value": 7})", poor, "Coin 7 "},
        {R"({"type": "internal", "vc_id": 9, "vc_value": 7})", rich, "-1 7 "},  // nor is an unknown currency
    };
    for (const auto& [prices, balance, chosen] : cases) {
        // The prices go into item a in the order given. With enough skipits that price wins though
        // the video is listed first, and a store price wins even over coins that the player has.
        // If nothing can be paid and there is no video, the first price listed stays.
        const std::string patch = R"({"store_items": [{"si_id": "a", "si_price": [)" + prices + "]}]}";
        ASSERT_TRUE(store.Front->SetConfig(StoreDocument(patch)));
        const auto item = store.Items->GetContentShopCoinsItem("a", balance);
        // The text joins type, amount and rewarded placement, so it ends in a space where there is
        // no placement.
        EXPECT_EQ(EnumName(item->PriceType) + " " + std::to_string(item->Price) + " " + item->RewardedPlacement, chosen)
            << prices;
    }
}

TEST(StoreFrontTest, SectionsReadTheirFirstPlacementAndBundlesAll) {
    EconomyGame game;
    game.AwaitEconomy();
    const auto store = OfflineStoreFront::With();
    ASSERT_TRUE(store.Front->SetConfig(StoreDocument(R"({
        "placements": [{"id": "coins_grid", "items": ["a"]}, {"id": "starter_pack", "items": ["b", "c"]}],
        "containers": [{"id": "coins", "placements": ["hints_row", "coins_grid"]},
                       {"id": "bundles", "placements": ["coins_grid", "hints_row", "starter_pack"]},
                       {"id": "starter_pack_popup", "placements": ["starter_pack"]}]})")));
    // The first placement, hints_row, is not defined. The section is then empty instead of moving
    // on to coins_grid.
    EXPECT_EQ(CoinSectionOf(*store.Items), "");
    // A lookup by id isn't bound to the first placement: it finds a in the second one. It does not
    // find b, which is listed only for the starter pack.
    EXPECT_TRUE(store.Items->GetContentShopCoinsItem("a", {}));
    EXPECT_FALSE(store.Items->GetContentShopCoinsItem("b", {}));
    // The bundles join all their placements, but the starter pack gives one item at most. Its
    // index counts from 0, so 1 picks c from b and c, and 2 is past the end. With the flag off
    // there is no pack even at index 0.
    EXPECT_EQ(IdsOf(store.Items->GetContentShopBundles(1, true, {}, 24)), "a c");
    EXPECT_EQ(IdsOf(store.Items->GetContentShopBundles(2, true, {}, 24)), "a");
    EXPECT_EQ(IdsOf(store.Items->GetContentShopBundles(0, false, {}, 24)), "a");
}

TEST(StoreFrontTest, EveryBuiltInDocumentFillsItsScreensFromTheCatalogueAndTheBundle) {
    EconomyGame game;
    game.AwaitShop();
    for (int type : {1, 2, 3, 4}) {
        SCOPED_TRACE(type);
        const auto store = OfflineStoreFront::With();
        ASSERT_TRUE(store.Front->SetConfig(App().GetAssets().File(StoreFrontConfig::BuiltInPath(type))));
        EXPECT_TRUE(store.Items->HasShopSections() && store.Items->GetFreeCoinsItem());
        EXPECT_TRUE(store.Items->GetContentStarterPack(2, {}, 24) && store.Items->GetContentFocusPassPopup());
        EXPECT_TRUE(store.Items->GetContentHintShopBundle() && store.Items->GetContentHintShopHintSingle({}));
        // Document 2 is the one with skipits. In the others neither this popup nor the content of
        // an item may offer them.
        EXPECT_EQ(store.Items->GetContentSkipitsPopup() != nullptr, type == 2);

        for (const StoreItem& item : store.Front->Config().StoreItems) {
            SCOPED_TRACE(item.Id);
            EXPECT_TRUE(type == 2 ||
                        !std::ranges::count(item.Content, VirtualCurrencyId::Skipit, &VirtualCurrencyAmount::Currency));
            const std::string& product = item.Price.front().IapId;
            // An item without a store product has nothing to look up in the catalogue.
            if (product.empty()) continue;
            // A payment that arrives late names only its product.
            EXPECT_EQ(store.Items->GetItemOfProduct(product)->ProductId, item.Id);
            const auto listed = game.Service<app::StoreController>().GetProductInfo(product);
            ASSERT_TRUE(listed);
            // The catalogue has one amount for a product, so it can be compared only with an item
            // that holds a single kind of goods.
            if (item.Kind == StoreItemKind::single) EXPECT_EQ(listed->ProductAmount, item.Content.front().Value);
        }
    }
}

// Answers the game's next request, and keeps it.
struct StoreFrontServer {
    // Starts the game again and lets it ask.
    static services::Request Ask(EconomyGame& game, std::string body, const std::string& etag, int status = 200) {
        // The order matters: the new run has to begin before the route is set, and the route has
        // to be there before the economy loads and sends its request.
        game.Restart();
        const auto asked = std::make_shared<services::Request>();
        // The handler can be called after this function has returned, so it holds copies of the
        // reply's parts and shares ownership of the kept request.
        services::Server::Current().Host("storefront").Post("/*", [=](const services::Request& request) {
            *asked = request;
            services::Reply reply{.Status = status, .Body = body};
            // An empty tag means a reply without the header, not a header with an empty value.
            reply.Headers.SetUnlessEmpty("x-jexo-etag", etag);
            return reply;
        });
        game.AwaitEconomy();
        // The economy is ready before the reply has been dealt with. These frames let it arrive
        // and take effect.
        game.Frames(3);
        return *asked;
    }
    static std::string TagSent(EconomyGame& game, std::string body, const std::string& etag, int status = 200) {
        return Ask(game, std::move(body), etag, status).Headers.Get("x-jexo-etag");
    }
};

TEST(StoreFrontTest, TheTagIsSentOnlyWithTheCopyThatItBelongsTo) {
    EconomyGame game;
    const std::string second = StoreDocument(R"({"store_items": [{"si_id": "b"}]})");
    const services::Request first = StoreFrontServer::Ask(game, StoreDocument(), "one");
    EXPECT_FALSE(first.Headers.Find("x-jexo-etag"));
    EXPECT_THAT(first.Body, HasSubstr(R"("ab":[{"name":"iap_economy_2","group":"iap_economy_2"}])"));
    EXPECT_EQ(CoinSectionOf(game.Items()), "a b c");

    // Status 304 has no body, so the items must come from the copy saved in the run before.
    EXPECT_EQ(StoreFrontServer::TagSent(game, "", "", 304), "one");
    EXPECT_EQ(CoinSectionOf(game.Items()), "a b c");

    ExpectLogged("Actual version: 2");
    ExpectLogged("version mismatch");
    // The tag sent belongs to this run's request, made before the reply is known. The refused
    // document changes neither the items nor the copy.
    EXPECT_EQ(StoreFrontServer::TagSent(game, StoreDocument(R"({"version": 2})"), "rejected"), "one");
    EXPECT_EQ(CoinSectionOf(game.Items()), "a b c");

    const std::string copy = StoreFront::SavedCopyPath();
    // The temporary stream closes at the end of the statement, so the cut-off text is on disk
    // before the next run reads it. Without a readable copy no tag may be sent, or a 304 would
    // leave the game without a document.
    std::ofstream(copy) << "{\"vers";
    ExpectLogged("Config version check failed");
    EXPECT_EQ(StoreFrontServer::TagSent(game, second, ""), "");
    EXPECT_EQ(CoinSectionOf(game.Items()), "b");

    // A folder in the copy's place makes the write fail.
    std::filesystem::remove(copy);
    // The inner folder keeps the outer one from being empty, because an empty folder could be
    // removed or replaced like a file. The new document still takes effect in this run, though it
    // can't be saved.
    std::filesystem::create_directories(copy + "/in the way");
    ExpectLogged("write_exception");
    StoreFrontServer::Ask(game, StoreDocument(), "unsaved");
    EXPECT_EQ(CoinSectionOf(game.Items()), "a b c");
    std::filesystem::remove_all(copy);
    std::ofstream(copy) << second;
    // With a readable copy back in place the tag is sent again. It is still "one", so neither
    // "rejected" nor "unsaved" was kept.
    EXPECT_EQ(StoreFrontServer::TagSent(game, "", "", 304), "one");
}

TEST(StoreFrontTest, APackThatIsNoLongerSoldBringsItsGoodsOnceTheServiceHasToldSo) {
    EconomyGame game;
    const auto unfinished = [&] { return game.Service<app::InAppRestoreController>().Unfinished().size(); };
    const auto pay = [&](const std::string& product) {
        game.Service<app::InAppRestoreController>().KeepUnfinished({"vellicor_" + product, "for " + product});
    };
    StoreFrontServer::Ask(game, StoreDocument(), "one");
    // This run has only the copy saved above, which sells none of the five products, and the
    // service can't be reached.
    game.Restart();
    services::Server::Current().Fail("storefront", services::Fault::Down);
    game.AwaitEconomy();
    for (const char* product : {"coins_pack1", "hints_pack3", "bundle1", "starter_pack2", "tickets_pack1"})
        pay(product);
    game.Seconds(2);
    EXPECT_EQ(unfinished(), 5u) << "the service may sell them with amounts of its own";

    StoreFrontServer::Ask(game, StoreDocument(R"({"store_items": [{"si_id": "a",
        "si_content": [{"vc_id": 0, "vc_value": 7}], "si_price": [{"type": "store", "iap_id": "vellicor_coins_pack1"}]}]})"),
                          "two");
    // The first pack brings the 7 coins of the new document. The others are no longer sold and
    // still bring their goods: 6,382 coins, 100 hints and 19 skipits in all. The tickets bring
    // nothing and stay unfinished.
    EXPECT_EQ(game.Wallet(), (tests::Purse{375 + 7 + 3000 + 3000, 1 + 75 + 12 + 12, 1 + 10 + 8}));
    EXPECT_TRUE(game.Economy().WasPurchasedStarterPack());
    EXPECT_EQ(unfinished(), 1u) << "the tickets";

    // A 304 is an answer too, so a payment that comes after it is settled at once, with no further
    // wait.
    StoreFrontServer::Ask(game, "", "", 304);
    pay("skipits_pack1");
    EXPECT_EQ(game.Wallet().Skipits, 1 + 10 + 8 + 15);
}

TEST(StoreFrontTest, TheServiceGivesEachTestGroupItsDocument) {
    EconomyGame game("{}", R"({"AbGroups": {"iap_economy": "iap_economy_4"}})");
    game.AwaitEconomy();
    game.Frames(3);
    // The copy shows that a document came from the service. The default group is 2, whose document
    // has skipits, so their absence shows that group 4 got its own.
    EXPECT_TRUE(std::filesystem::exists(StoreFront::SavedCopyPath()));
    EXPECT_FALSE(game.Items().HasContainer(ContainerId::skipit));
}

}  // namespace
}  // namespace vellicor::economy
